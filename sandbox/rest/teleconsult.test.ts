/*
 * Runs the teleconsultation endpoints against one sandbox, started once for all the tests here and
 * reset before each. Most steps post forms as the doctor, the patient Amira or a relative of hers,
 * and then read the result back through another endpoint or as another caller. Where no endpoint
 * serves, the tests look into `world` directly: for messages sent, for stored files, or to mark
 * something as paid.
 */
import { afterAll, beforeEach, expect, test } from 'vitest';
import { dayStart } from '../world/clock.ts';
import { slashDay } from '../world/dates.ts';
import { pay } from '../world/happenings.ts';
import { joinLink, shortened } from '../world/links.ts';
import { type Caller, testClient } from './test-client.ts';

const { sandbox, world, post, logIn, code } = await testClient();
let doctor: Caller;
let amira: Caller;
let relative: Caller;
let id: string;
beforeEach(async () => {
  // The reset comes before the logins, so that the three tokens belong to the world that the test
  // then uses.
  world.reset();
  [doctor, amira, relative] = [await logIn('docteur@vantu.tn'), await logIn('patient@vantu.tn'), await logIn('patient2@vantu.tn')];
  id = doctor.me.id_doctor;
});
afterAll(() => sandbox.close());

type Fields = Record<string, string | number>;
/**
 * Looked up afresh on each call, because a record kept from before a reset would no longer be the
 * one the sandbox works on.
 */
const owed = () => world.appointmentByKey('amira3owed')!;
/**
 * Holds no payment terms: the tests that send it add their own. The day lies 30 days ahead, so the
 * offer is in the future whenever the tests run.
 */
const offer = {
  telename: 'Zohra Ben Salah',
  telephone: '20555111',
  teleemail: '',
  telecountry: 'TN',
  teledate: slashDay(dayStart(new Date(), 30)),
  teletime: '18:20',
  teleduration: '1',
  telelang: 'fr',
};
/**
 * The two spellings are two endpoints: the capital one works by key and for the practice, the
 * small one for a signed-in patient or doctor. Leaving out `caller`, or passing undefined, posts
 * as the doctor, so a form without a session has to go through `post`.
 */
const ask = async (endpoint: 'Teleconsult/' | 'teleconsult/', action: string, fields: Fields, caller = doctor) =>
  (await post(endpoint, { action, ...fields }, caller)).body;
const event = async (appid: string) =>
  (await post('appointments/', { action: 'get', id, appointement_id: appid }, doctor)).body.appointment[0];
/**
 * Puts a file into the world as if the caller had uploaded it. The login matters: `teleconsult/`
 * accepts a file name only from the login that stored it. Claims in the token are strings, hence
 * `Number`.
 */
const stored = (name: string, caller: Caller): string =>
  world.files.add({ folder: 'telemed', name, type: 'application/pdf', bytes: Buffer.from(name), login: Number(caller.me.id_login) }).name;

// Each row pairs the payment fields of the form with what the practice's calendar must then show.
// The last row names no price, so the doctor's own euro fee of 25 applies.
test.each<[Fields, object]>([
  [{ type_paiement: 'F' }, { paid: 2, teleprice: null, teleprice_euro: null }],
  [
    { type_paiement: 'P', telecurrency: '788', teleprice: '45' },
    { paid: 0, teleprice: 45, teleprice_euro: null, telecurrency: '788' },
  ],
  [
    { type_paiement: 'P', telecurrency: '978', teleprice_euro: '20', telelang: 'ar' },
    { paid: 0, teleprice: null, teleprice_euro: 20, telecurrency: '978', rappelsmslang: 1 },
  ],
  [{ type_paiement: 'P', telecurrency: '978' }, { teleprice_euro: 25 }],
])('a practice offers a teleconsultation, once, and its patient gets the key: %o', async (terms, shown) => {
  // The awaits run one after the other, so the second form already meets the appointment made by
  // the first.
  const [first, second] = [
    await ask('Teleconsult/', 'newconsult', { id, ...offer, ...terms }),
    await ask('Teleconsult/', 'newconsult', { id, ...offer, ...terms }),
  ];
  expect(first).toEqual([{ response: 'success', telekey: expect.stringMatching(/^\w{10}$/) }]);
  expect(second).toEqual(first);
  const { telekey } = first[0];
  // The list must hold exactly one text, which shows that the repeated form sent nothing.
  expect(world.outbox.where((item) => item.to === '20555111').map((item) => item.text)).toEqual([
    expect.stringContaining(`Code ${telekey} : ${shortened(world, joinLink(world, telekey))}`),
  ]);
  expect(await event(`TC${world.appointmentByKey(telekey)!.id}`)).toMatchObject({ status: 'Confirmé', telemed: 1, telekey, ...shown });
  expect(await ask('Teleconsult/', 'getlang', { telekey })).toEqual([{ lang: terms['telelang'] ?? 'fr' }]);
});

