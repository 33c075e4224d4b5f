/*
 * Tests the editor's state and writes together against a server played by hand, without the
 * component or its template. `edit` opens an editor, presses save and hands back the requests that
 * went out; it answers by itself the looks that the code takes at an appointment before and after
 * a write. Each test then sets what the server holds by now, answers or breaks a write, and checks
 * three things: what was sent, whether the pop-up was closed, and what the notice says. Much of it
 * is about answers that got lost and colleagues who were quicker, where a repeated or blind write
 * would do harm. The order matters: `server.now` and `server.day` have to be set before the
 * `sent()` that is to answer with them.
 */
import type { TestRequest } from '@angular/common/http/testing';
import { TestBed } from '@angular/core/testing';
import countries from '../../../assets/data/country.json';
import { speakFrench } from '../../../testing/screen';
import { broken, doctor, formOf, openedPanel, settled, TestApp } from '../../../testing/test-app';
import { isoDateTime, midnight } from '../../core/dates';
import { DoctorAccount } from '../../core/doctor-account.service';
import { PopUp, PopUps } from '../../core/pop-ups.service';
import { Session } from '../../core/session.service';
import { StatusMessages } from '../../core/status-messages';
import { Sharing } from '../../device/sharing';
import type { AgendaEvent, PatientRecord, RdvRecord } from '../../records/agenda';
import type { DoctorProfileRecord } from '../../records/doctor-profile';
import { prepareEventData } from '../agenda-events';
import { AgendaWorkerService } from '../agenda-worker.service';
import { isSamePerson } from '../decisions.service';
import { PatientSearch } from '../patient-search';
import { callNumber } from './call-number';
import type { EditorOpening } from './editor-opening';
import { EditorState } from './editor-state';
import { EditorWrites } from './editor-writes.service';

/**
 * One slot is 20 minutes here, and the tests on overlapping times count with that. A test that
 * needs another kind of practice overrides single fields through the second argument of `edit`.
 */
const salma: DoctorProfileRecord = {
  id_doctor: '4',
  firstname: 'Salma',
  lastname: 'Ben Youssef',
  duration: '20',
  pays_doc: 'tn',
  has_telemed: 1,
  price_telemed: 50,
  price_telemed_euro: null,
  no_app_time: null,
};
/**
 * Has everything a patient can have: a foreign country, a file number, a birth date. So the tests
 * see when one of these is lost or handed to somebody else.
 */
const ali: PatientRecord = {
  id: '7',
  name: 'Ali',
  phone: '0612345678',
  country: 'MA',
  code: 'F12',
  naiss: '1975-04-02',
  email: 'ali@vantu.tn',
};
/**
 * Has no country and no birth date, which shows what is sent in place of them or left out.
 */
const mona: PatientRecord = { id: '8', name: 'Mona', phone: '22333444', country: null, code: 'F20', naiss: null };

/**
 * Goes through `prepareEventData`, as the agenda does, so that start time and type are derived by
 * the real code. `more` overrides single fields of the record; `allDay` is for a practice without
 * appointment times.
 */
function eventOf(more: Partial<RdvRecord> = {}, allDay = false): AgendaEvent {
  const record: RdvRecord = {
    id_appointment: '57',
    date_time: '2050-05-11 10:20',
    status: 'Confirmé',
    telemed: 0,
    paid: 0,
    patient: ali,
    ...more,
  };
  return prepareEventData([record], { ConsultationDur: 20, allDay }).events[0]!;
}

/** The record from which the agenda has made this event. */
const recordOf = ({
  id_appointment,
  startTime,
  type: status,
  telemed,
  payed: paid,
  patient,
  duration,
  infos,
  instructions,
  motif,
}: AgendaEvent): RdvRecord => ({
  id_appointment,
  date_time: isoDateTime(startTime),
  status,
  telemed: Number(telemed),
  paid,
  patient,
  duration: String(duration),
  infos,
  instructions,
  motif,
});

/**
 * An open editor. `save` presses its main button and gives what was sent. Whoever looks at the appointment first finds it as it was
 * opened, unless `server.now` has become another one; with null the server is out of reach.
 */
async function edit(opening: EditorOpening, record: Partial<DoctorProfileRecord> = {}) {
  // The pop-up is a fake: `close` only notes its calls, and the editor behind it goes on living.
  // That is why a test can count how often it was closed and still read the state afterwards.
  const close = vi.fn();
  const share = vi.fn();
  const app = new TestApp(
    [],
    [EditorState, EditorWrites, PatientSearch, { provide: PopUp, useValue: { close } }, { provide: Sharing, useValue: { share } }],
  );
  await app.signedIn(doctor);
  const auth = TestBed.inject(Session);
  auth.medecin.set({ data: doctor });
  TestBed.inject(DoctorAccount).medecinData.set({ ...salma, ...record });
  const editor = TestBed.inject(EditorState);
  const writes = TestBed.inject(EditorWrites);
  // The component does this on init. Tests that need the agenda to be read first call it a second
  // time.
  editor.loadPage(opening);
  // `now` is the opened appointment as the server has it, `day` the others of the day. For a new
  // appointment `now` stays null and `day` alone is the answer; a null `day` then means that the
  // server is out of reach.
  const server = { now: 'id_appointment' in opening.data ? recordOf(opening.data) : null, day: [] as RdvRecord[] | null };
  // Gives the writes that are waiting, and any reading that isn't a look. It answers the looks
  // itself and then asks again, because a write often goes out only after its look has been
  // answered.
  const sent = async (): Promise<{ form: Record<string, string>; request: TestRequest }[]> => {
    await settled();
    const requests = ['appointments/', 'Teleconsult/']
      .flatMap((endpoint) => app.requests(endpoint))
      .map((request) => ({ form: formOf(request), request }));
    // A look names an appointment or the end of a span. Reading the whole agenda has neither
    // field, so that request is left to the test, which finds it with the action `get`.
    const looks = requests.filter(({ form }) => form['appointement_id'] || form['end']);
    for (const { request } of looks) {
      // For an opened appointment a null `now` breaks the look even if `day` holds something. For
      // a new one an empty `day` is a real answer, namely that nothing is there, while null is
      // none.
      const day = server.now ? [server.now, ...(server.day ?? [])] : 'id_appointment' in opening.data ? null : server.day;
      if (day) request.flush({ appointment: day });
      else request.flush('', broken);
    }
    // The round that finds no more looks ends the recursion. Writes found in earlier rounds come
    // first, so the order of the result is the order of sending.
    return [...requests.filter((one) => !looks.includes(one)), ...(looks.length ? await sent() : [])];
  };
  // Doesn't wait for `OnSubmit` itself: that ends only when the write is answered, and the answer
  // comes from the test that is waiting for this result.
  const save = async () => {
    // After some notices the button rests.
    await vi.waitUntil(() => !writes.loadData());
    void writes.OnSubmit();
    return sent();
  };
  return { auth, editor, writes, close, share, server, sent, save };
}

