import { alike, bothTexts, SharedForm } from './meanwhile';

it('texts are the same whatever their line ends and the blanks at the ends of lines', () => {
  expect(alike({ dose: 'Matin \r\n10 mg ' }, { dose: 'Matin\n10 mg' })).toBe(true);
  expect(alike('Matin\n\n10 mg', 'Matin\n10 mg')).toBe(false);
  expect(alike('10 mg', '1 mg')).toBe(false);
});

it('what a colleague has saved meanwhile stays, unless this person has changed the same field', () => {
  const before = { phone: '71000111', rib: 'old', days: ['1', '2'], fee: null as string | null };
  const form = new SharedForm(before);
  form.edit({ phone: '71000222', days: ['1', '2'], fee: '' });
  const sent = form.renew({ phone: '71000333', rib: 'new', days: ['1'], fee: '60' });
  expect(sent).toEqual({ phone: '71000222', rib: 'new', days: ['1'], fee: '' });
  form.edit({ days: [] });
  form.saved(sent);
  // What he has saved himself is no change of his any more; what he typed while it went out is.
  expect(form.renew({ ...sent, phone: '71000444', days: ['3'] })).toEqual({ ...sent, phone: '71000444', days: [] });
});

it.each([
  ['Diabète', 'Allergie', 'Diabète\nAllergie'],
  ['Diabète', 'Diabète, allergie', 'Diabète, allergie'],
  ['Diabète\nAllergie', 'Allergie', 'Diabète\nAllergie'],
  ['Diabète', '', 'Diabète'],
  [null, 'Allergie', 'Allergie'],
  [
    ['À jeun', 'IRM'],
    ['À jeun', 'Tôt'],
    ['À jeun', 'IRM', 'Tôt'],
  ],
])('of %j and %j both stay', (theirs, mine, both) => {
  expect(bothTexts(theirs, mine)).toEqual(both);
});
