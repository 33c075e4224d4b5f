/*
 * Drives the profile page through its rendered fields and buttons and checks what it sends to the
 * server. `open` signs a doctor in, replaces the pop-ups with mocks, answers the first reading of
 * the record and hands back helpers bound to that screen. A test then changes something, calls
 * `save`, which also answers the reading the page makes before it writes, and examines the form of
 * the edit request. Requests stay open until a test answers them, so the order of the answers is
 * part of what is tested. Tests share nothing but the constant `record`, which they spread instead
 * of changing.
 */
import type { TestRequest } from '@angular/common/http/testing';
import { TestBed } from '@angular/core/testing';
import { giveFile, show } from '../../../testing/screen';
import { broken, doctor, formOf, liveAt, openedPanel, TestApp } from '../../../testing/test-app';
import { PopUps } from '../../core/pop-ups.service';
import { StatusMessages } from '../../core/status-messages';
import { Uploads } from '../../core/uploads.service';
import type { DoctorProfileRecord } from '../../records/doctor-profile';
import { NewProfilPage } from './new-profil.page';

/**
 * The starting point that tests spread and override. The empty `opening` stands for a doctor who
 * has not set hours yet, and both fees are filled in, so that changing one of them is enough to
 * save.
 */
const record: DoctorProfileRecord = {
  id_doctor: '4',
  type: 'Dr',
  firstname: 'Salma',
  lastname: 'Ben Youssef',
  pays_doc: 'tn',
  has_telemed: 1,
  duration: '30',
  duration_telemed: 20,
  price_telemed: 50,
  price_telemed_euro: 40,
  rib: null,
  speciality: { id_speciality: '7', title: 'Cardiologue' },
  photos: [],
  location: { state: { id_location: '1' }, city: { id_location: '11' } },
  opening: [],
  acts: [
    { id: '5', name: 'ECG', active: 1 },
    { id: '6', name: 'Holter', active: 1 },
  ],
  substitutes: [{ name: 'Ali Mansour', name_ar: 'علي', start_date: '2027-01-04', end_date: '2027-01-08' }],
};

/**
 * `answer` is the body for the first reading: a list with one record, or 500 for a failure.
 */
async function open(answer: unknown = [record]) {
  const toast = vi.fn(() => Promise.resolve());
  // Questions are answered with no unless a test says otherwise, so a doctor who is asked on
  // leaving stays on the page and can go on typing.
  const ask = vi.fn(() => Promise.resolve(false));
  const modal = () => openedPanel(undefined);
  // The unused parameters give the mock its types: the photo test takes `remove` out of the
  // recorded call.
  const pictures = vi.fn((_: readonly string[], _options: { remove: (photo: string) => Promise<boolean> }) => openedPanel(undefined));
  const app = new TestApp([], [{ provide: PopUps, useValue: { toast, ask, modal, pictures, popover: modal } }]);
  await app.signIn(doctor);
  const screen = await show(NewProfilPage);
  /** The requests of this kind that wait for an answer. */
  const sent = async (endpoint: string, action?: string) => {
    // The page may still be rendering or chaining promises. Without this pause a request about to
    // be sent would be missed, and an expected empty list would prove nothing.
    await screen.rest();
    // Takes what earlier calls left over together with what has arrived since. Requests that
    // aren't wanted now go back to `waiting`, so asking for an edit doesn't lose a reading that a
    // later step wants to answer.
    const all = waiting.splice(0).concat(['doctorInfos/', 'locations/', 'getmotifs/', 'motifConfig/'].flatMap((one) => app.requests(one)));
    // Without an action, any request to the endpoint matches.
    const wanted = (one: TestRequest) => one.request.url.endsWith(endpoint) && (!action || formOf(one)['action'] === action);
    waiting.push(...all.filter((one) => !wanted(one)));
    return all.filter(wanted);
  };
  // Declared after `sent`, which uses it. That works because the first call comes further down,
  // once this line has run.
  const waiting: TestRequest[] = [];
  // If the request a test expects was not sent, `request` is undefined and the flush throws, which
  // ends the test at that step.
  const answered = async (request: TestRequest | undefined, body: unknown) => {
    // The number 500 is a marker here: it is sent as the failure `broken` describes, while other
    // bodies arrive as successful answers.
    if (body === 500) request!.flush('', broken);
    else request!.flush(body as object);
    await screen.rest();
  };
  const view = async (body: unknown) => answered((await sent('doctorInfos/', 'view'))[0], body);
  // Answered before `open` returns, so tests begin with the record on show, or with the failure
  // they asked for.
  await view(answer);
  return {
    screen,
    toast,
    ask,
    pictures,
    sent,
    answered,
    view,
    shows: (text: string) => screen.element.textContent.includes(text),
    /** Saves. The app first reads the record, as a colleague may have left it. */
    save: async (now = record) => {
      // Throws if no save button is on show, so a call to `save` also checks that the page offers
      // one.
      screen.all('app-floating-button')[0]!.click();
      // Readings are answered with `now`, which lets a test slip in a colleague's changes. The
      // returned list is empty where the page has declined to save.
      for (const reading of await sent('doctorInfos/', 'view')) await answered(reading, [now]);
      return sent('doctorInfos/', 'edit');
    },
  };
}

