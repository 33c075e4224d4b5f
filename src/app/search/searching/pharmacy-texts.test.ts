/*
 * Pins down how the opening text of the server becomes a label with a tone, and how an address is
 * joined for each language.
 */
import { pharmacyAddress, pharmacyStatus } from './pharmacy-texts';

const texts = { fermee: 'مغلقة', ouvert: 'مفتوحة' };

// The two fixed states are translated; a text with a time in it comes through unchanged, with only
// the tone worked out.
it.each([
  ['Fermée', 'مغلقة', 'closed'], ['Ouverte', 'مفتوحة', 'open'], ['Ferme dans 1 heure', 'Ferme dans 1 heure', 'expire'], ['Ouvre à 14:00', 'Ouvre à 14:00', 'open'],
])('%s shows as %s', (openclose, text, tone) => {
  expect(pharmacyStatus(openclose, texts)).toEqual({ text, tone });
});

it('says nothing of an unknown state', () => {
  expect([pharmacyStatus('?', texts), pharmacyStatus(null, texts)]).toEqual([null, null]);
});

it('writes the address in the order of each language', () => {
  const place = { address: '7 rue Ali', address_ar: 'نهج علي', delegation: 'Bab Bhar', delegation_ar: 'باب بحر', gouvernorat: 'Tunis', gouvernorat_ar: 'تونس', lat: 0, lng: 0 };
  expect(pharmacyAddress(place, false)).toBe('7 rue Ali, Bab Bhar, Tunis');
  expect(pharmacyAddress(place, true)).toBe('تونس، باب بحر، نهج علي');
});
