import { readFile } from 'node:fs/promises';
import { extname, join, normalize } from 'node:path';
import type { Hono } from 'hono';

const types: Record<string, string> = {
  '.html': 'text/html; charset=utf-8', '.js': 'text/javascript', '.css': 'text/css', '.json': 'application/json', '.svg': 'image/svg+xml',
  '.png': 'image/png', '.jpg': 'image/jpeg', '.webp': 'image/webp', '.woff2': 'font/woff2', '.woff': 'font/woff', '.mp3': 'audio/mpeg',
};

/** Serves the built app: its files, and its start page for every other address. */
export function serveApp(app: Hono, folder: string): void {
  app.get('*', async (context) => {
    const path = normalize(decodeURIComponent(new URL(context.req.url).pathname)).replace(/^(\.\.[/\\])+/, '');
    const type = types[extname(path)];
    const file = type ? await readFile(join(folder, path)).catch(() => null) : await readFile(join(folder, 'index.html'));
    if (!file) return context.notFound();
    return context.body(new Uint8Array(file), 200, {
      'content-type': type ?? 'text/html; charset=utf-8',
      'cache-control': /-[A-Z0-9]{8}\./i.test(path) ? 'public, max-age=31536000, immutable' : 'no-cache',
    });
  });
}
