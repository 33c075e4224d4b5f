/*
 * Exercises booking over HTTP against one shared sandbox, from the request for a code to the
 * appointment, its cancellation and its link to an account. A test that books first posts `action:
 * 'code'`, reads the texted code with the `code` helper and sends it back inside the wish; without
 * that step the answer is `invalid_code`. Replies are compared with the sandbox's `world`, where
 * the tests also find doctors, taken times and sent messages. The last two tests turn to the next
 * free day and to who may open a video consultation.
 */
import { afterAll, beforeEach, expect, test } from 'vitest';
import { dayStart } from '../world/clock.ts';
import { clockTime, dashDay, isoDay } from '../world/dates.ts';
import type { Doctor } from '../world/entities.ts';
import { canBook, timesOn } from '../world/hours.ts';
import { testClient } from './test-client.ts';

const { sandbox, world, post, logIn, code } = await testClient();
// All tests book into the same world, so without the reset an unanswered request or a taken time
// from one test could make a later one fail.
beforeEach(() => world.reset());
afterAll(() => sandbox.close());

const account = (email: string): Doctor => world.doctorBy(email)!;

/** A free time of the doctor, at least five days ahead. */
function freeTime(doctor: Doctor): Date {
  // The loop ends only when it finds a time, so the doctor passed in must have one that can be
  // booked from the fifth day on.
  for (let days = 5; ; days++) {
    const free = timesOn(doctor, dayStart(new Date(), days)).find((at) => canBook(world, doctor, at, false));
    if (free) return free;
  }
}

test('a visitor books with the code from the text message: seen by the doctor, gone from the free times', async () => {
  const doctor = account('docteur@vantu.tn');
  const start = freeTime(doctor);
  const phone = '20123456';
  expect((await post('patient/addRdv/', { action: 'code', sms_code: '', phone, pays: 'tn', lang: 'fr' })).body).toEqual({
    response: 'success',
  });
  const wish = {
    action: 'rdv',
    date: dashDay(start),
    time: clockTime(start),
    apphone: phone,
    appname: 'Rim Sassi',
    email: '',
    idd: doctor.id,
    pays: 'tn',
    tocall: 1,
    notified: 1,
  };

  const digits = code(phone);
  expect(digits).toMatch(/^\d{4}$/);
  // The wrong code must differ from the real one, whatever that is: `0000`, or `1111` if the real
  // one happens to be `0000`. The right code still works afterwards, so a wrong try doesn't spend
  // it.
  expect((await post('patient/addRdv/', { ...wish, code: digits === '0000' ? '1111' : '0000' })).body).toEqual({
    response: 'invalid_code',
  });
  const { id } = (await post('patient/addRdv/', { ...wish, code: digits })).body;
  expect(id).toMatch(/^\d{9}$/);
  // The reply was lost: the patient who asks again gets the appointment that was made.
  expect((await post('patient/addRdv/', { ...wish, code: digits })).body).toEqual({ id });

  // `dispo` lists the times that are taken, not the free ones: the start is in the list now and
  // has left it after the cancellation below.
  expect((await post('doctorDetails/', { action: 'dispo', id: doctor.id, date: isoDay(start) })).body).toContain(clockTime(start));
  // The exact count also shows that the repeated wish pushed nothing more, because `book` returns
  // the earlier id before it reaches `tellOfBooking`.
  expect(world.outbox.all().filter((item) => item.push?.type === '/agenda')).toHaveLength(2);
  const link = /\S+$/.exec(world.outbox.where((item) => item.to === phone).at(-1)!.text)![0];
  // The short link in the text message leads to the link of the appointment.
  expect((await fetch(link)).url).toMatch(/\/app\/\w{8}\/\w{8}$/);

  // A newer code makes no second appointment of the wish.
  await post('patient/addRdv/', { action: 'code', phone, pays: 'tn' });
  // `book` recognises the wish by doctor, owner, start and name, not by its code, and does so
  // before it asks whether the code was used.
  expect((await post('patient/addRdv/', { ...wish, code: code(phone) })).body).toEqual({ id });

  // Without a log-in the appointment's number alone opens and cancels it.
  expect((await post('patient/rdv/', { action: 'get', appointement_id: id })).body).toMatchObject({
    status_id: 0,
    status: 'En cours',
    id_appointment: id,
  });
  expect((await post('patient/rdv/', { action: 'cancel', appid: id })).body).toHaveProperty('response');
  // A second cancellation is refused, which shows in the missing `response`.
  expect((await post('patient/rdv/', { action: 'cancel', appid: id })).body).not.toHaveProperty('response');
  expect((await post('doctorDetails/', { action: 'dispo', id: doctor.id, date: isoDay(start) })).body).not.toContain(clockTime(start));
});

