/*
 * Tests the doctor's agenda over HTTP: entering, editing and moving appointments, the text
 * messages they cause, and who may reach them, together with reminders and notifications. Small
 * helpers send the forms and read the agenda back, while the world's outbox shows which messages
 * went out. Each test starts from a reset world with the doctor newly signed in. Dates are worked
 * out from today, so that they lie ahead and fit his hours whenever the tests run.
 */
import { afterAll, beforeEach, expect, test } from 'vitest';
import { dayStart } from '../world/clock.ts';
import { clockTime, isoDay, slashDay } from '../world/dates.ts';
import { isAway, timesOn } from '../world/hours.ts';
import { type Caller, testClient } from './test-client.ts';

const { sandbox, world, post, logIn } = await testClient();
let doctor: Caller;
let id: string;
beforeEach(async () => {
  // The reset must come first, because it would end the session that the next line opens.
  world.reset();
  doctor = await logIn('docteur@vantu.tn');
  id = doctor.me.id_doctor;
});
afterAll(() => sandbox.close());

type Fields = Record<string, string | number>;
type Rdv = Record<string, unknown> & { id_appointment: string; patient: Record<string, unknown> };

/**
 * The fields are spread after id, so a test can put another doctor's id in its place.
 */
const write = (action: string, fields: Fields, caller = doctor) => post('appointments/', { action, id, ...fields }, caller);
const agenda = async (fields: Fields = {}): Promise<Rdv[]> => (await write('get', fields)).body.appointment as Rdv[];
const one = async (appid: string): Promise<Rdv> => (await agenda({ appointement_id: appid }))[0]!;
const texts = (phone: string): string[] => world.outbox.where((item) => item.way === 'sms' && item.to === phone).map((item) => item.text);

/** A working time of the doctor some days ahead, as forms write it. */
function time(days: number, nth = 2): { date: string; time: string; start: Date } {
  const salma = world.doctors.get(id)!;
  for (let ahead = days; ; ahead++) {
    const start = timesOn(salma, dayStart(new Date(), ahead))[nth];
    if (start && !isAway(world, salma, start)) return { date: slashDay(start), time: clockTime(start), start };
  }
}
const form = (days: number): Fields => ({ date: time(days).date, time: time(days).time });

const zohra = { appname: 'Zohra Ben Salah', apphone: '20555111', appcountry: 'tn', appduration: '2', appcode: 'F77', naiss: '02/04/1975' };

/** Enters an appointment and finds it in the agenda. */
async function entered(fields: Fields = {}): Promise<Rdv> {
  // Later spreads win: the test's own fields replace the default time, and that comes on top of
  // Zohra's data.
  expect((await write('set', { ...zohra, ...form(30), ...fields })).body).toEqual({ response: 'Appointment successfully created' });
  // Found by name, so a test that enters somebody else must pass appname.
  return (await agenda()).find((rdv) => rdv.patient['name'] === (fields['appname'] ?? zohra.appname))!;
}

test('a new appointment: in the agenda as typed, its patient on file, told once however often it is sent', async () => {
  // Holds values that are changed on the way in: the instruction without a title is dropped, motif
  // '0' becomes null, and the reminder's date, two days before the appointment, is stored as an
  // ISO day.
  const details = {
    infos: 'Fauteuil roulant',
    instructions: JSON.stringify([{ title: 'À jeun' }, { title: '' }]),
    motif: '0',
    dateremind: slashDay(dayStart(time(30).start, -2)),
    timeremind: '18:00',
    rappelsmslang: '1',
  };
  const rdv = await entered(details);
  // The same form once more. It must report success again, yet the checks below find one text
  // message and one appointment.
  await entered(details);
  expect(rdv).toMatchObject({
    date_time: `${isoDay(time(30).start)} ${time(30).time}`,
    duration: '2',
    status: 'Confirmé',
    telemed: 0,
    paid: 0,
    online: false,
    infos: 'Fauteuil roulant',
    instructions: ['À jeun'],
    motif: null,
    date_notified: isoDay(dayStart(time(30).start, -2)),
    time_notified: '18:00:00',
    rappelsmslang: 1,
    google: null,
    patient: { name: zohra.appname, phone: '20555111', country: 'tn', code: 'F77', naiss: '1975-04-02', email: null },
  });
  expect(texts('20555111')).toHaveLength(1);
  expect((await agenda()).filter((other) => other.patient['phone'] === '20555111')).toHaveLength(1);
  // Parts of words are enough, in either order: 'salah zoh' finds Zohra Ben Salah.
  expect((await post('patients/', { id, keyword: 'salah zoh' }, doctor)).body).toEqual([{ ...rdv.patient }]);
  expect((await post('patients/', { id, keyword: 'nobody at all' }, doctor)).body).toEqual([]);
  // Another appointment of this patient, whom the search has found.
  await write('set', { appname: 'Zohra Salah', apphone: '20555111', patient: String(rdv.patient['id']), ...form(33) });
  // One patient, not two: the id sent along ties the second appointment to her. The new name
  // replaces the old one, while the birth date, which wasn't sent, stays.
  expect((await post('patients/', { id, keyword: '20555111' }, doctor)).body).toMatchObject([
    { id: rdv.patient['id'], name: 'Zohra Salah', naiss: '1975-04-02' },
  ]);
});

