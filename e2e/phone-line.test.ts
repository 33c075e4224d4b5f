/*
 * Plays calls to a medical practice through one or two browser pages: ringing, answering,
 * refusing, the journal, and who is left out. Calls are made in the sandbox's world or through its
 * ring endpoint, and reach a page only once it has joined the line, which is why the first call of
 * a test goes through ringOn. Orders that would otherwise depend on luck are forced by holding
 * requests back, and a wait for a request is set up before the step that causes it.
 */
import type { Locator } from '@playwright/test';
import type { Sandbox } from '../sandbox/server.ts';
import { ring } from '../sandbox/world/happenings.ts';
import { expect, test } from './sandbox.ts';
import { hold, logIn, openMenu, startAs } from './steps.ts';

/** One call, which rings on all these screens: it is told again until the last phone has joined the line. */
async function ringOn({ world }: Sandbox, ...screens: Locator[]): Promise<void> {
  // The call is made once, outside the block that is retried, and only its event is sent again.
  // Making it inside would add another call with each round, and calls stack up as separate
  // screens.
  const call = ring(world, world.patientBy('patient@vantu.tn')!, world.doctorBy('docteur@vantu.tn')!);
  await expect(async () => {
    world.events.emit('ring', call);
    for (const screen of screens) await expect(screen).toBeVisible({ timeout: 2000 });
  }).toPass();
}

test('a call comes in for the practice and is refused, another is taken; both stand in the journal', async ({ page, sandbox }) => {
  // The stored code locks the app at its start; the same four digits are typed further down to
  // open it.
  await startAs(page, sandbox, 'docteur@vantu.tn', { code: [1, 2, 3, 4] });
  const lock = page.locator('app-security-code');
  await lock.waitFor();
  const ringing = page.locator('app-user-call-doctor');
  const another = () => page.request.post('/sandbox/ring');
  await ringOn(sandbox, ringing);
  // Over the lock nobody reads who calls.
  await expect(ringing).toContainText('Un patient');
  // Escape must not close the ringing screen: the button to refuse is still needed right after it.
  await page.keyboard.press('Escape');
  await ringing.getByRole('button', { name: 'Refuser' }).click();
  await page.keyboard.type('1234');
  await expect(lock).toHaveCount(0);

  // Of two calls one is taken; the other can be refused over it.
  await another();
  // Two calls give two screens, and the last one lies on top. The lock is open now, so the
  // caller's name may be read.
  await another();
  await expect(ringing).toHaveCount(2);
  await expect(ringing.last()).toContainText('Amira Trabelsi');
  await ringing.last().getByRole('button', { name: 'Répondre' }).click();
  await page.locator('[data-conference]').waitFor();
  // The screen of the call that was taken goes, while the other one keeps ringing above the
  // conference and can be refused without ending it.
  await expect(ringing).toHaveCount(1);
  await ringing.getByRole('button', { name: 'Refuser' }).click();
  await expect(page.locator('app-user-call-doctor')).toHaveCount(0);
  const room = page.locator('[data-conference] iframe').contentFrame();
  await room.getByRole('button', { name: 'Raccrocher' }).click();
  await expect(page.locator('[data-conference]')).toHaveCount(0);
  // Polled, because the world learns of the hanging up in its own time, not in step with the page.
  await expect.poll(() => sandbox.world.phoneCalls.all().at(-1)?.outcome).toBe('held');

  await page.request.post('/sandbox/phone/push', { data: { type: '/vantu-phone', tapped: true } });
  const journal = page.locator('app-vantu-phone');
  const today = journal.getByRole('tabpanel', { name: 'Tous' }).locator('section').filter({ hasText: "Aujourd'hui" });
  // The index counts from zero, so this asks for at least two entries of this caller under today.
  await expect(today.getByRole('button', { name: /Amira Trabelsi/ }).nth(1)).toBeVisible();
  await journal.getByRole('tab', { name: 'Manqués' }).click();
  await journal
    .getByRole('tabpanel', { name: 'Manqués' })
    .getByRole('button', { name: /Amira Trabelsi/ })
    .first()
    .click();
  await expect(page.locator('app-caller-history')).toContainText('Appel manquant');
  await page.request.post('/sandbox/phone/back');
  await expect(page.locator('app-caller-history')).toHaveCount(0);
  await journal.getByRole('button', { name: 'Paramètres d’appels' }).click();
  const settings = page.locator('app-call-settings');
  // With this switch on, a further call must no longer ring on the doctor's own phone.
  await settings.getByRole('switch', { name: 'Hela Mansouri' }).click();
  await expect(settings.getByRole('switch', { name: 'Hela Mansouri' })).toBeChecked();
  await another();
  await expect(ringing).toHaveCount(0);
});