test('a taken time, a second request to the same doctor, and somebody else’s patient id are refused', async () => {
  const doctor = account('docteur@vantu.tn');
  const [patient, other] = [await logIn('patient@vantu.tn'), await logIn('patient2@vantu.tn')];
  const confirmed = async (phone: string) => {
    await post('patient/addRdv/', { action: 'code', phone, pays: 'tn' });
    return { action: 'rdv', apphone: phone, appname: 'Amira Trabelsi', idd: doctor.id, pays: 'tn', code: code(phone) };
  };
  const taken = world.appointments.find((one) => one.doctor === doctor.id && one.status === 'confirmed' && one.start > new Date())!.start;
  const free = freeTime(doctor);
  const at = (start: Date) => ({ date: dashDay(start), time: clockTime(start) });

  const first = await confirmed('21000001');
  // The refusal leaves the code unspent, since `book` marks it as confirmed only after `canBook`
  // agrees. That is why `first` can be sent again below with the same code.
  expect((await post('patient/addRdv/', { ...first, ...at(taken), idp: patient.me.id_patient }, patient)).body).toEqual({
    response: 'slot_taken',
  });
  expect((await post('patient/addRdv/', { ...first, ...at(free), idp: patient.me.id_patient }, other)).status).toBe(403);
  expect((await post('patient/addRdv/', { ...first, ...at(free), idp: patient.me.id_patient }, patient)).body).toHaveProperty('id');
  const second = await confirmed('21000002');
  // Phone, code and time are all new, but `idp` makes the patient the owner of the wish, and the
  // request just made is still unanswered. `freeTime` is asked again because the earlier time is
  // now taken.
  expect((await post('patient/addRdv/', { ...second, ...at(freeTime(doctor)), idp: patient.me.id_patient }, patient)).status).toBe(400);
});

test('a relative isn’t as old as the account; a visitor who has an account now stands once in the practice’s search', async () => {
  const doctor = account('docteur@vantu.tn');
  const caller = await logIn('patient@vantu.tn');
  const { id_patient } = caller.me;
  const book = async (appname: string, apphone: string, fields = {}) => {
    await post('patient/addRdv/', { action: 'code', phone: apphone, pays: 'tn' });
    const start = freeTime(doctor);
    const wish = { action: 'rdv', appname, apphone, idd: doctor.id, pays: 'tn', date: dashDay(start), time: clockTime(start) };
    return world.appointments.get((await post('patient/addRdv/', { ...wish, ...fields, code: code(apphone) }, caller)).body.id)!;
  };
  // The account's birth date is copied only when the typed name matches the patient's, and this
  // one doesn't.
  expect((await book('Petit Enfant', '21000001', { idp: id_patient })).given.birthDate).toBeNull();
  // Without `idp` the phone is the owner, and it differs from the first booking's, so that request
  // doesn't stand in the way. `patient` is read before `linkApp` to keep the id that the visitor
  // had until then.
  const { id, patient } = await book('Rim Sassi', '21000002');
  await post('patient/rdv/', { action: 'linkApp', id: id_patient, idrdv: id }, caller);
  const files = world.patientFiles.where((one) => one.doctor === doctor.id).map((one) => one.patient);
  // After linking, the practice has one file for the account's patient and none for the visitor's
  // former id.
  expect([Number(id_patient), patient].map((one) => files.filter((file) => file === one).length)).toEqual([1, 0]);
});

test('a doctor who receives by queue takes several patients a day', async () => {
  const doctor = account('docteur2@vantu.tn');
  const date = dashDay(timesOn(doctor, dayStart(new Date(), 7))[0] ?? dayStart(new Date(), 8));
  for (const phone of ['22000001', '22000002']) {
    await post('patient/addRdv/', { action: 'code', phone, pays: 'tn' });
    const wish = {
      action: 'rdv',
      date,
      time: '00:00',
      apphone: phone,
      appname: 'Un Patient',
      idd: doctor.id,
      pays: 'tn',
      code: code(phone),
    };
    expect((await post('patient/addRdv/', wish)).body).toHaveProperty('id');
    // Both patients send `00:00` because a queue has no hours; the message must not present it as
    // the hour of the visit.
    expect(world.outbox.where((item) => item.to === phone).at(-1)!.text).not.toContain('00:00');
  }
});

