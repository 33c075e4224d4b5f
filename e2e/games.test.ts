/*
 * Plays the two games, the wheel and the slot machine, from the message that opens them to the
 * prize, the refusal or the new account. `play` seeds what the phone has stored, waits until a
 * message is delivered and leaves the game open; each test goes on from there. Token counts are
 * set through that stored state and, in two of the tests, read back from it at the end. Where the
 * wheel has to win, `Math.random` is fixed before the page loads.
 */
import type { Page } from '@playwright/test';
import { expect, test } from './sandbox.ts';
import { start, stored } from './steps.ts';

/** Begins on a Tuesday at nine; the game opens by the partner's message. */
async function play(page: Page, game: 'wheel' | 'slot', known: object): Promise<void> {
  // What a test passes in `known` comes last, so it could also replace the language or the
  // country. The poll below sends a new message at each try and stops at the first that is
  // delivered.
  await start(page, { lang: 'fr', pays: 'tn', ...known });
  await expect(page.locator('app-magazine-block app-article-tile').first()).toBeVisible();
  // Until the phone listens, the message reaches nobody.
  await expect
    .poll(
      async () =>
        (
          (await (
            await page.request.post('/sandbox/phone/push', { data: { topic: 'banners', type: '/quenna', detail: { game } } })
          ).json()) as { delivered: number }
        ).delivered,
    )
    .toBe(1);
  await expect(page.locator(game === 'slot' ? 'app-slot' : 'app-spin-wheel')).toBeVisible();
}

/**
 * The day and the hour at which `play` begins, for the stored token counts. The wheel keeps the
 * hour under `time`, the slot machine under `day`.
 */
const hour = { date: '2026-05-12', hour: '09' };

test('a visitor turns the wheel until he has no token left, and enters the draw when he wins', async ({ page }) => {
  // The wheel stops on a prize.
  await page.addInitScript(() => (Math.random = () => 0.5));
  // One token is enough for the winning turn and leaves none for the second, which has to be
  // refused.
  await play(page, 'wheel', { coins: { coins: 1, time: hour.hour, date: hour.date } });
  const turn = page.getByRole('button', { name: 'Jouer' });
  await turn.click();
  const said = page.locator('app-quenna-popus');
  await said.getByLabel('Nom, Prénom').fill('Sami Trabelsi');
  await said.getByLabel('Numéro téléphone').fill('22123456');
  await said.getByRole('button', { name: 'Participer' }).click();
  await expect(said).toContainText(/QUENNA - 08\d/);
  // With the prize number given, Escape closes the window at once. Before that it would ask first,
  // as the next test shows.
  await page.keyboard.press('Escape');
  await expect(said).toHaveCount(0);
  await turn.click();
  await expect(said).toContainText("Vous n'avez plus de jeton pour jouer");
  expect(await stored(page, 'coins')).toMatchObject({ coins: 0 });
});

test('a won prize waits for its winner: a tap beside the form asks, and the form comes back after the app was closed', async ({ page }) => {
  // An init script runs again at each load, so chance stays fixed after the reload further down
  // too.
  await page.addInitScript(() => (Math.random = () => 0.5));
  await play(page, 'wheel', { coins: { coins: 1, time: hour.hour, date: hour.date } });
  await page.getByRole('button', { name: 'Jouer' }).click();
  const form = page.locator('app-quenna-popus');
  await form.getByLabel('Nom, Prénom').fill('Sami');
  // A point near the top of the page, outside the form.
  const beside = () => page.mouse.click(200, 20);
  // Both ways out must ask first, and going on must keep the name already typed. The question has
  // to be gone before the next round tries the other way.
  for (const leave of [beside, () => page.keyboard.press('Escape')]) {
    await leave();
    await page.getByRole('button', { name: 'Continuer' }).click();
    await expect(page.getByText('Renoncer au prix ?')).toHaveCount(0);
    await expect(form.getByLabel('Nom, Prénom')).toHaveValue('Sami');
  }
  // Passes no tokens, and nobody presses `Jouer` afterwards: the form that is filled in next can
  // only be the one kept from before the reload.
  const playAgain = async () => {
    await page.reload();
    await play(page, 'wheel', {});
  };
  await playAgain();
  await form.getByLabel('Nom, Prénom').fill('Sami Trabelsi');
  await form.getByLabel('Numéro téléphone').fill('22123456');
  await form.getByRole('button', { name: 'Participer' }).click();
  await expect(form).toContainText(/QUENNA - 08\d/);
  // The same tap that asked before now closes the form, since the prize has been claimed.
  await beside();
  await expect(form).toHaveCount(0);
  // With nothing stored any more, a later start has no prize to bring back.
  expect(await stored(page, 'wheel-prize')).toBeNull();
});

