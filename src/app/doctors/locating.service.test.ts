/*
 * Runs the search for the phone's position through its outcomes, with the device and the pop-ups
 * replaced by stubs. Each row is located twice: quietly, which may say nothing, and then aloud,
 * which has to use the one pop-up that fits the reason.
 */
import { TestBed } from '@angular/core/testing';
import { TestApp } from '../../testing/test-app';
import { PopUps } from '../core/pop-ups.service';
import { Position } from '../device/position';
import { Locating } from './locating.service';

it.each([
  ['granted', { latitude: 36.8, longitude: 10.2 }, undefined],
  ['denied', 'refused', 'ask'],
  ['granted', 'refused', 'ask'],
  ['granted', 'off', 'modal'],
  ['granted', 'unknown', 'toast'],
] as const)('the right is %s, the answer %j: it is asked for once, and explained by %s', async (right, answer, explained) => {
  const said: string[] = [];
  // Notes which kind of pop-up was opened, in order.
  const say = (way: string) => () => Promise.resolve(said.push(way));
  const current = vi.fn(() => Promise.resolve(answer));
  new TestApp(
    [],
    [
      {
        provide: Position,
        useValue: { permission: () => Promise.resolve('prompt'), requestPermission: () => Promise.resolve(right), current },
      },
      { provide: PopUps, useValue: { ask: say('ask'), toast: say('toast'), modal: say('modal') } },
    ],
  );
  const locating = TestBed.inject(Locating);
  const place = typeof answer === 'string' ? null : answer;
  expect([await locating.locate({ quiet: true }), said]).toEqual([place, []]);
  // Forgets the quiet call, so that the count below is of the second one alone. A denied right
  // must keep the position from being read at all.
  current.mockClear();
  expect([await locating.locate(), said]).toEqual([place, explained ? [explained] : []]);
  expect(current).toHaveBeenCalledTimes(right === 'granted' ? 1 : 0);
});