test('an edit: a corrected name stays the same patient, another name and number is another one', async () => {
  const { id_appointment: appid, patient } = await entered();
  // The number stays and the name is nearly the same, so this counts as a correction and the
  // patient's id doesn't change.
  await write('edit', { appid, ...zohra, appname: 'Zohra Bensalah', appduration: '3' });
  expect(await one(appid)).toMatchObject({ duration: '3', status: 'Confirmé', patient: { id: patient['id'], name: 'Zohra Bensalah' } });
  const amira = world.patients.get((await logIn('patient@vantu.tn')).me.id_patient)!;
  await write('edit', { appid, appname: 'Amira Trabelsi', apphone: amira.phone!, appcode: 'F20' });
  // The appointment now points to Amira's own record, with her birth date. The duration of 3 comes
  // from the edit before, as this one didn't send any.
  expect(await one(appid)).toMatchObject({ duration: '3', patient: { id: String(amira.id), code: 'F20', naiss: amira.birthDate } });
  // Zohra is still on file with her code F77; the F20 went to Amira alone.
  expect((await post('patients/', { id, keyword: 'bensalah' }, doctor)).body).toMatchObject([{ code: 'F77' }]);
});

// Each row gives the status before, the action, its extra fields, the status after and the number
// of text messages expected.
test.each<[string, string, Fields, string, number]>([
  ['requested', 'confirm', {}, 'Confirmé', 1],
  ['requested', 'cancel', { send_sms: '1' }, 'Annulé', 1],
  ['confirmed', 'cancel', { send_sms: '0' }, 'Annulé', 0],
  ['confirmed', 'complete', {}, 'Effectué', 0],
  ['confirmed', 'noshow', {}, 'Noshow', 0],
  ['cancelled', 'delete', {}, 'Supprimé', 0],
  ['cancelled', 'change', { notifyPatient: '1' }, 'Confirmé', 1],
  ['requested', 'change', { notifyPatient: '0' }, 'Confirmé', 0],
])('%s, then %s: %s gives %s and %i text messages', async (before, action, fields, after, messages) => {
  const { id_appointment: appid } = await entered({ infos: 'reste' });
  // Written straight into the world to reach a status without the steps that lead there. The cast
  // only satisfies the type, since the table holds plain strings.
  world.appointments.get(appid)!.status = before as 'requested';
  // Entering the appointment has already sent a text message, so only those after this point
  // count.
  const told = texts(zohra.apphone).length;
  const moved = action === 'change' ? form(40) : {};
  // Each action is sent twice, as by an impatient finger. Both must succeed, but the messages are
  // counted over the two together, so confirming twice still gives 1.
  for (let tries = 0; tries < 2; tries++) expect((await write(action, { appid, ...moved, ...fields })).body).toHaveProperty('response');
  expect(await one(appid)).toMatchObject({ status: after, infos: 'reste' });
  expect(texts(zohra.apphone).length - told).toBe(messages);
});

test('what has gone another way meanwhile is no success: the patient has cancelled, a colleague has deleted', async () => {
  const { id_appointment: appid } = await entered();
  world.appointments.get(appid)!.status = 'cancelled';
  // The doctor confirms what the patient has cancelled. The reply must lack 'response', the sign
  // of success.
  expect((await write('confirm', { appid })).body).not.toHaveProperty('response');
  const secretary = await logIn('secretaire@vantu.tn');
  await write('delete', { appid }, secretary);
  expect(await one(appid)).toMatchObject({ status: 'Supprimé', remove: { by: 'Hela Mansouri' } });
  // A deleted appointment can't be moved, whereas the table above lets a cancelled one be moved
  // and so confirmed.
  expect((await write('change', { appid, ...form(40) })).body).not.toHaveProperty('response');
});

test('the agenda’s range counts its first day and not its last; the copies in another calendar are remembered', async () => {
  const { id_appointment: appid, date_time: at } = await entered();
  const { date, start } = time(30);
  const next = slashDay(dayStart(start, 1));
  const inRange = async (range: Fields) => (await agenda(range)).some((rdv) => rdv.id_appointment === appid);
  // The appointment lies on day 30. A range starting that day holds it, with or without an end on
  // day 31; one that starts on day 31 or ends on day 30 doesn't.
  expect([
    await inRange({ start: date }),
    await inRange({ start: date, end: next }),
    await inRange({ start: next }),
    await inRange({ start: '01/01/2020', end: date }),
  ]).toEqual([true, true, false, false]);
  await write('import', { google: JSON.stringify([{ id_appointment: appid, id_google: 'g1' }]) });
  // Importing notes the other calendar's id and leaves the appointment's time alone.
  expect(await one(appid)).toMatchObject({ google: 1, googleid: 'g1', date_time: at });
});

