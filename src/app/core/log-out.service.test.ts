/*
 * Checks that a log-out asks first while something is still being sent, and that this reason ends
 * with the session it belongs to. `leave` runs the log-out and returns whether the session is
 * still open and how many questions have been put so far. The count runs on through the whole
 * test, so the steps depend on their order.
 */
import { TestBed } from '@angular/core/testing';
import { MenuController } from '@ionic/angular/menu-controller';
import { serveTexts } from '../../testing/screen';
import { doctor, patient, TestApp } from '../../testing/test-app';
import { LogOut } from './log-out.service';
import { PopUps } from './pop-ups.service';
import { Session } from './session.service';
import { Writing } from './writing.service';

it('asks whoever would lose what he is still sending, and not the next person on this phone', async () => {
  const menus = { enable: () => Promise.resolve() };
  const app = new TestApp([], [{ provide: MenuController, useValue: menus }]);
  serveTexts();
  const ask = vi.spyOn(TestBed.inject(PopUps), 'ask');
  const leave = async () => {
    await TestBed.inject(LogOut).run();
    return [TestBed.inject(Session).isAuthenticated(), ask.mock.calls.length];
  };
  await app.signIn(patient);
  // A promise that never settles keeps the sending under way.
  void TestBed.inject(Writing).goesOut(new Promise(() => undefined));
  // Holds for the next question only; the one after it reaches the real `ask`.
  ask.mockResolvedValueOnce(false);
  expect(await leave()).toEqual([true, 1]);
  expect(await leave()).toEqual([false, 2]);
  await app.signIn(doctor);
  void TestBed.inject(Writing).goesOut(new Promise(() => undefined));
  // His session ends by itself.
  await TestBed.inject(Session).logout();
  await app.signIn(patient);
  expect(await leave()).toEqual([false, 2]);
});
