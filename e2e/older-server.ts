import { createServer } from 'node:http';
import type { AddressInfo } from 'node:net';
import type { Page } from '@playwright/test';
import listen from 'socket.io-2';
import { io } from 'socket.io-client';
import type { Sandbox } from '../sandbox/server.ts';

/** These people's phones meet a real-time server of the former generation, which passes on what it hears to the sandbox's own. */
export async function useOlderServer(sandbox: Sandbox, ...people: Page[]): Promise<void> {
  const server = createServer();
  const older = listen(server, { serveClient: false });
  older.on('connection', (phone) => {
    const line = io(sandbox.url, { transports: ['polling'], forceNew: true, reconnection: false });
    phone.use(([event, ...payload], next) => {
      line.emit(event, ...payload);
      next();
    });
    line.onAny((event: string, ...payload) => phone.emit(event, ...payload));
    phone.on('disconnect', (reason) => (reason === 'client namespace disconnect' ? line.disconnect() : line.io.engine.close()));
  });
  await new Promise<void>((resolve) => server.listen(0, '127.0.0.1', resolve));
  const { port } = server.address() as AddressInfo;
  for (const page of people)
    await page.route('**/socket.io/**', (route) =>
      route.continue({ url: route.request().url().replace(sandbox.url, `http://127.0.0.1:${port}`) }),
    );
  // Sooner, the app would miss it.
  people[0]?.once('close', () => older.close());
}
