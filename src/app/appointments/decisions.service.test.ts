/*
 * Plays decisions about one appointment against a server that is just the variable `now`. A case
 * says what the screen showed, what others have changed since, which steps are decided and which
 * of them gets no answer. `play` runs them through `Decisions.carryOut`, then compares the steps
 * that were sent and the outcome. The first table covers changes found before sending, the second
 * those found after a request has failed, and two tests at the end cover an appointment that isn't
 * shown and the notice.
 */
import { TestBed } from '@angular/core/testing';
import { speakFrench } from '../../testing/screen';
import { doctor, settled, TestApp } from '../../testing/test-app';
import { Outdated, RequestFailed } from '../core/request-failed';
import { StatusMessages } from '../core/status-messages';
import type { AgendaEvent } from '../records/agenda';
import { Decisions, type Standing, type Step } from './decisions.service';

const nine = new Date(2050, 4, 11, 9);
const ten = new Date(2050, 4, 11, 10);
const ali = { id: '7', name: 'Ali', phone: '20111222' };
/**
 * Ali after a correction: name and phone both differ, so only the number on file still ties the
 * two together.
 */
const aly = { id: '7', name: 'Aly', phone: '20999888' };
const mona = { id: '8', name: 'Mona', phone: '22333444' };

type Visit = Pick<AgendaEvent, 'type' | 'startTime' | 'patient' | 'telemed'>;
/**
 * `telemed` has to be set here: a stage without it matches either kind of visit, and the
 * conversion would go unnoticed.
 */
const request: Visit = { type: 'En cours', startTime: nine, patient: ali, telemed: false };
const visit: Visit = { ...request, type: 'Confirmé' };

/** What a person can decide. */
const steps = {
  edit: { makes: {}, always: true },
  correct: { makes: { patient: aly }, always: true },
  confirm: { makes: { type: 'Confirmé' } },
  cancel: { makes: { type: 'Annulé' } },
  move: { makes: { startTime: ten } },
  convert: { makes: { telemed: true }, own: true },
} satisfies Record<string, Partial<Step<Visit, string>>>;
type Name = keyof typeof steps;

interface Case {
  seen: Standing;
  /** What others have made of it before he decides. */
  meanwhile?: Partial<Visit>;
  /**
   * Order matters: each step's `makes` is laid over the stage that the steps before it have
   * reached.
   */
  decides: Name[];
  /** Which step comes without an answer, and what the appointment is then. */
  fails?: [Name, Partial<Visit>?];
  /**
   * The steps tried, in order, including the one that fails.
   */
  sends: Name[];
  /**
   * The two French words are looked for in the message on screen; 'failed' is a rejection without
   * that message.
   */
  ends: 'done' | 'failed' | 'modifié' | 'annulé';
}

