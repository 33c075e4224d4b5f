/*
 * Checks who may ask for a failed list again when the network changes.
 */
import { Subject } from 'rxjs';
import { show } from '../../../../testing/screen';
import { TestApp } from '../../../../testing/test-app';
import { Connectivity } from '../../../device/network';
import { LoadFailedComponent } from './load-failed.component';

it.each([
  [false, 1],
  [true, 0],
])('asks again when the network is back, unless only a tap may: %s', async (byHand, times) => {
  const changes = new Subject<boolean>();
  new TestApp([], [{ provide: Connectivity, useValue: { changes } }]);
  const { fixture } = await show(LoadFailedComponent, { byHand });
  const again = vi.fn();
  fixture.componentInstance.again.subscribe(again);
  // Going offline must ask for nothing; coming back asks once, or not at all when `byHand` is set.
  for (const online of [false, true]) changes.next(online);
  expect(again).toHaveBeenCalledTimes(times);
});