test('a visit becomes a teleconsultation; without a name there is none', async () => {
  const visit = world.appointments.find(
    (one) => String(one.doctor) === id && !one.video && one.status === 'confirmed' && one.start > new Date(),
  )!;
  const wish = { id, ...offer, type_paiement: 'F', i_appointment: visit.id };
  // The nameless form has to go first: once the visit is converted, the endpoint answers success
  // before it looks at the name.
  expect(await ask('Teleconsult/', 'convertconsult', { ...wish, telename: '' })).not.toMatchObject([{ response: 'success' }]);
  const [{ telekey }] = await ask('Teleconsult/', 'convertconsult', wish);
  expect(await event(`TC${visit.id}`)).toMatchObject({ id_appointment: `TC${visit.id}`, telekey, telemed: 1 });
});

test('requests: confirmed or refused, a refused one is paid back and leaves the list; so is one that its patient calls off', async () => {
  const list = async () =>
    (await ask('Teleconsult/', 'listconsult', { id })) as { id: string; status: string; payed: number; patient: object }[];
  // Only future requests are kept, as the list holds past ones too. At least two are needed, one
  // to confirm and one to refuse.
  const requests = (await list())
    .filter(({ status }) => status === 'pending')
    .map((one) => one.id)
    .filter((one) => world.appointments.get(one)!.start > new Date());
  expect(requests.length).toBeGreaterThan(1);
  const paid = (await list()).find((one) => requests.includes(one.id) && one.payed === 1)!;
  // Refunded payments drop out of this list, so its length falls by one with each refund: first
  // for the practice's refusal, then for the patient's cancellation.
  const payments = async () => (await ask('teleconsult/', 'getTransactionDoctor', { id })).length as number;
  const before = await payments();
  const other = requests.find((one) => one !== paid.id)!;
  await ask('Teleconsult/', 'confirm', { id, id_teleconsult: other });
  await ask('Teleconsult/', 'cancel', { id, id_teleconsult: paid.id });
  expect((await list()).find((one) => one.id === other)).toMatchObject({ status: 'confirm' });
  expect((await list()).some((one) => one.id === paid.id)).toBe(false);
  expect(await payments()).toBe(before - 1);
  expect(world.outbox.where(({ way }) => way === 'sms').at(-1)?.text).toContain('remboursé');
  await post('patient/rdv/', { action: 'cancel', appid: `TC${world.appointmentByKey('amira2paid')!.id}` });
  expect(await payments()).toBe(before - 2);
});

test('a relative whom the code let in counts as the patient: pays, reads and adds to the file', async () => {
  const telekey = 'amira3owed';
  const [me, id_teleconsult] = [relative.me.id_patient, owed().id];
  const file = { id, id_teleconsult };
  // Before the code is proved, the relative is a stranger to this teleconsultation.
  expect((await post('teleconsult/', { action: 'checkPaid', ...file }, relative)).status).toBe(403);
  await ask('Teleconsult/', 'verif', { telekey, id_patient: me, name: 'Amira Trabelsi' }, relative);
  // The code goes to the phone number given with the appointment, so it is read from there. As
  // Amira's account already owns the teleconsultation, the relative joins as a guest and she keeps
  // it.
  expect(await ask('Teleconsult/', 'check', { telekey, id_patient: me, telecode: code(owed().given.phone!) }, relative)).toMatchObject([
    { payed: 0 },
  ]);
  pay(world, owed(), 'TND');
  expect(await ask('teleconsult/', 'checkPaid', file, relative)).toEqual([{ response: 'paid' }]);
  // `edit` changes only the fields it is sent: `raison` is left out here and must still read
  // `Contrôle` afterwards.
  await ask(
    'teleconsult/',
    'edit',
    { id_patient: me, id_teleconsult, remarques: 'Fièvre', files: JSON.stringify([stored('analyse.pdf', relative), 'ordonnance.pdf']) },
    relative,
  );
  // The relative can't attach the doctor's prescription as a file of the patient's.
  expect(await ask('teleconsult/', 'detail', file, amira)).toMatchObject([
    { remarques: 'Fièvre', raison: 'Contrôle', files: { patient: [expect.stringContaining('/uploads/telemed/analyse.pdf')] } },
  ]);
  expect(await ask('teleconsult/', 'getTransactionPatient', { id_patient: me }, relative)).toMatchObject([
    { rdv: { price: 50, currency: 788 } },
  ]);
  expect(await ask('teleconsult/', 'listforpatient', { id_patient: me }, relative)).toMatchObject([{ key: telekey }]);
});

