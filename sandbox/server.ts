/*
 * Builds one `World` and hangs every simulated service on it, all behind a single HTTP server.
 * Ordinary requests go through the Hono app, while the outside and realtime parts also receive the
 * server itself. The caller gets the address, the world to inspect or change, and a `close` that
 * ends it all.
 */
import { createServer } from 'node:http';
import type { AddressInfo } from 'node:net';
import { getRequestListener } from '@hono/node-server';
import { Hono } from 'hono';
import { registerOutside } from './outside/outside.ts';
import { serveApp } from './pages/app-files.ts';
import { registerPeople } from './pages/people.ts';
import { registerPhone } from './phone/phone.ts';
import { registerRealtime } from './realtime/realtime.ts';
import { registerRest } from './rest/router.ts';
import { registerUploads } from './rest/uploads.ts';
import { World } from './world/world.ts';

export interface Sandbox {
  url: string;
  world: World;
  close(): Promise<void>;
}

export interface SandboxOptions {
  port?: number;
  /** Serves the built app too. */
  appFolder?: string;
  /** The replies are worded as another server may word them. */
  anotherServer?: boolean;
}

/** Starts every outside service on one loopback port. */
export async function startSandbox({ port = 0, appFolder, anotherServer }: SandboxOptions = {}): Promise<Sandbox> {
  const world = new World();
  const app = new Hono();
  const server = createServer(getRequestListener(app.fetch));

  // `registerPhone` runs before `registerPeople`, which needs its result.
  registerPeople(app, world, registerPhone(app, world));
  registerRest(app, world, anotherServer);
  registerUploads(app, world);
  const closeRooms = registerOutside(app, world, server);
  const closeRealtime = registerRealtime(server, world, anotherServer);
  // Hono tries routes in the order of registration, so the app's files come after the services.
  if (appFolder) serveApp(app, appFolder);

  // A port already in use rejects the start instead of leaving it hanging. With port 0 the system
  // picks a free one, so the address can be read only after this wait.
  await new Promise<void>((resolve, reject) => {
    server.once('error', reject);
    server.listen(port, '127.0.0.1', resolve);
  });
  // Until a request names the address by which the app reaches it.
  world.site = `http://localhost:${(server.address() as AddressInfo).port}`;
  return {
    url: world.site,
    world,
    close: async () => {
      closeRooms();
      // Closing starts here but is awaited only after open connections are cut, so that they
      // cannot hold it up.
      const closed = closeRealtime();
      server.closeAllConnections();
      await closed;
    },
  };
}
