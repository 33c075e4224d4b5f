/*
 * Exercises the REST endpoints through a test client against one sandbox whose world is reset
 * before each test and closed after the last. Most tests sign in one or more people, post forms as
 * one of them or as nobody, and compare the reply's body or status. Where an effect shows
 * elsewhere, they also listen to the world's events or fetch the stored files over HTTP. The
 * pharmacy test is the exception: it calls the wording function directly with fixed times. Since
 * the world is shared, a test may rely on the seeded data but not on what another test wrote.
 */
import { afterAll, beforeEach, expect, test } from 'vitest';
import { readDate } from '../world/dates.ts';
import { openWords } from './pharmacy.ts';
import { type Caller, testClient } from './test-client.ts';

const { sandbox, world, post, logIn } = await testClient();
beforeEach(() => world.reset());
afterAll(() => sandbox.close());

test('the doctor search: one seed gives one order over all pages, nobody twice, filters hold', async () => {
  // Asks for page after page until one holds fewer than ten doctors. With 23 matches that is the
  // third page; with 30 it is a fourth, empty one. A change of page size on the server would
  // therefore need a change here too.
  const all = async (seed: number) => {
    const ids: string[] = [];
    for (let page = 0; ; page++) {
      const { doctors } = (await post('doctors/', { view: 'doc', page, country: 'tn', seed, spe: 36, gov: 0 })).body;
      ids.push(...doctors.map((doctor: { id: string }) => doctor.id));
      if (doctors.length < 10) return ids;
    }
  };
  const [first, again, other] = [await all(7), await all(7), await all(8)];
  // More than twenty results make the search cross several page borders, where a doctor could
  // otherwise be repeated or skipped unnoticed.
  expect(first.length).toBeGreaterThan(20);
  expect(new Set(first).size).toBe(first.length);
  expect(again).toEqual(first);
  expect(other).not.toEqual(first);
  // Sorting both lists removes the order: another seed may move doctors around but must neither
  // add nor drop one.
  expect(other.toSorted()).toEqual(first.toSorted());

  // With a position, doctors are ranked by distance and the seed has no influence, so the first
  // one has to be in the town at these coordinates.
  const near = (await post('doctors/', { view: 'doc', page: 0, country: 'tn', seed: 1, latlng: '34.74,10.76', spe: 36 })).body.doctors;
  expect(near[0]).toMatchObject({ gouvernorat: 'Sfax', distance: '', id: expect.any(String), is_pro: expect.any(Number) });
  expect((await post('doctors/', { view: 'doc', country: 'tn', keyword: 'salma ben youssef' })).body.doctors[0].name).toBe(
    'Salma Ben Youssef',
  );
  // The keyword is matched against the name of the speciality in both languages, so an Arabic word
  // finds a doctor whose record shows the French one.
  expect((await post('doctors/', { view: 'doc', country: 'tn', keyword: 'أسنان' })).body.doctors[0].speciality).toBe('Dentiste');
  expect((await post('doctorDetails/', { username: 'salma-ben-youssef' })).body.name).toBe('Salma Ben Youssef');
});

test('places and specialities are those with doctors, in the types that the app compares', async () => {
  const governorates = (await post('locations/', { country: 'tn', parent: '0', hasdoc: 1, sep: 13 })).body;
  // Ids are strings of digits here, and the speciality asked for as the number 13 comes back as
  // the string '13'.
  expect(governorates[0]).toMatchObject({ id_location: expect.stringMatching(/^\d+$/), parent: '0', id_speciality: '13' });
  const delegations = (await post('locations/', { country: 'tn', parent: governorates[0].id_location, hasdoc: 1, sep: 13 })).body;
  expect(delegations[0].parent).toBe(governorates[0].id_location);
  // A country without places answers with an object that has a `response`, not with an empty list.
  expect((await post('locations/', { country: 'fr', parent: '0' })).body).toHaveProperty('response');
  const specialities = (await post('specialities/', { hasdoc: 1, country: 'tn' })).body;
  expect(specialities.length).toBeGreaterThanOrEqual(12);
  expect((await post('specialities/')).body.length).toBeGreaterThan(specialities.length);
});