describe('a decision about an appointment', () => {
  // For a request that is confirmed by now, 'edit' and 'confirm' give the stages request, request,
  // confirmed. The appointment matches the last, so two steps count as done: 'confirm' is skipped,
  // but 'edit' goes out because of `always`.
  it.each<[string, Case]>([
    ['is carried out', { seen: request, decides: ['edit', 'confirm'], sends: ['edit', 'confirm'], ends: 'done' }],
    ['that a colleague has taken too is done', { seen: request, meanwhile: visit, decides: ['confirm'], sends: [], ends: 'done' }],
    ['still brings its texts', { seen: request, meanwhile: visit, decides: ['edit', 'confirm'], sends: ['edit'], ends: 'done' }],
    [
      'about one that was called off is over',
      { seen: request, meanwhile: { type: 'Annulé' }, decides: ['edit', 'confirm'], sends: [], ends: 'annulé' },
    ],
    ['about one that was moved too', { seen: visit, meanwhile: { startTime: ten }, decides: ['cancel'], sends: [], ends: 'modifié' }],
    ['about another patient’s by now too', { seen: visit, meanwhile: { patient: mona }, decides: ['cancel'], sends: [], ends: 'modifié' }],
    [
      'that knows no patient goes by the number',
      { seen: { type: 'En cours', startTime: nine }, decides: ['confirm'], sends: ['confirm'], ends: 'done' },
    ],
    [
      'leaves a colleague’s teleconsultation as he has made it',
      { seen: visit, meanwhile: { telemed: true }, decides: ['convert'], sends: [], ends: 'modifié' },
    ],
  ])('%s', play);

  // Here `carryOut` looks again after the failure. A lost 'confirm' is done if the appointment now
  // matches stage 1, and failed if it is still at stage 0. A step with `always` fails in either
  // case, since its notes can't be seen in the appointment.
  it.each<[string, Case]>([
    ['is done when it shows', { seen: request, decides: ['confirm'], fails: ['confirm', visit], sends: ['confirm'], ends: 'done' }],
    ['has failed when it doesn’t', { seen: request, decides: ['confirm'], fails: ['confirm'], sends: ['confirm'], ends: 'failed' }],
    [
      'has failed though a colleague had confirmed: that saves no note',
      { seen: request, meanwhile: visit, decides: ['edit', 'confirm'], fails: ['edit'], sends: ['edit'], ends: 'failed' },
    ],
    [
      'has failed though a colleague confirms just then',
      { seen: request, decides: ['edit', 'confirm'], fails: ['edit', visit], sends: ['edit'], ends: 'failed' },
    ],
    [
      'is done after a note that was saved',
      { seen: visit, decides: ['edit', 'move'], fails: ['move', { startTime: ten }], sends: ['edit', 'move'], ends: 'done' },
    ],
    [
      'is no colleague’s change when name and number were corrected, and he is filed anew',
      { seen: visit, decides: ['correct'], fails: ['correct', { patient: { ...aly, id: '9' } }], sends: ['correct'], ends: 'failed' },
    ],
    [
      'is over when somebody has called it off',
      { seen: request, decides: ['confirm'], fails: ['confirm', { type: 'Annulé' }], sends: ['confirm'], ends: 'annulé' },
    ],
    [
      'is a teleconsultation when there is one now',
      { seen: visit, decides: ['convert'], fails: ['convert', { telemed: true }], sends: ['convert'], ends: 'done' },
    ],
  ])('without an answer %s', play);

  async function play(_what: string, { seen, meanwhile, decides, fails, sends, ends }: Case) {
    const app = new TestApp();
    await speakFrench();
    await app.signIn(doctor);
    const status = TestBed.inject(StatusMessages);
    // Later spreads win: `request` fills what the screen didn't know, such as the patient, and
    // `meanwhile` overrides what it showed.
    let now = { ...request, ...seen, ...meanwhile };
    const sent: Name[] = [];
    const carryOut = (names: Name[]) =>
      TestBed.inject(Decisions).carryOut<Visit, string>(
        seen,
        () => Promise.resolve(now),
        names.map((name) => ({
          task: name,
          ...steps[name],
          send: () => {
            // Noted before the outcome is known, so a request without an answer counts as sent.
            sent.push(name);
            if (name !== fails?.[0]) return Promise.resolve('answered');
            // The change lands before the rejection, as when the server has done the work and its
            // answer is lost. Without a second entry in `fails`, nothing changes.
            now = { ...now, ...fails[1] };
            return Promise.reject(new RequestFailed());
          },
          done: () => 'shown',
        })),
      );
    const result = await carryOut(decides).then(
      () => 'done',
      () => (status.PopUpShow.value ? /modifié|annulé/.exec(status.dialogServiceData().text)?.[0] : 'failed'),
    );
    expect({ sent, result }).toEqual({ sent: sends, result: ends });
  }

  it('about one that the server neither shows nor changes is no case for another try', async () => {
    const app = new TestApp();
    await speakFrench();
    await app.signIn(doctor);
    const send = () => Promise.reject(new RequestFailed());
    // The first look finds nothing, which still lets the step be sent. After the failure nothing
    // is shown again, and that counts as `Outdated` rather than as a request to repeat.
    const decided = TestBed.inject(Decisions).carryOut(visit, () => Promise.resolve(undefined), [
      { task: 'cancel', ...steps.cancel, send },
    ]);
    await expect(decided).rejects.toThrow(Outdated);
    expect(TestBed.inject(StatusMessages).dialogServiceData().text).toContain('modifié entre-temps');
  });

  it('takes the notice about the last one off the screen', async () => {
    const app = new TestApp();
    await speakFrench();
    await app.signIn(doctor);
    const confirm = (now: Visit) =>
      TestBed.inject(Decisions).carryOut(request, () => Promise.resolve(now), [
        { task: 'confirm', ...steps.confirm, send: () => Promise.resolve() },
      ]);
    // Moved to ten, the appointment matches neither the request nor its confirmed stage, so the
    // notice opens.
    await expect(confirm({ ...request, startTime: ten })).rejects.toThrow();
    expect(TestBed.inject(StatusMessages).PopUpShow.value).toBe(true);
    // `carryOut` closes the notice before it looks, provided the dialog still holds the one that
    // this same service opened.
    await confirm(request);
    await settled();
    expect(TestBed.inject(StatusMessages).PopUpShow.value).toBe(false);
  });
});
