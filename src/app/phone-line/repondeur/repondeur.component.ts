/*
 * Shows the calls to the practice's phones under their days, and lets the user call back, open a
 * caller's history or answer an appointment that came with a call. The paged rows are the shared
 * state: the days are derived from them, so replacing one row is enough to regroup the view.
 * Calling back and confirming an appointment patch the row concerned, while a change made in the
 * appointment editor refreshes the list from the server.
 */
import { Component, computed, inject, signal } from '@angular/core';
import { IonButton } from '@ionic/angular/ion-button';
import { IonContent } from '@ionic/angular/ion-content';
import {
  arrowRedoOutline,
  calendarOutline,
  call,
  callOutline,
  checkmarkDoneOutline,
  hourglassOutline,
  settingsOutline,
  syncOutline,
  timeOutline,
} from 'ionicons/icons';
import { AgendaWorkerService } from '../../appointments/agenda-worker.service';
import { AppointmentEditor } from '../../appointments/appointment-editor.service';
import { clockTime, shortDay } from '../../core/dates';
import { DoctorAccount } from '../../core/doctor-account.service';
import { Latest } from '../../core/latest';
import { Loading } from '../../core/loading.service';
import { PopUps } from '../../core/pop-ups.service';
import { Requests } from '../../core/requests.service';
import { Dialer } from '../../device/dialer';
import type { RecordId } from '../../records/teleconsult';
import { PageHeaderComponent } from '../../ui/bars/page-header/page-header.component';
import { EmptyStateComponent } from '../../ui/lists/empty-state/empty-state.component';
import { PagedList } from '../../ui/lists/paged-list/paged-list';
import { PagedListComponent } from '../../ui/lists/paged-list/paged-list.component';
import { IonIcon } from '../../ui/pictures/ion-icon';
import { AnsweringAppointmentRecord, AnsweringCallRecord, callDays } from './answering-calls';

/** Who has called the practice's phones, and the way to call back. */
@Component({
  selector: 'app-repondeur',
  imports: [EmptyStateComponent, IonButton, IonContent, IonIcon, PagedListComponent, PageHeaderComponent],
  templateUrl: './repondeur.component.html',
  styleUrl: './repondeur.component.css',
  host: { dir: 'ltr', lang: 'fr' },
})
export class RepondeurComponent {
  private readonly doctorAccount = inject(DoctorAccount);
  private readonly worker = inject(AgendaWorkerService);
  private readonly dialer = inject(Dialer);
  private readonly appointmentEditor = inject(AppointmentEditor);
  private readonly loading = inject(Loading);
  private readonly popUps = inject(PopUps);
  private readonly requests = inject(Requests);
  private readonly latest = new Latest();

  protected readonly icons = { arrowRedoOutline, callOutline, calendarOutline, hourglassOutline, settingsOutline, timeOutline };
  protected readonly formaDate = shortDay;
  protected readonly formaTime = clockTime;
  /**
   * The loader reads the doctor field, which is initialised further down. That works because it
   * runs only when a page is asked for, and the first request comes from the constructor, after
   * all the fields are set.
   */
  protected readonly calls = new PagedList<AnsweringCallRecord>((page) =>
    this.requests.list('repondeur/', { action: 'get', page, id_doctor: this.doctor }),
  );

  protected readonly days = computed(() => callDays(this.calls.rows()));
  /** The call whose history is open. */
  protected readonly selected = signal<RecordId | null>(null);
  protected readonly histos = signal<readonly { date: string }[]>([]);
  private readonly doctor = this.doctorAccount.id;

  constructor() {
    void this.calls.restart();
  }

  /**
   * The last entry counts when a call has several; a null, missing or empty list gives undefined.
   * The entry itself is returned, not a copy, and openPopup relies on that to find it again.
   */
  protected appointment({ appointments }: AnsweringCallRecord): AnsweringAppointmentRecord | undefined {
    return appointments?.at(-1);
  }

  /** What has become of a call. A tap on it calls back in any case. */
  protected stateOf({ received, recalled }: AnsweringCallRecord) {
    if (received !== '1') return { name: 'En attente', look: 'waiting', icon: syncOutline };
    return recalled === '0' ? { name: 'Rappeler', look: 'open', icon: call } : { name: 'Rappelé', look: '', icon: checkmarkDoneOutline };
  }

  protected async getHisto({ id, caller }: AnsweringCallRecord): Promise<void> {
    // Starting comes before the closing check, so a tap that closes a history also outdates a
    // request still under way. If call A is tapped and then B before A has answered, A's answer is
    // dropped and B's is shown.
    const current = this.latest.start();
    if (this.selected() === id) return this.selected.set(null);
    // A failed request becomes null, which leaves the selection and the history shown so far as
    // they are.
    const histos = await this.requests
      .list<{ date: string }>('repondeur/', { action: 'histo', id_doctor: this.doctor, caller })
      .catch(() => null);
    if (!current() || !histos) return;
    this.histos.set(histos);
    this.selected.set(id);
  }

  /** Calls the caller back, and marks the call; a withheld number can't be called. */
  protected async callNow(answered: AnsweringCallRecord): Promise<void> {
    // One digit is enough to go on; null, an empty text or a word such as "Anonyme" stops here,
    // before anything is dialled or written.
    if (!/\d/.test(answered.caller ?? '')) return;
    this.dialer.call(answered.caller ?? '');
    // Dialling doesn't wait for the mark. If the write fails, the error is swallowed and the row
    // keeps its old state.
    await this.requests.write('repondeur/', { action: 'recalled', id: answered.id }).then(
      () => this.change(answered, { recalled: '1' }),
      () => undefined,
    );
  }

  protected async openPopup(answered: AnsweringCallRecord): Promise<void> {
    const appointment = this.appointment(answered);
    // Null and undefined both mean that no answer has been given. Any other value, 0 and false
    // included, counts as answered and keeps the popover from opening.
    if (!appointment || appointment.is_confirm != null) return;
    const load = () => import('../vantucl-rdv/vantucl-rdv.component').then((m) => m.VantuclRdvComponent);
    const result = await this.popUps.popover(load, { appointment, number: answered.caller ?? '' }, { cssClass: 'wide' }).closed;
    if (!result) return;
    if ('manage' in result) return this.manage(String(appointment.id_appointment));
    // Only the entry shown in the popover gets the answer. The array is rebuilt with a new object
    // for it, and the call's other appointments stay the same objects.
    const appointments = answered.appointments?.map((one) => (one === appointment ? { ...one, is_confirm: result.confirm } : one));
    this.change(answered, { appointments });
  }

  private async manage(appointment: string): Promise<void> {
    const data = await this.loading.during(() => this.worker.find(appointment));
    // The refresh needs both an appointment that was found and an editor that closed with an
    // action; a dismissed editor leaves the list alone.
    if (data && (await this.appointmentEditor.open({ data }))?.action) await this.calls.refresh();
  }

  /**
   * Rows are matched by id, not by object, so a change still lands after a refresh has replaced
   * them. If the call is no longer in the list, nothing changes.
   */
  private change({ id }: AnsweringCallRecord, changes: Partial<AnsweringCallRecord>): void {
    this.calls.rows.update((calls) => calls.map((one) => (one.id === id ? { ...one, ...changes } : one)));
  }

  protected toSetting(): void {
    void this.popUps.modal(() => import('../repondeur-setting/repondeur-setting.component').then((m) => m.RepondeurSettingComponent));
  }
}
