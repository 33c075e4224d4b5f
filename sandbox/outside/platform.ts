/*
 * Answers for the platform's web site: pictures, legal texts, the page for practitioners, short
 * links and a general page for other addresses under /web. Hono tries handlers in the order they
 * were registered, so the general route has to stay last here. For the same reason the payment and
 * the games, which also live under /web, have to be registered before this module.
 */
import { readFile } from 'node:fs/promises';
import type { Hono } from 'hono';
import { html } from 'hono/html';
import { page } from '../pages/page.ts';

/**
 * In the order of the numbers 1 to 4 in the file names of the charter.
 */
const legal = [
  'Conditions de service',
  'Politique d’utilisation des données',
  'Politique d’utilisation des cookies',
  'Standards de la communauté',
];

/**
 * Shared by the pictures below, also those whose address ends in png. The open origin header lets
 * pages of another origin read them.
 */
const svg = { 'content-type': 'image/svg+xml', 'cache-control': 'max-age=86400', 'access-control-allow-origin': '*' };

const nobody = `<svg xmlns="http://www.w3.org/2000/svg" viewBox="0 0 200 200" width="400" height="400"><rect width="200" height="200" fill="#dfe9ef"/>
<circle cx="100" cy="80" r="36" fill="#9db4c2"/><path d="M36 190c0-44 28-62 64-62s64 18 64 62z" fill="#9db4c2"/></svg>`;
const logo = `<svg xmlns="http://www.w3.org/2000/svg" viewBox="0 0 96 96" width="192" height="192"><rect width="96" height="96" rx="24" fill="#0696d6"/>
<path d="M25 29l23 42 23-42" fill="none" stroke="#fff" stroke-width="11" stroke-linecap="round" stroke-linejoin="round"/></svg>`;

/** Pages and pictures of the platform's web site that the app shows or opens. */
export function registerPlatform(app: Hono): void {
  app.get('/web/img/img.png', (context) => context.body(nobody, 200, svg));
  // The two file names, with f or m, get the same neutral figure.
  app.get('/web/img/icon/:file{img-[fm]\\.svg}', (context) => context.body(nobody, 200, svg));
  app.get('/web/img/LogoApp.png', (context) => context.body(logo, 200, svg));
  // The pattern admits letters and the ending alone, so the name can hold no slash or dots that
  // would lead out of the flags folder.
  app.get('/web/img/svg/:file{[a-zA-Z]+\\.svg}', async (context) => {
    // Resolved from this module, not from the folder the process was started in. The lower case
    // fits the names in the package: "TN.svg" reads tn.svg.
    const flag = new URL(`../../node_modules/flag-icons/flags/4x3/${context.req.param('file').toLowerCase()}`, import.meta.url);
    // A code without a flag makes the read fail; null then turns into a 404 instead of an error.
    const picture = await readFile(flag, 'utf8').catch(() => null);
    return picture ? context.body(picture, 200, svg) : context.notFound();
  });

  app.get('/web/contenu/:file{charte-de-bonnes-pratiques-[1-4]\\.html|conditions-generales-dutilisation-2\\.html}', (context) => {
    const file = context.req.param('file');
    // The general conditions are told apart by name first, since the 2 in their file name would
    // otherwise pick the second charter title. For the charter, number 3 gives index 2, the page
    // on cookies.
    const title = file.startsWith('conditions') ? 'Conditions générales d’utilisation' : (legal[Number(/\d/.exec(file)?.[0]) - 1] ?? '');
    return context.html(
      page(
        title,
        html`<h1>${title}</h1>
          <section class="card">
            <p
              >Vantu met en relation des patients et des médecins. Vos données de santé ne sont lues que par vous et par les praticiens que
              vous consultez.</p
            >
            <p>Cette page tient la place du texte publié sur le site de la plateforme.</p>
          </section>`,
      ),
    );
  });
  app.get('/web/inscription', (context) =>
    context.html(
      page(
        'Inscription des praticiens',
        html`<h1>Rejoindre Vantu</h1>
          <section class="card"
            ><p
              >Les médecins s’inscrivent sur le site de la plateforme. Sur ce site de démonstration, utilisez un compte de la
              <a href="/sandbox/">page des comptes</a>.</p
            ></section
          >`,
      ),
    ),
  );
  // Short links, which say nothing of what they stand for.
  app.get('/web/s/:code', (context) => {
    // The code is an address in base64url. Only its path and query are kept, and /web is put in
    // front, so the redirect stays on this site whatever host the address names. A code made from
    // "/a/12?b=1" leads to /web/a/12?b=1.
    const { pathname, search } = new URL(Buffer.from(context.req.param('code'), 'base64url').toString(), context.req.url);
    return context.redirect(`/web${pathname}${search}`);
  });
  // Sheets of doctors, questions, articles and medicines: the app opens them itself when the phone hands it their link.
  app.get('/web/*', (context) =>
    context.html(
      page(
        'Vantu',
        html`<h1>Vantu</h1>
          <section class="card"
            ><p>Cette page du site s’ouvre dans l’application.</p><p><code>${new URL(context.req.url).pathname}</code></p></section
          >`,
      ),
    ),
  );
}