test('of two who answer a call one goes on, and the other is told', async ({ page: doctor, other: secretary, sandbox }) => {
  await startAs(doctor, sandbox, 'docteur@vantu.tn');
  await startAs(secretary, sandbox, 'secretaire@vantu.tn');
  const phones = [doctor, secretary];
  const ringing = phones.map((phone) => phone.locator('app-user-call-doctor'));
  // Nobody has entered the room before both have answered: it would stop ringing for the other.
  const answered = Promise.withResolvers<void>();
  // Both phones are stopped on their way into the room until the promise is resolved, which
  // happens after both have clicked « Répondre ».
  for (const phone of phones) await phone.route('**/meet/*', (route) => answered.promise.then(() => route.continue()));
  await ringOn(sandbox, ...ringing);
  for (const screen of ringing) await screen.getByRole('button', { name: 'Répondre' }).click();
  // The waits begin before the rooms are opened, so a message that shows only briefly is not
  // missed. Either phone may be the one that is told, hence the race.
  const told = phones.map((phone) => phone.getByText('Un collègue a déjà pris cet appel').waitFor());
  answered.resolve();
  await Promise.race(told);
  const rooms = phones.map((phone) => phone.locator('[data-conference]'));
  // Sorting makes the result the same whoever wins: 1 and 0 for the doctor's call, 0 and 1 for the
  // secretary's, both end as 0 and 1.
  await expect.poll(async () => (await Promise.all(rooms.map((room) => room.count()))).sort()).toEqual([0, 1]);
});

test('a call that comes as somebody signs out rings for nobody after him', async ({ page, sandbox }) => {
  await startAs(page, sandbox, 'docteur@vantu.tn');
  await page.locator('app-agenda').waitFor();
  const ringing = page.locator('app-user-call-doctor');
  // This first call proves that the phone is on the line, so the silence at the end cannot come
  // from a missing connection.
  await ringOn(sandbox, ringing);
  await ringing.getByRole('button', { name: 'Refuser' }).click();
  await expect(ringing).toHaveCount(0);
  await openMenu(page);
  // The phone asks whether it still takes the calls.
  const letGo = await hold(page, { endpoint: 'doctorInfos/' });
  // Set up before the ring, so the request cannot slip by. Waiting for it places the sign-out
  // between the phone's question and its answer.
  const asked = page.waitForRequest((request) => request.url().endsWith('/api/doctorInfos/'));
  await page.request.post('/sandbox/ring');
  await asked;
  // The event is dispatched directly, without Playwright's checks that the button can be reached,
  // so nothing lying over it delays the sign-out.
  await page.locator('app-role-menu').getByRole('button', { name: 'Se déconnecter' }).dispatchEvent('click');
  await page.waitForURL('**/new-login');
  // The answer arrives only now, when the doctor is out. The call must not come up for the patient
  // who logs in next.
  await letGo();
  await logIn(page, 'patient@vantu.tn', 'vantu123');
  await page.locator('app-shortcut-tiles').waitFor();
  await expect(ringing).toHaveCount(0);
});

test('a secretary sees who has called the practice, confirms what came with a call, and logs out', async ({ page, sandbox }) => {
  await startAs(page, sandbox, 'secretaire@vantu.tn');
  await page.getByRole('button', { name: 'Espace secrétaire' }).click();
  const space = page.locator('app-secretary-setting');
  await space.getByRole('button', { name: /appels?/ }).click();
  const calls = page.locator('app-repondeur');
  await calls.getByRole('button', { name: 'RDV en attente' }).first().click();
  // Confirming must make the app read the appointments again. The request is known by a form field
  // whose whole value is « get », which tells it from the confirmation sent to the same endpoint.
  const agenda = page.waitForRequest(
    (request) => request.url().endsWith('/api/appointments/') && !!request.postData()?.includes('\r\nget\r\n'),
  );
  await page.getByRole('button', { name: 'confirmer' }).click();
  await expect(calls.getByText('RDV confirmé').first()).toBeVisible();
  await agenda;
  await calls.getByRole('button', { expanded: false }).first().click();
  await expect(calls.getByText('Historique')).toBeVisible();
  await calls.getByRole('button', { name: 'Paramètres' }).click();
  const setting = page.locator('app-repondeur-setting');
  await setting.getByRole('switch').click();
  // The companion app answers.
  await expect(setting.getByRole('switch')).toBeChecked();
  await setting.getByRole('button', { name: 'Retour' }).click();
  await calls.getByRole('button', { name: 'Retour' }).click();
  await space.getByRole('button', { name: 'Déconnexion' }).click();
  await page.waitForURL('**/new-login');
});
