/*
 * Tests the payment page, the distances and the assistant's proposals over real HTTP, then
 * compares the answers with the data of the running sandbox. One sandbox serves the whole file, so
 * what a test changes, such as a payment, stays for the tests after it. The payment test also
 * depends on its own order of steps.
 */
import { afterAll, beforeAll, expect, test } from 'vitest';
import type { Sandbox } from '../server.ts';
import { startSandbox } from '../server.ts';
import { isPaid } from '../world/appointments.ts';

let sandbox: Sandbox;
beforeAll(async () => {
  sandbox = await startSandbox();
});
afterAll(() => sandbox.close());

/**
 * Doesn't look at the status of the reply; the caller states the shape it expects.
 */
const json = (path: string) => fetch(sandbox.url + path).then((reply) => reply.json() as Promise<unknown>);

test('the bank settles a teleconsultation once, in the currency asked for, and leads back either way', async () => {
  const { world } = sandbox;
  const owed = world.appointmentByKey('amira3owed')!;
  // Opens the page, checks the fee shown and posts the choice. As fetch follows redirects, the url
  // of the reply is the page the bank led to.
  const answer = async (choice: string) => {
    // The number has the prefix TC here and goes without it further down, so both forms are tried.
    const page = `${sandbox.url}/web/payments/index.php?id_teleconsult=TC${owed.id}&currency=978`;
    expect(await fetch(page).then((reply) => reply.text())).toContain(`${owed.video!.feeEur} EUR`);
    const body = new URLSearchParams({ id: String(owed.id), currency: '978', answer: choice });
    return new URL((await fetch(page, { method: 'POST', body })).url).pathname;
  };
  // Refusing has to come first: once the fee is paid, the page redirects and the check of the
  // amount would fail.
  expect(await answer('refuse')).toBe('/web/payment_ko');
  expect(isPaid(world, owed)).toBe(false);
  expect(await answer('pay')).toBe('/web/payment_ok');
  expect(world.payments.where(({ appointment }) => appointment === owed.id)).toMatchObject([
    { amount: owed.video!.feeEur, currency: 'EUR' },
  ]);
  const again = await fetch(`${sandbox.url}/web/payments/index.php?id_teleconsult=${owed.id}`);
  expect(new URL(again.url).pathname).toBe('/web/payment_ok');
  expect(world.payments.where(({ appointment }) => appointment === owed.id)).toHaveLength(1);
});

test('driving distances come in the order asked for, and an impossible place spoils only its own', async () => {
  const { rows } = (await json('/outside/distances?origins=36.8,10.18&destinations=36.81,10.19|nowhere|35.82,10.64')) as {
    rows: [{ elements: { status: string; distance?: { value: number } }[] }];
  };
  const [near, wrong, far] = rows[0].elements;
  expect(wrong).toEqual({ status: 'NOT_FOUND' });
  // About 1.4 km in a straight line, times 1.33 for the road, makes some 1.9 km.
  expect(near!.distance!.value).toBeLessThan(3000);
  expect(far!.distance!.value).toBeGreaterThan(100_000);
});

test('the assistant proposes others of the same speciality first, never the article itself', async () => {
  const { world } = sandbox;
  const [article] = world.articles.all();
  const { magazines, questions } = (await json(`/outside/assistant/content_personalization/api/magazine_similar/${article!.id}`)) as {
    magazines: { id_magazine: string; i_doctor: string }[];
    questions: { i_doctor: string }[];
  };
  // The answer holds ids as text, so the article's own is turned into text before comparing.
  expect(magazines.map(({ id_magazine: id }) => id)).not.toContain(String(article!.id));
  expect(world.doctors.get(magazines[0]!.i_doctor)!.speciality).toBe(world.doctors.at(article!.doctor).speciality);
  expect(questions.length).toBeGreaterThan(0);
});
