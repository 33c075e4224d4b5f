import type { Hono } from 'hono';
import type { World } from '../world/world.ts';

/** Folders that anybody may see; all others hold what patients and doctors have sent each other. */
const forEverybody = ['offices', 'magazine', 'medicaments'];

/** Pictures and documents of the platform's web host: those of the demo data and those that were sent. */
export function registerUploads(app: Hono, world: World): void {
  app.get('/web/uploads/*', (context) => {
    const path = decodeURIComponent(new URL(context.req.url).pathname).slice('/web/uploads/'.length);
    // A thumbnail is the picture itself: the demo drawings are small at any size.
    const [folder, name] = [path.replace(/\/?[^/]*$/, '').replace(/\/thumbnail$/, ''), path.replace(/^.*\//, '')];
    const file = world.files.find((one) => one.name === name && one.folder === folder);
    if (!file) return context.notFound();
    return context.body(new Uint8Array(file.bytes), 200, {
      'content-type': file.type,
      // Private files are stored nowhere on their way, nor on the phone that has shown them.
      'cache-control': forEverybody.includes(file.folder) ? 'max-age=3600' : 'private, no-store',
      'access-control-allow-origin': '*',
      'x-content-type-options': 'nosniff',
      // A sent drawing may hold scripts.
      'content-security-policy': "script-src 'none'",
    });
  });
}