it('edits nothing until the record is there', async () => {
  const { screen, view } = await open(500);
  const controls = () => screen.all('input, textarea, ion-toggle, ion-select, app-floating-button');
  expect(controls()).toEqual([]);
  await screen.tap('Réessayer');
  // An empty list is a successful answer without a record. It has to count like a failure: no
  // fields, and another try on offer.
  await view([]);
  expect(controls()).toEqual([]);
  await screen.tap('Réessayer');
  await view([record]);
  expect(screen.find('Nom').value).toBe('Ben Youssef');
});

// One request has to carry changes from several tabs, though it is sent from a tab where nothing
// was changed.
it('saves on whichever tab all that was changed, and again what the server refused', async () => {
  const { answered, save, screen, shows } = await open();
  const button = () => screen.all('app-floating-button');
  // With nothing changed there is nothing to save, so the button is absent. It goes again after
  // the accepted save below.
  expect(button()).toEqual([]);
  await screen.type('Nom', 'Ben Ali');
  await screen.tap('Téléconsultation');
  await screen.tap('Honoraires');
  await screen.type('Honoraires (TND)', '70');
  await screen.tap('Actes');
  const [refused] = await save();
  expect(JSON.parse(formOf(refused!)['edit']!)).toMatchObject({ lastName: 'Ben Ali', i_gouvernorat: '1', i_delegation: '11' });
  // The euro fee was not touched, yet it goes along with the changed one: 70 and 40. A value
  // missing from the record is sent as the text `null`.
  expect(formOf(refused!)).toMatchObject({ price_telemed: '70', price_telemed_euro: '40', homevisit: 'null' });
  // No act was switched, so the acts are left out instead of being written back unchanged.
  expect(formOf(refused!)).not.toHaveProperty('acts');
  // A refusal must leave the changes marked as unsaved. The second `save` shows that they are sent
  // again.
  await answered(refused, 500);
  expect(shows('Profil modifié')).toBe(false);
  const [again] = await save();
  expect(formOf(again!)).toHaveProperty('edit');
  await answered(again, { response: 'success' });
  expect(shows('Profil modifié avec succès...')).toBe(true);
  expect(button()).toEqual([]);
});

it('leads to the field without which it saves nothing, and asks who leaves meanwhile', async () => {
  const { ask, save, screen } = await open();
  // A single space counts as empty, so the required field stops the save.
  await screen.type('Prénom', ' ');
  await screen.tap('Actes');
  // The save starts on another tab. No edit goes out, and the page turns back to the tab with the
  // faulty field.
  expect(await save()).toEqual([]);
  expect(screen.texts('app-tabs [aria-selected=true]')[0]).toBe('Compte');
  expect(screen.texts('app-text-field').find((field) => field.startsWith('Prénom'))).toContain('Champ obligatoire');
  await screen.tap('Retour');
  expect(ask).toHaveBeenCalledTimes(1);
  await screen.type('Prénom', 'Salma');
  // The slash separates the two numbers in the record, so it is dropped from the typed text: `98
  // 123 456 / 22` becomes `98 123 456  22` with two spaces, followed by the separator and an empty
  // second number.
  await screen.type('Mobile 1', '98 123 456 / 22');
  expect(JSON.parse(formOf((await save())[0]!)['edit']!)).toMatchObject({ firstName: 'Salma', mobile: '98 123 456  22 / ' });
});

