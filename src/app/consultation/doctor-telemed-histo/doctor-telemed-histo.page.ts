/*
 * Shows the doctor the unanswered requests from today on, grouped by day and narrowed by a search.
 * The list drops confirmed and past records first; rdv then applies the search text to what is
 * left and groups the matches. Typing only filters the rows already loaded. Answers from a card go
 * back to the same list, which also tells which cards are busy.
 */
import { Component, computed, inject, signal } from '@angular/core';
import { IonContent } from '@ionic/angular/ion-content';
import { IonSearchbar } from '@ionic/angular/ion-searchbar';
import { calendarClearOutline, searchOutline } from 'ionicons/icons';
import { isoDate } from '../../core/dates';
import { phoneText } from '../../core/form';
import { plainLetters } from '../../core/letters';
import { PopUps } from '../../core/pop-ups.service';
import { Dialer } from '../../device/dialer';
import { minuteClock } from '../../teleconsultation/minute-clock';
import { PageHeaderComponent } from '../../ui/bars/page-header/page-header.component';
import { SearchNameDirective } from '../../ui/fields/search-name.directive';
import { EmptyStateComponent } from '../../ui/lists/empty-state/empty-state.component';
import { PagedListComponent } from '../../ui/lists/paged-list/paged-list.component';
import { byDay } from '../day-groups';
import { RequestCardComponent } from '../request-card/request-card.component';
import { ConsultationRequests } from '../requests';

/** Phone numbers are written with blanks and without: both are found. */
const plain = (text: string) => plainLetters(text).replace(/\s/g, '');

/** The patients who ask the doctor for a teleconsultation, from today on. */
@Component({
  selector: 'app-doctor-telemed-histo',
  imports: [
    EmptyStateComponent,
    IonContent,
    IonSearchbar,
    PagedListComponent,
    PageHeaderComponent,
    RequestCardComponent,
    SearchNameDirective,
  ],
  template: `
    <app-page-header picture="assets/img/Logo-Vantu-(Blanc).svg" />
    <ion-content>
      <div class="column">
        <ion-searchbar placeholder="Trouvez vos rendez-vous" [debounce]="100" (ionInput)="txt.set($event.detail.value ?? '')" />
        <h1>Rendez-vous en attente</h1>
        <app-paged-list [list]="list.records">
          @for (group of rdv(); track group.day) {
            <section>
              <h2
                ><bdi>{{ group.date }}</bdi></h2
              >
              @for (rdv of group.data; track rdv.id) {
                <app-request-card [rdv]="rdv" [busy]="list.busy().has(rdv.id)" (answer)="list.setStat($event, rdv)" (call)="call($event)" />
              }
            </section>
          } @empty {
            @if (list.records.rows().length) {
              <app-empty-state [icon]="icons.searchOutline" title="Aucun résultat" />
            }
          }
          <app-empty-state [icon]="icons.calendarClearOutline" title="Aucune demande n'a été faite" />
        </app-paged-list>
      </div>
    </ion-content>
  `,
  styleUrls: ['../../ui/bars/page-header/brand.css', '../day-groups.css'],
  host: { dir: 'ltr', lang: 'fr' },
})
export class DoctorTelemedHistoPage {
  private readonly dialer = inject(Dialer);
  private readonly popUps = inject(PopUps);

  protected readonly icons = { calendarClearOutline, searchOutline };
  private readonly now = minuteClock();
  /**
   * Serves both as the lower bound in the list's filter and as the reference day for the groups,
   * so the two agree about what today is. It stands above list because fields are set from top to
   * bottom and the filter reads it.
   */
  private readonly today = computed(() => isoDate(this.now()));
  /** Read again a second after an answer: the server needs a moment until its list knows of it. */
  protected readonly list = new ConsultationRequests(
    ({ status, datetime }) => status !== 'confirm' && isoDate(datetime) >= this.today(),
    1000,
  );
  /**
   * Holds the text as typed; rdv brings it into the form for comparing.
   */
  protected readonly txt = signal('');
  /**
   * Search text and patient data pass through the same plain, otherwise they could not meet: "06
   * 12" becomes "0612" and is found in "06 12 34", which becomes "061234". Name and phone are
   * tested separately, so a search cannot begin in one and end in the other. The match may lie
   * anywhere in the text.
   */
  protected readonly rdv = computed(() => {
    // Without a search this is an empty string, which every text includes: all requests stay, even
    // those of a patient with neither name nor phone, since a missing value is read as ''.
    const wanted = plain(this.txt());
    return byDay(
      this.list.records
        .rows()
        .filter(({ patient }) => [patient.name, patient.phone].some((text) => plain(phoneText(text) ?? '').includes(wanted))),
      this.today(),
    );
  });

  /**
   * The number appears in the question, so the doctor sees whom he is about to dial; anything but
   * a yes leaves the dialer alone.
   */
  protected async call(phone: string): Promise<void> {
    if (await this.popUps.ask({ title: 'Confirmer!', text: `Voulez-vous appeler ${phone}`, yes: 'Oui', no: 'Non', dir: 'ltr' }))
      this.dialer.call(phone);
  }
}
