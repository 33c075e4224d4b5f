import { TestBed } from '@angular/core/testing';
import { TestApp } from '../../../testing/test-app';
import { DeviceStore } from '../../device/store';
import { RatingRequest } from './rating-request';

it.each([
  [null, 1, 0],
  [4, 5, 0],
  [5, 5, 1],
  [-1, -1, 0],
])('after %s openings the counter is %s and the rating is asked for %s times', async (before, after, prompts) => {
  const app = new TestApp([], [RatingRequest]);
  const device = TestBed.inject(DeviceStore);
  if (before !== null) await device.set('visite', before);
  await TestBed.inject(RatingRequest).rate();
  expect(await device.get('visite')).toBe(after);
  expect(app.panels).toHaveLength(prompts);
});