// Both fees start as null. Once one is filled in, the other is required, and the save is held back
// until it is there.
it('leads a doctor who has filled in one fee to the other one', async () => {
  const { save, screen } = await open([{ ...record, price_telemed: null, price_telemed_euro: null }]);
  await screen.tap('Téléconsultation');
  await screen.tap('Honoraires');
  await screen.type('Honoraires (TND)', '60');
  expect(await save()).toEqual([]);
  // The focus may move after the page has come to rest, so the check is repeated until it has.
  await vi.waitFor(() => expect(document.activeElement).toBe(screen.find('Honoraires (Euro)')));
});

// The button and the question on leaving follow different rules. Without a stored length for
// teleconsultations there is something to save, hence one button, but the doctor has typed nothing
// that could get lost.
it('asks nobody who has changed nothing, also where his teleconsultations have never been saved', async () => {
  const { ask, screen } = await open([{ ...record, duration_telemed: null }]);
  expect(screen.all('app-floating-button')).toHaveLength(1);
  await screen.tap('Retour');
  expect(ask).not.toHaveBeenCalled();
});

it('asks who leaves with a substitute half written down, which no save of the page takes along', async () => {
  const { answered, ask, save, screen, view } = await open();
  await screen.tap('Ajouter un remplaçant');
  await screen.type('Nom remplaçant', 'Mona');
  // Gives the page a change of its own to save, next to the unfinished substitute.
  await screen.type('Adresse', '12 rue de Marseille');
  await answered((await save())[0], { response: 'success' });
  // The page reads the record again after the accepted save. The half-written substitute must
  // outlive that reading, and leaving must still raise the question.
  await view([record]);
  await screen.tap('Retour');
  expect(ask).toHaveBeenCalledTimes(1);
});

it('keeps a switched act through the arrival of a new one, and sends no empty one', async () => {
  const { answered, save, screen, sent, view } = await open();
  const add = async (act: string) => {
    await screen.type('Nouveau acte', act);
    // Adding an act sends its own edit request at once, apart from the save button.
    screen.all('form')[0]!.dispatchEvent(new Event('submit'));
    return sent('doctorInfos/', 'edit');
  };
  await screen.tap('Actes');
  // This request fails on purpose: the acts come with the record and can be switched all the same.
  await answered((await sent('getmotifs/'))[0], 500);
  screen.find('ECG', 'ion-toggle').dispatchEvent(new CustomEvent('ionChange', { detail: { checked: false } }));
  // Blank text is no act, and `ecg ` equals the existing `ECG` once spaces and case are set aside.
  // Neither may reach the server.
  for (const none of ['  ', 'ecg ']) expect(await add(none)).toEqual([]);
  const [added] = await add('Doppler');
  expect(formOf(added!)).toMatchObject({ newact: 'Doppler', speciality: '7' });
  await answered(added, { response: 'success' });
  const more = { ...record, acts: [...record.acts!, { id: '9', name: 'Doppler', active: 1 }] };
  await view([more]);
  // The record that came back has all three acts active. The doctor's switch is laid over it by
  // act: 5 becomes 0, while 6 and the new 9 stay 1.
  expect(JSON.parse(formOf((await save(more))[0]!)['acts']!).map(({ active }: { active: number }) => active)).toEqual([0, 1, 1]);
});

