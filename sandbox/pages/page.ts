/*
 * Builds the HTML frame of the sandbox's pages and serves the style and scripts they load. `page`
 * links a script by name, and the route in `registerPageFiles` finds the TypeScript source of that
 * name and translates it on request.
 */
import { readFile } from 'node:fs/promises';
import type { Hono } from 'hono';
import { html } from 'hono/html';
import type { HtmlEscapedString } from 'hono/utils/html';

export type Markup = HtmlEscapedString | Promise<HtmlEscapedString>;

/** A small page of the outside world. Its `script` is a file of `browser/`. */
export function page(title: string, body: Markup, { script = '', layout = '' } = {}): Markup {
  // `html` escapes plain strings such as the title, while nested `html` results go in as markup.
  return html`<!doctype html>
    <html lang="fr">
      <head>
        <meta charset="utf-8" />
        <meta name="viewport" content="width=device-width, initial-scale=1" />
        <title>${title}</title>
        <link rel="icon" href="data:," />
        <link rel="stylesheet" href="/sandbox/page.css" />
        ${script ? html`<script type="module" src="/sandbox/browser/${script}.js"></script>` : ''}
      </head>
      <body
        ><main class="${layout}">${body}</main></body
      >
    </html>`;
}

const folder = new URL('./', import.meta.url);

/** What the pages load: their style and their scripts, which are TypeScript too. */
export function registerPageFiles(app: Hono): void {
  const scripts = new Map<string, Promise<string>>();
  const translate = async (name: string): Promise<string> => {
    const [source, { default: ts }] = await Promise.all([readFile(new URL(`browser/${name}.ts`, folder), 'utf8'), import('typescript')]);
    // Strips the types without checking them, so a type error does not show up here.
    return ts.transpile(source, { target: ts.ScriptTarget.ES2022, module: ts.ModuleKind.ESNext });
  };
  app.get('/sandbox/page.css', async (context) =>
    context.body(await readFile(new URL('page.css', folder), 'utf8'), 200, { 'content-type': 'text/css' }),
  );
  // The pattern admits lowercase letters and hyphens before ".js", so no slash or further dot gets
  // into the file path.
  app.get('/sandbox/browser/:file{[a-z-]+\\.js}', async (context) => {
    const name = context.req.param('file').slice(0, -'.js'.length);
    const script = scripts.get(name) ?? translate(name);
    // The promise is stored before it is awaited, so requests arriving together share one
    // translation. A script edited later is not read again, unlike the style.
    scripts.set(name, script);
    return context.body(await script, 200, { 'content-type': 'text/javascript; charset=utf-8' });
  });
}
