/*
 * Pins down how a form and a record that others save meanwhile are joined. `alike` decides what
 * counts as a change, `merge` joins a single value by comparing three states of it, and
 * `SharedForm` applies this field by field while it remembers what was read and what went out
 * last. The later tests call its methods in sequence, since each `toSend`, `renew` and `saved`
 * moves the state that the next one compares with.
 */
import { alike, merge, SharedForm } from './meanwhile';
import { Undecided } from './request-failed';

it('texts are the same whatever their line ends and the blanks at the ends of lines', () => {
  expect(alike({ dose: 'Matin \r\n10 mg ' }, { dose: 'Matin\n10 mg' })).toBe(true);
  // Blanks and the kind of line end don't count, but an empty line does.
  expect(alike('Matin\n\n10 mg', 'Matin\n10 mg')).toBe(false);
  expect(alike('10 mg', '1 mg')).toBe(false);
});

/**
 * A day is a pair of sessions, null where there is none. Being arrays, the days make `merge` take
 * their record for a week and join it day by day; the place, which holds plain numbers, is decided
 * as a whole.
 */
const [morning, evening, shut] = [
  [{ start: '08:00', end: '12:00' }, null],
  [{ start: '18:00', end: '20:00' }, null],
  [null, null],
];

// The columns are the title, then before, mine, theirs, the joined value and whether a person has
// to decide. For the entry that both have corrected, '10 mg' is gone from both lists and '5 mg'
// and '1 mg' are new, so both stay and the flag is set. With the ways of payment nothing was
// removed here, so 'CB' simply joins what the colleague has left.
it.each<[string, unknown, unknown, unknown, unknown, boolean?]>([
  ['who has changed it alone is right', '10 mg', '1 mg', '10 mg\r\n', '1 mg'],
  ['whoever it is', '10 mg', '10 mg ', '1 mg', '1 mg'],
  ['both have changed it', '10 mg', '1 mg', '5 mg', '1 mg', true],
  ['a number too', 1, 2, 3, 2, true],
  ['both have corrected it in the same way', '10 mg', '1 mg ', '1 mg', '1 mg '],
  [
    'an added entry comes to a corrected one',
    ['Venir à jeun'],
    ['Venir à jeun', 'IRM'],
    ['Ne pas venir à jeun'],
    ['Ne pas venir à jeun', 'IRM'],
  ],
  ['a withdrawn entry stays away', ['À jeun', 'IRM'], ['À jeun', 'IRM', 'Tôt'], ['IRM'], ['IRM', 'Tôt']],
  ['what both have added is there once', [''], ['À jeun '], ['À jeun', 'IRM'], ['IRM', 'À jeun ']],
  ['both have corrected the same entry', ['10 mg'], ['1 mg'], ['5 mg'], ['5 mg', '1 mg'], true],
  ['two ways of payment', ['ES', 'CQ'], ['ES', 'CQ', 'CB'], ['ES'], ['ES', 'CB']],
  ['each closes a day', { 3: morning, 6: morning }, { 3: shut, 6: morning }, { 3: morning, 6: shut }, { 3: shut, 6: shut }],
  ['both change a day', { 3: morning, 6: morning }, { 3: evening, 6: morning }, { 3: shut, 6: shut }, { 3: evening, 6: shut }],
  ['a place is one thing', { state: 1, city: 11 }, { state: 1, city: 12 }, { state: 2, city: 21 }, { state: 1, city: 12 }, true],
])('%s', (_, before, mine, theirs, value, both = false) => {
  const merged = merge(before, mine, theirs);
  // `merge` leaves `both` out where one side clearly counts, hence the conversion to a boolean.
  expect({ ...merged, both: !!merged.both }).toEqual({ value, both });
});

it('what a colleague has saved meanwhile stays, unless this person has changed the same field', () => {
  const before = { phone: '71000111', rib: 'old', days: ['1', '2'], fee: null as string | null };
  const form = new SharedForm(before);
  form.edit({ phone: '71000222', days: ['1', '2'], fee: '' });
  // Phone and fee have changed on both sides. No field was named as a text to be decided, so the
  // form's values win and nothing is thrown.
  const sent = form.toSend({ phone: '71000333', rib: 'new', days: ['1'], fee: '60' });
  expect(sent).toEqual({ phone: '71000222', rib: 'new', days: ['1'], fee: '' });
  form.edit({ days: [] });
  form.saved(sent);
  // What he has saved himself is no change of his any more; what he typed while it went out is.
  expect(form.toSend({ ...sent, phone: '71000444', days: ['1', '3'] })).toEqual({ ...sent, phone: '71000444', days: ['3'] });
});

describe('a text that both have changed', () => {
  const open = () => {
    const form = new SharedForm({ dose: '10 mg' }, ['dose']);
    form.edit({ dose: '1 mg' });
    return form;
  };

  it('is shown in both versions, and goes out as the person then wants it', () => {
    const form = open();
    const now = { dose: '5 mg' };
    expect(() => form.toSend(now)).toThrow(Undecided);
    expect(form.fields().dose).toBe('5 mg\n\n1 mg');
    form.edit({ dose: '1 mg' });
    // The refused attempt has already made '5 mg' the known state, so now only this person's
    // change is left and it goes out.
    expect(form.toSend(now)).toEqual({ dose: '1 mg' });
  });

  it('isn’t touched while he is typing', () => {
    const form = open();
    // `renew` keeps '10 mg' as the state before for a field in conflict. If it took over '5 mg',
    // the next `toSend` would overwrite the colleague's text without asking.
    form.renew({ dose: '5 mg' });
    expect(form.fields().dose).toBe('1 mg');
    expect(() => form.toSend({ dose: '5 mg' })).toThrow(Undecided);
  });

  it.each(['10 mg', '0,5 mg'])('is no colleague’s when this phone has sent it, and its answer got lost: now %s', (dose) => {
    const form = open();
    const { dose: arrived } = form.toSend({ dose: '10 mg' });
    form.edit({ dose });
    // The server holds the '1 mg' that went out, though `saved` was never called. Compared with
    // the old '10 mg', going back to '10 mg' would look like no change and be lost, and '0,5 mg'
    // would look like a conflict.
    expect(form.toSend({ dose: `${arrived}\r\n` })).toEqual({ dose });
  });
});