it('saves over what a colleague has changed meanwhile only what the doctor has changed himself', async () => {
  const closed = { 1: [null, null] };
  // Monday is closed, and Tuesday has one session from `start` to 13:00. Weeks are texts of JSON
  // inside the record, as the page expects them.
  const hours = (start: string) => JSON.stringify({ ...closed, 2: [{ start, end: '13:00' }, null] });
  const {
    answered,
    save,
    screen,
    sent: asked,
    shows,
    toast,
  } = await open([{ ...record, mobile: '98111222 / ', opening: { winter: hours('08:00'), summer: hours('08:00') } }]);
  await screen.type('Mobile 2', '55333444');
  await screen.tap('Horaires');
  // Gives the open days of the winter a second session. The summer is not touched, so it stays
  // open to the colleague's change.
  await screen.tap('Double');
  await answered((await asked('getmotifs/'))[0], 500);
  screen.find('Holter', 'ion-toggle').dispatchEvent(new CustomEvent('ionChange', { detail: { checked: false } }));
  await screen.tap('Téléconsultation');
  await screen.tap('Honoraires');
  await screen.type('Honoraires (TND)', '60');
  await screen.type('RIB', '1000');
  // What the reading before the save finds: some fields the doctor left alone, such as the place,
  // and some he changed too, such as the winter hours.
  const colleagues: DoctorProfileRecord = {
    ...record,
    mobile: '20999888 / ',
    price_telemed_euro: 45,
    rib: '10006035183598478831',
    auto_confirm_app: '1',
    opening: { winter: hours('09:00'), summer: hours('10:00') },
    location: { state: { id_location: '2' }, city: { id_location: '21' } },
    acts: record.acts!.map((act) => ({ ...act, active: act.id === '5' ? 0 : 1 })),
  };
  const [request] = await save(colleagues);
  const sent = formOf(request!);
  // His own fee of 60 goes out next to the colleague's 45. The account he typed is no valid one,
  // so the colleague's is sent, with `TN59` in front.
  expect(sent).toMatchObject({ price_telemed: '60', price_telemed_euro: '45', rib: 'TN5910006035183598478831', auto_confirm_app: '1' });
  // The two halves of one text are merged separately: the first number is the colleague's, the
  // second the doctor's.
  expect(JSON.parse(sent['edit']!)).toMatchObject({ mobile: '20999888 / 55333444', i_gouvernorat: '2', i_delegation: '21' });
  // ECG was switched off by the colleague and Holter by the doctor, so both end at 0.
  expect(JSON.parse(sent['acts']!)).toMatchObject([{ active: 0 }, { active: 0 }]);
  const weeks = JSON.parse(sent['opening']!) as Record<string, Record<string, [{ start: string }, object | null]>>;
  // The winter is the doctor's as a whole: it starts at 08:00, not at the colleague's 09:00, and
  // has its second session. The summer is the colleague's, at 10:00 with one session.
  expect(['winter', 'summer'].map((season) => [weeks[season]![2]![0].start, !!weeks[season]![2]![1]])).toEqual([
    ['08:00', true],
    ['10:00', false],
  ]);
  // The mistyped account is the only thing that isn't saved.
  await answered(request, {});
  expect(toast).toHaveBeenCalledWith(expect.stringContaining('vérifier votre RIB'), 5000);
  // The rest was accepted, but the wrong account stays in its field with its error, and the button
  // stays so that it can be corrected and saved.
  expect({
    left: screen.all('app-floating-button').length,
    shown: screen.find('RIB').value,
    error: shows('Merci de vérifier votre RIB'),
  }).toEqual({ left: 1, shown: '1000', error: true });
});