test('a tapped message brings the other game in place of the open one', async ({ page }) => {
  await play(page, 'wheel', {});
  // Sent once and without a poll, because the message that opened the wheel has shown that the
  // phone listens.
  await page.request.post('/sandbox/phone/push', { data: { topic: 'banners', type: '/quenna', detail: { game: 'slot' } } });
  await page.getByRole('status').getByText('Vantu', { exact: true }).click();
  await expect(page.locator('app-slot')).toBeVisible();
  await expect(page.locator('app-spin-wheel')).toHaveCount(0);
  // Closing once must leave no window at all, so the slot machine took the wheel's place and
  // wasn't laid over it.
  await page.getByRole('button', { name: 'Fermer' }).click();
  await expect(page.locator('ion-modal')).toHaveCount(0);
});

test('the slot machine’s winner accepts the charter before anything is sent', async ({ page }) => {
  await play(page, 'slot', { quennaCoin: { nb: 3, day: hour.hour, date: hour.date, win: 0 } });
  await page.getByRole('button', { name: 'Jouer' }).click();
  const form = page.locator('app-quenna-form');
  // Chance isn't fixed here, and the form is given up to a minute to appear after a single press.
  await expect(form).toBeVisible({ timeout: 60_000 });
  for (const [label, text] of [
    ['Nom, Prenom', 'Sami'],
    ['Adresse', 'Tunis'],
    ['Numéro de téléphone', '22123456'],
  ] as const)
    await form.getByLabel(label).fill(text);
  // Sent without the charter first: the form has to stay open with what was typed, so that ticking
  // the box is all that's missing.
  await form.getByRole('button', { name: 'Participer' }).click();
  await expect(page.getByText('Acceptez la charte...')).toBeVisible();
  await form.getByRole('checkbox').check();
  await form.getByRole('button', { name: 'Participer' }).click();
  await expect(form).toContainText('Félicitation Sami');
  await form.getByRole('button', { name: 'Fermer' }).click();
  await expect(page.locator('app-slot')).toHaveCount(0);
  // One game was played, so three tokens have become two.
  expect(await stored(page, 'quennaCoin')).toMatchObject({ nb: 2 });
});

test('a new account gives a player five tokens', async ({ page }) => {
  // Without a token, pressing `Jouer` leads to the offer of an account.
  await play(page, 'slot', { quennaCoin: { nb: 0, day: hour.hour, date: hour.date, win: 4 } });
  await page.getByRole('button', { name: 'Jouer' }).click();
  await page.getByRole('button', { name: 'Créer un compte' }).click();
  const account = page.locator('app-quenna-create-account');
  await account.getByLabel('E-mail').fill('sami.joueur@example.tn');
  await account.getByLabel('Mot de passe', { exact: true }).fill('vantu123');
  await account.getByRole('button', { name: 'Suivant' }).click();
  await account.getByLabel('Homme').check();
  // The labels have to match exactly: by default a part is enough and case doesn't count, so `Nom`
  // would also find `Prénom`.
  for (const [label, text] of [
    ['Nom', 'Trabelsi'],
    ['Prénom', 'Sami'],
    ['Téléphone', '22 123 456'],
  ] as const)
    await account.getByLabel(label, { exact: true }).fill(text);
  await account.getByRole('button', { name: 'Date de naissance' }).click();
  // No date is chosen. The 12/12/1999 expected next is what the picker has when it's confirmed
  // untouched.
  await page.getByRole('button', { name: 'Confirmer' }).click();
  await expect(account).toContainText('12/12/1999');
  await account.getByRole('button', { name: 'Suivant' }).click();
  for (const [label, place] of [
    ['Ville', 'Tunis'],
    ['Délégation', 'La Marsa'],
  ] as const) {
    // The choices open in a sheet outside the account form, so they are looked up on the whole
    // page. The sheet must be gone before the next round, or it could still cover the second
    // field.
    await account.locator('ion-select', { hasText: label }).click();
    await page.locator('ion-action-sheet').getByText(place, { exact: true }).click();
    await expect(page.locator('ion-action-sheet')).toHaveCount(0);
  }
  await account.getByRole('checkbox').check();
  await account.getByRole('button', { name: 'Créer le compte' }).click();
  await expect(account).toHaveCount(0);
  // The player came with none, so the five are those of the new account.
  await expect(page.getByRole('img', { name: '5 pièces' })).toBeVisible();
});
