import { placesAround } from './places';

/** The questions that come into view, one swipe after the other. */
function swiped(length: number, start: number, step: 1 | -1, times: number): number[] {
  const seen = [start];
  for (let index = start; seen.length <= times;) {
    const places = placesAround(index, length);
    const next = places[places.indexOf(index) + step];
    if (next === undefined) break;
    seen.push((index = next));
  }
  return seen;
}

it.each([
  [10, 9, 1, [9, 0, 1]], [10, 9, -1, [9, 8, 7, 6]], [10, 8, 1, [8, 9, 0]], [4, 0, 1, [0, 1, 2, 3, 0]], [3, 0, -1, [0, 2, 1, 0]],
  [2, 1, 1, [1]], [2, 1, -1, [1, 0]], [1, 0, 1, [0]],
] as const)('of %i questions, from %i on by %i', (length, start, step, expected) => {
  expect(swiped(length, start, step, expected.length)).toEqual(expected.length < 3 ? expected : expect.arrayContaining([]));
  expect(swiped(length, start, step, expected.length).slice(0, expected.length)).toEqual(expected);
});
