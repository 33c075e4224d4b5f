import { inject, Service } from '@angular/core';
import { slashDate, slashDateTime } from '../core/dates';
import { Outdated, RequestFailed } from '../core/request-failed';
import { StatusMessages } from '../core/status-messages';
import type { AgendaEvent, PatientRecord } from '../records/agenda';
import { AgendaWorkerService } from './agenda-worker.service';

/** What somebody decides by: how far an appointment has come, when it is, and whose. */
export type Standing = Pick<AgendaEvent, 'type' | 'startTime' | 'patient'> & Partial<Pick<AgendaEvent, 'telemed' | 'allDay'>>;

/** One request of a decision. */
export interface Step<Now, Answer> {
  /** What the request is called, see `taskOf`. */
  task: string;
  /** What it makes of the appointment. */
  makes: Partial<Standing>;
  /** It carries more than that: it is sent also when the appointment is that already. */
  always?: boolean;
  /** Sends it, given the appointment as it is now; undefined when the server shows none. */
  send: (now: Now | undefined) => Promise<Answer>;
}

/** How the practice hears that an appointment won't take place. */
const endings = new Map<string, 'annulé' | 'supprimé'>([
  ['Annulé', 'annulé'],
  ['Supprimé', 'supprimé'],
]);

/** Somebody who is not on file yet. */
export const unfiled = '998';

/** By his number on file, or else by his name or phone: a colleague may have corrected one of them. */
export function isSamePerson(one: PatientRecord, other: PatientRecord): boolean {
  const ids = [one.id, other.id].filter((id) => id && id !== unfiled);
  return ids.length === 2 ? String(ids[0]) === String(ids[1]) : one.name === other.name || (!!one.phone && one.phone === other.phone);
}

function is(now: Standing, stage: Standing): boolean {
  const time = now.allDay ? slashDate : slashDateTime;
  // Time alone lets a request expire.
  return (
    (now.type === stage.type || now.type === 'Expiré')
    && (stage.telemed ?? now.telemed) === now.telemed
    && time(now.startTime) === time(stage.startTime)
    && isSamePerson(now.patient, stage.patient)
  );
}

/**
 * Colleagues and patients change appointments too. Whatever somebody decides about one counts only as long as it is what he has seen;
 * otherwise nothing is sent, and that is said.
 */
@Service()
export class Decisions {
  private readonly statusBar = inject(StatusMessages);
  private readonly worker = inject(AgendaWorkerService);

  /** Sends one step after the other, up to the first that fails, and gives the last answer. What an earlier try has done, if only its answer was lost, isn't done again. */
  async carryOut<Now extends Standing, Answer>(
    seen: Standing,
    look: () => Promise<Now | null | undefined>,
    steps: readonly Step<Now, Answer>[],
  ): Promise<Answer | undefined> {
    let stage = seen;
    const stages = [seen, ...steps.map(({ makes }) => (stage = { ...stage, ...makes }))];

    /** The appointment, and how many of the steps are done. */
    const reached = async (task: string) => {
      const now = await look().catch(() => null);
      const done = now ? stages.findIndex((stage) => is(now, stage)) : 0;
      if (now !== null && done >= 0) return { now, done };
      if (now) {
        const ended = now.type !== seen.type && endings.get(now.type);
        this.statusBar.showOutdated(ended || 'modifié');
        void this.worker.getAllEventInit();
      } else {
        this.statusBar.showFailure(task);
      }
      throw new (now ? Outdated : RequestFailed)('It is not known to be what was seen.');
    };

    let answer: Answer | undefined;
    let { now, done } = await reached(steps[0]?.task ?? '');
    for (const [index, { task, always, send }] of steps.entries()) {
      if (index < done && !always) continue;
      try {
        answer = await send(now);
      } catch (error) {
        if (error instanceof Outdated) throw error;
        ({ now, done } = await reached(task));
        if (done <= index) throw error;
        this.statusBar.forgive(task);
      }
    }
    return answer;
  }
}
