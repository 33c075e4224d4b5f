import { inject, signal } from '@angular/core';
import { taskOf } from '../core/done';
import { PopUps } from '../core/pop-ups.service';
import { RequestFailed } from '../core/request-failed';
import { StatusMessages } from '../core/status-messages';
import type { TeleconsultRecord } from '../records/teleconsult';
import { changes } from '../teleconsultation/changes';
import { PagedList } from '../ui/lists/paged-list/paged-list';
import { isRequest } from './day-groups';
import { DoctorConsultations } from './doctor-consultations.service';

export type Answer = 'confirm' | 'cancel';

/** The doctor's teleconsultations as a screen shows them, with his answers to requests. */
export class ConsultationRequests {
  private readonly consultations = inject(DoctorConsultations);
  private readonly popUps = inject(PopUps);
  private readonly status = inject(StatusMessages);
  /** Answered since the list was asked for. */
  private readonly answered = new Set<unknown>();
  /** The last list, also what this screen doesn't show. */
  private all: readonly TeleconsultRecord[] = [];
  /** Whose answer, or the list that follows it, is under way. */
  readonly busy = signal<ReadonlySet<unknown>>(new Set());
  readonly records;

  /** The screen shows those that pass `keep`. After an answer they are read again, `pause` milliseconds later. */
  constructor(private readonly keep: (record: TeleconsultRecord) => boolean, private readonly pause = 0) {
    this.records = new PagedList<TeleconsultRecord>((_page, current) => this.getPending(current), { pageSize: Infinity, keep });
    void this.records.restart();
    changes('/agenda').subscribe(() => void this.look());
  }

  async setStat(answer: Answer, { id }: TeleconsultRecord): Promise<void> {
    if (this.busy().has(id)) return;
    this.busy.update((ids) => new Set(ids).add(id));
    let failed = false;
    try {
      // Whoever refuses from an old list doesn't mean what a colleague has accepted since.
      const known = answer === 'cancel' ? await this.consultations.list({ quiet: true }) : [];
      // Told as his own failure: the list that is read next would take its own off the screen.
      if (!known) this.status.showFailure(taskOf('Teleconsult/', { action: answer }));
      if (!known || known.some((record) => record.id === id && record.status === 'confirm')) throw new RequestFailed('Nothing was refused.');
      await this.consultations.act(answer, id, {}, 'Teleconsult/');
      this.sayDone(answer);
    } catch (error) {
      if (!(error instanceof RequestFailed)) throw error;
      failed = true;
    }
    if (this.pause) await new Promise((passed) => setTimeout(passed, this.pause));
    this.answered.add(id);
    await this.records.refresh();
    if (failed && this.records.state() === 'end') this.explain(answer, this.all.find((record) => record.id === id));
  }

  private sayDone(answer: Answer): void {
    void this.popUps.toast(answer === 'confirm' ? 'Rendez-vous accepté...' : 'Rendez-vous refusé');
  }

  /** Why an answer failed that nobody waits for any more: only the server's reply was lost, or somebody was quicker. */
  private explain(answer: Answer, now: TeleconsultRecord | undefined): void {
    if (now && isRequest(now)) return;
    if (!now !== (answer === 'cancel')) return this.status.showOutdated();
    this.status.forgive(taskOf('Teleconsult/', { action: answer }));
    this.sayDone(answer);
  }

  /** Colleagues answer too, and patients change their minds. */
  private async look(): Promise<void> {
    const idle = () => !this.busy().size && this.records.state() === 'end';
    const records = idle() && (await this.consultations.list({ quiet: true }));
    if (records && idle()) this.records.rows.set(records.filter(this.keep));
  }

  private async getPending(current: () => boolean): Promise<TeleconsultRecord[]> {
    try {
      const records = await this.consultations.list();
      this.all = records;
      return records;
    } finally {
      if (current()) {
        this.busy.update((ids) => new Set([...ids].filter((id) => !this.answered.has(id))));
        this.answered.clear();
      }
    }
  }
}
