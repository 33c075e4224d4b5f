/*
 * Fills the choices of a doctor filter and holds what is selected in signals. On start three loads
 * run side by side, for places, the stored country and the specialities; each writes only its own
 * signals, so they may finish in any order. Choosing a country loads the places anew, and
 * `filtrer` reads the selections as they are at that moment.
 */
import { Component, inject, input, OnInit, signal } from '@angular/core';
import { IonButton } from '@ionic/angular/ion-button';
import { IonContent } from '@ionic/angular/ion-content';
import { IonSelect } from '@ionic/angular/ion-select';
import { IonSelectOption } from '@ionic/angular/ion-select-option';
import { IonToggle } from '@ionic/angular/ion-toggle';
import { languageOutline, locationOutline, maleFemaleOutline, medkitOutline } from 'ionicons/icons';
import { CountryService } from '../../../core/country.service';
import { Latest } from '../../../core/latest';
import { Requests } from '../../../core/requests.service';
import { DeviceStore } from '../../../device/store';
import type { ServiceCountry } from '../../../records/country';
import type { LocationRecord, SpecialityRecord } from '../../../records/doctor-search';
import { PageHeaderComponent } from '../../../ui/bars/page-header/page-header.component';
import { IonIcon } from '../../../ui/pictures/ion-icon';
import { DoctorSearchService } from '../../doctor-search.service';

/**
 * The shape shared by the fixed lists and the loaded specialities, so that one kind of option fits
 * them all.
 */
interface Choice {
  id: string;
  name: string;
}

/** A form for narrowing a doctor search. It applies nothing: saving only notes the choices in the console. */
@Component({
  selector: 'app-filter-doctor',
  imports: [IonButton, IonContent, IonIcon, IonSelect, IonSelectOption, IonToggle, PageHeaderComponent],
  templateUrl: './filter-doctor.component.html',
  styles: `
    .field {
      display: flex;
      flex-direction: column;
      gap: var(--space-1);
    }
    ion-icon {
      color: var(--vantu-accent);
      font-size: 22px;
    }
    ion-button {
      flex: 1;
    }
  `,
})
export class FilterDoctorComponent implements OnInit {
  private readonly device = inject(DeviceStore);
  private readonly doctors = inject(DoctorSearchService);
  private readonly requests = inject(Requests);
  /**
   * Guards `getLocation` alone, the one load that can be started again while an earlier one is on
   * its way.
   */
  private readonly latest = new Latest();

  readonly id_sep = input<string>();
  readonly name_sep = input('');

  /**
   * Only the first three countries are offered, and the selected one is looked up among these as
   * well.
   */
  protected readonly pays: readonly ServiceCountry[] = inject(CountryService).pays.slice(0, 3);
  /**
   * Here and in the languages the empty id means no restriction; it is also the starting value of
   * `gener` and `lang`.
   */
  protected readonly geners: readonly Choice[] = [
    { id: '', name: 'Tous' },
    { id: 'H', name: 'Homme' },
    { id: 'F', name: 'Femme' },
  ];
  protected readonly langagues: readonly Choice[] = [
    { id: '', name: 'Tous' },
    { id: 'ar', name: 'Arabe' },
    { id: 'fr', name: 'Français' },
    { id: 'an', name: 'Anglais' },
  ];
  protected readonly specialities = signal<Choice[]>([]);
  protected readonly gouvernorats = signal<LocationRecord[]>([]);
  protected readonly selected_pays = signal<ServiceCountry | null>(null);
  protected readonly selected_gouv = signal('-1');
  protected readonly gener = signal('');
  protected readonly lang = signal('');
  protected readonly icons = { languageOutline, locationOutline, maleFemaleOutline, medkitOutline };

  ngOnInit(): void {
    void this.getLocation('tn');
    void this.getPays();
    void this.getSpecialites();
  }

  private async getSpecialites(): Promise<void> {
    // A failed request counts as an empty list, so the form still opens, without specialities.
    const found = await this.requests.list<SpecialityRecord>('specialities/', {}).catch(() => []);
    this.specialities.set(found.map(({ id_speciality, title }) => ({ id: id_speciality, name: title })));
  }

  private async getLocation(country: string): Promise<void> {
    // Taken before the request. If a second country is chosen while the places of the first are on
    // their way, `current()` is false for the first answer and it is dropped, whichever arrives
    // last.
    const current = this.latest.start();
    // A failure becomes null rather than an empty list, so the signal is left untouched.
    const places = await this.doctors.places('0', this.id_sep(), country).catch(() => null);
    if (places && current()) this.gouvernorats.set(places);
  }

  private async getPays(): Promise<void> {
    const stored = await this.device.get('pays');
    // A stored country that is not among those offered, or none at all, leaves the selection at
    // null.
    this.selected_pays.set(this.pays.find(({ id }) => id === stored) ?? null);
  }

  protected setPays(id: string): void {
    this.selected_pays.set(this.pays.find((country) => country.id === id) ?? null);
    // Emptied before loading, so the places of the old country can't be picked in the meantime or
    // after a failure.
    this.gouvernorats.set([]);
    void this.getLocation(id);
  }

  protected filtrer(): void {
    // Without a country its name is noted as an empty text, so every label has a value to print.
    const choices = {
      'specialité': this.name_sep(),
      pays: this.selected_pays()?.name ?? '',
      gouv: this.selected_gouv(),
      gener: this.gener(),
      lang: this.lang(),
    };
    // eslint-disable-next-line no-console -- all that saving does so far
    for (const [label, value] of Object.entries(choices)) console.info(label, value);
  }
}
