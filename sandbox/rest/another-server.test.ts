/*
 * Checks the replies of a sandbox started with `anotherServer: true`: number ids, times with
 * seconds, an empty body where there is nothing to say, and a refusal where a form carries a
 * session field that doesn't belong.
 */
import { afterAll, expect, test } from 'vitest';
import { testClient } from './test-client.ts';

const { sandbox, post, logIn } = await testClient({ anotherServer: true });
afterAll(() => sandbox.close());

test('another server has other words, other kinds of values, and says nothing where nothing is needed', async () => {
  const doctor = await logIn('docteur@vantu.tn');
  const id = doctor.me.id_doctor;
  const ask = async (endpoint: string, fields: Record<string, string>) =>
    (await post(endpoint, { id, id_doctor: id, ...fields }, doctor)).body;
  expect((await ask('Teleconsult/', { action: 'listconsult' }))[0]).toMatchObject({
    id: expect.any(Number),
    datetime: expect.stringMatching(/ \d\d:\d\d:00$/),
    payed: expect.any(Number),
  });
  expect(await ask('patients/', { keyword: 'nobody has this name' })).toBeNull();
  expect(await ask('doctorsReminders/', { action: 'add', remname: 'Ali', remphone: '20123456', remdatetime: '2027-01-01' })).toEqual({
    response: 'Done',
  });
  expect(await ask('doctorsReminders/', { action: 'remove', id_remind: '1' })).toEqual({ response: 'Done' });
  expect(await ask('doctorDetails/', { action: 'click', todo: 'call' })).toBeNull();
  // A session's fields are refused where none belong.
  const jwt = doctor.token;
  // Both posts carry the same live token in `jwt`. `doctorDetails/` is a request that anybody may
  // send, so there the field gives 401; `doctorInfos/` needs a session, so there it passes with
  // 200.
  expect([
    (await post('doctorDetails/', { id, jwt }, doctor)).status,
    (await post('doctorInfos/', { id, jwt, action: 'view' }, doctor)).status,
  ]).toEqual([401, 200]);
});
