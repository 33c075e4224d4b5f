import type { Page } from '@playwright/test';
import { expect, test } from './sandbox.ts';
import { openMenu, start, tokenOf } from './steps.ts';

/** Every way into the app leads to a screen of its own: tables of what a tap, a message or a link opens. */
const accounts = { visitor: null, patient: 'patient@vantu.tn', doctor: 'docteur@vantu.tn' };
type Role = keyof typeof accounts;

const screens = (page: Page) => page.locator('ion-app');

const menus: Record<Role, Record<string, string>> = {
  visitor: {
    Accueil: 'app-user-dashbord', Médecins: 'app-user-speciality', Pharmacies: 'app-pharmacie', Médicaments: 'app-user-medicament', 'Questions médicales': 'app-user-question',
    Magazine: 'app-user-magasin', 'Assistance technique': 'app-staff-technique', Évaluer: 'app-app-review', Langue: 'app-select-pays', Authentification: 'app-new-login',
  },
  patient: {
    'Mon profil': 'app-user-profil', 'Mon agenda': 'app-user-agenda', 'Mes messages': 'app-user-messages', Favoris: 'app-user-favoris',
  },
  doctor: {
    'Mon agenda': 'app-agenda', 'Mes messages': 'app-inbox', 'Questions médicales': 'app-questions', Pharmacies: 'app-pharmacie', Statistiques: 'app-statistique',
    Paramètres: 'app-parametre', 'Assistance technique': 'app-staff-technique',
  },
};

const messages: Record<Role, [type: string, detail: object, screen: string][]> = {
  visitor: [
    ['/doctorDetails', { id: '1001' }, 'app-user-doctor-detais'], ['/publishing', {}, 'app-user-detais-question'], ['/pharmaceuticals', { id: '1' }, 'app-user-fiche-medicament'],
    ['/magazine', { id: '1', categorie: 'Santé' }, 'app-user-article'], ['/quenna', { game: 'slot' }, 'app-slot'], ['/quenna', {}, 'app-spin-wheel'],
  ],
  patient: [
    ['/user-notification', {}, 'app-user-notification'], ['/user-agenda', {}, 'app-user-agenda'], ['/user-messages', {}, 'app-user-messages'],
    ['/poser-ma-question', {}, 'app-user-pose-question'], ['/user-chat', { id: '501', option: '{"name": "Dr Salma Ben Youssef"}' }, 'app-user-chat'],
  ],
  doctor: [
    ['/agenda', {}, 'app-agenda'], ['/inbox', {}, 'app-inbox'], ['/questions', {}, 'app-questions'], ['/notifications', {}, 'app-notification'],
    ['/statistique', {}, 'app-statistique'], ['/parametre', {}, 'app-parametre'], ['/assist-tech', { title: 'Nouveautés', text: 'Découvrez la nouvelle version.' }, 'app-notification-popup'],
  ],
};

for (const role of Object.keys(accounts) as Role[]) {
  test(`each entry of the menu and each message leads a ${role} to its screen`, async ({ page, sandbox }) => {
    test.slow();
    const email = accounts[role];
    const home = role === 'doctor' ? 'app-agenda' : 'app-user-dashbord';
    // The app asks for no rating meanwhile.
    await start(page, { lang: 'fr', pays: 'tn', visite: -1, ...(email && { access_token: await tokenOf(sandbox, email) }) });
    for (const [entry, screen] of Object.entries(menus[role])) {
      await screens(page).locator(home).first().waitFor();
      await openMenu(page);
      await page.locator('app-role-menu').getByRole('button', { name: entry, exact: true }).click();
      await expect.soft(screens(page).locator(screen).last(), entry).toBeVisible();
      await page.goto('/');
    }
    const published = sandbox.world.answers.find((one) => one.published)?.id;
    for (const [type, about, screen] of messages[role]) {
      const detail = type === '/publishing' ? { id: String(published) } : about;
      await screens(page).locator(home).first().waitFor();
      await expect.poll(async () => ((await (await page.request.post('/sandbox/phone/push', { data: { type, detail, tapped: true } })).json()) as { delivered: number }).delivered, type).toBe(1);
      await expect.soft(screens(page).locator(screen).last(), type).toBeVisible();
      await page.goto('/');
    }
  });
}
