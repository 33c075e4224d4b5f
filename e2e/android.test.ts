/*
 * Runs the phone's build in a browser in which the native side is played. `calls` lists what the
 * app asked of the plug-ins, as the method's name followed by its options in JSON; `answers`
 * replaces what a method gives back, and `emit` sends an event as the phone would. Answers that
 * matter at the start must be set before `start` or `startAs`. As elsewhere, the sandbox stands
 * for the server, so a test can follow one act through phone, screen and server.
 */
import { sendMessage } from '../sandbox/world/happenings.ts';
import { followLink } from '../sandbox/world/links.ts';
import { type Android, playAndroid, Refusal } from './android.ts';
import { expect, test as base } from './sandbox.ts';
import { joinAsAmira, open, openMenu, start, startAs, waitAsAmira } from './steps.ts';

/** The build that patients install. */
const test = base.extend<{ android: Android }>({
  android: [
    async ({ context, sandbox }, use) => {
      // The phone is set up before the test's body and its `missing` list is checked after it. As
      // the fixture is automatic, this holds also for a test that doesn't ask for `android`.
      const android = await playAndroid(context, sandbox);
      await use(android);
      expect(android.missing).toEqual([]);
    },
    { auto: true },
  ],
});
// The same folder that Capacitor packs as `webDir`.
test.use({ appFolder: 'www-phone' });

test('a visitor finds who is near, and books with the code that the phone reads', async ({ page, android }) => {
  // Keeps the usual answer and changes one right in it: all others stay as they were, and the
  // position is allowed only roughly.
  const allow = android.answers['VantuPhone.requestPermissions']!;
  android.answers['VantuPhone.requestPermissions'] = (options, phone) =>
    Object.assign(allow(options, phone) as object, { preciseLocation: 'denied' });
  await start(page);
  await page.waitForURL('**/user-dashbord');
  // The version is old, and the store can't replace it at once: its page opens only for who asks for it.
  const asked = () => android.calls.filter((call) => call.startsWith('AppUpdate.'));
  // The start may look for an update but not open the store. After the tap the app looks once more
  // and only then opens it, which makes three calls in this order.
  await expect.poll(asked).toEqual(['AppUpdate.getAppUpdateInfo {}']);
  await page.getByRole('button', { name: /^Mise à jour/ }).click();
  await expect.poll(asked).toEqual(['AppUpdate.getAppUpdateInfo {}', 'AppUpdate.getAppUpdateInfo {}', 'AppUpdate.openAppStore {}']);
  await open(page, '/user-speciality');
  await expect(page.locator('app-user-dashbord')).toBeHidden();
  await page.getByRole('button', { name: 'Généraliste' }).click();
  await page.getByRole('button', { name: 'Autour de moi' }).click();
  await expect(page.locator('app-user-doctor app-doctor-card').first()).toContainText(/[\d.]+ km/);
  // Android would ask again for the precise position that the patient keeps to herself.
  expect(android.calls.filter((call) => call.startsWith('Geolocation.getCurrentPosition'))).toEqual([
    expect.stringContaining('"enableHighAccuracy":false'),
  ]);

  await open(page, `/user-doctor-detais?data=${encodeURIComponent('{"id":"1001"}')}&index=1`);
  await expect(page.getByRole('tab', { name: 'Vidéos' })).toBeVisible();
  const calendar = page.locator('app-user-calander');
  // The day shown may have no free time; then there is a button that leads on to the next. `or`
  // waits for whichever comes, and `first` is needed because both may be there, which Playwright
  // would refuse.
  const [time, next] = [calendar.locator('.times button').first(), calendar.locator('ion-button')];
  await time.or(next).first().waitFor();
  if (await next.isVisible()) await next.click();
  await time.click();
  const form = page.locator('app-user-rdv-infodv-patient');
  await form.getByLabel('Nom et prénom').fill('Leila Haddad');
  await form.getByLabel('Numéro de téléphone').fill('20556677');
  await form.getByRole('button', { name: 'Motif de consultation' }).click();
  await page
    .locator('app-motifs')
    .getByRole('button')
    .filter({ hasNotText: /Autre|Soumettre/ })
    .nth(1)
    .click();
  await form.getByRole('button', { name: 'Soumettre' }).click();
  await expect(page.locator('app-user-rdv-sucess')).toContainText('en attente de confirmation');
  // The test never types a code: the app gets it by asking the phone for the next text message.
  expect(android.calls).toContain('VantuPhone.nextText {}');
});