/** The agenda on the phone shows what the server has. */
async function readAgenda({ server, sent }: Awaited<ReturnType<typeof edit>>): Promise<void> {
  // The first request found is the reading just started. What it brings counts as seen by the
  // practice, so whether this comes before or after a time is picked decides whether a question is
  // asked later.
  void TestBed.inject(AgendaWorkerService).getAllEventInit({ quiet: true });
  (await sent())[0]!.request.flush({ appointment: server.day });
  await settled();
}

const appointment = (data: AgendaEvent): EditorOpening => ({ data });
/**
 * Months count from zero: this is 12 May 2050, 09:40, in local time.
 */
const day = new Date(2050, 4, 12, 9, 40);
/**
 * False when no notice is on show, otherwise its text. Hence the comparisons with `false` where
 * any notice will do.
 */
const notice = () => TestBed.inject(StatusMessages).PopUpShow.value && TestBed.inject(StatusMessages).dialogServiceData().text;

it('books a new appointment for a patient on file, and for one just typed in', async () => {
  const { editor, save, close } = await edit({ data: { disabled: false, selectedTime: day } });
  editor.SetRdvPatient(mona);
  const [first] = await save();
  // Mona has no country, so the doctor's goes out. One slot is the duration unless another is set,
  // and the reminder falls on the evening before, 11 May at 19:00.
  expect(first!.form).toMatchObject({
    action: 'set',
    patient: '8',
    appname: 'Mona',
    apphone: '22333444',
    appcountry: 'tn',
    appcode: '',
    appduration: '1',
    date: '12/05/2050',
    time: '09:40',
    dateremind: '11/05/2050',
    timeremind: '19:00',
    rappelsmslang: '0',
    instructions: '[{"title":""}]',
    infos: '',
    id: '4',
  });
  // These have to be missing and not merely empty: there is no birth date or reason to tell, and
  // no appointment number before the server has given one.
  for (const absent of ['naiss', 'motif', 'appid']) expect(first!.form).not.toHaveProperty(absent);
  // The exact words count. `titles` looks them up to find the French title, and an answer with
  // other words closes the editor without one.
  first!.request.flush({ response: 'Appointment successfully created' });
  await settled();
  expect(close).toHaveBeenCalledWith({
    action: true,
    currentDate: '2050-05-12 09:40',
    data: { type: 'success', title: 'Rendez-vous créé avec succès' },
  });

  // A second editor in one test needs a fresh `TestBed`, as the first one's services still hold
  // its state.
  TestBed.resetTestingModule();
  const next = await edit({ data: { disabled: false, selectedTime: day } });
  next.editor.SetRdvPatient({ ...mona, id: '998' });
  // With the number 998 a patient isn't on file yet, so no patient number may be sent for him.
  expect((await next.save())[0]!.form).not.toHaveProperty('patient');
});

// With only the date changed, `OnSubmit` calls for `change` alone. Once `changed` has been called
// too, it sends `edit` and then `change`, because a move carries no other data.
it('a move is one write; with other changes they are saved first, and their failure stops it', async () => {
  const { editor, save, sent, close } = await edit(appointment(eventOf()));
  editor.setPickedDate(day);
  const [move] = await save();
  expect(move!.form).toMatchObject({ action: 'change', appid: '57', date: '12/05/2050', time: '09:40', notifyPatient: '1' });
  // After the failure the code looks again and finds the appointment still at its old time. So
  // this counts as a real failure, and the editor stays open.
  move!.request.flush('', broken);
  await sent();

  editor.SetDur.set(3);
  editor.changed(true);
  const [change] = await save();
  expect(change!.form).toMatchObject({ action: 'edit', appduration: '3', naiss: '02/04/1975', appcode: 'F12' });
  change!.request.flush({ response: 'success' });
  const [moved] = await sent();
  expect(moved!.form['action']).toBe('change');
  moved!.request.flush({ response: 'Appointment Reported successfully' });
  await settled();
  // Closed once in all, although three writes have gone out. The title comes from the last step,
  // the move, since the answer to `edit` has none.
  expect(close.mock.calls).toEqual([
    [{ action: true, currentDate: day.toISOString(), data: { type: 'success', title: 'Rendez-vous reporté avec succès' } }],
  ]);
});

// A step pressed with unsaved changes goes through `OnSubmit('confirm')`, which puts an `edit`
// before it.
it('what was changed in a request is saved before it is confirmed, and is no colleague’s work when that fails', async () => {
  const { editor, writes, server, sent } = await edit(appointment(eventOf({ status: 'En cours' })));
  editor.SetDur.set(2);
  editor.SetRdvPatient(mona);
  writes.run('confirm');
  const [change] = await sent();
  expect(change!.form).toMatchObject({ action: 'edit', appduration: '2' });
  change!.request.flush({ response: 'success' });
  // The server now has the patient that this editor has just saved. The later look must know him
  // as its own work, or the next try would be refused as outdated.
  server.now = { ...server.now!, patient: mona };
  const [confirmation] = await sent();
  expect(confirmation!.form['action']).toBe('confirm');
  confirmation!.request.flush('', broken);
  await sent();
  void writes.Actions('57', 'cancel');
  // Had the new patient been taken for a colleague's change, no cancellation would have gone out
  // here.
  expect((await sent()).map(({ form }) => form['action'])).toEqual(['cancel']);
});

it('a name and number that were corrected together stay corrected at the next try, though only the answer got lost and he was filed anew', async () => {
  const { editor, server, sent, save } = await edit(appointment(eventOf()));
  const corrected = { name: 'Aly', phone: '20998877' };
  editor.SetRdvPatient({ ...ali, ...corrected }, true);
  const [write] = await save();
  // The correction has arrived, but the server has filed the patient under the number 9. Name,
  // phone and number all differ from what was opened, and still this is the same person.
  server.now = { ...server.now!, patient: { ...ali, ...corrected, id: '9' } };
  write!.request.flush('', broken);
  await sent();
  // The `edit` goes out again even though the first one was done. What counts is that it carries
  // the corrected name and phone and not the old ones.
  expect((await save())[0]!.form).toMatchObject({ action: 'edit', appname: 'Aly', apphone: '20998877' });
});

it('what a colleague has written meanwhile is saved with what this person has changed, but never given to another patient', async () => {
  const { editor, server, sent, save } = await edit(appointment(eventOf({ infos: 'Diabète', instructions: ['À jeun'] })));
  const patient = { ...ali, phone: '0699999999', code: 'F13' };
  // The colleague has changed every field that the checks below name: notes, instructions,
  // duration, reason, phone and file number.
  server.now = { ...server.now!, infos: 'Allergie', instructions: ['Pas à jeun'], duration: '3', motif: '5', patient };
  editor.SetDur.set(2);
  editor.addItem();
  editor.eventForm.instructions[1]!.Instruction().value.set('IRM ');
  const [write] = await save();
  // Each side keeps what it touched. The duration is 2 from here and not 3 from there; the
  // colleague's instruction stays first, and the one typed here follows it.
  const theirs = { infos: 'Allergie', motif: '5', instructions: '[{"title":"Pas à jeun"},{"title":"IRM "}]' };
  expect(write!.form).toMatchObject({ ...theirs, appduration: '2', appname: 'Ali', apphone: '0699999999', appcode: 'F13' });
  write!.request.flush({ error: 'x' });
  await sent();
  // The phone 0699999999 came with Ali. Now that Mona is chosen, her own has to go out, while the
  // colleague's notes stay, as they belong to the visit.
  editor.SetRdvPatient({ ...mona, code: 'F12' });
  expect((await save())[0]!.form).toMatchObject({ ...theirs, appname: 'Mona', apphone: '22333444', appcode: 'F12' });
});