// While no season has hours, the first ones set are shown for the others as well. Doubling the
// second season must not reach the summer, which goes on with the single session of the first.
it.each([
  ['Hiver', 'Ramadan'],
  ['Ramadan', 'Hiver'],
])(
  'a new doctor sets hours for %s, then others for %s: the summer keeps the first ones, with which it was shown',
  async (first, second) => {
    const { screen, save } = await open();
    await screen.tap('Horaires');
    await screen.tap(first);
    screen.all('app-week-editor ion-toggle')[0]!.dispatchEvent(new CustomEvent('ionChange', { detail: { checked: true } }));
    await screen.rest();
    await screen.tap(second);
    await screen.tap('Double');
    const [request] = await save();
    const weeks = JSON.parse(formOf(request!)['opening']!) as Record<string, Record<string, unknown[]>>;
    // Key 1 is Monday, and index 1 its second session. With `Hiver` first and `Ramadan` second,
    // the list is just `ramadan`.
    const doubled = ['winter', 'summer', 'ramadan'].filter((season) => weeks[season]![1]![1]);
    expect(doubled).toEqual([second === 'Hiver' ? 'winter' : 'ramadan']);
  },
);

// Opening Monday and closing it again must leave no trace. If the summer still counted as set, it
// would be saved as closed when the winter is opened afterwards.
it('a new doctor who has begun under the wrong season, and taken it back, sets hours for the whole year', async () => {
  const { ask, save, screen } = await open();
  const turn = async (checked: boolean) => {
    screen.all('app-week-editor ion-toggle')[0]!.dispatchEvent(new CustomEvent('ionChange', { detail: { checked } }));
    await screen.rest();
  };
  await screen.tap('Horaires');
  await screen.tap('Été');
  await turn(true);
  await turn(false);
  // Nothing would be lost.
  await screen.tap('Retour');
  expect(ask).not.toHaveBeenCalled();
  await screen.tap('Hiver');
  await turn(true);
  const weeks = JSON.parse(formOf((await save())[0]!)['opening']!) as Record<string, Record<string, unknown[]>>;
  expect(['winter', 'summer', 'ramadan'].map((season) => !!weeks[season]![1]![0])).toEqual([true, true, true]);
});

describe('a correction also counts in the seasons that go on with the same hours', () => {
  liveAt('2026-12-23T08:00:00Z');
  const session = (start: string) => [{ start, end: '12:00' }, null];
  const week = (start: string) => JSON.stringify(Object.fromEntries([1, 2, 3, 4, 5, 6, 7].map((day) => [day, session(start)])));
  // Three seasons with equal weeks: the condition under which a change in winter is carried over
  // to the others.
  const same = { winter: week('08:00'), summer: week('08:00'), ramadan: week('08:00') };

  // The columns are the title, the day on which the page is opened, the switches tapped on
  // Thursday, the hours found when saving, and the start of Thursday in each season, null if
  // closed. Closing the winter closes all three, while closing the summer leaves the other two at
  // 08:00. In the third row the summer alone is opened again, and Ramadan stays closed with the
  // winter.
  it.each([
    ['closed in winter', '2026-12-23', [['Hiver', false]], same, { winter: null, summer: null, ramadan: null }],
    ['closed in summer alone', '2026-12-23', [['Été', false]], same, { winter: '08:00', summer: null, ramadan: '08:00' }],
    [
      'closed, and open again in summer',
      '2026-12-23',
      [
        ['Hiver', false],
        ['Été', true],
      ],
      same,
      { winter: null, summer: '08:00', ramadan: null },
    ],
    [
      'closed while a colleague sets other hours for the summer',
      '2026-12-23',
      [['Hiver', false]],
      { ...same, summer: week('07:00') },
      { winter: null, summer: '07:00', ramadan: null },
    ],
    ['closed in July, for these two months', '2026-07-23', [['Été', false]], same, { winter: '08:00', summer: null, ramadan: '08:00' }],
  ] as const)('Thursday is %s', async (_, today, steps, opening, expected) => {
    // Set before the page opens, so that it starts with the date of the row and not with the one
    // `liveAt` gives.
    vi.setSystemTime(new Date(today));
    const { answered, ask, screen, save } = await open([{ ...record, opening: { ...same, telemed: null } }]);
    await screen.tap('Horaires');
    for (const [season, checked] of steps) {
      await screen.tap(season);
      // The toggles count from 0 and the keys of a week from 1, so toggle 3 and key 4 below are
      // both Thursday.
      screen.all('app-week-editor ion-toggle')[3]!.dispatchEvent(new CustomEvent('ionChange', { detail: { checked } }));
      await screen.rest();
    }
    // The page was opened with `same`. Where `opening` differs, a colleague has changed a season
    // meanwhile: the summer at 07:00 no longer has the winter's hours, so the closing passes it
    // by.
    const [request] = await save({ ...record, opening });
    const weeks = JSON.parse(formOf(request!)['opening']!) as Record<string, Record<string, [{ start: string } | null]>>;
    // Compares whole objects, so a fourth entry for teleconsultations, which were null in the
    // record, would fail here.
    expect(Object.fromEntries(Object.entries(weeks).map(([season, days]) => [season, days[4]![0]?.start ?? null]))).toEqual(expected);
    // Nothing would be lost now.
    await answered(request, {});
    await screen.tap('Retour');
    expect(ask).not.toHaveBeenCalled();
  });
});

