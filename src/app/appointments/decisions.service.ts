import { inject, Service } from '@angular/core';
import { slashDate, slashDateTime } from '../core/dates';
import { phoneDigits, plainLetters } from '../core/letters';
import { Outdated, RequestFailed } from '../core/request-failed';
import { StatusMessages } from '../core/status-messages';
import type { AgendaEvent, PatientRecord } from '../records/agenda';
import type { StatusDialogData } from '../records/status';
import { AgendaWorkerService } from './agenda-worker.service';
import { stateOf } from './rdv-states';

/** What somebody decides by: how far an appointment has come, when it is, and whose, as far as he has seen that in the agenda. */
export type Standing = Pick<AgendaEvent, 'type' | 'startTime'> & Partial<Pick<AgendaEvent, 'patient' | 'telemed' | 'allDay'>>;

/** One request of a decision. */
export interface Step<Now, Answer> {
  /** What the request is called, see `taskOf`. */
  task: string;
  /** What it makes of the appointment. */
  makes: Partial<Standing>;
  /** It carries more than that: it is sent also when the appointment is that already, and nothing but its answer says that it was done. */
  always?: boolean;
  /** Whoever has made that of it meanwhile may have wanted it otherwise: it has changed. */
  own?: boolean;
  /** Sends it, given the appointment as it is now; undefined when the server shows none. */
  send: (now: Now | undefined) => Promise<Answer>;
  /** What stands for the answer when the appointment shows that it was done. */
  done?: (now: Now) => Answer;
}

/** Somebody who is not on file yet. */
export const unfiled = '998';

/**
 * By his number on file, or else by name and phone together, however a server writes them: a family shares one, and strangers may share the
 * other. Where the server gives no numbers one of them will do: a colleague may have corrected the other.
 */
export function isSamePerson(one: PatientRecord, other: PatientRecord): boolean {
  const name = plainLetters(one.name ?? '').trim() === plainLetters(other.name ?? '').trim();
  const phone = phoneDigits(one.phone) === phoneDigits(other.phone);
  if (one.id && other.id) return (one.id !== unfiled && String(one.id) === String(other.id)) || (name && phone);
  return name || (phone && !!one.phone);
}

function is(now: Standing, stage: Standing): boolean {
  const time = now.allDay ? slashDate : slashDateTime;
  // Time alone lets a request expire.
  return (
    (now.type === stage.type || now.type === 'Expiré')
    && (stage.telemed ?? now.telemed) === now.telemed
    && time(now.startTime) === time(stage.startTime)
    && (!now.patient || !stage.patient || isSamePerson(now.patient, stage.patient))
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
  /** The last notice that something has changed. */
  private notice: StatusDialogData | null = null;

  /**
   * An appointment at this moment, as `AgendaWorkerService` finds it. One that has become a teleconsultation bears another number: it is its patient's at
   * one of these `times`.
   */
  async look(event: AgendaEvent, ...times: Date[]): Promise<AgendaEvent | null | undefined> {
    const now = await this.worker.look(event);
    if (now !== undefined) return now;
    const days = await Promise.all([event.startTime, ...times].map(async (time) => ({ time, events: await this.worker.dayOf(time) })));
    return days
      .flatMap(({ time, events }) => events?.filter(({ startTime }) => event.allDay || startTime.getTime() === time.getTime()) ?? [])
      .find(({ telemed, patient }) => telemed && isSamePerson(patient, event.patient));
  }

  /**
   * Sends one step after the other, up to the first that fails, and gives the last answer. Only what the appointment has become since a request went out
   * proves that this was done although its answer got lost. What an earlier try has done isn't done again.
   */
  async carryOut<Now extends Standing, Answer>(
    seen: Standing,
    look: () => Promise<Now | null | undefined>,
    steps: readonly Step<Now, Answer>[],
  ): Promise<Answer | undefined> {
    let stage = seen;
    const stages = [seen, ...steps.map(({ makes }) => (stage = { ...stage, ...makes }))];
    // Who goes on has read it.
    if (this.notice && this.notice === this.statusBar.dialogServiceData()) this.statusBar.PopUpShow.next(false);

    /** The appointment, and how many of the steps are done. */
    const reached = async (task: string, sent = false) => {
      const now = await look().catch(() => null);
      // What the server doesn't show may be there all the same, unless it refuses it too.
      const done = now ? stages.findIndex((stage, at) => is(now, stage) && (sent || !steps[at - 1]?.own)) : sent ? -1 : 0;
      if (now !== null && done >= 0) return { now, done };
      if (now === null) {
        this.statusBar.showFailure(task);
        throw new RequestFailed('It is not known what it is by now.', task);
      }
      const ended = now && now.type !== seen.type && stateOf(now.type).ending;
      this.statusBar.showOutdated(ended || 'modifié');
      this.notice = this.statusBar.dialogServiceData();
      void this.worker.getAllEventInit();
      throw new Outdated('It is not what was seen.');
    };

    let answer: Answer | undefined;
    let { now, done } = await reached(steps[0]?.task ?? '');
    for (const [index, step] of steps.entries()) {
      if (step.always || done <= index) {
        try {
          answer = await step.send(now);
          continue;
        } catch (error) {
          if (error instanceof Outdated) throw error;
          ({ now, done } = await reached(step.task, true));
          if (step.always || done <= index) throw error;
          this.statusBar.forgive(step.task);
        }
      }
      answer = now && step.done?.(now);
    }
    return answer;
  }
}