it('the answer {"error":"x"} is a failure: the editor stays as it was, says who was quicker, and who leaves it finds a fresh agenda', async () => {
  const { writes, server, sent, save, close } = await edit(appointment(eventOf()));
  const [write] = await save();
  server.now = { ...server.now!, status: 'Annulé' };
  // The HTTP status is a success here; only the body tells of the failure.
  write!.request.flush({ error: 'x' });
  await sent();
  expect({ closed: close.mock.calls, said: notice() }).toEqual({ closed: [], said: expect.stringContaining('annulé entre-temps') });
  void writes.leave();
  writes.left();
  // Two ways out are taken, `leave` and the call that the destroy hook makes. A single reading
  // shows that the first one clears the mark and the agenda is fetched once.
  expect((await sent()).map(({ form }) => form['action'])).toEqual(['get']);
});

describe('what only lost its answer is done all the same', () => {
  // Each row gives the button, the appointment as opened, and what the server holds once the write
  // is done. The third one is there because a move also revives: a cancelled appointment that is
  // given another date has to stand as `Confirmé`.
  it.each([
    ['confirm', { status: 'En cours' }, { status: 'Confirmé' }],
    ['save', {}, { date_time: '2050-05-12 09:40' }],
    ['save', { status: 'Annulé' }, { status: 'Confirmé', date_time: '2050-05-12 09:40' }],
  ] as const)('%s', async (task, before, now) => {
    // At once, or at the next try when the server is out of reach meanwhile.
    for (const reached of [true, false]) {
      // Both cases run in one test, so the second needs a fresh `TestBed`.
      TestBed.resetTestingModule();
      const { editor, writes, server, sent, close } = await edit(appointment(eventOf(before)));
      if (task === 'save') editor.setPickedDate(day);
      writes.run(task);
      const done = { ...server.now!, ...now };
      const [write] = await sent();
      // In reach, the look after the failure finds the outcome, and the editor closes at once. Out
      // of reach, nobody can tell, so it stays open until the next try.
      server.now = reached ? done : null;
      write!.request.flush('', broken);
      await sent();
      expect(close.mock.calls).toHaveLength(reached ? 1 : 0);
      server.now = done;
      if (!reached) writes.run(task);
      // The second try looks before it writes, finds the step done and sends nothing. A repeated
      // write would notify the patient a second time or meet an appointment that has moved on.
      expect((await sent()).filter(({ form }) => form['action'] !== 'get')).toEqual([]);
      expect({ closed: close.mock.calls.length, said: notice() }).toEqual({ closed: 1, said: false });
    }
  });
});

// A new appointment has no number to look for. It is found by the day and by what was sent, for a
// visit as well as for a teleconsultation.
it.each([
  ['personne', true],
  ['personne', false],
  ['video', true],
  ['video', false],
] as const)('so is a new appointment (%s), with the server in reach at once: %s', async (kind, reached) => {
  const { editor, server, sent, save, close } = await edit({ data: { disabled: false, selectedTime: day }, typeConsult: kind });
  editor.SetRdvPatient(mona);
  const [write] = await save();
  // The appointment as the server has filed it. It must match what was sent in all that the editor
  // compares, down to the one empty instruction; otherwise it would be taken for a different one
  // and changed.
  const made = [
    recordOf(
      eventOf({
        id_appointment: '90',
        date_time: '2050-05-12 09:40',
        telemed: Number(kind === 'video'),
        patient: mona,
        // As it went out.
        instructions: [''],
      }),
    ),
  ];
  server.day = reached ? made : null;
  write!.request.flush('', broken);
  await sent();
  expect(close.mock.calls).toHaveLength(reached ? 1 : 0);
  server.day = made;
  // When the server was away, pressing save again first looks for the last try's appointment. It
  // is just as it is to be, so `create` takes it for the answer and sends nothing.
  expect(reached ? [] : await save()).toEqual([]);
  expect({ closed: close.mock.calls.length, said: notice() }).toEqual({ closed: 1, said: false });
});

// Both have a visit at 09:40 that was in view when the time was picked. For the patient himself
// the question comes nevertheless, since a second visit is likely to be a mistake; for a relative
// it doesn't, since two patients at one time was a choice. The shared phone must not make them one
// person.
it.each<[string, Partial<PatientRecord>, string | null]>([
  ['he himself, as after an app that was closed in the middle of a save', {}, 'a déjà un rendez-vous à 09:40'],
  ['a relative with the same phone, who isn’t known by a number on file', { id: null, name: 'Sami' }, null],
])('asks before a patient gets a time only where he has it already: %s', async (_who, other, question) => {
  const open = await edit({ data: { disabled: false, selectedTime: day } });
  const { editor, server, save } = open;
  const ask = vi.spyOn(TestBed.inject(PopUps), 'ask').mockResolvedValue(false);
  server.day = [recordOf(eventOf({ id_appointment: '90', date_time: '2050-05-12 09:40', patient: { ...mona, ...other } }))];
  // Has to come before `setPickedDate`, so that the time is chosen with the other visit in sight.
  await readAgenda(open);
  editor.setPickedDate(day);
  editor.SetRdvPatient(mona);
  const writes = (await save()).filter(({ form }) => form['action'] !== 'get').length;
  const asked = ask.mock.calls.map(([{ text }]) => text);
  // The question is answered with no, so where it is asked no write may follow.
  expect({ writes, asked }).toEqual(question ? { writes: 0, asked: [expect.stringContaining(question)] } : { writes: 1, asked: [] });
});

// `proposed` means that the app has set the time and nobody has looked at it. Then whoever is
// already there counts as news, even if the agenda on the phone has shown him.
it.each([
  ['asks before a long visit at a proposed time meets the next patient', true, true],
  ['also where only the agenda on the phone tells of him', true, false],
  ['not at a time that somebody chose with him in view', false, true],
])('%s', async (_what, proposed, reached) => {
  const opening = { data: { disabled: false, selectedTime: day, proposed } };
  const open = await edit(opening);
  const { editor, server, save } = open;
  const ask = vi.spyOn(TestBed.inject(PopUps), 'ask').mockResolvedValue(false);
  server.day = [recordOf(eventOf({ date_time: '2050-05-12 10:00' }))];
  await readAgenda(open);
  // With the server away `dayOf` brings nothing, and `mayTakeTime` falls back on the events that
  // the worker already holds.
  if (!reached) server.day = null;
  editor.loadPage(opening);
  editor.SetRdvPatient(mona);
  // Two slots from 09:40 last until 10:20 and so run into the visit at 10:00. A single one would
  // end just as that begins.
  editor.SetDur.set(2);
  const writes = (await save()).filter(({ form }) => form['action'] !== 'get').length;
  expect({ asked: ask.mock.calls.length, writes }).toEqual({ asked: Number(proposed), writes: Number(!proposed) });
});

