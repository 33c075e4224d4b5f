/*
 * Runs `DirectionsService` with the real `Locating` and `Loading` over a phone that refuses its
 * position, and looks at what is left on the screen afterwards.
 */
import { TestBed } from '@angular/core/testing';
import { Loading } from '../core/loading.service';
import { PopUps } from '../core/pop-ups.service';
import { Navigation } from '../device/navigation';
import { Position } from '../device/position';
import { DirectionsService } from './directions.service';

it('the message after a refused position can be read and closed: nothing covers the app any longer', async () => {
  const directions = vi.fn();
  // The answer never comes, as if the message stayed open. Were it awaited, the call below would
  // not end and the test would time out.
  const ask = vi.fn(() => new Promise<boolean>(() => undefined));
  const denied = () => Promise.resolve('denied');
  TestBed.configureTestingModule({
    providers: [
      { provide: PopUps, useValue: { ask } },
      { provide: Navigation, useValue: { directions } },
      { provide: Position, useValue: { permission: denied, requestPermission: denied, canRequestAccuracy: () => Promise.resolve(false) } },
    ],
  });
  await TestBed.inject(DirectionsService).checkGPSPermission({ lat: 36.8, lng: 10.2 });
  expect(ask).toHaveBeenCalledOnce();
  expect(TestBed.inject(Loading).shown()).toBe(false);
  // Without a start, and without `anyway`, the map app is not opened.
  expect(directions).not.toHaveBeenCalled();
});
