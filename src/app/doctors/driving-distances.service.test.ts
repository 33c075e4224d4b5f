/*
 * Checks that the time limit on driving distances wins over a request that never settles, so a
 * list gets null instead of waiting on.
 */
import { TestBed } from '@angular/core/testing';
import { OutsideRequests } from '../device/outside-requests';
import { DrivingDistances } from './driving-distances.service';

it('does not keep a list waiting for a provider that is silent', async () => {
  vi.useFakeTimers();
  onTestFinished(() => void vi.useRealTimers());
  TestBed.configureTestingModule({ providers: [{ provide: OutsideRequests, useValue: { json: () => new Promise(() => undefined) } }] });
  const answer = TestBed.inject(DrivingDistances).from({ latitude: 36.8, longitude: 10 }, [{ lat: 36.9, lng: 10 }]);
  // 5000 ms is past the limit of 4000; awaiting the answer before moving the clock would hang.
  await vi.advanceTimersByTimeAsync(5000);
  expect(await answer).toBeNull();
});
