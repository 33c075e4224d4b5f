import { inject, signal } from '@angular/core';
import { Decisions, type Standing } from '../appointments/decisions.service';
import { changes } from '../core/changes';
import { readDate } from '../core/dates';
import { taskOf } from '../core/done';
import { phoneText } from '../core/form';
import { PopUps } from '../core/pop-ups.service';
import { RequestFailed } from '../core/request-failed';
import type { TeleconsultRecord } from '../records/teleconsult';
import { isCancelled } from '../teleconsultation/waiting-time';
import { PagedList } from '../ui/lists/paged-list/paged-list';
import { DoctorConsultations } from './doctor-consultations.service';

export type Answer = 'confirm' | 'cancel';

const outcomes = { confirm: 'Confirmé', cancel: 'Annulé' } as const;

function standingOf(record: TeleconsultRecord): Standing {
  const {
    status,
    datetime,
    patient: { id_patient, name, phone },
  } = record;
  const type = status === 'confirm' ? 'Confirmé' : isCancelled(record) ? 'Annulé' : 'En cours';
  return {
    type,
    startTime: readDate(datetime)?.toDate() ?? new Date(NaN),
    patient: { id: String(id_patient ?? ''), name, phone: phoneText(phone) },
  };
}

/** The doctor's teleconsultations as a screen shows them, with his answers to requests. */
export class ConsultationRequests {
  private readonly consultations = inject(DoctorConsultations);
  private readonly decisions = inject(Decisions);
  private readonly popUps = inject(PopUps);
  /** Answered, and off the screen: a list that was asked for before doesn't bring them back. */
  private readonly gone = new Set<unknown>();
  /** Answered since the list was asked for. */
  private readonly answered = new Set<unknown>();
  /** Whose answer, or the list that follows it, is under way. */
  readonly busy = signal<ReadonlySet<unknown>>(new Set());
  readonly records;

  /** The screen shows those that pass `keep`. After an answer they are read again, `pause` milliseconds later. */
  constructor(
    private readonly keep: (record: TeleconsultRecord) => boolean,
    private readonly pause = 0,
  ) {
    this.records = new PagedList<TeleconsultRecord>((_page, current) => this.getPending(current), {
      pageSize: Infinity,
      keep: (record) => keep(record) && !this.gone.has(record.id),
    });
    void this.records.restart();
    changes('/agenda').subscribe(() => void this.look());
  }

  async setStat(answer: Answer, seen: TeleconsultRecord): Promise<void> {
    const { id } = seen;
    if (this.busy().has(id)) return;
    this.busy.update((ids) => new Set(ids).add(id));
    try {
      // What is listed no more has been called off. An empty list says nothing.
      const look = async () => {
        const records = await this.consultations.list();
        return records.length ? standingOf(records.find((record) => record.id === id) ?? { ...seen, status: 'Annulé' }) : undefined;
      };
      const send = () => this.consultations.act(answer, id, {}, 'Teleconsult/');
      await this.decisions.carryOut(standingOf(seen), look, [
        { task: taskOf('Teleconsult/', this.consultations.form(answer, id)), makes: { type: outcomes[answer] }, send },
      ]);
      void this.popUps.toast(answer === 'confirm' ? 'Rendez-vous accepté...' : 'Rendez-vous refusé');
      // The next card, if there is one, moves up now, not while a finger is on its way to it.
      if (this.records.rows().length > 1) {
        this.gone.add(id);
        this.records.rows.update((rows) => rows.filter((row) => row.id !== id));
      }
    } catch (error) {
      if (!(error instanceof RequestFailed)) throw error;
    }
    if (this.pause) await new Promise((passed) => setTimeout(passed, this.pause));
    this.gone.delete(id);
    this.answered.add(id);
    await this.records.refresh();
  }

  /** Colleagues answer too, and patients change their minds. */
  private async look(): Promise<void> {
    const idle = () => !this.busy().size && this.records.state() === 'end';
    const records = idle() && (await this.consultations.list({ quiet: true }));
    if (records && idle()) this.records.rows.set(records.filter(this.keep));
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
