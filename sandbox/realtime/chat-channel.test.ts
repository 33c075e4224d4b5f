/*
 * Runs the hosted channel protocol's real client against a sandbox and checks which stored
 * messages reach a login's channel.
 */
import client from 'pusher-js';
import { expect, test } from 'vitest';
import { startSandbox } from '../server.ts';

// In Node the package is the class itself, unlike its types say.
const Pusher = client as unknown as typeof client.default;

// Subscribes as login 501, then has one message announced to 502 and one to 501.
test('the chat channel of a login announces its messages, and only those', async () => {
  const sandbox = await startSandbox();
  const { port } = new URL(sandbox.url);
  const pusher = new Pusher('0123456789abcdef0123', {
    cluster: 'eu',
    wsHost: 'localhost',
    wsPort: Number(port),
    wsPath: '/pusher',
    forceTLS: false,
    enabledTransports: ['ws'],
    disableStats: true,
  });
  const announced: unknown[] = [];
  const channel = pusher.subscribe('501');
  channel.bind('chat', (data: unknown) => announced.push(data));
  // A message announced before the server knows the subscription would be lost, so the test waits
  // for its confirmation.
  await new Promise<void>((resolve) => channel.bind('pusher:subscription_succeeded', () => resolve()));
  const { world } = sandbox;
  const message = { text: 'Bonjour', sent: new Date(), read: false, question: null, appointment: null, files: [] };
  // The other login's message goes first: if it leaked, it would head the list and the exact
  // comparison below would fail.
  world.events.emit('message', world.messages.add({ ...message, from: 501, to: 502 }));
  const own = world.messages.add({ ...message, from: 502, to: 501 });
  world.events.emit('message', own);
  await expect.poll(() => announced).toEqual([{ message: String(own.id) }]);
  pusher.disconnect();
  await sandbox.close();
});