test('a tapped message opens the conversations, where the answer shows as it comes; the back key leaves the one that she has answered', async ({
  page,
  sandbox,
  android,
}) => {
  // The tap comes before the app runs, as when a message starts it. The test opens no page itself,
  // so the conversations can only come from the tap.
  await android.emit('FirebaseMessaging.notificationActionPerformed', {
    actionId: 'tap',
    notification: { data: { type: '/user-messages' } },
  });
  await startAs(page, sandbox, 'patient@vantu.tn');
  await page.locator('app-user-messages [app-conversation-card]').filter({ hasText: 'Ben Youssef' }).click();
  const chat = page.locator('app-user-chat');
  await chat.getByRole('textbox', { name: 'Message' }).fill('Merci docteur');
  await chat.getByRole('button', { name: 'Envoyer' }).click();
  await expect(chat.getByRole('log').getByText('Merci docteur')).toBeInViewport();
  // Sender and receiver are read from the message that has just arrived and swapped for the
  // answer, so it lands in the same conversation.
  const { from, to } = sandbox.world.messages.find(({ text }) => text === 'Merci docteur')!;
  sendMessage(sandbox.world, { from: to, to: from, text: 'Avec plaisir' });
  await expect(chat.getByRole('log').getByText('Avec plaisir')).toBeInViewport();
  await page.evaluate(() => document.dispatchEvent(new Event('backbutton')));
  await expect(chat).toBeHidden();
  await android.emit('LocalNotifications.localNotificationActionPerformed', {
    actionId: 'tap',
    notification: { id: 1, extra: { type: '/user-agenda' } },
  });
  await expect(page).toHaveURL(/user-agenda/);
});

test('a link that the phone hands over during the start opens above the home; who signs out leaves nothing behind', async ({
  page,
  sandbox,
  android,
}) => {
  await android.emit('App.appUrlOpen', { url: 'https://vantu.example/pharmacie' });
  await startAs(page, sandbox, 'patient@vantu.tn');
  await expect(page.locator('app-pharmacie')).toBeVisible();
  // The back key must lead to the home, which shows that the link was opened above it and not in
  // its place.
  await page.evaluate(() => document.dispatchEvent(new Event('backbutton')));
  await expect(page.locator('app-shortcut-tiles')).toBeVisible();

  await openMenu(page);
  await page.locator('app-role-menu').getByRole('button', { name: 'Se déconnecter' }).click();
  await expect.poll(() => android.calls).toContain('VantuPhone.forgetDocuments {}');
  // The phone follows its topics by the new address, and the server hears of no other.
  await expect.poll(() => android.calls.filter((call) => call.includes('"topic":"banners"'))).toHaveLength(2);
  await page.reload();
  // `android anew` is the address that the phone has after the sign-out. The server gets to know
  // it at the next start.
  await expect.poll(() => sandbox.world.pushDevices.find(({ token }) => token === 'android anew')).toBeDefined();
});

test('who refuses camera and microphone is not asked again before he wants to go on', async ({ page, sandbox, android }) => {
  android.answers['VantuPhone.requestPermissions'] = () => ({ camera: 'denied', microphone: 'denied' });
  // Runs before the app's own scripts, at every load. The title carries the sign out of the page,
  // where the test can read it.
  await page.addInitScript(() => {
    // The web view would ask for the right, too.
    navigator.mediaDevices.getUserMedia = () => Promise.reject(new Error((document.title = 'asked')));
  });
  await startAs(page, sandbox, 'patient@vantu.tn');
  await page.locator('app-shortcut-tiles').waitFor();
  await open(page, '/user-telemedcine?room=amira2paid');
  const wizard = await joinAsAmira(page);
  await expect(wizard.getByRole('alert')).toBeVisible();
  await wizard.getByRole('tab', { name: 'Microphone' }).click();
  const asked = () => android.calls.filter((call) => call.startsWith('VantuPhone.requestPermissions'));
  // Going from one tab to the other must not ask again. Count and title are compared together: one
  // question to the phone, and none from the web view.
  expect([asked().length, await page.title()]).toEqual([1, expect.not.stringContaining('asked')]);
  await wizard.getByRole('button', { name: "Salle d'attente" }).click();
  await expect.poll(asked).toHaveLength(2);
  // Back from the phone's settings.
  android.answers['VantuPhone.checkPermissions'] = () => ({ camera: 'granted', microphone: 'granted' });
  // Coming back into view makes the app check its rights again, so the warning goes without a tap.
  await page.evaluate(() => document.dispatchEvent(new Event('visibilitychange')));
  await expect(wizard.getByRole('alert')).toBeHidden();
});

