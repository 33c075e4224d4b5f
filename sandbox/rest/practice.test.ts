/*
 * Drives a running sandbox through its HTTP endpoints as doctors, a secretary, a patient and a
 * caller without a login, and checks what a practice may read and change. The tests share one
 * server and one world, which is reset before each of them, so a test logs in afresh and measures
 * its own starting counts before it changes anything. Most checks read replies, while mails and
 * pushes are looked up directly in the world's outbox. Within a test the steps build on each other
 * and can't be reordered.
 */
import { afterAll, beforeEach, expect, test } from 'vitest';
import { type Caller, type Reply, testClient } from './test-client.ts';

const { sandbox, world, post, logIn } = await testClient();
beforeEach(() => world.reset());
afterAll(() => sandbox.close());

/**
 * Gives the doctor's id under both names, since `questions/` and `reviews/` read `id` while
 * `repondeur/` reads `id_doctor`.
 */
const ids = ({ me }: Caller) => ({ id: me.id_doctor, id_doctor: me.id_doctor });

test('what belongs to a practice is told to its doctor and secretary, to nobody else', async () => {
  const [doctor, secretary, other, patient] = await Promise.all(
    ['docteur', 'secretaire', 'docteur2', 'patient'].map((name) => logIn(`${name}@vantu.tn`)),
  );
  const calls: [string, object][] = [
    ['questions/', { action: 'total' }],
    ['virement/', { action: 'sold' }],
    ['virement/', { action: 'listtransfer' }],
    ['stats/', { action: 'rdv' }],
    ['reviews/', {}],
    ['repondeur/', { action: 'get', page: 0 }],
    ['repondeur/', { action: 'getDevises' }],
  ];
  for (const [endpoint, fields] of calls) {
    // The ids stay the first doctor's whoever calls, so the statuses differ by the login alone.
    const own = { ...ids(doctor!), ...fields };
    const statuses = [];
    // The last caller, undefined, posts without a login and so expects 401 rather than 403.
    for (const caller of [doctor, secretary, other, patient, undefined]) statuses.push((await post(endpoint, own, caller)).status);
    expect(statuses, `${endpoint} ${JSON.stringify(fields)}`).toEqual([200, 200, 403, 403, 401]);
  }
});

test('questions: an answer closes one, reaches the patient once and is public when published; totals fit the lists', async () => {
  const [doctor, patient, other] = [await logIn('docteur@vantu.tn'), await logIn('patient@vantu.tn'), await logIn('docteur2@vantu.tn')];
  const ask = async (fields: object, caller = doctor) => (await post('questions/', { ...ids(caller), ...fields }, caller)).body;
  // Reads pages from 0 until an empty one and joins them. A `page` among the fields would override
  // the counter, and the loop would not end.
  const whole = async (fields: object) => {
    const all = [];
    for (let page = 0; ; page++) {
      const part = await ask({ page, ...fields });
      if (part.length === 0) return all;
      all.push(...part);
    }
  };
  // Checks the announced totals against the lists as really paged through, and returns the lengths
  // so that a later call can be compared with them.
  const totals = async () => {
    const [total] = await ask({ action: 'total' });
    const lengths = [
      await whole({ action: 'list', status: 'pending' }),
      await whole({ action: 'list', status: 'closed' }),
      await whole({ action: 'listpublish' }),
    ].map((list) => list.length);
    expect([total.total_pending, total.total_closed, total.total_published]).toEqual(lengths);
    return lengths as [number, number, number];
  };
  const [pending, closed, published] = await totals();
  // Lists that were all empty would agree with totals of zero and prove nothing.
  expect(Math.min(pending, closed, published)).toBeGreaterThan(10);

  await post(
    'PatientQuestions/',
    { action: 'Add', id: patient.me.id_patient, title: 'Nouvelle', question: 'Que faire ?', i_category: 2, gender: 'F', pays_qes: 'tn' },
    patient,
  );
  // The list is newest first, so the question just asked leads it.
  const [question] = await ask({ action: 'list', status: 'pending', page: 0 });
  expect(question).toMatchObject({
    title: 'Nouvelle',
    status: 'In progress',
    replies: [],
    covid: null,
    patient: { name: 'Amira Trabelsi', gender: 'F', country: 'tn' },
  });
  // Checked before the doctor replies, because the reply sends a push of its own, which would then
  // be the last.
  expect(world.outbox.all().at(-1)?.push).toEqual({ type: '/questions', detail: { id: question.qkey } });
  const reply = { action: 'reply', qkey: question.qkey, reply: 'Reposez-vous.', is_publish: '0', is_only_patient: '1' };
  // This doctor sends his own ids, so the refusal comes from the question, which doesn't concern
  // him.
  expect((await post('questions/', { ...ids(other), ...reply }, other)).status).toBe(403);
  await ask(reply);
  // Sent again as if the first reply had been lost. The second finds the doctor's answer and
  // overwrites it, without another notice or push.
  await ask(reply);
  // The new question added one to pending and its answer took it off again, so only closed has
  // grown. With `is_publish` at 0, published stays as it was.
  expect(await totals()).toEqual([pending, closed + 1, published]);
  // The content is JSON text, and is parsed only once the type has matched.
  const notices = (await post('getpatientnotif/', { i_login: patient.me.id_login }, patient)).body.filter(
    (one: { type: string; content: string }) => one.type === 'quest' && JSON.parse(one.content).id === question.qkey,
  );
  expect(notices).toHaveLength(1);

  // Takes the first reply of the first record, as `detail` wraps its question in a list.
  const [
    {
      replies: [answer],
    },
  ] = await ask({ action: 'detail', qid: question.qkey });
  // The answer is found by `idr`. Its changed text marks it as edited, and the flag publishes it.
  await ask({
    action: 'editreply',
    qkey: question.qkey,
    idr: answer.id_reply,
    reply: 'Reposez-vous bien.',
    is_publish: '1',
    is_only_patient: '0',
  });
  expect((await post('publishing/', { id_publish: answer.id_reply })).body).toMatchObject([{ reply: 'Reposez-vous bien.' }]);
  // Published answers are sorted by when they were first given, which an edit leaves alone. This
  // one was given during the test, so it comes first.
  expect((await ask({ action: 'listpublish', page: 0 }))[0]).toMatchObject({
    id: answer.id_reply,
    qkey: question.qkey,
    status: 'Published',
  });
  expect((await ask({ action: 'detail', qid: question.qkey }))[0].replies).toMatchObject([{ is_edited: 1, is_publish: 1 }]);
});

