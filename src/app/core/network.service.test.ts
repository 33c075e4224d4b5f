/*
 * Drives the network alert through a stubbed connection and stubbed pop-ups, and counts how often
 * it is opened and closed. An opening stays pending until the test resolves it through `alerts`,
 * which shows that changes queue up behind it.
 */
import { TestBed } from '@angular/core/testing';
import { Subject } from 'rxjs';
import { settled, TestApp } from '../../testing/test-app';
import { Connectivity } from '../device/network';
import { NetworkService } from './network.service';
import { PopUps } from './pop-ups.service';

it('covers the screen while the connection is lost, however fast it comes and goes', async () => {
  const changes = new Subject<boolean>();
  const close = vi.fn();
  const alerts: (() => void)[] = [];
  const modal = vi.fn((_load: unknown, _inputs: { closeAlert: () => void }) => new Promise((open) => alerts.push(() => open({ close }))));
  new TestApp(
    [],
    [
      { provide: Connectivity, useValue: { changes, online: () => Promise.resolve(true) } },
      { provide: PopUps, useValue: { modal, clearToast: () => Promise.resolve(), prepare: () => Promise.resolve() } },
    ],
  );
  void TestBed.inject(NetworkService).start();
  await settled();
  // Sends the changes without a pause between them, lets everything settle, and returns the totals
  // of openings and closings so far.
  const change = async (...online: boolean[]) => {
    online.forEach((one) => changes.next(one));
    await settled();
    return [modal.mock.calls.length, close.mock.calls.length];
  };
  expect(await change(false, false)).toEqual([1, 0]);
  // Back, and lost again, before the alert is there.
  expect(await change(true, false)).toEqual([1, 0]);
  // The queued turns run now, find the connection lost and the alert there, and leave it.
  alerts[0]!();
  expect(await change()).toEqual([1, 0]);
  expect(await change(true)).toEqual([1, 1]);
  // A call stays in view.
  const end = TestBed.inject(NetworkService).spare();
  expect(await change(false)).toEqual([1, 1]);
  // The connection is still lost, so ending the call brings up the second alert.
  end();
  expect(await change()).toEqual([2, 1]);
  alerts[1]!();
  // It is back, and nobody has said so.
  modal.mock.lastCall![1].closeAlert();
  // `closeAlert` asks `online()`, which answers true here, so the alert closes without any event
  // from `changes`.
  expect(await change()).toEqual([2, 2]);
});
