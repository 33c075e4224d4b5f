/*
 * Tests accounts end to end: logging in, signing up, social log-in, passwords, personal data and
 * the doctor's record, and also the router that serves them. The tests talk to one running sandbox
 * over HTTP and look into its world directly where a reply doesn't show enough. That world is
 * shared, so it is reset before each test, and a session from one test is of no use in the next.
 * The callers that logIn returns are passed to post to act as that person.
 */
import { afterAll, beforeEach, expect, test } from 'vitest';
import { dayStart } from '../world/clock.ts';
import { dayTime, slashDayTime } from '../world/dates.ts';
import { signAccount } from '../world/provider-tokens.ts';
import { testClient } from './test-client.ts';

const { sandbox, world, post, logIn, code } = await testClient();
beforeEach(() => world.reset());
afterAll(() => sandbox.close());

test('a log-in gives a token whose ids fit the role, also for a phone number; anything wrong is a 401', async () => {
  const patient = await logIn('patient@vantu.tn');
  expect(patient.me).toMatchObject({ id_doctor: '', id_secretary: '', id_patient: expect.stringMatching(/^\d+$/) });
  const doctor = await logIn('docteur@vantu.tn');
  const secretary = await logIn('secretaire@vantu.tn');
  // A secretary carries the id of the doctor she works for as well as her own.
  expect(secretary.me.id_doctor).toBe(doctor.me.id_doctor);
  expect(secretary.me.id_secretary).not.toBe('');
  // The number is read from the world, so the test doesn't depend on a particular demo number.
  const phone = world.patientOf(Number(patient.me.id_login))?.phone ?? '';
  expect((await logIn(phone)).me.id_patient).toBe(patient.me.id_patient);
  expect((await post('login/', { email: 'patient@vantu.tn', password: 'wrong' })).status).toBe(401);
  expect((await post('login/', { email: '', password: '' })).status).toBe(401);
});

test('an account is made for a real e-mail address, and its phone number logs in however it is written', async () => {
  const fields = { password: 'secret12', name: 'Sassi', lname: 'Rim', gender: 'F', phone: '+216 20 111 222' };
  // In turn: empty, no @, a domain without a dot, a blank inside, and a domain that starts with a
  // dot. The address is passed to expect as the message, so a failure names it.
  for (const email of ['', 'rim', 'rim@vantu', 'rim sassi@vantu.tn', 'rim@.tn'])
    expect((await post('inscription/', { ...fields, email })).body, email).toHaveProperty('Erreur');
  await post('inscription/', { ...fields, email: 'rim@vantu.tn' });
  // All four spellings must lead to the number given at sign-up as +216 20 111 222, with or
  // without the country code, and with blanks, dots or neither.
  for (const phone of ['20111222', '20 111 222', '0021620111222', '+216 20.111.222']) {
    expect((await post('login/', { email: phone, password: 'secret12' })).status, phone).toBe(200);
  }
});

test('a Google account opens a session only by the token that Google signed, for the account in that token', async () => {
  const accounts = (await (await fetch(`${sandbox.url}/outside/social/google/accounts`)).json()) as {
    email: string;
    userId: string;
    token: string;
  }[];
  const [amira, ines] = [
    accounts.find(({ email }) => email === 'patient@vantu.tn'),
    accounts.find(({ email }) => email.startsWith('ines')),
  ];
  // The request names Amira's user id and address unless fields override them. Only the token
  // varies in most calls, which shows what the server really goes by.
  const signIn = (provider_token: string, fields = {}) =>
    post('sociallogin/', {
      client: 'google',
      userId: amira!.userId,
      email: 'patient@vantu.tn',
      displayName: 'Amira',
      familyName: 'Trabelsi',
      givenName: 'Amira',
      provider_token,
      ...fields,
    });
  // The token has three parts joined by dots: head, body and signature. The changed one below gets
  // a new e-mail address in its body but keeps the old signature, which no longer fits.
  const [head, body, signature] = amira!.token.split('.');
  const forged = Buffer.from(
    JSON.stringify({ ...JSON.parse(Buffer.from(body!, 'base64url').toString()), email: 'docteur@vantu.tn' }),
  ).toString('base64url');
  const refused: [string, string, object?][] = [
    ['none', ''],
    ['no token', 'x'],
    ['changed', `${head}.${forged}.${signature}`],
    ['another firm’s', amira!.token, { client: 'facebook' }],
    ['expired', signAccount({ firm: 'google', userId: amira!.userId, email: 'patient@vantu.tn' }, -1)],
  ];
  for (const [what, token, fields] of refused) expect((await signIn(token, fields)).status, what).toBe(401);
  // Reads the ids from the session's own token: the middle part of a JWT is base64url-coded JSON,
  // and the account stands under data.
  const claims = async (token: string) =>
    JSON.parse(Buffer.from((await signIn(token)).body.response.jwt.split('.')[1], 'base64url').toString()).data;
  const { me } = await logIn('patient@vantu.tn');
  expect((await claims(amira!.token)).id_patient).toBe(me.id_patient);
  // The request still names Amira here, so a server that trusted those fields instead of the token
  // would open her account and fail this line.
  expect((await claims(ines!.token)).id_patient).not.toBe(me.id_patient);
});