test('payouts: asked for within the balance and one at a time, signed, refused, signed again, paid', async () => {
  const doctor = await logIn('docteur3@vantu.tn');
  const wallet = async (fields: object) => (await post('virement/', { ...ids(doctor), ...fields }, doctor)).body;
  // Settles a payout from outside, through the sandbox's own route rather than the doctor's
  // endpoint.
  const settle = (id: string, status: string) =>
    fetch(`${sandbox.url}/sandbox/payouts/${id}`, { method: 'POST', body: JSON.stringify({ status }) });
  const [{ sold, rs }] = await wallet({ action: 'sold' });
  // More than 500 leaves room for the request of 100 and for a second one, and the empty list
  // means that the payout made below is the first in it.
  expect([sold > 500, rs, await wallet({ action: 'listtransfer' })]).toEqual([true, 10, []]);
  // No amount, one just under 50, and one a thousandth above the balance: with 600 that is
  // 600.001.
  for (const amount of ['', '49.999', String(sold + 0.001)])
    expect(await wallet({ action: 'requesttransfer', amount }), amount).toEqual({ response: 'refused' });

  const [payout] = await wallet({ action: 'requesttransfer', amount: '100' });
  expect(payout).toMatchObject({ amount: 100, status: 'PENDING', upload: '', rs: '', transfer_fees: 7, amount_rs: 10 });
  // Latin-1 turns each byte into one character, so a binary file can be matched as text, and `[^]`
  // also matches line breaks, which a dot would not.
  expect(Buffer.from(await (await fetch(payout.pdf)).arrayBuffer()).toString('latin1')).toMatch(/^%PDF-[^]*Note de débours[^]*%%EOF\n$/);
  // The balance would still cover another 100, so it is the pending payout that stands in the way.
  expect(await wallet({ action: 'requesttransfer', amount: '100' })).toEqual({ response: 'refused' });
  // The amount leaves the balance when it is asked for, not when it is paid, and the fee isn't
  // taken on top.
  expect((await wallet({ action: 'sold' }))[0].sold).toBe(sold - 100);
  await wallet({ action: 'sendByMail', id_virement: payout.id_virement });
  expect(world.outbox.where((one) => one.to === 'docteur3@vantu.tn').at(-1)?.text).toContain(payout.pdf);

  await settle(payout.id_virement, 'FAIL');
  expect((await wallet({ action: 'listtransfer' }))[0]).toMatchObject({ status: 'FAIL', reason: expect.stringMatching(/./) });
  // A new signed note puts the failed payout back to PENDING, so that it can be settled again
  // under the same id.
  await wallet({
    action: 'uploadtransfer',
    id_virement: payout.id_virement,
    upload: new File(['picture'], 'note.png', { type: 'image/png' }),
  });
  const [signed] = await wallet({ action: 'listtransfer' });
  expect([signed.status, signed.upload.endsWith('.png')]).toEqual(['PENDING', true]);
  expect(await wallet({ action: 'listtransfer', is_done: '1' })).toEqual([]);
  await settle(payout.id_virement, 'DONE');
  const [done] = await wallet({ action: 'listtransfer', is_done: '1' });
  expect(done.transfer_datetime).toMatch(/^\d{4}-\d\d-\d\d \d\d:/);
  expect((await fetch(done.rs)).headers.get('content-type')).toBe('application/pdf');
  // This doctor names himself correctly, so the 403 is about whose payout it is.
  const stranger = await logIn('docteur@vantu.tn');
  expect((await post('virement/', { ...ids(stranger), action: 'sendByMail', id_virement: payout.id_virement }, stranger)).status).toBe(403);
});

