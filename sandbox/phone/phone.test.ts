/*
 * Tests the simulated phone over HTTP against a running sandbox, from pushes and texts to links
 * kept for an app that is closed or starting. `post` plays the outside world, and `openPhone`
 * plays the app by reading its event stream. One sandbox serves all the tests and the phones stay
 * open between them, so each test uses phone names of its own and the order of the tests matters
 * for counts.
 */
import { afterAll, beforeAll, expect, test } from 'vitest';
import type { Sandbox } from '../server.ts';
import { startSandbox } from '../server.ts';

let sandbox: Sandbox;
beforeAll(async () => {
  sandbox = await startSandbox();
});
afterAll(() => sandbox.close());

const post = (path: string, body: object) =>
  fetch(`${sandbox.url}/sandbox/phone/${path}`, { method: 'POST', body: JSON.stringify(body) }).then((reply) => reply.json());

/** Opens the app on a phone; the returned function waits for its next event. */
async function openPhone(id: string): Promise<() => Promise<unknown>> {
  const reply = await fetch(`${sandbox.url}/sandbox/phone/events?phone=${id}`);
  const reader = reply.body!.pipeThrough(new TextDecoderStream()).getReader();
  // A chunk from the network may hold half an event or several, so what is left over stays here
  // for the next call.
  let received = '';
  return async () => {
    for (;;) {
      // Matches one complete event. The opening ": open" line does not start with "data:" and is
      // skipped; the cut below removes it together with the first event.
      const event = /^data: (.*)\n\n/m.exec(received);
      if (event) {
        received = received.slice(event.index + event[0].length);
        return JSON.parse(event[1]!) as unknown;
      }
      const { value, done } = await reader.read();
      if (done) throw new Error('the phone was cut off');
      received += value;
    }
  };
}

test('the remote configuration names the origin that asked', async () => {
  const config = (name: string) => fetch(`${sandbox.url}/sandbox/phone/config/${name}`);
  expect(await (await config('App_remote_config')).json()).toMatchObject({
    TARGET_URL: `${sandbox.url}/api`,
    telemed_socket_io: sandbox.url,
    telemed_url_serveur: `${sandbox.url}/meet/`,
  });
  expect((await config('quenna')).status).toBe(200);
  expect((await config('other')).status).toBe(404);
});

test('pushes reach the phones of a token or a topic, texts reach every phone', async () => {
  // These are the first phones opened in the shared sandbox, which is why the text message below
  // counts exactly 2.
  const [amina, sami] = [await openPhone('amina'), await openPhone('sami')];
  await post('topics', { phone: 'sami', topic: 'banners', subscribe: true });
  expect(await post('push', { topic: 'banners', type: '/quenna', detail: { game: 'slot' } })).toEqual({ delivered: 1 });
  // No token was registered in this test: `sim-amina` reaches the phone that was opened as
  // `amina`.
  expect(await post('push', { token: 'sim-amina', type: '/agenda', title: 'Rendez-vous', body: 'Demain', tapped: true })).toEqual({
    delivered: 1,
  });
  expect(await post('sms', { text: 'Code 1234' })).toEqual({ delivered: 2 });
  // The detail was posted as an object and arrives as JSON text; `tapped` was left out and arrives
  // as false.
  expect(await sami()).toMatchObject({ kind: 'push', message: { tapped: false, data: { type: '/quenna', detail: '{"game":"slot"}' } } });
  expect(await amina()).toMatchObject({ kind: 'push', message: { tapped: true, title: 'Rendez-vous', data: { type: '/agenda' } } });
  expect(await amina()).toEqual({ kind: 'sms', text: 'Code 1234' });
  expect(await sami()).toEqual({ kind: 'sms', text: 'Code 1234' });
});

test('what the platform sends out arrives on the phones', async () => {
  const phone = await openPhone('salma');
  const { world } = sandbox;
  const { id } = world.loginOf('docteur@vantu.tn')!;
  // The push is addressed to a login, and this entry ties the login to the phone's token. The text
  // message needs no such entry, as it goes to every phone.
  world.pushDevices.add({ token: 'sim-salma', login: id, version: null, topics: [] });
  world.sendPush(id, 'Nouveau rendez-vous', 'Demain à 9:00', '/agenda', { id: '5' });
  world.sendText('20000000', 'Votre code est 1234');
  expect(await phone()).toMatchObject({
    kind: 'push',
    message: { body: 'Demain à 9:00', tapped: false, data: { type: '/agenda', detail: '{"id":"5"}' } },
  });
  expect(await phone()).toEqual({ kind: 'sms', text: 'Votre code est 1234' });
});

test('a link for a closed app starts it, once', async () => {
  const launch = (phone: string) => fetch(`${sandbox.url}/sandbox/phone/launch?phone=${phone}`).then((reply) => reply.json());
  await post('link', { phone: 'closed', url: 'https://vantu.test/medicament' });
  // Another phone's launch comes first, to show that it neither receives the link nor uses it up.
  expect(await launch('other')).toEqual({});
  expect(await launch('closed')).toEqual({ link: 'https://vantu.test/medicament' });
  expect(await launch('closed')).toEqual({});
});

test('what is tapped while the app starts arrives once the app listens', async () => {
  // The launch is taken before the link is posted, so the link can no longer come with it and has
  // to arrive as the first event.
  await fetch(`${sandbox.url}/sandbox/phone/launch?phone=starting`);
  await post('link', { phone: 'starting', url: 'https://vantu.test/medicament' });
  const phone = await openPhone('starting');
  expect(await phone()).toEqual({ kind: 'link', url: 'https://vantu.test/medicament' });
});
