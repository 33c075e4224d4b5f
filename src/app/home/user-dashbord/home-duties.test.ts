import { TestBed } from '@angular/core/testing';
import { settled, TestApp } from '../../../testing/test-app';
import { AppStore } from '../../device/app-store';
import { PhonePlatform } from '../../device/platform';
import { DeviceStore } from '../../device/store';
import { HomeDuties } from './home-duties';

describe('HomeDuties', () => {
  const update = vi.fn(() => Promise.resolve());
  let app: TestApp;

  beforeEach(() => {
    // The mock is shared by all the tests, so calls left over from one would be counted in the
    // next.
    update.mockClear();
    app = new TestApp([], [
      HomeDuties, { provide: AppStore, useValue: { update } }, { provide: PhonePlatform, useValue: { native: true, version: () => Promise.resolve('2.9.0') } },
    ]);
  });

  // At 4 the counter just moves to 5; at 5 the panel opens and the counter stays; -1 ends it
  // before either.
  it.each([
    [null, 1, 0],
    [4, 5, 0],
    [5, 5, 1],
    [-1, -1, 0],
  ])('after %s openings the counter is %s and the rating is asked for %s times', async (before, after, prompts) => {
    const device = TestBed.inject(DeviceStore);
    if (before !== null) await device.set('visite', before);
    await TestBed.inject(HomeDuties).rate();
    expect(await device.get('visite')).toBe(after);
    expect(app.panels).toHaveLength(prompts);
  });

  // Only the number 0 offers the update; the text '0' and a missing version do not.
  it.each([[{ version: 0 }, true], [{ version: 1 }, false], [{ version: '0' }, false], [{}, false]])('the answer %j offers an update: %s', async (reply, offered) => {
    const duties = TestBed.inject(HomeDuties);
    void duties.getVersion();
    await settled();
    app.requests('isversion/')[0]!.flush(reply);
    await settled();
    expect(duties.update()).toBe(offered);
    expect(update).toHaveBeenCalledTimes(offered ? 1 : 0);
  });
});