test('messages: only between one’s own login and another, announced, counted and read', async () => {
  const [patient, doctor, stranger] = [await logIn('patient@vantu.tn'), await logIn('docteur@vantu.tn'), await logIn('patient2@vantu.tn')];
  const announced: number[] = [];
  // Collects the id of each message event, which later proves that the refused letter raised none.
  world.events.on('message', (message) => announced.push(message.id));
  const unread = async () =>
    (await post('getpatientnotif/', { action: 'count', i_login: patient.me.id_login }, patient)).body.msg as number;
  // Unread messages may already exist in the seeded world, so the test compares with this count
  // instead of with fixed numbers.
  const before = await unread();
  const letter = { action: 'send', id: doctor.me.id_login, to: patient.me.id_login, msg: 'Bonjour' };
  // The letter names the doctor as its sender. Posted under the patient's login it is refused; the
  // same fields under the doctor's login go through.
  expect((await post('inbox/', letter, patient)).status).toBe(403);
  const { id } = (await post('inbox/', letter, doctor)).body;
  expect(announced).toEqual([Number(id)]);
  expect(await unread()).toBe(before + 1);
  // The stranger gives her own login truthfully, yet the message belongs to two others, so knowing
  // its id is not enough.
  expect((await post('inbox/', { action: 'getmsg', id: stranger.me.id_login, id_inbox: id }, stranger)).status).toBe(403);
  const [conversation] = (await post('inbox/', { action: 'newget', id: patient.me.id_login, idu: doctor.me.id_login }, patient)).body;
  expect(conversation.message[0]).toMatchObject({ message: 'Bonjour', is_read: null, is_attach: '', from_i_login: doctor.me.id_login });
  await post('inbox/', { action: 'setread', id: patient.me.id_login, from: doctor.me.id_login }, patient);
  // Marking as read covers everything from this doctor, including earlier letters, so the count
  // may fall below where it began.
  expect(await unread()).toBeLessThanOrEqual(before);
});

test('a message keeps its blanks and line ends; its attachments come back whole, an empty one is refused', async () => {
  const [patient, doctor] = [await logIn('patient@vantu.tn'), await logIn('docteur@vantu.tn')];
  const send = (fields: object) => post('inbox/', { action: 'send', id: patient.me.id_login, to: doctor.me.id_login, ...fields }, patient);
  const get = async (action: string, fields: object) =>
    (await post('inbox/', { action, id: doctor.me.id_login, ...fields }, doctor)).body[0];
  const data = `data:application/pdf;base64,${Buffer.from('%PDF').toString('base64')}`;
  // An empty text is accepted as long as there is an attachment; the last check of this test shows
  // the same text refused without one.
  const { id } = (await send({ msg: '', attach: JSON.stringify([{ type: 'pdf', data }]) })).body;
  expect(await get('getmsg', { id_inbox: id })).toMatchObject({ message: null, is_attach: 'pdf' });
  expect(await get('attachment', { idi: id })).toEqual([data]);
  // Whatever is no picture is called a "pdf"; what it is stands in the file's own address.
  const note = data.replace('application/pdf', 'audio/wav');
  expect(
    await get('attachment', { idi: (await send({ msg: '', attach: JSON.stringify([{ type: 'pdf', data: note }]) })).body.id }),
  ).toEqual([note]);
  // Blanks at both ends survive, while a lone line feed comes back as carriage return and line
  // feed.
  expect(await get('getmsg', { id_inbox: (await send({ msg: '  deux\n lignes ' })).body.id })).toMatchObject({
    message: '  deux\r\n lignes ',
    is_attach: '',
  });
  expect((await send({ msg: '' })).body).not.toHaveProperty('id');
});

