/*
 * Serves the built app from one folder and lets the app itself handle addresses without an ending.
 * The route matches every GET path, so it belongs after the other routes.
 */
import { readFile } from 'node:fs/promises';
import { extname, join, normalize } from 'node:path';
import type { Hono } from 'hono';

const types: Record<string, string> = {
  '.html': 'text/html; charset=utf-8',
  '.js': 'text/javascript',
  '.css': 'text/css',
  '.json': 'application/json',
  '.svg': 'image/svg+xml',
  '.png': 'image/png',
  '.jpg': 'image/jpeg',
  '.webp': 'image/webp',
  '.woff2': 'font/woff2',
  '.woff': 'font/woff',
  '.mp3': 'audio/mpeg',
  '.wav': 'audio/wav',
  '.mp4': 'video/mp4',
};

/** Serves the built app: its files, and its start page for every address without an ending. */
export function serveApp(app: Hono, folder: string): void {
  app.get('*', async (context) => {
    // Decoding comes before normalizing, so that encoded dots are resolved as well.
    const path = normalize(decodeURIComponent(new URL(context.req.url).pathname)).replace(/^(\.\.[/\\])+/, '');
    const ending = extname(path);
    const type = ending ? types[ending] : types['.html'];
    // An ending missing from the table gives 404 without touching the disk; a failed read ends the
    // same way.
    const file = type ? await readFile(join(folder, ending ? path : 'index.html')).catch(() => null) : null;
    if (!file || !type) return context.notFound();
    // Names with a hyphen and eight letters or digits before a dot, such as main-4fK29xQa.js, are
    // cached for a year, so their content must not change under the same name. Other files are
    // checked again at each use.
    return context.body(new Uint8Array(file), 200, {
      'content-type': type,
      'cache-control': /-[A-Z0-9]{8}\./i.test(path) ? 'public, max-age=31536000, immutable' : 'no-cache',
    });
  });
}
