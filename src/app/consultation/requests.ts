import { inject, signal } from '@angular/core';
import { takeUntilDestroyed } from '@angular/core/rxjs-interop';
import { PopUps } from '../core/pop-ups.service';
import { RequestFailed } from '../core/request-failed';
import { Pushes } from '../device/pushes';
import type { TeleconsultRecord } from '../records/teleconsult';
import { PagedList } from '../ui/lists/paged-list/paged-list';
import { DoctorConsultations } from './doctor-consultations.service';

export type Answer = 'confirm' | 'cancel';

/** The doctor's teleconsultations as a screen shows them, with his answers to requests. */
export class ConsultationRequests {
  private readonly consultations = inject(DoctorConsultations);
  private readonly popUps = inject(PopUps);
  /** Answered since the list was asked for. */
  private readonly answered = new Set<unknown>();
  /** Whose answer, or the list that follows it, is under way. */
  readonly busy = signal<ReadonlySet<unknown>>(new Set());
  readonly records;

  /** The screen shows those that pass `keep`. After an answer they are read again, `pause` milliseconds later. */
  constructor(keep: (record: TeleconsultRecord) => boolean, private readonly pause = 0) {
    this.records = new PagedList<TeleconsultRecord>((_page, current) => this.getPending(current), { pageSize: Infinity, keep });
    void this.records.restart();
    // A patient has asked for one.
    inject(Pushes).of('/agenda').pipe(takeUntilDestroyed()).subscribe(() => void this.records.refresh());
  }

  async setStat(answer: Answer, { id }: TeleconsultRecord): Promise<void> {
    if (this.busy().has(id)) return;
    this.busy.update((ids) => new Set(ids).add(id));
    try {
      await this.consultations.act(answer, id, {}, 'Teleconsult/');
      void this.popUps.toast(answer === 'confirm' ? 'Rendez-vous accepté...' : 'Rendez-vous refusé');
    } catch (error) {
      if (!(error instanceof RequestFailed)) throw error;
    }
    if (this.pause) await new Promise((passed) => setTimeout(passed, this.pause));
    this.answered.add(id);
    await this.records.refresh();
  }

  private async getPending(current: () => boolean): Promise<TeleconsultRecord[]> {
    try {
      return await this.consultations.list();
    } finally {
      if (current()) {
        this.busy.update((ids) => new Set([...ids].filter((id) => !this.answered.has(id))));
        this.answered.clear();
      }
    }
  }
}