test('files: stored under a name of the server’s, in four folders, practice photos by their doctor alone', async () => {
  const [patient, doctor] = [await logIn('patient@vantu.tn'), await logIn('docteur@vantu.tn')];
  // The file name tries to climb out of its folder. The checks below use the name from the reply,
  // which must be word characters and the ending only.
  const upload = (folder: string, caller?: Caller, fields = {}) =>
    post('uploadfile/', { file: new File(['RIFF'], '../note.wav', { type: 'audio/wav' }), folder, ...fields }, caller);
  const [name] = (await upload('telemed_chat/wav', patient)).body;
  const served = await fetch(`${sandbox.url}/web/uploads/telemed_chat/wav/${name}`);
  expect([await served.text(), served.headers.get('content-type'), served.headers.get('cache-control')]).toEqual([
    'RIFF',
    'audio/wav',
    'private, no-store',
  ]);
  // Magazine pictures may be cached for an hour, unlike the chat recording above, which must not
  // be stored.
  expect((await fetch(`${sandbox.url}/web/uploads/magazine/1.jpg`)).headers.get('cache-control')).toBe('max-age=3600');
  expect((await upload('offices', doctor, { id_doctor: doctor.me.id_doctor })).body).toEqual([expect.stringMatching(/^\w+\.wav$/)]);
  expect((await upload('offices', doctor, { id_doctor: '1005' })).status).toBe(403);
  expect((await upload('offices', patient)).status).toBe(403);
  expect((await upload('../secrets', doctor)).status).toBe(403);
  // Without a login the reply is 401; the refusals above are 403 because those callers are signed
  // in but not allowed.
  expect((await upload('telemed')).status).toBe(401);
});

test('a pharmacy says when it is about to close or open', () => {
  const at = (time: string, pharmacy = {}) => openWords({ night: false, onDuty: false, ...pharmacy }, readDate(`2026-05-04 ${time}`)!);
  // The borders belong to the new state: 8:00 is already open and 19:00 already closed. At 18:20
  // there are 40 minutes left until 19:00, and at 23:00 the next opening is too far off to be
  // announced.
  expect(['07:20', '08:00', '18:20', '19:00', '23:00'].map((time) => at(time))).toEqual([
    'Ouvre à 8 h',
    'Ouverte',
    'Ferme dans 40 min',
    'Fermée',
    'Fermée',
  ]);
  // A night pharmacy has the same two borders the other way round, so 07:20 is 40 minutes before
  // closing.
  expect(['07:20', '08:00', '18:20', '19:00', '23:00'].map((time) => at(time, { night: true }))).toEqual([
    'Ferme dans 40 min',
    'Fermée',
    'Ouvre à 19 h',
    'Ouverte',
    'Ouverte',
  ]);
});

test('follows: null without any; a follow gives the record, a second one says so', async () => {
  const patient = await logIn('patient2@vantu.tn');
  const doctor = await logIn('docteur@vantu.tn');
  const follow = (action: string) =>
    post('patientFollows/', { action, id_patient: patient.me.id_patient, i_doctor: doctor.me.id_doctor }, patient);
  // The order of these calls matters: nothing is followed yet, then the first `add` creates the
  // record and the second finds it.
  expect((await follow('get')).body).toBeNull();
  expect((await follow('add')).body).not.toHaveProperty('exist');
  expect((await follow('add')).body).toHaveProperty('exist');
  expect((await follow('get')).body).toMatchObject([
    { id_doctor: doctor.me.id_doctor, mute: '0', is_featured: '1', has_telemed: 1, photo: `dr-${doctor.me.id_doctor}.svg` },
  ]);
});

test('questions: the patient’s own stay hers, an answer is known by its own id, and pictures are served', async () => {
  const [patient, stranger] = [await logIn('patient@vantu.tn'), await logIn('patient2@vantu.tn')];
  const attach = JSON.stringify([{ type: 'jpeg', data: `data:image/jpeg;base64,${Buffer.from('picture').toString('base64')}` }]);
  await post(
    'PatientQuestions/',
    { action: 'Add', id: patient.me.id_patient, title: 'Nouveau', question: '?', i_category: 2, attach },
    patient,
  );
  // Takes the first record, so the new question has to come before any older ones of this patient.
  const [own] = (await post('PatientQuestions/', { action: 'View', i_login: patient.me.id_login }, patient)).body;
  expect(own).toMatchObject({ title: 'Nouveau', reply: [] });
  expect(await (await fetch(own.attach[0])).text()).toBe('picture');
  expect((await post('PatientQuestions/', { action: 'Delete', id_question: own.id }, stranger)).status).toBe(403);
  const [published] = (await post('PatientQuestions/', { action: 'listpubQuestion', page: 0 })).body;
  // The id of a listed question must lead to the same record, wrapped in a list of one.
  expect((await post('publishing/', { id_publish: published.id })).body).toEqual([published]);
  expect((await fetch(published.doctor.img)).status).toBe(200);
});
