import { inject, Service } from '@angular/core';
import { slashDate, slashDateTime } from '../core/dates';
import { phoneDigits, plainLetters } from '../core/letters';
import { Outdated, RequestFailed } from '../core/request-failed';
import { StatusMessages } from '../core/status-messages';
import type { AgendaEvent, PatientRecord } from '../records/agenda';
import type { StatusDialogData } from '../records/status';
import { AgendaWorkerService } from './agenda-worker.service';
import { stateOf } from './rdv-states';

/** What a decision rests on: an appointment's status, its time and its patient, as far as the agenda has shown them. */
export type Standing = Pick<AgendaEvent, 'type' | 'startTime'> & Partial<Pick<AgendaEvent, 'patient' | 'telemed' | 'allDay'>>;

/** One request of a decision. */
export interface Step<Now, Answer> {
  /** What the request is called, see `taskOf`. */
  task: string;
  /** What the request makes of the appointment. */
  makes: Partial<Standing>;
  /** The request carries notes too: it is sent also when the appointment is already what it `makes`, and only its answer says that it was done. */
  always?: boolean;
  /** If a colleague has done the same meanwhile, the details may differ: that counts as a change, not as done. */
  own?: boolean;
  /** Sends the request, given the appointment as it is now; undefined when the server shows none. */
  send: (now: Now | undefined) => Promise<Answer>;
  /** What stands for a lost answer when the appointment shows that the request was done. */
  done?: (now: Now) => Answer;
}

/** The number of a patient who is not on file yet. */
export const unfiled = '998';

const sameName = (one: PatientRecord, other: PatientRecord) =>
  plainLetters(one.name ?? '').trim() === plainLetters(other.name ?? '').trim();
const samePhone = (one: PatientRecord, other: PatientRecord) => phoneDigits(one.phone) === phoneDigits(other.phone);

/** Compares patients by their number on file, or else by name and phone together: a family shares a phone, and strangers may share a name. */
export const isSurelySame = (one: PatientRecord, other: PatientRecord): boolean =>
  (!!one.id && one.id !== unfiled && String(one.id) === String(other.id)) || (sameName(one, other) && samePhone(one, other));

/** Where the server gives no numbers on file, name or phone is enough: a colleague may have corrected the other. */
export function isSamePerson(one: PatientRecord, other: PatientRecord): boolean {
  if (one.id && other.id) return isSurelySame(one, other);
  return sameName(one, other) || (samePhone(one, other) && !!one.phone);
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
 * Colleagues and patients change appointments too. A decision about an appointment counts only as long as that is what the screen showed;
 * otherwise nothing is sent, and a message says so.
 */
@Service()
export class Decisions {
  private readonly statusBar = inject(StatusMessages);
  private readonly worker = inject(AgendaWorkerService);
  /** The last notice that something has changed. */
  private notice: StatusDialogData | null = null;

  /**
   * An appointment at this moment, as `AgendaWorkerService` finds it. A visit that has become a teleconsultation bears another number: it is
   * looked for by its patient, at its own time and at these `times`.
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
    // With the next decision, the notice about the last one has been read.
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
      this.tellChange(seen, now);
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

  /** Says what has become of the appointment, and shows the agenda as it is now. */
  private tellChange(seen: Standing, now: Standing | undefined): void {
    const ended = now && now.type !== seen.type && stateOf(now.type).ending;
    this.statusBar.showOutdated(ended || 'modifié');
    this.notice = this.statusBar.dialogServiceData();
    void this.worker.getAllEventInit();
  }
}