test('a teleconsultation with a doctor who receives by queue takes its hour', async () => {
  // `telemed` and `sharesSlots` are needed because `book` answers `not_available` without them.
  const doctor = world.doctors.find((one) => one.noTimes && one.telemed && one.sharesSlots)!;
  const start = [7, 8, 9].flatMap((days) => timesOn(doctor, dayStart(new Date(), days), doctor.weeks.telemed))[0]!;
  const wish = async (teletime: string, telephone: string) => {
    await post('patient/addRdv/', { action: 'code', phone: telephone, pays: 'tn' });
    const fields = {
      action: 'new',
      id: doctor.id,
      teledate: dashDay(start),
      teletime,
      telephone,
      telename: 'Un Patient',
      telecountry: 'tn',
      code: code(telephone),
    };
    return (await post('Teleconsult/', fields)).body;
  };
  // The `00:00` that a visit to a queue accepts is refused here, because a video wish is checked
  // against real times.
  expect(await wish('00:00', '22000003')).toEqual({ response: 'slot_taken' });
  expect(await wish(clockTime(start), '22000003')).toHaveProperty('id');
  expect(await wish(clockTime(start), '22000004')).toEqual({ response: 'slot_taken' });
  expect((await post('doctorDetails/', { action: 'dispo', id: doctor.id, date: isoDay(start) })).body).toEqual([clockTime(start)]);
  // An appointment that begins a little later would be disturbed by a patient at this time.
  const [held] = world.appointments.where((one) => one.doctor === doctor.id && one.start.getTime() === start.getTime());
  held!.start = new Date(start.getTime() + 10 * 60_000);
  // With a start of 09:00 the appointment now begins at 09:10, and the list must hold both: 09:10
  // itself, and 09:00 because a patient then would run into it.
  expect((await post('doctorDetails/', { action: 'dispo', id: doctor.id, date: isoDay(start) })).body).toEqual(
    [0, 10].map((minutes) => clockTime(new Date(start.getTime() + minutes * 60_000))),
  );
});

test('the next free day is one on which a time can be booked, leave included', async () => {
  const away = world.leaves.find((leave) => leave.title === 'Congé annuel')!;
  const { next } = (await post('doctorDetails/', { action: 'next', id: away.doctor, date: isoDay(new Date()).replaceAll('-', '/') })).body;
  // Days written as year, month, day sort as text in the order of the calendar, so comparing the
  // strings is enough.
  expect(next >= isoDay(away.end)).toBe(true);
});

test('a video consultation: another account proves by a text message that it is the patient', async () => {
  const [patient, other] = [await logIn('patient@vantu.tn'), await logIn('patient2@vantu.tn')];
  const telekey = 'amira3owed';
  const ask = (action: string, caller: typeof patient, more = {}) =>
    post('Teleconsult/', { action, telekey, id_patient: caller.me.id_patient, ...more }, caller);
  expect((await ask('verif', patient, { name: '' })).body).toMatchObject([{ response: 'confirm', key: telekey, payed: 0 }]);
  // A wrong name gets the same words as an unknown key, so the reply doesn't tell that the
  // consultation exists.
  expect((await ask('verif', other, { name: 'Quelqu’un' })).body).toEqual([{ response: 'No Record Find!' }]);
  const [{ response, phone, code: ticket }] = (await ask('verif', other, { name: 'trabelsi amira' })).body;
  // Neither field of the reply may give away the texted code, or the text message would prove
  // nothing.
  expect([response, ticket]).not.toContain(code(phone));
  expect(response).toBe('sent');
  expect((await ask('check', other, { telecode: '' })).body[0]).toHaveProperty('response');
  const [record] = (await ask('check', other, { telecode: code(phone) })).body;
  expect(record).toMatchObject({ key: telekey, type_paiement: 'P' });
  // A record without `response` is the sign of success; the empty code above got an entry that has
  // one.
  expect(record).not.toHaveProperty('response');
});
