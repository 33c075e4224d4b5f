/*
 * Checks how an account is opened from storage, typed in either of two fields, judged and emptied.
 * The helpers return a new account for each change, so the tests chain them as typing would.
 */
import { mistyped, openAccount, typeIban, typeRib } from './bank-account';

const rib = '10006035183598478831';
const french = 'FR7630006000011234567890189';

// Twenty bare digits gain the prefix TN59, while a foreign number stays whole. An empty string
// leaves the IBAN field blank, but null fills in the prefix.
it.each([
  [null, '', 'TN59', ''],
  ['null', '', 'TN59', ''],
  ['', '', '', ''],
  [rib, `TN59${rib}`, `TN59${rib}`, rib],
  [french, french, french, french.slice(4)],
])('an account kept as %j', (stored, iban, typedIban, digits) => {
  expect(openAccount(stored)).toEqual({ iban, typedIban, rib: digits });
});

it('fills one field from the other, and keeps the last good account', () => {
  const fromRib = typeRib(openAccount(null), rib);
  expect(fromRib).toEqual({ iban: `TN59${rib}`, typedIban: `TN59${rib}`, rib });
  // '12' makes TN5912, which is no valid IBAN, so the account before it stays.
  expect(typeRib(fromRib, '12').iban).toBe(`TN59${rib}`);
  const typedIban = 'fr76 3000 6000 0112 3456 7890 189';
  expect(typeIban(fromRib, typedIban)).toEqual({ iban: french, typedIban, rib: french.slice(4) });
  expect(typeIban(fromRib, 'FR00')).toEqual({ iban: `TN59${rib}`, typedIban: 'FR00', rib });
});

it('is not saved as long as another one stands half typed beside it', () => {
  const good = typeRib(openAccount(null), rib);
  for (const account of [openAccount(null), good]) expect(mistyped(account)).toBeNull();
  expect([typeIban(good, 'FR00'), typeRib(good, '12')].map(mistyped)).toEqual(['IBAN', 'RIB']);
});

// With only the IBAN field empty, the other one still holds its 20 digits, and the account is
// kept.
it('is taken away by emptying both fields, not by one', () => {
  const one = typeIban(typeRib(openAccount(null), rib), '');
  expect({ oneEmpty: one.iban, bothEmpty: typeRib(one, '').iban }).toEqual({ oneEmpty: `TN59${rib}`, bothEmpty: '' });
});
