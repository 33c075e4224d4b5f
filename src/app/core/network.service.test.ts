import { TestBed } from '@angular/core/testing';
import { Subject } from 'rxjs';
import { settled, TestApp } from '../../testing/test-app';
import { Connectivity } from '../device/network';
import { NetworkService } from './network.service';
import { PopUps } from './pop-ups.service';

it('covers the screen once while the connection is lost, and not at all when it is back before the alert is there', async () => {
  const changes = new Subject<boolean>();
  const close = vi.fn();
  const alerts: (() => void)[] = [];
  const modal = vi.fn(() => new Promise((open) => alerts.push(() => open({ close }))));
  new TestApp([], [
    { provide: Connectivity, useValue: { changes, online: () => Promise.resolve(true) } },
    { provide: PopUps, useValue: { modal, clearToast: () => Promise.resolve() } },
  ]);
  void TestBed.inject(NetworkService).start();
  await settled();
  for (const online of [false, false, true]) changes.next(online);
  expect(modal).toHaveBeenCalledOnce();
  expect(close).not.toHaveBeenCalled();
  alerts[0]!();
  await settled();
  expect(close).toHaveBeenCalledOnce();
});