it('a practice that leaves its queue shows the usual hours before it saves them, and is as it was when the switch goes back', async () => {
  const day = (start: string, end: string) => [{ start, end }, null];
  // Monday is open as a whole, the form a day without times has, and Tuesday has real times.
  const week = JSON.stringify({ 1: day('00:00', '24:00'), 2: day('09:15', '13:00') });
  const queue = { ...record, no_app_time: '1' as const, opening: { winter: week, summer: week, telemed: week } };
  const { answered, screen, save } = await open([queue]);
  const times = () => screen.texts('app-hours-tab .times').map((text) => text.replace(/\s/g, ''));
  const turn = async (checked: boolean) => {
    screen.find('Rendez-vous sans heurs', 'ion-toggle').dispatchEvent(new CustomEvent('ionChange', { detail: { checked } }));
    await screen.rest();
  };
  await screen.tap('Horaires');
  await turn(false);
  // Leaving the queue replaces just the whole day by the usual 08:00–12:00. Tuesday keeps its
  // 09:15–13:00.
  expect(times()).toEqual(['08:00–12:00', '09:15–13:00']);
  await turn(true);
  expect(times()).toEqual([]);
  const [unchanged] = await save(queue);
  // After the switch went back the hours are those of the record, so they must not be among the
  // saved fields.
  expect(formOf(unchanged!)).not.toHaveProperty('opening');
  await answered(unchanged, {});
  await turn(false);
  const weeks = JSON.parse(formOf((await save(queue))[0]!)['opening']!) as Record<string, Record<string, unknown>>;
  // The seasons get the usual Monday, and so does Ramadan, which the record had left out.
  // Teleconsultations have a week of their own here and keep 00:00–24:00.
  expect(['winter', 'summer', 'ramadan', 'telemed'].map((season) => weeks[season]![1])).toEqual([
    ...Array.from({ length: 3 }, () => day('08:00', '12:00')),
    day('00:00', '24:00'),
  ]);
});

// Here 00:00–24:00 are real hours, as the record doesn't say that the practice receives by queue.
// Switching on and off again must not swap them for the usual ones as in the test before.
it('a practice open day and night keeps its hours when the switch for queues is tapped by mistake', async () => {
  const week = JSON.stringify({ 1: [{ start: '00:00', end: '24:00' }, null] });
  const { screen } = await open([{ ...record, opening: { winter: week, summer: week } }]);
  await screen.tap('Horaires');
  for (const checked of [true, false]) {
    screen.find('Rendez-vous sans heurs', 'ion-toggle').dispatchEvent(new CustomEvent('ionChange', { detail: { checked } }));
    await screen.rest();
  }
  const times = screen.texts('app-hours-tab .times').map((text) => text.replace(/\s/g, ''));
  expect([times, screen.all('.told').length]).toEqual([['00:00–24:00'], 0]);
});