test('nothing falls on the doctor’s leave, and nobody else reaches an agenda', async () => {
  const { id_appointment: appid } = await entered();
  // A leave still to come, so that the refusals below can't be due to a time in the past.
  const leave = world.leaves.find((one) => String(one.doctor) === id && one.start > new Date())!;
  const away = { date: slashDay(leave.start), time: clockTime(leave.start) };
  const video = { action: 'newconsult', id, telename: 'Zohra', teledate: away.date, teletime: away.time, type_paiement: 'F' };
  const [patient, colleague] = [await logIn('patient@vantu.tn'), await logIn('docteur2@vantu.tn')];
  const own = colleague.me.id_doctor;
  // Pairs of the expected status and a request that is already under way. The 400s are times that
  // don't fit, the 401 has no session, and the 403s have one without the right. Some of these give
  // the colleague's own id together with another doctor's appointment or patient, so checking the
  // id alone wouldn't be enough.
  const cases: [number, Promise<{ status: number }>][] = [
    [400, write('set', { ...zohra, ...away })],
    [400, write('change', { appid, ...away })],
    [400, post('Teleconsult/', video, doctor)],
    [400, post('doctorInfos/', { action: 'conges', do: 'new', id, start: '02/01/2030 10:00', end: '02/01/2030 09:00' }, doctor)],
    [401, post('appointments/', { action: 'get', id })],
    [403, write('get', {}, patient)],
    [403, write('get', {}, colleague)],
    [403, write('delete', { appid, id: own }, colleague)],
    [403, write('set', { ...zohra, ...form(9), id: own, patient: world.appointments.get(appid)!.patient }, colleague)],
    [403, post('patients/', { id }, colleague)],
    [403, post('notification/', { id: doctor.me.id_login }, colleague)],
    [403, post('notification/', { id: patient.me.id_login }, patient)],
    [403, post('doctorsReminders/', { action: 'remove', id_doctor: own, id_remind: 1 }, colleague)],
    [403, post('appointementPatient/', { i_doctor: id, i_patient: 1 }, colleague)],
  ];
  // Compares the full lists, so one failure shows all the statuses side by side.
  expect(await Promise.all(cases.map(async ([, reply]) => (await reply).status))).toEqual(cases.map(([status]) => status));
});

test('reminders: listed by day, sent on their day, refused without a number', async () => {
  const ask = async (action: string, fields: Fields = {}) =>
    (await post('doctorsReminders/', { action, id_doctor: id, ...fields }, doctor)).body;
  // Dated today, so adding it sends the text message at once.
  const wish = { remname: 'Zohra', remlang: 'ar', remphone: '20555111', remdatetime: isoDay(new Date()) };
  // A refusal is an empty body here, not an error status.
  expect(await ask('add', { ...wish, remphone: '' })).toBe('');
  expect(await ask('add', wish)).toBeTruthy();
  expect(texts('20555111')).toEqual([expect.stringContaining('سلمى')]);
  const all = (await ask('get')) as { id_remind: string; remstatus: string; remname: string }[];
  // The one just added is among these five; the others come with the reset world.
  expect(all.map(({ remstatus }) => remstatus)).toEqual(['C', 'C', 'C', 'P', 'P']);
  for (const { id_remind } of all) await ask('remove', { id_remind });
  expect(await ask('get')).toEqual([]);
});

test('a patient’s request rings the bell, and his next appointment is known by his login', async () => {
  const list = (await post('notification/', { id: doctor.me.id_login, page: 0 }, doctor)).body;
  // toEqual allows no further keys, so this fixes the exact shape of an entry.
  expect(list[0]).toEqual({
    id: expect.stringMatching(/^\d+$/),
    date: expect.stringMatching(/^\d\d\/\d\d\/\d{4} \d\d:\d\d$/),
    calendar: {
      id_app: expect.stringMatching(/^(TC)?\d{9}$/),
      date: expect.stringMatching(/^\d{4}-\d\d-\d\d \d\d:\d\d$/),
      patient: expect.any(String),
    },
  });
  // The id and date in the notification must lead to the same appointment in the agenda, one that
  // was made online.
  expect(await one(list[0].calendar.id_app)).toMatchObject({ online: true, date_time: list[0].calendar.date });
  const amira = await logIn('patient@vantu.tn');
  const next = async (login: string) => (await post('appointementPatient/', { i_doctor: id, i_patient: login }, doctor)).body;
  // i_patient takes the login's id, not the patient's. Amira's next appointment in the demo data
  // is tomorrow at 18:20.
  expect(await next(amira.me.id_login)).toEqual([{ date_time: `${isoDay(dayStart(new Date(), 1))} 18:20` }]);
  // With nothing ahead the list still has one row, whose date is null.
  expect(await next(doctor.me.id_login)).toEqual([{ date_time: null }]);
});