test('personal data wants a live session, and only one’s own', async () => {
  const patient = await logIn('patient@vantu.tn');
  const other = await logIn('patient2@vantu.tn');
  const doctor = await logIn('docteur@vantu.tn');
  expect((await post('patientInfo/', { id: patient.me.id_patient }, patient)).body).toMatchObject({ name: 'Trabelsi', lname: 'Amira' });
  // No session at all gives 401, while a valid session of somebody else gives 403 in the next
  // line.
  expect((await post('patientInfo/', { id: patient.me.id_patient })).status).toBe(401);
  expect((await post('patientInfo/', { id: patient.me.id_patient }, other)).status).toBe(403);
  // Two tokens that disagree, one in the body and one of the caller, give 401 and not 403.
  expect((await post('patientInfo/', { id: patient.me.id_patient, id_token: patient.me.id_token }, other)).status).toBe(401);
  expect((await post('doctorInfos/', { action: 'view', id: doctor.me.id_doctor }, patient)).status).toBe(403);
  // A reset forgets the sessions too, so the token that worked above is now refused.
  world.reset();
  expect((await post('patientInfo/', { id: patient.me.id_patient }, patient)).status).toBe(401);
});

test('a new password signs out every other phone, a forgotten one all of them', async () => {
  const email = ['patient@vantu.tn', 'docteur@vantu.tn'] as const;
  // Two log-ins for each account stand for two phones. The calls below are made with patient and
  // doctor; lost and stolen are the other phones.
  const [[patient, lost], [doctor, stolen]] = [
    [await logIn(email[0]), await logIn(email[0])],
    [await logIn(email[1]), await logIn(email[1])],
  ];
  // Tells for the four sessions, in this order, whether they still count. Any status but 401
  // passes as alive.
  const alive = () =>
    Promise.all(
      [patient, lost, doctor, stolen].map(
        async (caller) => (await post('getpatientnotif/', { action: 'count', id: caller.me.id_login }, caller)).status !== 401,
      ),
    );
  // A wrong old password must leave every session as it was.
  await post('patientInfo/', { action: 'edit', id: patient.me.id_patient, oldpwd: 'wrong', newpwd: 'new12345' }, patient);
  expect(await alive()).toEqual([true, true, true, true]);
  await post('patientInfo/', { action: 'edit', id: patient.me.id_patient, oldpwd: 'vantu123', newpwd: 'new12345' }, patient);
  await post('doctorInfos/', { action: 'password', id: doctor.me.id_doctor, oldpass: 'vantu123', newpass: 'new12345' }, doctor);
  // The phone that made the change stays signed in, the other one of the same account doesn't.
  expect(await alive()).toEqual([true, false, true, false]);
  // Three steps share one token: asking for it, confirming it with the code, then setting the
  // password.
  const { token } = (await post('resetpwd/', { email: email[0] })).body;
  await post('resetpwd/', { token, code: code(email[0]) });
  await post('resetpwd/', { token, password: 'newer123' });
  // Now the patient's first phone is out as well, since nobody was signed in for this change. The
  // doctor's remaining session belongs to another account and lives on.
  expect(await alive()).toEqual([false, false, true, false]);
});