test('the doctor’s side: private note, documents, join link, minutes held', async () => {
  const fields = { id, id_teleconsult: owed().id };
  const detail = async (caller: Caller) => (await ask('teleconsult/', 'detail', fields, caller))[0];
  const docs = (src: string) => ask('teleconsult/', 'docs', { ...fields, files: JSON.stringify([{ name: 'Ordonnance', src }]) });
  await ask('teleconsult/', 'report', { ...fields, report: 'À revoir' });
  // The same field is read by both sides: the doctor sees his note, the patient an empty text.
  expect([(await detail(doctor)).report, (await detail(amira)).report]).toEqual(['À revoir', '']);
  expect(await docs('nothing.pdf')).toHaveProperty('error');
  // Two separate calls, to show that the second document joins the first and does not replace it.
  await docs(stored('o1.pdf', doctor));
  await docs(stored('o2.pdf', doctor));
  expect((await detail(amira)).files.doctor).toEqual(
    [1, 2].map((nth) => ({ name: 'Ordonnance', src: expect.stringContaining(`/uploads/telemed/o${nth}.pdf`) })),
  );
  expect(await ask('teleconsult/', 'linkbysms', { id_doctor: id, telephone: '20777000', telekey: 'amira3owed' })).toEqual([
    { response: 'success' },
  ]);
  expect(world.outbox.where((item) => item.to === '20777000')).toMatchObject([{ text: expect.stringContaining('amira3owed') }]);
  await ask('teleconsult/', 'close', { ...fields, duree: '0' });
  // After `close` the two views word the state differently: the detail still says `confirm`, the
  // calendar `Effectué`.
  expect(await detail(doctor)).toMatchObject({ duree: 0, status: 'confirm' });
  expect(await event(`TC${owed().id}`)).toMatchObject({ status: 'Effectué' });
  // The form carries the ids and key that these actions ask for, so the 403 comes from the caller
  // being a patient. The second argument of `expect` names the action that failed.
  for (const action of ['report', 'docs', 'close', 'getTransactionDoctor', 'linkbysms']) {
    expect((await post('teleconsult/', { action, ...fields, id_doctor: id, telekey: 'amira3owed' }, amira)).status, action).toBe(403);
  }
});

test('a link tells what the visit is; whose it is and why, only to her and her doctor', async () => {
  const { name, phone } = owed().given;
  const detail = async (caller?: Caller) => (await post('Teleconsult/', { action: 'detail', telekey: 'amira3owed' }, caller)).body[0];
  const known = { name_patient: name, phone_patient: phone, raison: 'Contrôle' };
  for (const caller of [amira, doctor]) expect(await detail(caller)).toMatchObject(known);
  // Nobody signed in, a relative who has not proved the code, and a doctor of another practice all
  // get the reduced record.
  for (const caller of [undefined, relative, await logIn('docteur2@vantu.tn')]) {
    const offer = await detail(caller);
    expect(offer).toMatchObject({ key: 'amira3owed', id_doctor: id, datetime: expect.any(String), payed: 0, files: [] });
    // The nested `patient` is spread in so that its values are searched as well.
    for (const secret of [...Object.values(known), amira.me.id_login, amira.me.id_patient])
      expect(Object.values({ ...offer, ...offer.patient }), String(secret)).not.toContain(secret);
  }
});

test('what is not there is null: a fee, a phone number', async () => {
  expect(await ask('Teleconsult/', 'detail', { telekey: 'amira4free' }, amira)).toMatchObject([
    { price_telemed: null, price_telemed_euro: null, type_paiement: 'F', payed: 2 },
  ]);
  const [{ telekey }] = await ask('Teleconsult/', 'newconsult', { id, ...offer, telephone: '', type_paiement: 'F' });
  // Asked as the doctor, who gets the full record: null here means that nothing was given, not
  // that it was withheld.
  expect(await ask('Teleconsult/', 'detail', { telekey })).toMatchObject([{ phone_patient: null, patient: { phone: null, email: null } }]);
});