test('statistics: months in the order that each chart reads, five states of appointments', async () => {
  const doctor = await logIn('docteur@vantu.tn');
  const stats = async (action: string) => (await post('stats/', { ...ids(doctor), action }, doctor)).body[0];
  // Read before the visit below, which must add exactly one to the latest month.
  const viewed = await stats('profile');
  await post('doctorDetails/', { id: doctor.me.id_doctor });
  const months = Object.keys(viewed);
  // `toSorted` returns a copy. Sorting in place would compare the array with itself and always
  // pass.
  expect(months).toEqual(months.toSorted());
  expect(Object.values(await stats('profile')).at(-1)).toBe(Number(Object.values(viewed).at(-1)) + 1);
  for (const series of Object.values<object>(await stats('activity'))) expect(Object.keys(series)).toEqual(months.toReversed());
  const states = Object.entries(await stats('rdv'));
  expect(states.map(([name]) => name)).toEqual(['En attente', 'Confirmés', 'Effectués', 'Annulés', 'Expirés']);
  expect(states.every(([, count]) => Number(count) > 0)).toBe(true);
});

test('reviews: a skipped answer is missing, a reason stands with the first question alone', async () => {
  const doctor = await logIn('docteur@vantu.tn');
  const list = (await post('reviews/', ids(doctor), doctor)).body as { review: Record<string, object> }[];
  // Writes each review as its question numbers, with `!` after an answer that has a reason: all
  // five with a reason on the first give `1!2345`, and only the first and fourth give `14`.
  const keys = list.map(({ review }) =>
    Object.entries(review)
      .map(([number, answer]) => `${number}${'reply2' in answer ? '!' : ''}`)
      .join(''),
  );
  // Sets ignore order and repeats: each of the three shapes must occur, and no other may.
  expect(new Set(keys)).toEqual(new Set(['12345', '1!2345', '14']));
});

test('the answering line: pages end with null, a number’s calls and its appointment are known, devices can pause', async () => {
  const [doctor, other] = [await logIn('docteur@vantu.tn'), await logIn('docteur2@vantu.tn')];
  const line = (fields: object, caller = doctor) => post('repondeur/', { id_doctor: caller.me.id_doctor, ...fields }, caller);
  const calls: Reply['body'][] = [];
  // A page past the end is null, which stops the loop. An empty array would be truthy and keep it
  // running.
  for (let page = 0, part; (part = (await line({ action: 'get', page })).body); page++) calls.push(...part);
  expect(calls.length).toBeGreaterThan(10);
  // A null `is_confirm` marks an appointment that is still only requested.
  const waiting = calls.find((call) => call.appointments.some((one: { is_confirm: unknown }) => one.is_confirm === null));
  expect(waiting).toMatchObject({ recalled: '0', appointments: [{ appname: expect.any(String) }] });
  // Counts, for each call, how many share its number. Counts of 1, 2, 1, 2 make `indexOf(2)` pick
  // the second call, whose history must then hold two.
  const counts = calls.map(({ caller }) => calls.filter((one) => one.caller === caller).length);
  const often = calls[counts.indexOf(2)];
  expect((await line({ action: 'histo', caller: often.caller })).body).toHaveLength(2);

  // Refused before the owner's own attempt, so that the change seen afterwards is his.
  expect((await line({ action: 'recalled', id: waiting.id }, other)).status).toBe(403);
  await line({ action: 'recalled', id: waiting.id });
  expect((await line({ action: 'get', page: 0 })).body.find(({ id }: { id: string }) => id === waiting.id).recalled).toBe('1');
  const [device] = (await line({ action: 'getDevises' })).body;
  await line({ action: 'setState', id: device.id, active: '0' });
  // Compares the whole record, so pausing may change nothing but `actif`.
  expect((await line({ action: 'getDevises' })).body[0]).toEqual({ ...device, actif: '0' });
});

test('the games’ draw: an entry has a number, and wants a name and a phone', async () => {
  const entry = { name: 'Amira', phone: '20111222', email: '', id_product: '2', address: '' };
  expect((await post('jeuxquenna/', entry)).body).toEqual({ id: expect.stringMatching(/^\d+$/) });
  // Only the phone differs from the accepted entry, so the missing number is due to it.
  expect((await post('jeuxquenna/', { ...entry, phone: '' })).body).not.toHaveProperty('id');
});
