/*
 * Narrows one patient's days by a single choice and draws what is left as sections of cards. The
 * select writes the choice, a computed list filters the input by it, and a DrawnList over that
 * result supplies the rows. The select's options come from the unfiltered days, so each day stays
 * selectable while another is shown. The cards get a non-empty router, which makes a tap unfold
 * their details instead of calling the host's presentModal.
 */
import { Component, computed, input, signal } from '@angular/core';
import { IonContent } from '@ionic/angular/ion-content';
import { IonSelect } from '@ionic/angular/ion-select';
import { IonSelectOption } from '@ionic/angular/ion-select-option';
import { calendarOutline } from 'ionicons/icons';
import type { AgendaDay } from '../../records/agenda';
import { PageHeaderComponent } from '../../ui/bars/page-header/page-header.component';
import { EmptyStateComponent } from '../../ui/lists/empty-state/empty-state.component';
import { DrawnList } from '../../ui/lists/paged-list/paged-list';
import { PagedListComponent } from '../../ui/lists/paged-list/paged-list.component';
import { filterDays } from '../day-filters';
import type { CardsHost } from '../listevent/cards-host';
import { ListeventComponent } from '../listevent/listevent.component';

/** What a practice has with one patient, day by day, as the agenda has loaded it. */
@Component({
  selector: 'app-patient-timeline',
  imports: [EmptyStateComponent, IonContent, IonSelect, IonSelectOption, ListeventComponent, PageHeaderComponent, PagedListComponent],
  template: `
    <app-page-header title="Historique médical du patient" />
    <ion-content>
      <div class="days">
        <ion-select
          label="Filtrer par date"
          interface="alert"
          okText="Valider"
          cancelText="Annuler"
          [value]="choice()"
          [interfaceOptions]="{ header: 'Historique médical', subHeader: 'Sélectionnez votre choix' }"
          (ionChange)="choice.set($event.detail.value ?? '')"
        >
          <ion-select-option value="tous">Tous</ion-select-option>
          <ion-select-option value="vantu">vantu</ion-select-option>
          @for (day of dataHisPatient(); track day) {
            <ion-select-option [value]="day.day">Le {{ day.day }}</ion-select-option>
          }
        </ion-select>
        <app-paged-list [list]="list">
          @for (day of list.rows(); track day.day) {
            <section>
              <h2>Le {{ day.day }}</h2>
              <app-listevent router="PatientTimelineComponent" [EventsData]="day.event" [parent]="parent()" />
            </section>
          }
          <app-empty-state [icon]="icon" title="Aucun rendez-vous" />
        </app-paged-list>
      </div>
    </ion-content>
  `,
  styleUrl: '../days.css',
  host: { dir: 'ltr', lang: 'fr' },
})
export class PatientTimelineComponent {
  /** The patient's days, the latest first. */
  readonly dataHisPatient = input<readonly AgendaDay[]>([]);
  /** The page that opened the editor. */
  readonly parent = input<CardsHost>();

  protected readonly icon = calendarOutline;
  /**
   * Holds '' until something is picked, or when the select reports no value; the filter treats
   * that like 'tous', though no option is marked.
   */
  protected readonly choice = signal('');
  /**
   * Recomputed when the days or the choice change, so a fresh load keeps the current filter.
   */
  private readonly FiltredData = computed(() => {
    const [days, choice] = [this.dataHisPatient(), this.choice()];
    if (!choice || choice === 'tous') return days;
    // The option 'vantu' stands for the filter value 'true' that filterDays expects. Any other
    // choice is a day's own text, compared exactly; if that day is gone after a new load, the
    // result is empty.
    return choice === 'vantu' ? filterDays(days, 'true') : days.filter(({ day }) => day === choice);
  });
  /**
   * Must stay below FiltredData and choice: class fields are initialised in order, and both are
   * passed here as signals.
   */
  protected readonly list = new DrawnList(this.FiltredData, this.choice, 6);
}
