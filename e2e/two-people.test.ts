import type { Page } from '@playwright/test';
import type { Sandbox } from '../sandbox/server.ts';
import { expect, test } from './sandbox.ts';
import { logIn, open, openMenu, start, tokenOf } from './steps.ts';

/** Addresses, each with the screen that it opens. */
const pages = {
  patient: { '/user-agenda': 'app-user-agenda', '/user-messages': 'app-user-messages', '/user-profil': 'app-user-profil', '/user-favoris': 'app-user-favoris', '/user-notification': 'app-user-notification', '/user-telemed-menu': 'app-user-telemed-menu' },
  practice: { '/doctor-dash?path=/inbox': 'app-inbox', '/doctor-dash?path=/questions': 'app-questions', '/doctor-dash?path=/parametre': 'app-parametre', '/doctor-telemed-wallet': 'app-doctor-telemed-wallet', '/new-profil': 'app-new-profil' },
};

const isPatient = (email: string) => email.startsWith('patient');

/** Looks at all that is somebody's own; gives back every word that was on a screen. */
async function lookAround(page: Page, email: string): Promise<string> {
  const seen: string[] = [];
  for (const [path, screen] of Object.entries(isPatient(email) ? pages.patient : pages.practice)) {
    await open(page, path);
    await expect(page.locator(screen)).toBeVisible();
    await expect(page.locator('ion-skeleton-text:not([inert] *)').filter({ visible: true })).toHaveCount(0);
    seen.push(await page.locator('ion-app').evaluate((app: HTMLElement) => [app.innerText, ...[...app.querySelectorAll('input')].map(({ value }) => value)].join('\n')));
  }
  return seen.join('\n');
}

async function logOut(page: Page, email: string): Promise<void> {
  if (email.startsWith('secretaire')) {
    await open(page, '/doctor-dash');
    await page.getByRole('button', { name: 'Espace secrétaire' }).click();
    await page.getByRole('button', { name: 'Déconnexion' }).click();
  } else {
    await openMenu(page);
    await page.locator('app-role-menu').getByRole('button', { name: 'Se déconnecter' }).click();
  }
  await page.waitForURL('**/new-login');
}

/** What would tell who somebody is. */
function traces({ world }: Sandbox, email: string, token: string): string[] {
  const login = world.logins.find((one) => one.email === email)!;
  const [patient, doctor] = [world.patients.find((one) => one.login === login.id), world.doctors.find((one) => one.login === login.id)];
  const secretary = world.secretaries.find((one) => one.login === login.id);
  const name = patient?.name ?? (doctor ? doctor.last.fr : secretary?.name ?? '');
  return [email, token, name];
}

// Nobody here knows the other.
for (const [first, second] of [
  ['patient@vantu.tn', 'patient2@vantu.tn'], ['patient2@vantu.tn', 'docteur3@vantu.tn'], ['docteur3@vantu.tn', 'patient2@vantu.tn'], ['secretaire@vantu.tn', 'patient2@vantu.tn'],
] as const) {
  test(`${second} finds nothing of ${first} on the same phone`, async ({ page, sandbox }) => {
    const token = await tokenOf(sandbox, first);
    await start(page, { lang: 'fr', pays: 'tn', access_token: token });
    await page.waitForURL(isPatient(first) ? '**/user-dashbord' : '**/doctor-dash**');
    const own = await lookAround(page, first);
    const [, , name = ''] = traces(sandbox, first, token);
    // He was there.
    expect(own).toContain(name);
    await logOut(page, first);

    const sent: string[] = [];
    page.on('request', (request) => sent.push(`${request.url()} ${request.postData() ?? ''} ${JSON.stringify(request.headers())}`));
    await logIn(page, second, 'vantu123');
    await page.waitForURL(isPatient(second) ? '**/user-dashbord' : '**/doctor-dash**');
    const shown = await lookAround(page, second);
    const kept = await page.evaluate(() => JSON.stringify(localStorage));
    for (const trace of traces(sandbox, first, token)) {
      expect(shown).not.toContain(trace);
      expect(kept).not.toContain(trace);
      expect(sent.filter((request) => request.includes(trace))).toEqual([]);
    }
  });
}