// Without a week for teleconsultations, the tab falls back on the season that applies: 08:30
// usually, 09:00 once `is_ramadan` is set, and no times at all with a queue.
it.each([
  ['has times', {}, ['08:30–12:00']],
  ['has other times in Ramadan', { is_ramadan: 1 }, ['09:00–13:00']],
  ['receives by queue', { no_app_time: '1' }, []],
] as const)('shows that teleconsultations without hours of their own have the practice’s, if it %s', async (_, how, expected) => {
  const week = (start: string, end: string) => JSON.stringify({ 2: [{ start, end }, null] });
  const [usual, fasting] = [week('08:30', '12:00'), week('09:00', '13:00')];
  const { screen } = await open([{ ...record, ...how, opening: { winter: usual, summer: usual, ramadan: fasting } }]);
  await screen.tap('Téléconsultation');
  expect(screen.texts('app-telemed-tab .times').map((text) => text.replace(/\s/g, ''))).toEqual(expected);
  // Showing borrowed hours is no change, so no save is offered.
  expect(screen.all('app-floating-button')).toEqual([]);
});

it('takes a substitute away only when the server has', async () => {
  const { answered, screen, sent, shows, toast, view } = await open();
  // The refusal comes first: it leaves the substitute in place, so the second round has one to
  // remove.
  for (const [reply, there, toasts] of [
    [{ error: 'x' }, true, 0],
    [{ response: 'success' }, false, 1],
  ] as const) {
    screen.all('article ion-button').at(-1)!.click();
    // The page reads the record before it removes anything. The start date now has a time behind
    // it, and the substitute must still be recognised as the same one, or the list sent would not
    // be empty.
    await view([{ ...record, substitutes: [{ ...record.substitutes![0]!, start_date: '2027-01-04 00:00:00' }] }]);
    const [request] = await sent('doctorInfos/', 'edit');
    expect(formOf(request!)['substitutes']).toBe('[]');
    expect(toast).not.toHaveBeenCalled();
    await answered(request, reply);
    expect({ there: shows('Ali Mansour'), toasts: toast.mock.calls.length }).toEqual({ there, toasts });
  }
});

it('saves a teleconsultation’s own length, and no account where there is none', async () => {
  const { save, screen } = await open();
  await screen.tap('Téléconsultation');
  await screen.tap('Honoraires');
  await screen.type('Honoraires (TND)', '60');
  const sent = formOf((await save())[0]!);
  // The length is the 20 minutes of the teleconsultations, not the 30 of the practice. The account
  // is null in the record and goes out as empty text.
  expect(sent).toMatchObject({ duration_telemed: '20', rib: '', price_telemed: '60', price_telemed_euro: '40', is_telemed: '1' });
  expect(sent).not.toHaveProperty('opening');
});

it('offers the delegations of the governorate on show, and saves none of another', async () => {
  const { answered, save, screen, sent, shows } = await open();
  // The page opens with two requests: parent 0 for the governorates, and the governorate of the
  // record for its delegations.
  for (const first of await sent('locations/'))
    await answered(first, [{ id_location: formOf(first)['parent'] === '0' ? '1' : '11', name: 'Tunis' }]);
  for (const governorate of ['2', '3']) await screen.choose('Gourvernorat', governorate);
  const requests = await sent('locations/');
  expect(requests.map((one) => formOf(one)['parent'])).toEqual(['2', '3']);
  // The later request is answered first. The answer for governorate 2 then comes too late and must
  // not replace the delegations of 3.
  await answered(requests[1], [{ id_location: '31', name: 'Sousse Ville' }]);
  await answered(requests[0], [{ id_location: '21', name: 'Bizerte Nord' }]);
  expect({ own: shows('Sousse Ville'), other: shows('Bizerte Nord') }).toEqual({ own: true, other: false });
  // Choosing a governorate has dropped the old delegation, so the save waits until one of the new
  // ones is chosen.
  expect(await save()).toEqual([]);
  await screen.choose('Délégation', '31');
  expect(JSON.parse(formOf((await save())[0]!)['edit']!)).toMatchObject({ i_gouvernorat: '3', i_delegation: '31' });
});

