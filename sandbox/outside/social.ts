import type { Hono } from 'hono';
import { html } from 'hono/html';
import { page } from '../pages/page.ts';

interface Account { id: string; email?: string; first: string; last: string }

const firms: Record<string, { name: string; accounts: Account[] }> = {
  google: {
    name: 'Google',
    accounts: [
      { id: '108200000000000000001', email: 'patient@vantu.tn', first: 'Amira', last: 'Trabelsi' },
      { id: '108200000000000000002', email: 'ines.google@example.com', first: 'Ines', last: 'Khelifi' },
      { id: '108200000000000000003', email: 'docteur@vantu.tn', first: 'Salma', last: 'Ben Youssef' },
    ],
  },
  facebook: {
    name: 'Facebook',
    accounts: [
      { id: '10220000000000001', email: 'sami.facebook@example.com', first: 'Sami', last: 'Ayari' },
      { id: '10220000000000002', first: 'Rim', last: 'Zouari' },
    ],
  },
};

/** An account as its firm describes it after the sign-in. */
function result(firm: string, { id, email, first, last }: Account) {
  const name = `${first} ${last}`;
  return firm === 'google'
    ? { accessToken: id, email, userId: id, displayName: name, familyName: last, givenName: first }
    : { accessToken: id, id, name, first_name: first, ...(email ? { email } : {}) };
}

/** Sign-in windows of Google and Facebook: a person picks a test account, the window that opened this one gets it. */
export function registerSocial(app: Hono): void {
  // Facebook's own profile request.
  app.get('/outside/social/facebook/me', (context) => {
    const account = firms['facebook']?.accounts.find(({ id }) => id === context.req.query('access_token'));
    return account ? context.json(result('facebook', account)) : context.json({ error: { message: 'Invalid OAuth access token' } }, 401);
  });
  app.get('/outside/social/:firm/accounts', (context) => {
    const firm = context.req.param('firm');
    return context.json((firms[firm]?.accounts ?? []).map((account) => result(firm, account)));
  });
  app.get('/outside/social/:firm', (context) => {
    const key = context.req.param('firm');
    const firm = firms[key];
    if (!firm) return context.notFound();
    return context.html(page(`Connexion avec ${firm.name}`, html`
      <h1>Continuer avec ${firm.name}</h1>
      <p class="muted">Choisissez un compte de test.</p>
      <section class="card stack">
        ${firm.accounts.map((account) => html`<button type="button" class="plain" data-social="${key}" data-result="${JSON.stringify(result(key, account))}">
          ${account.first} ${account.last}<br />${account.email ?? 'sans e-mail'}</button>`)}
        <button type="button" data-social="${key}">Annuler</button>
      </section>`, { script: 'social' }));
  });
}
