/*
 * Pins down the rules of a payout: where the wizard opens, how its points look, which payout
 * blocks a new one, and how amounts are read, checked and split. The cases sit on the limits of 50
 * and 500 and on the balance itself, so a change from "less than" to "at most" shows up here.
 */
import type { TransferRecord } from '../records/wallet';
import { check, dinars, firstStep, inCourse, marks, netOf, preview, readAmount } from './payout-steps';

/**
 * An open payout of 250 with no document by default; the last argument overrides whichever field a
 * case is about.
 */
const payout = (status: string, upload = '', rest: Partial<TransferRecord> = {}): TransferRecord => ({
  id_virement: '1',
  amount: 250,
  status,
  date_time: '2026-12-01 09:00:00',
  upload,
  pdf: '',
  rs: '',
  transfer_fees: '7',
  amount_rs: 25,
  ...rest,
});

it('opens a payout where it stands', () => {
  // The upload matters only while the payout is open. The lower-case "done" shows that the status
  // is compared exactly and that an unknown one counts as ended.
  const opened = [
    null,
    payout('PENDING'),
    payout('PROGRESS'),
    payout('PENDING', 'a.pdf'),
    payout('DONE', 'a.pdf'),
    payout('FAIL'),
    payout('done'),
  ];
  expect(opened.map(firstStep)).toEqual([0, 2, 2, 3, 4, 4, 4]);
});

// There are four points but five steps: at step 4 all points are passed, and the last one tells
// the outcome. An unknown status leaves it passed without a tick.
it.each([
  [1, 'PENDING', 'passed✓ current coming coming'],
  [3, 'PENDING', 'passed✓ passed✓ passed✓ current'],
  [4, 'DONE', 'passed✓ passed✓ passed✓ passed✓'],
  [4, 'FAIL', 'passed✓ passed✓ passed✓ refused'],
  [4, 'other', 'passed✓ passed✓ passed✓ passed'],
] as const)('marks the steps at %i of a payout that is %s', (at, status, told) => {
  expect(
    marks(at, status)
      .map(({ look, checked }) => look + (checked ? '✓' : ''))
      .join(' '),
  ).toBe(told);
});

it('knows the oldest payout that is not paid, a refused one too, in whatever order they come', () => {
  // The refused payout keeps the default date, a day before the other, and so is the older one.
  const [newer, older] = [payout('PENDING', '', { date_time: '2026-12-02 09:00:00' }), payout('FAIL')];
  expect(inCourse([newer, older, payout('DONE')])).toBe(older);
  expect(inCourse([older, newer])).toBe(older);
  expect(inCourse([payout('DONE'), payout('other')])).toBeNull();
});

// The fee of 7 falls away at 500. For 499.999 at 10 percent, 49.9999 is withheld and written as
// 50.000, and 442.9991 remains, written as 442.999.
it.each([
  // amount, balance, what is wrong, what goes off and what remains
  ['', 300, 'missing tooLittle', ''],
  ['49,999', 300, 'tooLittle', ''],
  ['50', 300, '', '5.000 7.000 38.000'],
  ['200', 300, '', '20.000 7.000 173.000'],
  ['300.5', 300, 'tooMuch', ''],
  ['499.999', 600, '', '50.000 7.000 442.999'],
  ['500', 500, '', '50.000 0.000 450.000'],
  ['50', 40, 'tooMuch', ''],
  ['٦٠٫٥', 300, '', '6.050 7.000 47.450'],
])('checks %j of a balance of %i', (typed, sold, wrong, sums) => {
  const amount = readAmount(typed);
  // Without valid, only the faults are left, and their names are joined in the order in which
  // check lists them.
  const { valid, ...faults } = check(amount, { sold });
  expect(
    Object.entries(faults)
      .filter(([, is]) => is)
      .map(([name]) => name)
      .join(' '),
  ).toBe(wrong);
  // The sums come in the order of preview's fields: withheld, bank fee, remainder. For 200 that is
  // 20, 7 and 173.
  expect(valid ? Object.values(preview(amount, '10')).map(dinars).join(' ') : '').toBe(sums);
});

// Known units at the end are dropped before reading; "heure" isn't one of them, so that text is no
// number and gives 0.
it.each([
  ['45 minutes', 45],
  ['50 TND', 50],
  ['50 €', 50],
  ['1 250 TND', 1250],
  ['1 heure', 0],
])('reads %j as %i', (typed, amount) => {
  expect(readAmount(typed)).toBe(amount);
});

it('tells what was paid, from numbers and from texts', () => {
  // Amounts may arrive as texts: 250 less 0 less the default 25 withheld makes 225.
  expect(netOf(payout('DONE', '', { amount: '250', transfer_fees: '0.000' }))).toBe('225.000');
});
