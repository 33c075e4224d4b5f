/*
 * Checks where the first card leads a signed-in patient who already has a waiting room: into it if
 * the doctor is connected, otherwise to the page for entering a code.
 */
import { TestBed } from '@angular/core/testing';
import { show } from '../../../testing/screen';
import { patient, TestApp } from '../../../testing/test-app';
import { LiveRoom } from '../../live/live-room';
import { TelemedService } from '../../live/telemed.service';
import { UserTelemedMenuPage } from './user-telemed-menu.page';

it.each([
  [false, '/user-telemedcine'],
  [true, 'the waiting room'],
])('leads a patient who waits, and has received a code, by the first card; the doctor there: %s, to %s', async (there, place) => {
  const open = vi.fn();
  // A waiting room exists in both cases, so the connection alone makes the difference.
  const app = new TestApp([], [{ provide: LiveRoom, useValue: { VerifExisteUser: () => true, open } }]);
  await app.signIn(patient);
  const screen = await show(UserTelemedMenuPage);
  TestBed.inject(TelemedService).connected.set(there);
  await screen.tap("Vous avez reçu un code d'accès de votre médecin ?");
  // Joins two outcomes in one value: the room if it was opened, else the last path navigated to.
  expect(open.mock.calls.length ? 'the waiting room' : app.opened.at(-1)?.path).toBe(place);
});