test('a patient who waits answers at once, and the call stays in sight; a doctor can read the clock', async ({
  page: patient,
  other: doctor,
  sandbox,
  android,
}) => {
  // The fixture serves the patient's browser only. The doctor has a context of his own and needs a
  // second phone before his app starts.
  const practice = await playAndroid(doctor.context(), sandbox);
  // She has to be waiting before the doctor opens his list, where he finds her to call.
  await waitAsAmira(patient, sandbox);
  await startAs(doctor, sandbox, 'docteur@vantu.tn');
  // White signs on the dashboard's blue.
  await expect.poll(() => practice.calls.findLast((call) => call.startsWith('StatusBar.setStyle'))).toContain('DARK');
  await doctor.locator('app-bar').getByRole('button', { name: 'Patients en attente' }).click();
  await doctor.locator('app-waiting-patients').getByRole('button', { name: 'Appel vidéo' }).click();
  await patient.getByRole('button', { name: 'Répondre' }).click();
  // Two figures in the conference: both sides are in.
  await expect(patient.locator('[data-conference] iframe').contentFrame().locator('figure')).toHaveCount(2);
  // The screen is kept awake from the waiting on, first with `call` false, then with true once
  // they talk. The calls are compared as text, so the order of `on` and `call` in the options
  // matters.
  const awake = android.calls.filter((call) => call.startsWith('VantuPhone.stayAwake'));
  expect([awake[0], awake.at(-1)]).toEqual([false, true].map((call) => `VantuPhone.stayAwake ${JSON.stringify({ on: true, call })}`));
});

test('whoever scans a doctor’s code follows him once, though the phone hands her his link, too', async ({ page, sandbox, android }) => {
  // The phone hands over links under the app's public address, while the sandbox makes them with
  // its own.
  const link = followLink(sandbox.world, 1004, 'plv').replace(sandbox.url, 'https://vantu.example');
  android.answers['CapacitorBarcodeScanner.scanBarcode'] = () => ({ ScanResult: 'https://go.vantu.example/Ab3' });
  const handOver = () => android.emit('App.appUrlOpen', { url: link });
  // The code holds a short link, which a hidden web view follows to the real one. Meanwhile the
  // same link arrives three times: from the phone, from the web view that caught it as `intent:`,
  // and from the phone again. `void` lets the method answer with its id without waiting for them.
  android.answers['InAppBrowser.openWebView'] = () => {
    void handOver()
      .then(() => android.emit('InAppBrowser.customSchemeIntercepted', { url: link.replace('https:', 'intent:'), opened: true }))
      .then(handOver);
    return { id: 'hidden' };
  };
  // Counts only requests that add a doctor, since the same address may be asked for other things.
  // It is read once the doctor shows among the favourites.
  let follows = 0;
  page.on(
    'request',
    (request) => void (request.url().endsWith('/patientFollows/') && /\badd\b/.test(request.postData() ?? '') && follows++),
  );
  await startAs(page, sandbox, 'patient2@vantu.tn', { 'vantulink-activated': true });
  await page.locator('app-scan-card button').click();
  await expect(page.getByText('Médecin ajouté avec succès !')).toBeVisible();
  await expect(page.locator('app-favoris-slide').first()).toBeVisible();
  expect(follows).toBe(1);
});

test('a start that fails is seen: nothing of the phone covers it', async ({ page, android, errors }) => {
  // Without fresh settings and without old ones the app can't start, and has to offer another try.
  android.answers['FirebaseRemoteConfig.fetchAndActivate'] = () => {
    throw new Refusal('Unable to connect to the server.');
  };
  // Nor does it hold anything from before.
  android.answers['FirebaseRemoteConfig.getString'] = () => ({ value: '', source: 0 });
  await start(page);
  await expect(page.getByRole('button', { name: 'Réessayer' })).toBeVisible();
  await expect.poll(() => android.calls).toContain('SplashScreen.hide {}');
  // At least one error is expected here. `splice` also empties the list, so nothing of it is left
  // after the test.
  expect(errors.splice(0)).not.toEqual([]);
});
