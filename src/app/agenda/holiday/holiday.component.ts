/*
 * Shows the doctor's leaves as `splitHolidays` sorts them, and adds or deletes one. On start the
 * form gets a first span from the inputs and the lists are read. Adding and deleting both go
 * through `change`, which sends the request and has the doctor's record and the appointments
 * renewed. After a success it closes the panel, or only reads the lists again where closing would
 * lose a leave that is still being typed.
 */
import { Component, inject, input, OnInit, signal } from '@angular/core';
import { IonButton } from '@ionic/angular/ion-button';
import { IonContent } from '@ionic/angular/ion-content';
import { IonProgressBar } from '@ionic/angular/ion-progress-bar';
import { add, airplaneOutline } from 'ionicons/icons';
import { AgendaWorkerService } from '../../appointments/agenda-worker.service';
import { dayMonthTime, dayNumber, midnight, slashDateTime } from '../../core/dates';
import { DoctorAccount } from '../../core/doctor-account.service';
import type { Fields } from '../../core/form';
import { SharedForm } from '../../core/meanwhile';
import { PopUp, PopUps } from '../../core/pop-ups.service';
import { Reading } from '../../core/reading';
import { Requests } from '../../core/requests.service';
import { underWay } from '../../core/under-way';
import { Writing } from '../../core/writing.service';
import { byQueue } from '../../doctors/visit-time';
import { PageHeaderComponent } from '../../ui/bars/page-header/page-header.component';
import { TextFieldComponent } from '../../ui/fields/text-field/text-field.component';
import { EmptyStateComponent } from '../../ui/lists/empty-state/empty-state.component';
import { LoadFailedComponent } from '../../ui/lists/load-failed/load-failed.component';
import { AddPaneComponent } from '../../ui/panels/add-pane/add-pane.component';
import { DrawerState } from '../../ui/panels/bottom-sheet/bottom-sheet.component';
import { IonIcon } from '../../ui/pictures/ion-icon';
import { DateLineComponent } from '../date-line/date-line.component';
import { HolidayRecord, splitHolidays } from './holidays';

/** The doctor's leaves and absences: what is to come can be called off, and another one added. */
@Component({
  selector: 'app-holiday',
  imports: [
    AddPaneComponent,
    DateLineComponent,
    EmptyStateComponent,
    IonButton,
    IonContent,
    IonIcon,
    IonProgressBar,
    LoadFailedComponent,
    PageHeaderComponent,
    TextFieldComponent,
  ],
  templateUrl: './holiday.component.html',
  styleUrl: './holiday.component.css',
  host: { dir: 'ltr', lang: 'fr', class: 'ion-page' },
})
export class HolidayComponent implements OnInit {
  readonly popUp = inject<PopUp<{ refreshConfig: true }>>(PopUp);
  private readonly doctorAccount = inject(DoctorAccount);
  private readonly popUps = inject(PopUps);
  private readonly requests = inject(Requests);
  private readonly worker = inject(AgendaWorkerService);

  /** When the new leave begins, by default now. */
  readonly selectedTime = input<Date>();
  /** How many minutes the new leave lasts. */
  readonly duree = input(0);
  /** The panel was opened to add a leave. */
  readonly new = input(false);

  protected readonly icons = { add, airplaneOutline };
  protected readonly DrawerState = DrawerState;
  protected readonly drawerState = signal(DrawerState.Bottom);
  protected readonly lists = new Reading<ReturnType<typeof splitHolidays>>();
  protected readonly sending = underWay({ cover: true });

  /**
   * Both dates are placeholders until `ngOnInit` knows the inputs.
   */
  protected readonly form = new SharedForm({ title: '', deb: new Date(), fin: new Date() });
  protected readonly submitted = signal(false);

  protected readonly dayNumber = dayNumber;
  protected readonly dayMonthTime = dayMonthTime;

  constructor() {
    inject(Writing).alsoIn(this.form.changed);
  }

