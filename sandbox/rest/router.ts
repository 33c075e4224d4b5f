/*
 * Serves the REST endpoints under `/api/` and, beside them, the sandbox's own routes that add
 * faults, clear them and reset the world. A request is matched to an endpoint, its form is read,
 * and a fault waiting for it is taken. That fault may replace the reply, delay it, hold it or lose
 * it; otherwise the endpoint answers as usual.
 */
import { setTimeout as wait } from 'node:timers/promises';
import type { Context, Hono } from 'hono';
import { compress } from 'hono/compress';
import { cors } from 'hono/cors';
import type { ContentfulStatusCode } from 'hono/utils/http-status';
import type { World } from '../world/world.ts';
import { asAnotherServer, refuseSurplus } from './another-server.ts';
import { Call, Refusal } from './call.ts';
import { endpoints } from './endpoints.ts';
import { type Fault, Faults } from './faults.ts';
import { Form } from './form.ts';

/** Pages of this machine and of the phone app, whose own pages come from https://localhost. */
const isLocal = (origin: string): boolean => /^https?:\/\/(localhost|127\.0\.0\.1|\[::1\])(:\d+)?$/.test(origin);

const json = (context: Context, value: unknown, status = 200): Response => context.json(value as object, status as ContentfulStatusCode);

async function answer(context: Context, world: World, name: string, form: Form, anotherServer: boolean): Promise<Response> {
  const call = new Call(world, form, context.req.header('authorization') ?? '');
  // Taken from each request, so it follows the address by which the caller reached the sandbox.
  world.site = new URL(context.req.url).origin;
  try {
    // Inside the `try`, so that a refusal here becomes a reply with its own status.
    if (anotherServer) refuseSurplus(name, form);
    const device = form.maybe('fcm_token');
    if (device) rememberDevice(call, device);
    // An endpoint that returns nothing answers null, as undefined has no form in JSON.
    const reply = (await endpoints.get(name)?.(call)) ?? null;
    return json(context, anotherServer ? asAnotherServer(name, reply) : reply);
  } catch (error) {
    // A refusal is an ordinary answer to the caller. Anything else is a failure of the sandbox,
    // logged in full and told only in general terms.
    if (error instanceof Refusal) return json(context, { error: error.message }, error.status);
    console.error(`${name} ${call.action}:`, error);
    return json(context, { error: 'The sandbox failed: see its console' }, 500);
  }
}

/** Any request with a push token tells which phone a login uses. */
function rememberDevice(call: Call, token: string): void {
  const { world } = call;
  const session = call.maybeSession();
  const device =
    world.pushDevices.find((one) => one.token === token) ?? world.pushDevices.add({ token, login: null, version: null, topics: [] });
  // Without a session the earlier login stays on the device; a new login takes it over.
  if (session) device.login = session.login;
  device.version = call.form.maybe('version') ?? device.version;
}

/**
 * A text goes out raw, so a fault can send a body that isn't JSON. Other values are sent as JSON,
 * even null; only an undefined body gets the stock error.
 */
function broken(context: Context, fault: Fault): Response {
  const status = (fault.status ?? 200) as ContentfulStatusCode;
  return typeof fault.body === 'string'
    ? context.body(fault.body, status)
    : json(context, fault.body === undefined ? { error: 'Asked for by a fault' } : fault.body, status);
}

/** The platform's REST API, and the switches with which tests disturb it. */
export function registerRest(app: Hono, world: World, anotherServer = false): void {
  const faults = new Faults();
  // Keeps a fault that one test left unused from striking the next.
  world.events.on('reset', () => faults.clear());

  // Registered before the routes, since Hono runs handlers in order: a preflight request must be
  // answered here, not by the 404 below.
  app.use(
    '/api/*',
    compress(),
    cors({ origin: (origin) => (isLocal(origin) ? origin : null), allowHeaders: ['authorization', 'content-type'], maxAge: 600 }),
  );

  app.post('/api/*', async (context) => {
    // Keeps a closing slash: `/api/questions/` gives `questions/`.
    const name = new URL(context.req.url).pathname.slice('/api/'.length);
    if (!endpoints.has(name)) return json(context, { error: `No endpoint «${name}»` }, 404);
    const form = await Form.read(context.req.raw);
    for (const field of form.forgotten()) console.warn(`${name} got the text «undefined» in its field ${field}`);

    // Fetched before the endpoint runs, so a held request waits on the promise that stood at that
    // time.
    const { over } = faults;
    const fault = faults.take(name, form.text('action') || form.text('view'));
    // Only a status or a body replaces the endpoint. With a delay, a hold or a loss alone, it
    // still does its work.
    const replaced = fault && (fault.status !== undefined || fault.body !== undefined);
    const reply = replaced ? broken(context, fault) : await answer(context, world, name, form, anotherServer);
    if (fault?.delay) await wait(fault.delay);
    if (fault?.held) await over;
    // The change has been made but the caller sees a 502, which is how a lost reply is played and
    // a repeated request tested.
    return fault?.lost ? context.body('<html>', 502) : reply;
  });
  // Reached by the methods other than POST, which the route above takes first.
  app.all('/api/*', (context) => json(context, { error: 'Not found' }, 404));

  app.post('/sandbox/faults', async (context) => {
    faults.add(await context.req.json<Fault>());
    return json(context, { ok: true });
  });
  app.delete('/sandbox/faults', async (context) => {
    // Awaited before clearing: if it throws, the faults stay in place and the request fails.
    await faults.met();
    faults.clear();
    return json(context, { ok: true });
  });
  app.post('/sandbox/reset', (context) => {
    world.reset();
    return json(context, { ok: true });
  });
}
