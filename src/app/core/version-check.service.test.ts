import { TestBed } from '@angular/core/testing';
import { settled, TestApp } from '../../testing/test-app';
import { AppStore } from '../device/app-store';
import { PhonePlatform } from '../device/platform';
import { VersionCheck } from './version-check.service';

it.each([
  [{ version: 0 }, true],
  [{ version: 1 }, false],
  [{ version: '0' }, false],
  [{}, false],
])('the answer %j offers an update: %s', async (reply, offered) => {
  const install = vi.fn(() => Promise.resolve(false));
  const app = new TestApp(
    [],
    [
      { provide: AppStore, useValue: { install } },
      { provide: PhonePlatform, useValue: { native: true } },
    ],
  );
  const check = TestBed.inject(VersionCheck);
  void check.getVersion();
  await settled();
  app.requests('isversion/')[0]!.flush(reply);
  await settled();
  expect(check.update()).toBe(offered);
  expect(install).toHaveBeenCalledTimes(offered ? 1 : 0);
});
