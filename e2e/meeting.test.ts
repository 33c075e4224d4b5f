/*
 * Checks that a practice hears of a patient who enters the waiting room and of his leaving,
 * without reloading its page. The browser holds the secretary's session, and a bare socket client
 * plays the patient.
 */
import { io } from 'socket.io-client';
import { teleconsultRecord } from '../sandbox/world/views/teleconsult.ts';
import { expect, test } from './sandbox.ts';

test('the practice sees a patient come into the waiting room and leave it', async ({ page, sandbox }) => {
  const { world } = sandbox;
  const secretary = world.loginOf('secretaire@vantu.tn')!;
  // Runs before the scripts of each page that is loaded, so the app finds the session's token in
  // the storage at its first look.
  await page.addInitScript((token) => {
    localStorage['CapacitorStorage.access_token'] = JSON.stringify(token);
  }, world.openSession(secretary).token);
  await page.goto('/');
  await page.waitForURL('**/doctor-dash');

  const patient = io(sandbox.url, { transports: ['polling'] });
  patient.emit('join', teleconsultRecord(world, world.appointmentByKey('amira2paid')!));
  await expect(page.getByRole('status').filter({ hasText: "Amira Trabelsi rejoint votre salle d'attente" })).toBeVisible();
  await expect(page.getByRole('button', { name: 'Salle d’attente' })).toBeVisible();
  // Closing the connection is all that tells of the leaving; no message is sent for it.
  patient.close();
  await expect(page.getByRole('button', { name: 'Salle d’attente' })).toBeHidden();
});