// In a practice without appointment times all visits of a day stand at midnight, so the time can't
// tell the second from the first. What was there before the try can't have come from it.
it('a patient’s second visit of a day, by queue, isn’t taken for made because her first one stands', async () => {
  const opening = { data: { disabled: false, selectedTime: midnight(day), proposed: true } };
  const open = await edit(opening, { no_app_time: '1' });
  const { editor, server, sent, save, close } = open;
  server.day = [recordOf(eventOf({ date_time: '2050-05-12 00:00', patient: mona }))];
  await readAgenda(open);
  editor.loadPage(opening);
  editor.SetRdvPatient(mona);
  const [write] = await save();
  write!.request.flush('', broken);
  await sent();
  // The visit found is the old one. Closing here would tell the practice that the second visit is
  // booked when it isn't.
  expect({ closed: close.mock.calls, said: notice() !== false }).toEqual({ closed: [], said: true });
});

describe('a new appointment whose answer got lost, changed before the next try, with the line away in between', () => {
  // Neither the day nor the hour of the first try, so a move is seen in both fields.
  const another = new Date(2050, 4, 13, 10, 30);
  const note = ({ editor }: Awaited<ReturnType<typeof edit>>) => {
    editor.eventForm.info().value.set('Apporter la radio');
    editor.changed(true);
  };
  // The agenda is read first, so the appointment that was made is already in view when the other
  // time is picked.
  const move = async (open: Awaited<ReturnType<typeof edit>>) => {
    // The picker marks what is taken, and so has the appointment itself.
    await readAgenda(open);
    open.editor.setPickedDate(another);
  };
  // The number 90 is the server's. That it is sent at all shows that the editor has gone on with
  // the appointment it found and doesn't make a second one.
  const edited = { action: 'edit', appid: '90' };
  const moved = { action: 'change', appid: '90', date: '13/05/2050', time: '10:30' };

  // Each row: what is changed, the kind, whether the first try was done, and the writes expected
  // in their order. Where it was done, an `edit` carries the changes first, and a move or
  // conversion follows. Where it wasn't, or where another patient has been chosen, a new
  // appointment is made.
  it.each<[string, 'personne' | 'video', boolean, (open: Awaited<ReturnType<typeof edit>>) => unknown, object[]]>([
    ['a note is added to it', 'personne', true, note, [{ ...edited, infos: 'Apporter la radio' }]],
    ['it is moved', 'personne', true, move, [edited, moved]],
    ['a teleconsultation is moved', 'video', true, move, [edited, moved]],
    [
      'it becomes a teleconsultation',
      'personne',
      true,
      ({ editor }) => editor.setType('video'),
      [edited, { action: 'convertconsult', i_appointment: '90' }],
    ],
    ['it was never made', 'personne', false, note, [{ action: 'set', infos: 'Apporter la radio' }]],
    ['somebody else gets one of his own', 'personne', true, ({ editor }) => editor.SetRdvPatient(ali), [{ action: 'set', patient: '7' }]],
  ])('%s', async (_what, kind, made, change, expected) => {
    const open = await edit({ data: { disabled: false, selectedTime: day }, typeConsult: kind });
    const { editor, server, sent, save, close } = open;
    const ask = vi.spyOn(TestBed.inject(PopUps), 'ask').mockResolvedValue(true);
    editor.SetRdvPatient(mona);
    const [write] = await save();
    // Nobody can tell yet whether the appointment was made, so the editor stays open and can be
    // changed.
    server.day = null;
    write!.request.flush('', broken);
    await sent();
    const own = { id_appointment: '90', date_time: '2050-05-12 09:40', telemed: Number(kind === 'video'), patient: mona };
    server.day = made ? [recordOf(eventOf(own))] : [];
    await change(open);
    const writes: object[] = [];
    // Answers one write after the other with success until no more come. The list then holds all
    // that one press of the button has caused, in order.
    for (let [next] = await save(); next; [next] = await sent()) {
      writes.push(next.form);
      next.request.flush({ response: 'success' });
    }
    expect(writes).toMatchObject(expected);
    // True only for the row with another patient. Mona's appointment was made and stands at the
    // time that Ali is to get, so the practice is asked once; in the other rows the appointment
    // found is the editor's own and must raise no question.
    const another = expected.some((one) => 'patient' in one);
    expect({ asked: ask.mock.calls.length, closed: close.mock.calls.length }).toEqual({ asked: Number(another), closed: 1 });
  });

  // The first try was done at 50, and 30 is typed afterwards. No write here changes an agreed
  // price, so `checkLastTry` stops with a notice, and the editor shows 50 again.
  it('a teleconsultation keeps the price that its patient was told, and that is said', async () => {
    const { editor, server, sent, save, close } = await edit({ data: { disabled: false, selectedTime: day }, typeConsult: 'video' });
    editor.SetRdvPatient(mona);
    const [write] = await save();
    server.day = null;
    write!.request.flush('', broken);
    await sent();
    const terms = { telemed: 1, teleprice: 50, telecurrency: '788' };
    server.day = [{ ...recordOf(eventOf({ id_appointment: '90', date_time: '2050-05-12 09:40', patient: mona })), ...terms }];
    editor.payment.setPrice(30);
    expect({ sent: await save(), closed: close.mock.calls, said: notice(), price: editor.payment.prix() }).toEqual({
      sent: [],
      closed: [],
      said: expect.stringContaining('modifié entre-temps'),
      price: '50',
    });
  });

  // Without an answer from the server `lookForMade` gives null, which is not the same as an empty
  // day. Sending now could make the appointment twice, so the try is refused.
  it('nothing is sent as long as nobody can tell, and that is said', async () => {
    const open = await edit({ data: { disabled: false, selectedTime: day } });
    const { editor, server, sent, save, close } = open;
    editor.SetRdvPatient(mona);
    const [write] = await save();
    server.day = null;
    write!.request.flush('', broken);
    await sent();
    note(open);
    expect({ sent: await save(), closed: close.mock.calls, said: notice() !== false }).toEqual({ sent: [], closed: [], said: true });
  });
});

// In both rows Mona has really come to this time, booked by somebody else. One shares her phone,
// the other her name. Neither alone is enough to take her visit for the one just tried.
it.each([
  ['her brother, who has her number', { name: 'Sami', phone: mona.phone }],
  ["a namesake, who hasn't", { name: mona.name, phone: '55666777' }],
])('a new appointment that was refused is none, whoever else has come to its time: %s', async (_who, patient) => {
  const { editor, server, sent, save, close } = await edit({ data: { disabled: false, selectedTime: day } });
  // The number 998 stands for somebody not on file yet, so it can't help to tell the two apart.
  // Name and phone have to.
  editor.SetRdvPatient({ ...patient, id: '998' });
  const [write] = await save();
  server.day = [recordOf(eventOf({ id_appointment: '90', date_time: '2050-05-12 09:40', patient: mona }))];
  write!.request.flush('', broken);
  await sent();
  expect({ closed: close.mock.calls, said: notice() !== false }).toEqual({ closed: [], said: true });
});