test('a forgotten password: the code travels by e-mail alone, and the account is that of the confirmed token', async () => {
  const victim = await logIn('docteur@vantu.tn');
  const { token } = (await post('resetpwd/', { email: 'patient@vantu.tn' })).body;
  const digits = code('patient@vantu.tn');
  expect(digits).toMatch(/^\d{5}$/);
  // The token goes back to whoever asked, so it must not give away the code that only the mailbox
  // receives.
  expect(token).not.toContain(digits);
  // Before the code is confirmed the token can't set a password.
  expect((await post('resetpwd/', { token, password: 'new12345', id_doctor: '', id_patient: '' })).body).toHaveProperty('error');
  // Picks a code that is surely wrong: 00000, or 11111 if the real one happens to be 00000. The
  // right code must still work after this failed try.
  expect((await post('resetpwd/', { token, code: digits === '00000' ? '11111' : '00000' })).body).toHaveProperty('error');
  expect((await post('resetpwd/', { token, code: digits })).body).not.toHaveProperty('error');
  // The doctor's id is sent along on purpose. It must have no effect, as the two log-ins below
  // prove: the patient has the new password and the doctor his old one.
  expect((await post('resetpwd/', { token, password: 'new12345', id: victim.me.id_doctor })).body).not.toHaveProperty('error');
  await logIn('patient@vantu.tn', 'new12345');
  await logIn('docteur@vantu.tn');
});

test('the patient’s own account: place and password change, and a password keeps its blanks', async () => {
  const patient = await logIn('patient@vantu.tn');
  const edit = (fields: object) => post('patientInfo/', { action: 'edit', id: patient.me.id_patient, ...fields }, patient);
  await edit({ pat_gouvernorat: '2', pat_delegation: '40', phone: '20333444' });
  expect((await post('patientInfo/', { id: patient.me.id_patient }, patient)).body).toMatchObject({
    pat_gouvernorat: '2',
    pat_delegation: '40',
    phone: '20333444',
    name: 'Trabelsi',
  });
  // One leading blank makes the old password a different one. The refusal comes in the body, not
  // as a status.
  expect((await edit({ oldpwd: ' vantu123', newpwd: 'x' })).body).toEqual({ response: 'pwd incorrect' });
  await edit({ oldpwd: 'vantu123', newpwd: ' new 123 ' });
  // Without its outer blanks the new password must fail, which shows that neither storing nor
  // comparing trims it.
  expect((await post('login/', { email: 'patient@vantu.tn', password: 'new 123' })).status).toBe(401);
  await logIn('patient@vantu.tn', ' new 123 ');
});

test('sign-up: a new address is free, then taken, and opens a session', async () => {
  const fields = {
    email: 'new@vantu.tn',
    password: 'secret12',
    name: 'Sassi',
    lname: 'Rim',
    gender: 'F',
    birthdate: '05/02/1990',
    ville: 'Tunis',
    delegation: 'La Marsa',
    phone: '20111222',
  };
  expect((await post('inscription/', { action: 'check', email: fields.email })).body).toEqual({ Exist: '0' });
  expect((await post('inscription/', fields)).body).not.toHaveProperty('Erreur');
  expect((await post('inscription/', { action: 'check', email: fields.email })).body).toEqual({ Exist: '1' });
  // The same form as two lines above, refused now because the address is taken.
  expect((await post('inscription/', fields)).body).toHaveProperty('Erreur');
  const { me } = await logIn(fields.email, fields.password);
  // The form writes day before month, so 05/02/1990 is 5 February. The place is sent by name and
  // stored as a number, Tunis as 1.
  expect(world.patients.get(me.id_patient)).toMatchObject({ birthDate: '1990-02-05', governorate: 1 });
});

