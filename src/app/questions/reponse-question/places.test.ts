/*
 * Swipes through a list in one direction, asking `placesAround` anew at each place, and compares
 * the order of the visits with the expected one.
 */
import { placesAround } from './places';

it.each([
  [10, 9, 1, [9, 0, 1]],
  [10, 9, -1, [9, 8, 7, 6]],
  [10, 8, 1, [8, 9, 0]],
  [4, 0, 1, [0, 1, 2, 3, 0]],
  [3, 0, -1, [0, 2, 1, 0]],
  [2, 1, 1, [1]],
  [2, 1, -1, [1, 0]],
  [1, 0, 1, [0]],
])('of %i questions, swiping from number %i on by %i', (length, start, step, expected) => {
  // From three questions on the walk goes round without end, so five visits are the limit.
  const seen = [start];
  for (let index: number | undefined = start; seen.length < 5;) {
    const places = placesAround(index, length);
    index = places[places.indexOf(index) + step];
    if (index === undefined) break;
    seen.push(index);
  }
  expect(seen.slice(0, expected.length)).toEqual(expected);
  // The slice above would let a longer walk pass; a list of one or two must really stop at its
  // end.
  if (length < 3) expect(seen).toHaveLength(expected.length);
});
