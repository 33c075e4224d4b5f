/*
 * Reads the past appointments of the patient account as the component is constructed and shows
 * them latest first in a bottom sheet. The template chooses its branch from one shared Reading:
 * rows while there are entries, the empty state for a list that came back empty, the retry block
 * after a failed read, and skeleton rows otherwise. Retrying runs the same read again. Closing is
 * left to the parent, which hears of it through one output, whether the sheet, the button or the
 * step to booking caused it.
 */
import { Component, inject, output } from '@angular/core';
import { NavController } from '@ionic/angular/nav-controller';
import { calendarOutline, closeOutline } from 'ionicons/icons';
import { dashDate, practiceTime } from '../../core/dates';
import { texts } from '../../core/language.service';
import { PatientAccount } from '../../core/patient-account.service';
import { Reading } from '../../core/reading';
import { Requests } from '../../core/requests.service';
import type { PatientRdvRecord } from '../../records/patient-rdv';
import { EmptyStateComponent } from '../../ui/lists/empty-state/empty-state.component';
import { LoadFailedComponent } from '../../ui/lists/load-failed/load-failed.component';
import { SkeletonListComponent } from '../../ui/lists/skeleton-list/skeleton-list.component';
import { BottomSheetComponent } from '../../ui/panels/bottom-sheet/bottom-sheet.component';
import { IonIcon } from '../../ui/pictures/ion-icon';
import { byTime } from '../appointments/appointments';
import { RdvIdentityComponent } from '../appointments/rdv-identity.component';
import { RdvTimeComponent } from '../appointments/rdv-time.component';

/** The past appointments, in a sheet to draw up from the foot of the screen. */
@Component({
  selector: 'app-history-sheet',
  imports: [
    BottomSheetComponent,
    EmptyStateComponent,
    IonIcon,
    LoadFailedComponent,
    RdvIdentityComponent,
    RdvTimeComponent,
    SkeletonListComponent,
  ],
  template: `
    <app-bottom-sheet [dockedHeight]="300" (closed)="closed.emit()">
      <header>
        <h2 class="grow">{{ texts().Historique }}</h2>
        <button type="button" class="plain" [attr.aria-label]="controls().fermer" (click)="closed.emit()"
          ><ion-icon [icon]="icons.closeOutline"
        /></button>
      </header>
      @for (rdv of rdvs.value(); track rdv.id_appointment) {
        <article>
          <app-rdv-identity [rdv]="rdv" />
          <app-rdv-time [rdv]="rdv" />
        </article>
      } @empty {
        @if (rdvs.value()) {
          <app-empty-state [icon]="icons.calendarOutline" [title]="texts().Aucun" [action]="controls().reserver" (act)="book()" />
        } @else if (rdvs.failed()) {
          <app-load-failed (again)="getHisto()" />
        } @else {
          <app-skeleton-list [rows]="3" />
        }
      }
    </app-bottom-sheet>
  `,
  styles: `
    header {
      display: flex;
      align-items: center;
    }
    header button {
      display: grid;
      place-items: center;
      inline-size: var(--touch);
      font-size: 26px;
    }
    article {
      display: flex;
      flex-direction: column;
      gap: var(--space-2);
      padding-block: var(--space-4);
      border-block-start: 1px solid var(--vantu-line);
    }
  `,
})
export class HistorySheetComponent {
  private readonly patientAccount = inject(PatientAccount);
  private readonly navigation = inject(NavController);
  private readonly requests = inject(Requests);
  readonly closed = output();

  protected readonly texts = texts('user-agenda');
  protected readonly controls = texts('controls');
  protected readonly icons = { calendarOutline, closeOutline };
  /**
   * An empty array is truthy, and the template relies on that to tell "nothing there" from "not
   * read yet". A default of [] would show the empty state while the first answer is still on its
   * way.
   */
  protected readonly rdvs = new Reading<PatientRdvRecord[]>();

  constructor() {
    void this.getHisto();
  }

  protected async getHisto(): Promise<void> {
    // The current day goes out as `end` here, while the agenda page sends the same day as `start`
    // with the same action. The two queries share that boundary and have to change together.
    const fields = { action: 'newget', id: this.patientAccount.id, end: dashDate(practiceTime()) };
    const answer = this.requests.list<PatientRdvRecord>('patient/rdv/', fields, { under: 'appointment' });
    // The sorting is part of the promise handed to the reading, so the template does not get to
    // see an unsorted list. A rejected request skips the sort and reaches the reading as a
    // rejection.
    await this.rdvs.read(answer.then((all) => byTime(all, 'latest')));
  }

  protected book(): void {
    // The sheet is reported closed before the navigation starts. Ionic keeps the page that is left
    // in its stack, so a sheet still open there would be met again on the way back.
    this.closed.emit();
    void this.navigation.navigateForward('/user-speciality');
  }
}
