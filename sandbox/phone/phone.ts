import type { Context, Hono } from 'hono';
import { streamSSE } from 'hono/streaming';
import { type Fields, fieldsOf } from '../world/fields.ts';
import type { World } from '../world/world.ts';
import type { PushMessage, Target } from './phones.ts';
import { Phones } from './phones.ts';
import { remoteConfig } from './remote-config.ts';

const fields = async (context: Context): Promise<Fields> => fieldsOf(await context.req.json().catch(() => null));

const text = (value: unknown): string => (typeof value === 'string' ? value : value == null ? '' : JSON.stringify(value));

function target(body: Fields): Target {
  return { phone: text(body['phone']), token: text(body['token']), topic: text(body['topic']) };
}

/** A push as the platform sends it: `detail` may come as an object and travels as JSON text. */
export function pushMessage({ type, detail, title, body, tapped }: Fields): PushMessage {
  const data = { type: text(type), detail: text(detail) || '{}', title: text(title), body: text(body) };
  return { data, title: data.title, body: data.body, tapped: tapped === true };
}

/** What the simulated phone asks of its maker's services, and the ways to reach it from outside. */
export function registerPhone(app: Hono, world: World): Phones {
  const phones = new Phones();
  // Pushes and links of the former world start no phone of the next one.
  world.events.on('reset', () => phones.keepForStart({}, {}));

  // Every simulated phone gets every text message, whatever its number: the person who tries the app has but one browser.
  world.events.on('outbox', ({ way, text: body, title, push, devices }) => {
    if (way === 'sms') phones.deliver({}, { kind: 'sms', text: body });
    if (push) for (const token of devices) phones.deliver({ token }, { kind: 'push', message: pushMessage({ ...push, title, body }) });
  });

  app.get('/sandbox/phone/events', (context) => {
    const id = context.req.query('phone');
    if (!id) return context.json({ error: 'phone is missing' }, 400);
    return streamSSE(context, async (stream) => {
      const close = phones.open(id, (event) => void stream.writeSSE({ data: JSON.stringify(event) }));
      await stream.write(': open\n\n');
      await new Promise<void>((resolve) => stream.onAbort(resolve));
      close();
    });
  });
  app.get('/sandbox/phone/launch', (context) => context.json(phones.takeLaunch(context.req.query('phone') ?? '')));
  app.get('/sandbox/phone/config/:key', (context) => {
    const value = remoteConfig(context.req.param('key'), new URL(context.req.url).origin);
    return value === undefined ? context.notFound() : context.text(value);
  });

  app.post('/sandbox/phone/register', async (context) => {
    const { phone, token } = target(await fields(context));
    if (!phone || !token) return context.json({ error: 'phone and token are needed' }, 400);
    phones.register(phone, token);
    return context.json({});
  });
  app.post('/sandbox/phone/topics', async (context) => {
    const body = await fields(context);
    const { phone, topic } = target(body);
    if (!phone || !topic) return context.json({ error: 'phone and topic are needed' }, 400);
    phones.subscribe(phone, topic, body['subscribe'] !== false);
    return context.json({});
  });

  // A push or link for a closed app, or one sent with `launch`, starts the app the next time.
  app.post('/sandbox/phone/push', async (context) => {
    const body = await fields(context);
    if (!body['type']) return context.json({ error: 'type is missing' }, 400);
    const message = pushMessage(body);
    const delivered = body['launch'] === true ? 0 : phones.deliver(target(body), { kind: 'push', message });
    if (!delivered) phones.keepForStart(target(body), { push: { ...message, tapped: true } });
    return context.json({ delivered });
  });
  app.post('/sandbox/phone/link', async (context) => {
    const body = await fields(context);
    const url = text(body['url']);
    if (!URL.canParse(url)) return context.json({ error: 'url must be a whole address' }, 400);
    const delivered = body['launch'] === true ? 0 : phones.deliver(target(body), { kind: 'link', url });
    if (!delivered) phones.keepForStart(target(body), { link: url });
    return context.json({ delivered });
  });
  app.post('/sandbox/phone/back', async (context) =>
    context.json({ delivered: phones.deliver(target(await fields(context)), { kind: 'back' }) }),
  );
  // The companion app beside this one registers the phone with the practice of the signed-in doctor or secretary, and comes back.
  app.post('/sandbox/phone/companion', async (context) => {
    const body = await fields(context);
    const doctor = world.doctors.get(text(body['doctor']));
    if (!doctor) return context.json({ error: 'No such doctor' }, 400);
    const name = 'Ce téléphone';
    const device =
      world.companions.find((one) => one.doctor === doctor.id && one.name === name)
      ?? world.companions.add({ doctor: doctor.id, name, active: true, created: new Date() });
    return context.json({ delivered: phones.deliver(target(body), { kind: 'companion', action: 'openapp', id: String(device.id) }) });
  });
  app.post('/sandbox/phone/sms', async (context) => {
    const body = await fields(context);
    return context.json({ delivered: phones.deliver(target(body), { kind: 'sms', text: text(body['text']) }) });
  });

  return phones;
}