describe('from an old list', () => {
  const nextWeek = { date_time: '2050-05-18 10:20' };
  // Each row: the status on the old list, the button, and what the server holds by now. The write
  // is refused even where it would succeed, because the person who pressed the button decided on
  // something that is no longer so.
  it.each([
    ['refuses no request that a colleague has accepted', 'En cours', 'cancel', { status: 'Confirmé' }],
    ['deletes nothing that he has given another date', 'Annulé', 'delete', { status: 'Confirmé', ...nextWeek }],
    ['moves nothing that the patient has cancelled', 'Confirmé', 'save', { status: 'Annulé' }, 'annulé entre-temps'],
    ['cancels no visit that was moved', 'Confirmé', 'cancel', nextWeek],
    ['closes none either', 'Confirmé', 'complete', nextWeek],
    ['nor misses it', 'Confirmé', 'noshow', nextWeek],
    ['moves no time that another patient has now', 'Confirmé', 'save', { patient: mona }],
  ] as const)('%s', async (_what, status, task, now, said: string = 'modifié entre-temps') => {
    const { editor, writes, server, sent, close } = await edit(appointment(eventOf({ status })));
    // Saving is a move only if another date has been picked.
    if (task === 'save') editor.setPickedDate(day);
    server.now = { ...server.now!, ...now };
    writes.run(task);
    // Readings may go out, but no write.
    expect(new Set((await sent()).map(({ form }) => form['action']))).toEqual(new Set(['get']));
    expect({ closed: close.mock.calls, said: notice() }).toEqual({ closed: [], said: expect.stringContaining(said) });
  });

  // A conversion also carries the date shown here, so it would put the visit back to the old day.
  it('makes no teleconsultation of a visit that was moved', async () => {
    const { editor, server, save } = await edit(appointment(eventOf()));
    editor.convetedTelemed.set(true);
    editor.setType('video');
    server.now = { ...server.now!, ...nextWeek };
    expect((await save()).map(({ form }) => form['action'])).toEqual(['get']);
    expect(notice()).toContain('modifié entre-temps');
  });
});

describe('a visit that has become a teleconsultation bears another number', () => {
  // The server files the converted visit under a new number. A look for 57 no longer finds it, and
  // this must not be mistaken for a deletion.
  const converted = { id_appointment: 'TC57', telemed: 1, telekey: 'k' };
  /** Its number is looked for among all that is to come, too. */
  const search = async ({ server, sent }: Awaited<ReturnType<typeof edit>>) => {
    // The looks at the day have been answered by `sent()`. What is left first is the wider
    // reading, which gets the converted visit as its answer; the second `sent()` then gives what
    // follows from it.
    (await sent())[0]!.request.flush({ appointment: [server.now] });
    return sent();
  };

  // The first press sends nothing, because the visit isn't what was on show. The failure renews
  // the editor with the visit found, so that the second press is about that one.
  it('made so by a colleague, it is shown, and can then be cancelled', async () => {
    const open = await edit(appointment(eventOf()));
    const { writes, server, sent, close } = open;
    server.now = { ...server.now!, ...converted };
    writes.run('cancel');
    expect((await search(open)).filter(({ form }) => form['action'] !== 'get')).toEqual([]);
    expect(notice()).toContain('modifié entre-temps');
    await vi.waitUntil(() => !writes.loadData());
    writes.run('cancel');
    const [write] = await sent();
    // `run` takes the number from the editor's event at the moment of the press. The old 57 here
    // would mean that the editor hadn't been renewed.
    expect(write!.form).toMatchObject({ action: 'cancel', appid: 'TC57' });
    write!.request.flush('', broken);
    server.now = { ...server.now, status: 'Annulé' };
    await sent();
    // Only the answer got lost.
    expect({ said: notice(), closed: close.mock.calls }).toEqual({
      said: false,
      closed: [[expect.objectContaining({ data: { type: 'success', title: 'Rendez-vous annulé avec succès' } })]],
    });
  });

  // Here the colleague's conversion is just what this editor wants too. It still isn't taken for
  // done, since this phone has sent no conversion, not even in the row where a plain save had
  // failed before. The visit itself under its new number mustn't be taken for another patient at
  // that time either.
  it.each([false, true])(
    'made so by a colleague, it is no work of this phone’s, and nobody else’s time (after a failed save: %s)',
    async (failed) => {
      const { editor, server, sent, save } = await edit(appointment(eventOf()));
      const ask = vi.spyOn(TestBed.inject(PopUps), 'ask');
      if (failed) (await save())[0]!.request.flush('', broken);
      await sent();
      editor.convetedTelemed.set(true);
      editor.setType('video');
      server.now = { ...server.now!, ...converted };
      (await save())[0]!.request.flush({ appointment: [server.now] });
      await sent();
      expect({ said: notice(), asked: ask.mock.calls }).toEqual({ said: expect.stringContaining('modifié entre-temps'), asked: [] });
    },
  );

  // Without a phone the patient gets no text message, which is why the link is offered. Its key
  // normally comes with the answer; as that got lost, it has to come from the appointment that the
  // look has found.
  it('made so by this phone, whose answer got lost, its link is offered', async () => {
    const patient = { ...ali, phone: null };
    const open = await edit(appointment(eventOf({ patient })));
    const { editor, server, save, close } = open;
    const popover = vi.spyOn(TestBed.inject(PopUps), 'popover');
    editor.convetedTelemed.set(true);
    editor.setType('video');
    const [write] = await save();
    server.now = { ...server.now!, ...converted };
    write!.request.flush('', broken);
    await search(open);
    expect({ said: notice(), closed: close.mock.calls.length, offered: popover.mock.calls.map(([, inputs]) => inputs) }).toEqual({
      said: false,
      closed: 1,
      offered: [expect.objectContaining({ url: { telekey: 'k' } })],
    });
  });

  // The first conversion went out as a paid one, and now it is to be free. `addTeleconsult`
  // compares the two prices and finds them different, so the teleconsultation on the server
  // doesn't count as this one done.
  it('made so by this phone at another price than it is to have now, it is shown as it stands', async () => {
    const { editor, server, sent, save, close } = await edit(appointment(eventOf()));
    editor.convetedTelemed.set(true);
    editor.setType('video');
    const [write] = await save();
    write!.request.flush('', broken);
    // The line stays away.
    for (const { request } of await sent()) request.flush('', broken);
    await sent();
    server.now = { ...server.now!, ...converted };
    editor.payment.typePaid.set('F');
    (await save())[0]!.request.flush({ appointment: [server.now] });
    await sent();
    expect({ said: notice(), closed: close.mock.calls }).toEqual({ said: expect.stringContaining('modifié entre-temps'), closed: [] });
  });
});