  ngOnInit(): void {
    // With a selected time of 14:30 on 3 May and a `duree` of 45, the leave runs from 14:30 to
    // 15:15; by queue it runs from midnight of 3 May to midnight of 4 May. With the default
    // `duree` of 0 start and end fall together, and `submit` turns that down until one of them is
    // moved.
    const time = this.selectedTime() ?? this.worker.now();
    // Where visits have no hour, a leave takes whole days.
    const [deb, fin] = byQueue(this.doctorAccount.medecinData(), false)
      ? [midnight(time), midnight(time, 1)]
      : [time, new Date(time.getTime() + this.duree() * 60_000)];
    this.form.renew({ title: '', deb, fin });
    if (this.new()) this.drawerState.set(DrawerState.Docked);
    void this.getConge();
  }

  protected async getConge(): Promise<void> {
    const answer = this.requests.read('doctorInfos/', { action: 'conges', id: this.doctorAccount.id });
    // The time that divides the lists is taken when the answer arrives, not when it is asked for.
    await this.lists.read(answer.then((reply) => splitHolidays(reply, this.worker.now())));
  }

  /** Where the new start lies after the end, the end moves too. */
  protected setStart(start: Date): void {
    // From 10:00 to 12:00, a start moved to 11:00 leaves the end alone, while one moved to 13:00
    // takes the end to 15:00, so the two hours are kept. A start at 12:00 exactly moves the end as
    // well, to 14:00.
    const { deb, fin } = this.form.fields();
    // The end may have been set before the start; the length then counts as 0 instead of pulling
    // the new end before the new start.
    const length = Math.max(fin.getTime() - deb.getTime(), 0);
    this.form.edit({ deb: start, fin: fin > start ? fin : new Date(start.getTime() + length) });
  }

  protected async submit(): Promise<void> {
    this.submitted.set(true);
    const { title, deb, fin } = this.form.fields();
    if (!title) return this.popUps.toast('Champ est obligatoire...');
    // An end equal to the start is refused too, as such a leave would last no time.
    if (fin <= deb) return this.popUps.toast('La date de fin doit suivre la date de début');
    await this.change({ do: 'new', title, start: slashDateTime(deb), end: slashDateTime(fin) }, 'Congé a été ajouté avec succès.');
  }

  /**
   * Nothing is sent without a yes. Whether the panel stays open is decided by the form's state
   * after the answer, not when the question was put.
   */
  protected async deleteConge({ id_off }: HolidayRecord): Promise<void> {
    const yes = await this.popUps.ask({
      title: 'Supprimer!',
      text: ['Voulez vous vraiment ', { bold: 'supprimer' }, ' ce congé!!!'],
      yes: 'Oui',
      no: 'Non',
      destroys: true,
      dir: 'ltr',
    });
    // A new leave that is typed in but not sent yet stays.
    if (yes) await this.change({ do: 'delete', id_off }, 'Congé a été supprimé avec succès...', this.form.changed());
  }

  /** The doctor's record and the appointments follow, and with them every calendar. */
  private async change(fields: Fields, done: string, stays = false): Promise<void> {
    // The toast and the closing belong inside `run`, so that `sending` also covers the reading of
    // the lists where the panel stays open.
    await this.sending.run(async () => {
      try {
        await this.requests.write('doctorInfos/', { action: 'conges', id: this.doctorAccount.id, ...fields });
      } catch (error) {
        // Only the answer may have got lost.
        void this.getConge();
        // Thrown on so that the toast of success and the closing are skipped and the failure
        // reaches `sending`.
        throw error;
      } finally {
        // Done after a success and after a failure alike, since the server may have made the
        // change in both cases. Neither is waited for, so the panel can close before the new data
        // is there.
        void this.doctorAccount.load({ quiet: true });
        this.worker.renew();
      }
      void this.popUps.toast(done);
      // `refreshConfig` goes to whoever opened the panel, as its result.
      await (stays ? this.getConge() : this.popUp.close({ refreshConfig: true }));
    });
  }
}
