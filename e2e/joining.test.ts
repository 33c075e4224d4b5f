/*
 * Plays two ways into a paid video consultation, in a browser against the sandbox: a newcomer who
 * signs up and pays, and a patient whose request is refused with 401 on the way. Both get the link
 * through the sandbox's phone endpoint, with the key behind `teleconsult:`, and go on in the
 * wizard. The first goes as far as the call, for which a bare socket client plays the doctor. What
 * the page stores and what the sandbox's world holds serve as the evidence beside the screen.
 */
import { io } from 'socket.io-client';
import { expect, test } from './sandbox.ts';
import { open, signInAgain, start, startAs, stored } from './steps.ts';

test.use({ permissions: ['camera', 'microphone'] });

test('from the link of a text message to the video room, for a relative with an account of her own', async ({ page, sandbox, request }) => {
  const { world } = sandbox;
  await start(page);
  await page.locator('app-shortcut-tiles').waitFor();
  // A log-in that the patient gives up leads nowhere later.
  await open(page, `/new-login?from=user-doctor-detais&room=${encodeURIComponent('{"id":"1001"}')}`);
  await page.locator('app-new-login').waitFor();
  await page.goBack();
  await expect(page.locator('app-new-login')).toHaveCount(0);
  await request.post('/sandbox/phone/link', { data: { url: `${sandbox.url}/app?mode=teleconsult:amira3owed` } });
  const wizard = page.locator('app-user-telemedcine');
  await expect(wizard.getByText('Vous avez une consultation vidéo payante planifiée avec')).toBeVisible();
  await wizard.getByRole('button', { name: 'Continuer avec Google' }).click();
  await page.getByRole('button', { name: /^Ines/ }).click();

  await wizard.getByRole('textbox', { name: 'Tapez votre nom et prénom' }).fill('Amira Trabelsi');
  await wizard.getByRole('button', { name: 'Valider' }).click();
  const pay = wizard.getByRole('button', { name: 'Effectuer le paiement' });
  await wizard.getByRole('checkbox', { name: '25 €' }).click();
  // Two quick taps may open one payment only; the count of frames below would be 2 if each tap
  // opened its own.
  await pay.dblclick();
  const bank = page.frameLocator('dialog iframe');
  await expect(bank.getByText('25 EUR')).toBeVisible();
  expect(await page.locator('dialog iframe').count()).toBe(1);
  await bank.getByRole('button', { name: 'Payer' }).click();

  const goOn = wizard.getByRole('button', { name: "D'accord" });
  // The locator is looked up anew for each of the seven taps, so it also finds a button that was
  // drawn again with the same label.
  for (let tap = 0; tap < 7; tap++) await goOn.click();
  await wizard.getByRole('button', { name: 'Pas maintenant' }).click();
  await wizard.getByRole('button', { name: "Salle d'attente" }).click();
  const room = page.locator('app-user-salle-attente');
  await expect(room.getByText('Votre consultation vidéo commence')).toBeVisible();
  expect(JSON.parse(((await stored(page, 'User_telemed')) as { data: string }).data)).toMatchObject({ payed: 1 });

  // The part of the token after the first dot is Base64 of a JSON object, whose `data.id_token`
  // the doctor's socket presents when it joins.
  const { id_token } = JSON.parse(atob(world.openSession(world.loginOf('docteur@vantu.tn')!).token.split('.')[1]!)).data as {
    id_token: string;
  };
  const doctor = io(sandbox.url, { transports: ['polling'] });
  // Both listeners are set before `join_doctor` goes out, since news that came before them would
  // be lost. The promise is awaited only after the tap on 'Répondre'.
  const answered = new Promise((resolve) => doctor.on('user_accept_call', resolve));
  doctor.on('user-changed', ({ user }: { user: { patient: object } }) =>
    doctor.emit('make_call', { to: user.patient, ioSocket: doctor.id }),
  );
  doctor.emit('join_doctor', { id_token });
  await page.getByRole('button', { name: 'Répondre' }).click();
  // The call itself can be refused too.
  await answered;
  doctor.close();
  await expect(page.locator('[data-conference]')).toBeVisible();
});

test('a patient whose session has ended follows a link, signs in over the page, and finds the key checked', async ({
  page,
  sandbox,
  errors,
}) => {
  const { world } = sandbox;
  const rdv = world.appointmentByKey('amira2paid')!;
  const login = world.loginOf('patient@vantu.tn')!;
  // A call that broke off was closed: the link leads back all the same.
  rdv.video!.held = 12;
  await startAs(page, sandbox, 'patient@vantu.tn', {
    [`User_telemed@${login.id}`]: { telekey: 'amira2paid', name: rdv.given.name, data: '{}' },
  });
  await page.locator('app-shortcut-tiles').waitFor();
  // The fault has to be in place before the link arrives: the refused check of the key is what
  // asks the patient to sign in again.
  await page.request.post('/sandbox/faults', { data: { endpoint: 'Teleconsult/', action: 'verif', status: 401 } });
  await page.request.post('/sandbox/phone/link', { data: { url: `${sandbox.url}/app?mode=teleconsult:amira2paid` } });
  await signInAgain(page, 'patient@vantu.tn');
  await expect(page.locator('app-user-telemedcine').getByRole('button', { name: "D'accord" })).toBeVisible();
  // `splice(0)` empties the shared list while handing over its entries. Those with 401 come from
  // the fault set above; any other one fails the test.
  expect(errors.splice(0).filter((error) => !error.includes('401'))).toEqual([]);
});
