/*
 * Checks the hours table in two steps: how a weekly schedule becomes rows, and how those rows are
 * drawn.
 */
import { show } from '../../../testing/screen';
import { OpeningHoursComponent } from './opening-hours.component';
import { parseToArray } from './opening-hours-row';

const morning = { start: '08:00', end: '12:00' };
const afternoon = { start: '14:00', end: '18:00' };
/**
 * An object without times still counts as a session in the row, but the table has to show it as
 * none.
 */
const unset = { start: '', end: '' };

it('counts the days from Monday, and their sessions', () => {
  const full = [morning, afternoon];
  const rows = (schedule: Parameters<typeof parseToArray>[0]) =>
    parseToArray(schedule, { Lundi: 'Lun' })
      .map(({ seance }) => seance)
      .join('');
  expect(rows({ 1: full, 2: full, 3: full, 4: full, 5: full, 6: [morning, null], 7: null })).toBe('2222210');
  // The number of keys sets the number of rows: six give Monday to Saturday, and the missing day 3
  // counts 0 sessions.
  expect(rows({ 1: full, 2: full, 4: full, 5: full, 6: full, 7: full })).toBe('220222');
  expect(rows(null)).toBe('');
});

it('shows each session in its column, and a closed day once', async () => {
  // The second day has only an afternoon, so its first cell stays blank; the "closed" label is for
  // days where neither session has a start.
  const screen = await show(OpeningHoursComponent, {
    hours: parseToArray({ 1: [morning, afternoon], 2: [null, afternoon], 3: [unset, null], 4: null, 5: [] }, {}),
  });
  const cells = screen.all('tbody tr').map((row) => [...row.querySelectorAll('td')].map((cell) => cell.textContent.trim()));
  expect(cells).toEqual([
    ['08:00 -> 12:00', '14:00 -> 18:00'],
    ['', '14:00 -> 18:00'],
    ['Cabinet fermé', ''],
    ['Cabinet fermé', ''],
    ['Cabinet fermé', ''],
  ]);
});