// With two file numbers, the same number is enough, and a different one needs both name and phone
// to agree. Where one side has none, either name or phone will do. 998 is shared by all who are
// not on file yet and so proves nothing, nor does a missing phone. Case, spaces and the country's
// code make no difference: 0612345678 in MA and +212 612 345 678 are one number.
it.each<[string, Partial<PatientRecord>, Partial<PatientRecord>, boolean]>([
  ['a patient stays the same when his name is corrected', { id: null, name: 'Aly' }, {}, true],
  ['or his number', { id: null, phone: '20' }, {}, true],
  ['or both, when he is on file', { name: 'Aly', phone: '20' }, {}, true],
  ['or neither, however they are written, when he is filed anew', { id: '9', name: 'ALI', phone: '+212 612 345 678' }, {}, true],
  ['two on file with one number are two', { id: '9', name: 'Mona' }, {}, false],
  ['nor are two who are not on file yet one', { id: '998', name: 'Mona' }, { id: '998' }, false],
  ['two without a number are two', { id: null, phone: null }, { name: 'Mona', phone: null }, false],
])('%s', (_what, one, other, same) => expect(isSamePerson({ ...ali, ...one }, { ...ali, ...other })).toBe(same));

it('who was slower sees the appointment as it is by now, with what he has typed, and saves that', async () => {
  const { editor, server, save } = await edit(appointment(eventOf({ infos: 'Diabète' })));
  await speakFrench();
  editor.SetDur.set(2);
  editor.eventForm.info().value.set('À revoir');
  editor.changed(true);
  server.now = { ...server.now!, date_time: '2050-05-18 10:20', infos: 'Allergie', motif: '5', patient: { ...ali, phone: '0699999999' } };
  await save();
  // What was not touched here follows the server: the date and the phone. The note typed here
  // stays, and the colleague's isn't shown yet.
  expect({
    said: notice(),
    date: editor.eventForm.Date().value(),
    patient: editor.patient()?.phone,
    info: editor.eventForm.info().value(),
  }).toEqual({
    said: expect.stringContaining('modifié entre-temps'),
    date: '18/05/2050 10:20',
    patient: '0699999999',
    info: 'À revoir',
  });
  // The second press still sends nothing. Both have changed the note since `Diabète`, so the two
  // texts are put under each other, and somebody has to read them before they are saved.
  expect(await save()).toEqual([]);
  expect({ said: notice(), info: editor.eventForm.info().value() }).toEqual({
    said: expect.stringContaining('des deux versions'),
    info: 'Allergie\n\nÀ revoir',
  });
  editor.eventForm.info().value.set('Allergie, à revoir');
  // The third press saves the text as it was settled, with the duration from here and the reason
  // and phone from the colleague.
  expect((await save())[0]!.form).toMatchObject({
    action: 'edit',
    appduration: '2',
    infos: 'Allergie, à revoir',
    motif: '5',
    apphone: '0699999999',
  });
});

// Of the two steps, `edit` and `confirm`, the second is already done by the colleague. That must
// not close the editor, because the first isn't, and its note would be lost.
it('a note that a colleague has changed too is not taken for saved because he has confirmed the request', async () => {
  const { editor, writes, server, sent, close } = await edit(appointment(eventOf({ status: 'En cours', infos: 'Diabète' })));
  editor.eventForm.info().value.set('Allergie');
  editor.changed(true);
  server.now = { ...server.now!, status: 'Confirmé', infos: 'Asthme' };
  writes.run('confirm');
  expect({ sent: await sent(), closed: close.mock.calls, info: editor.eventForm.info().value() }).toEqual({
    sent: [],
    closed: [],
    info: 'Asthme\n\nAllergie',
  });
});

// A correction belongs to the person it was made for, so it goes when the appointment passes to
// Mona: her own phone and file number are sent. A patient who was chosen is a decision about the
// appointment and outlasts the colleague's. He has no file number, and then an empty one goes out,
// not Mona's.
it.each([
  [
    'who was corrected gives his number to nobody else',
    { ...ali, phone: '20999888' },
    { appname: 'Mona', apphone: '22333444', appcode: 'F20' },
  ],
  ['who was chosen stays', { id: '9', name: 'Sami', phone: '55666777' }, { appname: 'Sami', apphone: '55666777', appcode: '' }],
])('the appointment has been given to another patient meanwhile: %s; a chosen time stays too', async (_, patient, fields) => {
  const { editor, server, save, sent } = await edit(appointment(eventOf()));
  // True in the first row only: the same number means a correction.
  editor.SetRdvPatient(patient, patient.id === ali.id);
  editor.setPickedDate(day);
  server.now = { ...server.now!, patient: mona };
  await save();
  const [write] = await save();
  expect(write!.form).toMatchObject({ action: 'edit', ...fields });
  // An answer without a body is no failure: the next step goes out.
  write!.request.flush(null);
  expect((await sent())[0]!.form).toMatchObject({ action: 'change', date: '12/05/2050', time: '09:40' });
});

// A step is decided on what the server holds at that moment. Without a look there is nothing to
// decide on.
it("what can't be looked at first isn't done, and that is said", async () => {
  const { writes, server, sent, close } = await edit(appointment(eventOf()));
  server.now = null;
  void writes.Actions('57', 'cancel');
  expect({ sent: await sent(), closed: close.mock.calls, said: notice() !== false }).toEqual({ sent: [], closed: [], said: true });
});

// The look after the failure still finds the appointment, so the deletion wasn't done. Its date in
// 2020 must not lead to the conclusion that it is gone.
it('a deletion that failed is none, however long ago the appointment was', async () => {
  const { writes, sent, close } = await edit(appointment(eventOf({ status: 'Annulé', date_time: '2020-05-11 10:20' })));
  void writes.Actions('57', 'delete');
  (await sent())[0]!.request.flush('', broken);
  expect({ sent: await sent(), closed: close.mock.calls, said: notice() !== false }).toEqual({ sent: [], closed: [], said: true });
});

// Three ways in are tried while the first write waits: the form, a button and the way out. None
// may send anything or close the pop-up.
it('while something is saved nothing else is, and the editor stays', async () => {
  const { writes, save, sent, close } = await edit(appointment(eventOf()));
  const [write] = await save();
  void writes.OnSubmit();
  writes.run('complete');
  void writes.leave();
  expect({ sent: await sent(), closed: close.mock.calls }).toEqual({ sent: [], closed: [] });
  write!.request.flush({ response: 'success' });
  await settled();
  // The server said `success`, which has no title, so `data` is null. `action` is still true and
  // tells the opener that something was saved.
  expect(close.mock.calls).toEqual([[expect.objectContaining({ action: true, data: null })]]);
});

it("another patient brings his own file number and birth date, and the opener's record names the former one again when nothing was saved", async () => {
  const event = eventOf();
  const { editor, writes, save, sent } = await edit(appointment(event));
  editor.SetRdvPatient({ ...ali, name: 'Ali B.', code: '' }, true);
  // A correction with an empty file number doesn't wipe the one on record.
  expect(editor.eventForm().value()).toMatchObject({ Code: 'F12', naiss: '1975-04-02', nom: 'Ali B.' });
  editor.SetRdvPatient(mona);
  // The editor writes into the event that the opener passed, not into a copy. That is why it has
  // to put the former patient back when it goes without having saved.
  expect(event.patient).toBe(mona);
  const [write] = await save();
  expect(write!.form).toMatchObject({ appcode: 'F20', appname: 'Mona' });
  expect(write!.form).not.toHaveProperty('naiss');
  write!.request.flush('', broken);
  await sent();
  // The first question is answered with no and the second with yes, so the editor stays once and
  // goes once.
  const ask = vi.spyOn(TestBed.inject(PopUps), 'ask').mockResolvedValueOnce(false).mockResolvedValueOnce(true);
  await writes.leave();
  expect({ patient: event.patient, asked: ask.mock.calls.length }).toEqual({ patient: mona, asked: 1 });
  await writes.leave();
  expect(event.patient).toEqual(ali);
});