it('keeps the hours of a day whose number of sessions is chosen once more', async () => {
  const week = JSON.stringify({ 1: [null, null], 2: [{ start: '09:15', end: '13:00' }, null] });
  const { screen, shows } = await open([{ ...record, opening: { winter: week, summer: week } }]);
  await screen.tap('Horaires');
  // The open day already has a single session. Choosing that number again must neither count as a
  // change nor put 09:15 back to a usual start.
  await screen.tap('Unique');
  expect(screen.all('app-floating-button')).toEqual([]);
  expect(shows('09:15')).toBe(true);
});

it('shows a photo of the practice if the server has taken it, and once, whichever answer got lost', async () => {
  const { answered, screen, sent } = await open();
  await screen.tap('Cabinet');
  let stored = 0;
  // Replaces the upload itself and answers with numbered names, so that a test can say which photo
  // the record holds.
  vi.spyOn(TestBed.inject(Uploads), 'send').mockImplementation(() => Promise.resolve(`${++stored}.jpg`));
  // The record gives full addresses while an upload gives a bare name, so the page has to
  // recognise a photo across the two forms.
  const holds = (...names: string[]) => [{ ...record, photos: names.map((name) => `https://files.vantu.example/uploads/offices/${name}`) }];
  /** Adds a photo, and counts those on show at once and after each of these answers. */
  const choose = async (name: string, ...answers: [action: string, answer: unknown][]) => {
    giveFile(name, 'image/jpeg');
    await screen.tap('Ajouter une photo');
    const shown = [screen.all('.strip img').length];
    for (const [action, answer] of answers) await answered((await sent('doctorInfos/', action))[0], answer);
    // The result is the number of photos at once, the number after the last answer, and whether a
    // message is up.
    return [...shown, screen.all('.strip img').length, TestBed.inject(StatusMessages).PopUpShow.value];
  };
  // The photo is shown before the server has answered, hence 1, and withdrawn on the refusal,
  // hence 0 with a message.
  expect(await choose('salle.jpg', ['edit', { error: 'x' }])).toEqual([1, 0, true]);
  // On another try with the same file the record is read first, since the earlier edit might have
  // arrived. It holds no photo, so the edit is sent. That fails, and so does the reading meant to
  // settle the matter: the photo is withdrawn.
  expect(await choose('salle.jpg', ['view', holds()], ['edit', 500], ['view', 500])).toEqual([1, 0, true]);
  // The reading finds the photo already there, so it is shown once and no second edit is sent.
  expect(await choose('salle.jpg', ['view', holds('1.jpg')])).toEqual([1, 1, false]);
  // A new file goes straight to the edit. Its answer is lost, but the reading after it finds
  // `2.jpg`, so the photo stays and no error is shown.
  expect(await choose('porte.jpg', ['edit', 500], ['view', holds('1.jpg', '2.jpg')])).toEqual([2, 2, false]);
  expect(await sent('doctorInfos/')).toEqual([]);
});

it('takes a photo of the practice away once the server has deleted it', async () => {
  const { answered, ask, pictures, screen, sent } = await open([{ ...record, photos: ['a.jpg', 'b.jpg'] }]);
  // `open` would answer questions with no. Here the doctor agrees.
  ask.mockResolvedValue(true);
  await screen.tap('Cabinet');
  await screen.tap('Photo 1');
  // The viewer of the photos gets this function from the page and calls it to delete. The test
  // takes the place of the viewer.
  const { remove } = pictures.mock.lastCall![1];
  for (const [reply, left] of [
    [500, ['a.jpg', 'b.jpg']],
    [{ response: 'success' }, ['b.jpg']],
  ] as const) {
    // Not awaited here: the promise settles after the server's answer, which the test gives
    // further down, so waiting at this point would never end.
    const deleted = remove('a.jpg');
    const [request] = await sent('doctorInfos/', 'edit');
    expect(formOf(request!)['delphoto']).toBe('a.jpg');
    await answered(request, reply);
    // The promise tells the viewer whether the photo is gone: false after the failure, with both
    // photos left, and true after the success.
    expect(await deleted).toBe(left.length === 1);
    expect(screen.all('.strip img').map((photo) => photo.getAttribute('src'))).toEqual(left);
  }
});