test('the doctor’s record: an edit changes only what it holds, also from his secretary', async () => {
  const secretary = await logIn('secretaire@vantu.tn');
  // The doctor's id, although it is the secretary who is signed in.
  const id = secretary.me.id_doctor;
  const view = async () => (await post('doctorInfos/', { action: 'view', id }, secretary)).body[0];
  const before = await view();
  expect(before).toMatchObject({ id_doctor: id, has_telemed: 1, homevisit: '1', speciality: { id_speciality: '13' } });
  const monday = [{ start: '09:00', end: '24:00' }, null];
  // A week has the keys 1 to 7, each with a pair of spans where null means no span. Only day 1 is
  // open here, from 09:00 to 24:00 without a second span.
  const winter = Object.fromEntries([1, 2, 3, 4, 5, 6, 7].map((day) => [day, day === 1 ? monday : [null, null]]));
  // The edit sends three things. The word 'null' clears homevisit, and opening carries all three
  // seasons, the view's strings being parsed first so that they aren't encoded twice.
  await post(
    'doctorInfos/',
    {
      action: 'edit',
      id,
      homevisit: 'null',
      opening: JSON.stringify({ ramadan: JSON.parse(before.opening.ramadan), summer: JSON.parse(before.opening.summer), winter }),
      delphoto: before.photos[0],
    },
    secretary,
  );
  const after = await view();
  // Compares the whole record, so a field that changed without being sent fails the test. Of the
  // photos just the first is gone.
  expect(after).toEqual({
    ...before,
    homevisit: null,
    opening: { ...before.opening, winter: JSON.stringify(winter) },
    photos: before.photos.slice(1),
  });
  const leave = {
    action: 'conges',
    id,
    do: 'new',
    title: 'Congrès',
    start: slashDayTime(dayStart(new Date(), 100)),
    end: slashDayTime(dayStart(new Date(), 102)),
  };
  expect((await post('doctorInfos/', leave, secretary)).status).toBe(200);
  // The same leave again falls on days already taken and is refused.
  expect((await post('doctorInfos/', leave, secretary)).status).toBe(400);
  const [{ conge }] = (await post('doctorInfos/', { action: 'conges', id }, secretary)).body;
  expect(conge).toContainEqual(expect.objectContaining({ title: 'Congrès', start_date: dayTime(dayStart(new Date(), 100)) }));
});

test('the router: unknown and wrongly written names, preflights, faults and a reset', async () => {
  // Names are matched with their case and their closing slash: 'Login/' and 'login' are both
  // unknown.
  expect((await post('Login/')).status).toBe(404);
  expect((await post('login')).status).toBe(404);
  const preflight = await fetch(`${sandbox.url}/api/login/`, {
    method: 'OPTIONS',
    headers: { origin: 'https://localhost', 'access-control-request-method': 'POST', 'access-control-request-headers': 'authorization' },
  });
  expect(preflight.headers.get('access-control-allow-origin')).toBe('https://localhost');
  expect(preflight.headers.get('access-control-allow-headers')).toContain('authorization');
  const fault = (body: object) => fetch(`${sandbox.url}/sandbox/faults`, { method: 'POST', body: JSON.stringify(body) });
  await fault({ endpoint: 'isversion/', status: 500, times: 2 });
  const statuses = [];
  for (let call = 0; call < 3; call++) statuses.push((await post('isversion/', { version: '3.1.6' })).status);
  // The fault is set for two calls, so the third is answered normally.
  expect(statuses).toEqual([500, 500, 200]);
  await fault({ endpoint: 'isversion/', held: true });
  let answered = 0;
  const calls = [1, 2].map(() => post('isversion/', { version: '3.1.6' }).then(() => answered++));
  await Promise.race(calls);
  // Two calls go out while one is held back. The race ends with the first answer, and the other
  // must still be waiting then.
  expect(answered).toBe(1);
  // Deleting the faults lets the held call go; without this the next line would wait for it in
  // vain.
  await fetch(`${sandbox.url}/sandbox/faults`, { method: 'DELETE' });
  await Promise.all(calls);
  await fault({ endpoint: 'isversion/', body: null });
  await fetch(`${sandbox.url}/sandbox/reset`, { method: 'POST' });
  // The reset has cleared the fault with the null body, so the endpoint gives its own answer
  // again.
  expect((await post('isversion/', { version: '1.0.0' })).body).toEqual({ version: 0 });
});

test('who changes hours changes them in his world alone', () => {
  // A function and not a value, because the week must be read anew from the world after the reset.
  const winter = () => world.doctors.all()[0]?.weeks.winter ?? [];
  // A deep copy, since the next line changes the week in place and would change a mere reference
  // along with it.
  const before = structuredClone(winter());
  winter()[0] = [null, null];
  world.reset();
  expect(winter()).toEqual(before);
  // Makes sure that the first day had hours to begin with. Otherwise the change would have been
  // none and the test would prove nothing.
  expect(before[0]).not.toEqual([null, null]);
});