// Each row: what was changed before leaving, and how many questions that must cost. An untouched
// editor closes without one.
it.each([
  ['has changed nothing', () => undefined, 0],
  ['has written a note', (editor: EditorState) => editor.changed(true), 1],
  ['has picked another time', (editor: EditorState) => editor.setPickedDate(new Date(2050, 4, 12, 9)), 1],
])('who leaves and %s', async (_what, change, questions) => {
  const { editor, writes, close } = await edit(appointment(eventOf()));
  const ask = vi.spyOn(TestBed.inject(PopUps), 'ask').mockResolvedValue(true);
  change(editor);
  await writes.leave();
  expect({ asked: ask.mock.calls.length, closed: close.mock.calls.length }).toEqual({ asked: questions, closed: 1 });
});

it('a follow-up keeps the patient, his country and the instructions, and wants a date', async () => {
  const event = eventOf({ date_time: '2020-05-11 10:20', instructions: ['À jeun'], duration: '3', motif: '5' });
  const { editor, save } = await edit({ data: event, type: 'planifier' });
  // The date of the past visit isn't taken over, so the form is refused until one is picked.
  expect(await save()).toEqual([]);
  expect(notice()).toBe('les champs obligatoires sont indiqués par un astérisque rouge *');
  editor.setPickedDate(day);
  const [write] = await save();
  // Patient, country and instructions come from the visit. The duration goes back to one slot
  // although that one had 3, and its reason, file number and birth date are left out.
  expect(write!.form).toMatchObject({
    action: 'set',
    patient: '7',
    appname: 'Ali',
    appcountry: 'ma',
    appduration: '1',
    instructions: '[{"title":"À jeun"}]',
  });
  for (const absent of ['appcode', 'naiss', 'appid', 'motif']) expect(write!.form).not.toHaveProperty(absent);
});

it('a follow-up can be a teleconsultation, refused or not', async () => {
  const { editor, sent, save, close } = await edit({ data: eventOf(), type: 'planifier' });
  editor.setType('video');
  editor.setPickedDate(day);
  const [refused] = await save();
  expect(refused!.form).toMatchObject({
    action: 'newconsult',
    telename: 'Ali',
    telephone: '0612345678',
    teleprice: '50',
    telecurrency: '788',
    type_paiement: 'P',
    id: '4',
  });
  // A refusal can also come as a list with a word in it, under a successful HTTP status. It has to
  // count as a failure, and the same form can then be sent again.
  refused!.request.flush([{ response: 'not_available' }]);
  await sent();
  expect({ closed: close.mock.calls, failed: TestBed.inject(StatusMessages).PopUpShow.value }).toEqual({ closed: [], failed: true });
  const [accepted] = await save();
  accepted!.request.flush([{ response: 'success', telekey: 'x' }]);
  await settled();
  expect(close).toHaveBeenCalledWith(expect.objectContaining({ action: true, data: null }));
});

// Null, an empty text and 0 all mean that no fee is set. None of them may turn into a price of
// nothing for a paid teleconsultation.
it.each([null, '', 0])('a doctor abroad without a fee in euros (%j) types the price', async (price_telemed_euro) => {
  const { editor, save } = await edit(
    { data: { disabled: false, selectedTime: day }, typeConsult: 'video' },
    { pays_doc: 'fr', price_telemed_euro },
  );
  editor.SetRdvPatient(mona);
  expect({ ...editor.payment.type_payment()[0], choice: editor.payment.mayChooseCurrency() }).toMatchObject({ prix: '', choice: false });
  // Paid, new and without a price: `missing` refuses it.
  expect(await save()).toEqual([]);
  editor.payment.setPrice(30);
  const [write] = await save();
  // The price goes into the field for euros, and the other one is left out altogether.
  expect(write!.form).toMatchObject({ teleprice_euro: '30', telecurrency: '978' });
  expect(write!.form).not.toHaveProperty('teleprice');
});

// The visit lasts from 09:40 to 10:00. One from 09:30 ends at 09:50 and overlaps; one from 09:20
// ends at 09:40 and only touches it, as does one that begins at 10:00. A request that isn't
// confirmed yet takes the time too, a cancelled appointment doesn't.
it.each([
  ['09:30', 'En cours', true],
  ['09:40', 'Confirmé', true],
  ['09:20', 'Confirmé', false],
  ['10:00', 'Confirmé', false],
  ['09:40', 'Annulé', false],
] as const)('somebody who has come to %s (%s) since 09:40 was chosen: the practice is asked %s', async (time, status, asked) => {
  const { editor, server, save } = await edit({ data: { disabled: false, selectedTime: day } });
  editor.SetRdvPatient(mona);
  const ask = vi.spyOn(TestBed.inject(PopUps), 'ask').mockResolvedValue(false);
  server.day = [{ id_appointment: '60', date_time: `2050-05-12 ${time}`, status, telemed: 0, paid: 0, patient: ali }];
  const [first] = await save();
  // After a no the editor offers the choice of another time, so the first thing sent is a reading.
  // Without a question it is the appointment itself.
  expect({ sent: first!.form['action'], asked: ask.mock.calls.length }).toEqual(
    asked ? { sent: 'get', asked: 1 } : { sent: 'set', asked: 0 },
  );
  if (!asked) return;
  // Another time can be chosen. Whoever keeps this one with all that in sight isn't asked again.
  first!.request.flush({ appointment: server.day });
  await settled();
  editor.setPickedDate(day);
  // The count stays at 1: he was in the agenda when the time was picked again, so keeping it is
  // now a choice.
  expect({ sent: (await save()).map(({ form }) => form['action']), asked: ask.mock.calls.length }).toEqual({ sent: ['set'], asked: 1 });
});

// `addTeleconsult` puts an `edit` before the conversion when something else was changed. In the
// other order the notes would be addressed to a number that the conversion has replaced.
it('notes typed before a visit is made into a teleconsultation are saved first', async () => {
  const { editor, sent, save, close } = await edit(appointment(eventOf()));
  editor.eventForm.info().value.set('Allergie');
  editor.changed(true);
  editor.convetedTelemed.set(true);
  editor.setType('video');
  const [notes] = await save();
  expect(notes!.form).toMatchObject({ action: 'edit', appid: '57', infos: 'Allergie' });
  notes!.request.flush({ response: 'success' });
  const [conversion] = await sent();
  expect(conversion!.form).toMatchObject({ action: 'convertconsult', i_appointment: '57' });
  conversion!.request.flush([{ response: 'success', telekey: 'k' }]);
  await settled();
  expect(close).toHaveBeenCalledOnce();
});

