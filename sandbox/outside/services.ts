/*
 * Answers under /outside for the services the app would ask elsewhere. Videos and their titles
 * come from the world's data, while distances, durations and map tiles are computed from the
 * request alone. Tracking calls and calendar entries are answered but not stored. The cross-origin
 * rule is registered first, because Hono runs middleware before only those handlers that were
 * added after it.
 */
import { getConnInfo } from '@hono/node-server/conninfo';
import type { Hono } from 'hono';
import { cors } from 'hono/cors';
import { html } from 'hono/html';
import { scene } from '../data/portrait.ts';
import { page } from '../pages/page.ts';
import { kilometres, readPosition } from '../world/search.ts';
import type { World } from '../world/world.ts';
import { mapTile } from './map-tile.ts';

type Position = ReturnType<typeof readPosition>;

/** A way by road: a third longer than as the crow flies. */
function drive(from: Position, to: Position) {
  // A place that can't be read gives a status for that destination alone, so the others in the
  // same request keep their results.
  if (!from || !to) return { status: 'NOT_FOUND' };
  const km = 1.33 * kilometres(from, to);
  // Short ways count 2.4 minutes per road kilometre; from 15 km on it is 20 minutes plus 0.85 per
  // kilometre. For 10 km in a straight line the road is 13.3 km and takes 32 minutes; for 100 km
  // it is 133 km and takes 133 minutes. Two places at the same spot still give 1 minute.
  const minutes = Math.max(1, Math.round(km < 15 ? km * 2.4 : 20 + km * 0.85));
  return {
    status: 'OK',
    distance: { text: `${km.toFixed(1).replace('.', ',')} km`, value: Math.round(km * 1000) },
    duration: { text: `${minutes} min`, value: minutes * 60 },
  };
}

/** The small services of other firms that the app asks: address echo, video data, driving distances, map, trackers, calendar. */
export function registerServices(app: Hono, world: World): void {
  app.use('/outside/*', cors());

  app.get('/outside/ip', (context) => context.json({ ip: getConnInfo(context).remote.address ?? '127.0.0.1' }));

  // Articles are brought into the shape of videos so that one search covers both. A video is known
  // by the end of its link: one ending in "watch?v=abc" answers to "abc". The test of the id keeps
  // an empty one from matching a link that ends in "=".
  const videoTitle = (id: string): string | undefined =>
    [...world.videos.all(), ...world.articles.all().map(({ title, video }) => ({ title, link: video }))].find(
      ({ link }) => id && link?.endsWith(`=${id}`),
    )?.title;
  app.get('/outside/video/videos', (context) => {
    const id = context.req.query('id') ?? '';
    const title = id && videoTitle(id);
    const picture = {
      url: `${new URL(context.req.url).origin}/outside/video/pictures/${encodeURIComponent(id)}.svg`,
      width: 640,
      height: 360,
    };
    // An unknown id is no error: the list is just empty.
    return context.json({ items: title ? [{ id, snippet: { title, thumbnails: { high: picture } } }] : [] });
  });
  app.get('/outside/video/pictures/:id{.+\\.svg}', (context) => {
    const id = context.req.param('id').slice(0, -'.svg'.length);
    // The digits of the id, joined, choose the scene: "ab12c3" gives 123, and an id without digits
    // gives 0. An unknown id still gets a picture, under a general title.
    return context.body(scene(videoTitle(id) ?? 'Vidéo', Number(id.replace(/\D/g, ''))), 200, { 'content-type': 'image/svg+xml' });
  });

  app.get('/outside/video/watch', (context) => {
    const title = videoTitle(context.req.query('v') ?? '');
    if (!title) return context.notFound();
    return context.html(
      page(title, html`<h1>${title}</h1><video title="${title}" autoplay muted controls playsinline style="width: 100%"></video>`, {
        script: 'video',
      }),
    );
  });

  // One origin, several destinations, each "latitude,longitude"; destinations are parted by "|".
  app.get('/outside/distances', (context) => {
    const from = readPosition(context.req.query('origins') ?? '');
    // Dropping empty pieces keeps a trailing bar from counting as a destination.
    const destinations = (context.req.query('destinations') ?? '').split('|').filter(Boolean);
    if (!from || !destinations.length) return context.json({ status: 'INVALID_REQUEST', rows: [] });
    // One origin means one row, whose elements stand in the order of the destinations, so the
    // caller can match them by position.
    return context.json({ status: 'OK', rows: [{ elements: destinations.map((to) => drive(from, readPosition(to))) }] });
  });

  app.get('/outside/tiles/:z/:x/:file', (context) => {
    const [z, x, y] = [context.req.param('z'), context.req.param('x'), context.req.param('file').replace('.png', '')].map(Number);
    // Text that is no number became NaN above and fails the integer test. The comparisons with
    // undefined are there for the type checker.
    if (z === undefined || x === undefined || y === undefined || ![z, x, y].every(Number.isInteger)) return context.notFound();
    return context.body(mapTile(z, x, y), 200, { 'content-type': 'image/svg+xml', 'cache-control': 'max-age=86400' });
  });

  app.all('/outside/track/*', (context) => context.json({}));

  app.post('/outside/calendar/event/insert', async (context) => {
    const { access_token: token, events } = await context.req.json<{ access_token?: string; events?: { event?: object }[] }>();
    if (!token || !Array.isArray(events)) return context.json({ error: 'access_token and events are needed' }, 401);
    // Each event gets its answer at its own position, so one that is missing doesn't spoil the
    // rest. The new id stands after the spread and replaces an id that was sent; without its
    // hyphens the UUID has 32 characters.
    const made = events.map(({ event }) =>
      event ? { data: { ...event, id: crypto.randomUUID().replaceAll('-', '') } } : { errors: [{ message: 'event is missing' }] },
    );
    // The calendar server calls its answer a text, not JSON.
    return context.text(JSON.stringify(made));
  });
}
