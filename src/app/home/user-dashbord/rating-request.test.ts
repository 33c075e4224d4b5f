/*
 * Checks when RatingRequest opens its panel and what it leaves in 'visite', including the case
 * where the person moves on while it is still waiting.
 */
import { TestBed } from '@angular/core/testing';
import { TestApp } from '../../../testing/test-app';
import { DeviceStore } from '../../device/store';
import { RatingRequest } from './rating-request';

it.each([
  [null, 1, 0, ''],
  [4, 5, 0, ''],
  [5, 5, 1, ''],
  [5, 5, 0, ' of somebody who has gone on meanwhile'],
  [-1, -1, 0, ''],
])('after %s openings the counter is %s and the rating is asked for %s times%s', async (before, after, prompts, goesOn) => {
  const app = new TestApp([], [RatingRequest]);
  const device = TestBed.inject(DeviceStore);
  if (before !== null) await device.set('visite', before);
  const asked = TestBed.inject(RatingRequest).rate();
  // rate() has noted the place before its first await, so this event arrives after that and must
  // keep the panel away.
  if (goesOn) dispatchEvent(new Event('popstate'));
  await asked;
  expect(await device.get('visite')).toBe(after);
  expect(app.panels).toHaveLength(prompts);
});