it('notes typed before a follow-up is booked are saved first', async () => {
  const { editor, writes, sent } = await edit(appointment(eventOf()));
  // The follow-up's editor is a fake that closes without a result, so the first one stays open and
  // can be examined.
  const modal = vi.spyOn(TestBed.inject(PopUps), 'modal').mockReturnValue(openedPanel(undefined));
  editor.eventForm.info().value.set('Tension 14/9');
  editor.changed(true);
  void writes.run('replan');
  const [notes] = await sent();
  expect({ sent: notes!.form, opened: modal.mock.calls.length }).toMatchObject({
    sent: { action: 'edit', infos: 'Tension 14/9' },
    opened: 0,
  });
  notes!.request.flush({ response: 'success' });
  // The follow-up opens only once the visit has been saved and read again, so that it starts from
  // the current data.
  await sent();
  expect({ opened: modal.mock.calls.length, unsaved: editor.unsaved() }).toEqual({ opened: 1, unsaved: false });
});

// The visit has no patient number and Mona's son has 8, so `presentModal` takes them for two. The
// shared phone has no say in it. Saving first, as for the same patient, would have given the visit
// to him.
it('a follow-up for somebody else leaves the visit with its patient, and takes none of its instructions', async () => {
  // Not every server says a patient's number with his appointment, and a family shares a phone.
  const { editor, writes, sent } = await edit(appointment(eventOf({ patient: { ...ali, id: undefined }, instructions: ['À jeun'] })));
  const modal = vi.spyOn(TestBed.inject(PopUps), 'modal').mockReturnValue(openedPanel(undefined));
  const son = { ...mona, phone: ali.phone };
  editor.SetRdvPatient(son);
  void writes.run('replan');
  expect({ sent: await sent(), followUp: modal.mock.calls[0]?.[1] }).toMatchObject({
    sent: [],
    followUp: { data: { patient: son, instructions: [] } },
  });
});

// A refused conversion must leave no trace. Back at an ordinary visit, the change made before is
// still unsaved, and the button sends an `edit` to the same appointment.
it('what is made into a teleconsultation and back is saved as before', async () => {
  const { editor, sent, save } = await edit(appointment(eventOf()));
  editor.changed();
  editor.convetedTelemed.set(true);
  editor.setType('video');
  const [converted] = await save();
  expect(converted!.form).toMatchObject({ action: 'convertconsult', i_appointment: '57' });
  converted!.request.flush([{ response: 'no' }]);
  await sent();
  editor.convetedTelemed.set(false);
  editor.setType('personne');
  expect({ changed: editor.ChampChange(), action: (await save())[0]!.form['action'] }).toEqual({ changed: true, action: 'edit' });
});

// The currency may come as text or as a number. The agreed 30 euros are shown, not the 50 from the
// doctor's profile.
it.each(['978', 978])('an existing teleconsultation shows what was agreed, in the currency %j', async (telecurrency) => {
  const { editor } = await edit(appointment(eventOf({ telemed: 1, teleprice: null, teleprice_euro: 30, telecurrency })));
  expect(editor.payment.type_payment()[0]).toMatchObject({ name: 'Payante', prix: '30', devise: '€' });
});

// The record still carries a fee of 50, but `paid: 2` marks it as free, and that decides.
it('a free teleconsultation costs nothing, whatever fee is on record', async () => {
  const { editor } = await edit(appointment(eventOf({ telemed: 1, paid: 2, teleprice: 50, telecurrency: '788' })));
  expect(editor.payment.typePaid()).toBe('F');
  expect(editor.payment.type_payment()[1]).toEqual({ name: 'Gratuite', value: 'F', prix: '0' });
});

it('a visit wants an hour where the practice has them', async () => {
  // Midnight stands for a day without an hour. In a practice with appointment times that isn't
  // enough to save.
  const { editor, save } = await edit({ data: { disabled: false, selectedTime: new Date(2050, 4, 12) } });
  editor.SetRdvPatient(mona);
  expect(await save()).toEqual([]);
});

// A visit in such a practice is for the whole day and stands at midnight, but a teleconsultation
// needs an hour at which both are there. So an existing one keeps its 18:20, and a visit that
// becomes one is refused until an hour is picked.
it('without appointment times a teleconsultation keeps its hour, and wants one when a visit becomes it', async () => {
  const queue = { no_app_time: '1' };
  const event = eventOf({ date_time: '2050-05-10 18:20', telemed: 1, telekey: 'k' }, true);
  const { editor, writes, share } = await edit(appointment(event), queue);
  expect({ date: editor.eventForm.Date().value(), allDay: editor.allDayEvent() }).toEqual({ date: '10/05/2050 18:20', allDay: false });
  await writes.share(event);
  expect(share.mock.calls[0]![0].text).toContain('le 10/05/2050 à 18:20');

  TestBed.resetTestingModule();
  const visit = await edit(appointment(eventOf({ date_time: '2050-05-10 00:00' }, true)), queue);
  expect({ date: visit.editor.eventForm.Date().value(), allDay: visit.editor.allDayEvent() }).toEqual({
    date: '10/05/2050 00:00',
    allDay: true,
  });
  visit.editor.convetedTelemed.set(true);
  visit.editor.setType('video');
  expect(await visit.save()).toEqual([]);
  visit.editor.setPickedDate(new Date(2050, 4, 10, 18, 20));
  expect((await visit.save())[0]!.form).toMatchObject({ action: 'convertconsult', teledate: '10/05/2050', teletime: '18:20' });
});

// Two patients without a phone have the same empty value there. Comparing only the phones would
// show the one the visits of the other.
it("a patient's history is what the agenda holds of his number, and two without one don't share theirs", async () => {
  const nobody = { ...mona, phone: null };
  const { editor, sent } = await edit(appointment(eventOf()));
  void TestBed.inject(AgendaWorkerService).getAllEventInit();
  const record = { date_time: '2050-05-11 10:20', status: 'Confirmé', telemed: 0, paid: 0 };
  // One visit for Ali and two for patients without a phone, with different file numbers.
  (await sent())[0]!.request.flush({
    appointment: [ali, nobody, { ...nobody, id: '9' }].map((patient, index) => ({ ...record, id_appointment: String(index), patient })),
  });
  await settled();
  expect(editor.dataHisPatient().flatMap(({ event }) => event.map(({ name }) => name))).toEqual(['Ali']);
  editor.SetRdvPatient(nobody);
  expect(editor.dataHisPatient()).toEqual([]);
});

// A leading zero gives way to the country's code, except in Tunisia, where it stays: 022333444
// becomes +216022333444. The country may be written in either case. A number that already begins
// with + or 00 is left as it is, and so is one whose country is missing or unknown.
it.each([
  ['TN', '022333444', '+216022333444'],
  ['ma', '0612345678', '+212612345678'],
  ['DZ', '0551234567', '+213551234567'],
  ['fr', '0612345678', '+33612345678'],
  [null, '22333444', '22333444'],
  ['xx', '123', '123'],
  ['tn', '+21620123456', '+21620123456'],
  ['fr', '0033612345678', '0033612345678'],
])('a number of country %s is dialled with its code', (country, phone, number) =>
  expect(callNumber({ name: 'A', phone, country }, countries)).toBe(number),
);
