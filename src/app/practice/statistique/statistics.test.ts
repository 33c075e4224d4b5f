/*
 * Runs raw replies through the readers of the statistics and checks the labels, the counts and the
 * spoken form of the charts. Month names depend on the language set by `speakDates`, which
 * outlasts a single test, so a test that changes it must set French again for those that follow.
 */
import { speakDates } from '../../core/dates';
import { activity, appointments, inWords, monthly, nothing } from './statistics';

/** As many months as asked for, from January 2025 on, each with its number as its count. */
const months = (count: number) =>
  Object.fromEntries(
    Array.from({ length: count }, (_, index) => [
      `${2025 + Math.trunc(index / 12)}-${String((index % 12) + 1).padStart(2, '0')}`,
      index + 1,
    ]),
  );

describe("the doctor's statistics", () => {
  // Twelve months count from 1 to 12, and the last ten begin with 3. A month may carry a day, and
  // a count of 0 is kept.
  it('keep the last ten months of a series, in the order of the reply', () => {
    expect(monthly([months(12)]).series[0]?.values).toEqual([3, 4, 5, 6, 7, 8, 9, 10, 11, 12]);
    expect(monthly([{ '2026-03': 7, '2026-04-01': 0 }])).toEqual({ labels: ['mars', 'avr.'], series: [{ name: '', values: [7, 0] }] });
  });

  it("name the months in the app's language", () => {
    speakDates('ar-tn');
    expect(monthly([{ '2026-03': 7 }]).labels).toEqual(['مارس']);
    speakDates('fr');
  });

  // "total" is no month and 13 isn't one either; null and the empty text are no numbers. The text
  // '7' does count and comes out as a number.
  it('leave out what is no month or no number', () => {
    expect(monthly([{ total: 9, '2026-13': 4, '2026-01': null, '2026-02': 6, '2026-03': '', '2026-04': '7' }]).series[0]?.values).toEqual([
      6, 7,
    ]);
  });

  // Each row is a list of arguments: `[[]]` passes an empty list, `[null]` passes null.
  it.each([[[]], [[{}]], [[{ response: 'No data' }]], [{ response: 'No data' }], [null], ['<html>']])('show nothing for %j', (reply) => {
    expect(monthly(reply)).toEqual(nothing);
    expect(appointments(reply)).toEqual(nothing);
    expect(activity(reply)).toEqual(nothing);
  });

  // The names a to e mean nothing, which shows that the place alone decides. The null in fourth
  // place becomes 0.
  it('read the states of appointments by their place', () => {
    const chart = appointments([{ a: 3, b: '5', c: 1, d: null, e: 2 }]);
    expect(inWords(chart)).toBe('En attente 3, Confirmé 5, Effectué 1, Annulé 0, Expiré 2');
  });

  // A has no count for February: the chart gets null there, and the words leave the month out.
  it('put each count of the activity under its own month, the oldest first', () => {
    const chart = activity([{ A: { '2026-03': 1, '2026-01': 3 }, B: { '2026-03': 4, '2026-02': 5, '2026-01': 6 } }]);
    expect(chart.labels).toEqual(['janv.', 'févr.', 'mars']);
    expect(chart.series).toEqual([
      { name: 'A', values: [3, null, 1] },
      { name: 'B', values: [6, 5, 4] },
    ]);
    expect(inWords(chart)).toBe('A : janv. 3, mars 1 ; B : janv. 6, févr. 5, mars 4');
    // Fourteen months, handed over newest first, all remain: the limit of ten belongs to `monthly`
    // alone.
    expect(activity([{ A: Object.fromEntries(Object.entries(months(14)).reverse()) }]).series[0]?.values).toHaveLength(14);
  });
});
