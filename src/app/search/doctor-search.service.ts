import { inject, Service } from '@angular/core';
import { Router } from '@angular/router';
import { NavController } from '@ionic/angular/nav-controller';
import { CountryService } from '../core/country.service';
import { readJson, recordOf } from '../core/form';
import { LanguageService } from '../core/language.service';
import { Latest } from '../core/latest';
import { PopUps } from '../core/pop-ups.service';
import { Requests } from '../core/requests.service';
import { DeviceStore } from '../device/store';
import type { LocationRecord, SpecialityItem, SpecialityRecord } from '../records/doctor-search';

/** A stored place that can't be read counts as none. */
export function readPlace(text: string | null): LocationRecord | null {
  const place = recordOf<LocationRecord>(readJson(text));
  return place && 'id_location' in place ? place : null;
}

/** The road from a speciality to its doctors, and the lists on which it runs. */
@Service()
export class DoctorSearchService {
  private readonly countries = inject(CountryService);
  private readonly device = inject(DeviceStore);
  private readonly language = inject(LanguageService);
  private readonly navigation = inject(NavController);
  private readonly popUps = inject(PopUps);
  private readonly requests = inject(Requests);
  private readonly router = inject(Router);
  private readonly latest = new Latest();

  /** The specialities that have doctors in the user's country. */
  async specialities(): Promise<SpecialityItem[]> {
    const found = await this.requests.list<SpecialityRecord>('specialities/', { hasdoc: '1', country: await this.countries.chosen() });
    return found.map(({ id_speciality, title, title_ar }) => ({ id: id_speciality, name: title, name_ar: title_ar }));
  }

  /** The governorates of the user's country (parent "0"), or the delegations of one, that have doctors of the speciality. */
  async places(parent: string, speciality: string | undefined, country?: string): Promise<LocationRecord[]> {
    return this.requests.list('locations/', { country: country ?? (await this.countries.chosen()), parent, hasdoc: '1', sep: speciality });
  }

  /** Opens the doctors of a speciality where the user looked last, or the choice of a place; false when the user has gone on meanwhile. */
  async toDoctors(speciality: SpecialityItem): Promise<boolean> {
    const current = this.latest.start();
    const here = () => `${this.router.url} ${this.popUps.shown.size}`;
    const from = here();
    const { id, icon } = speciality;
    const name = this.language.local(speciality, 'name');
    const ville = await this.device.get('gouv');
    const offered = ville !== null && (await this.checkGouv(id, ville));
    if (!current() || here() !== from) return false;
    if (offered) {
      await this.navigation.navigateForward('/user-doctor', { queryParams: { id, name, icon, ville } });
    } else {
      await this.navigation.navigateForward('/user-gouv', { queryParams: { id, name, icon } });
    }
    return true;
  }

  /** A choice that is still on its way leads nowhere any more. */
  stay(): void {
    this.latest.drop();
  }

  /** Whether the stored governorate still has doctors of the speciality. */
  private async checkGouv(speciality: string, ville: string): Promise<boolean> {
    const place = readPlace(ville);
    if (!place) return false;
    const offered = await this.places('0', speciality);
    return offered.some(({ id_location }) => id_location === place.id_location);
  }
}
