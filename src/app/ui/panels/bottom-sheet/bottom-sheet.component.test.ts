/*
 * Checks where a released sheet settles: docked at 230 of 844, the borders lie at 115 and 537.
 */
import { DrawerState, nearestPosition } from './bottom-sheet.component';

it.each([
  [0, DrawerState.Bottom],
  [110, DrawerState.Bottom],
  [120, DrawerState.Docked],
  [500, DrawerState.Docked],
  [560, DrawerState.Top],
])('a sheet let go at a height of %i px of 844 goes on to %i', (height, position) =>
  expect(nearestPosition(height, 230, 844)).toBe(position),
);
