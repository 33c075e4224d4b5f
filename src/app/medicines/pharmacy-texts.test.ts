/*
 * Pins down how a record's raw fields become the texts of a card: the opening state with its tone,
 * the type and the address in both languages.
 */
import { pharmacyAddress, pharmacyStatus, typeOf } from './pharmacy-texts';

const texts = { fermee: 'مغلقة', ouvert: 'مفتوحة' };

// The two fixed words are translated, while texts that carry a time pass through as they came and
// differ just in tone.
it.each([
  ['Fermée', 'مغلقة', 'closed'],
  ['Ouverte', 'مفتوحة', 'open'],
  ['Ferme dans 1 heure', 'Ferme dans 1 heure', 'expire'],
  ['Ouvre à 14:00', 'Ouvre à 14:00', 'open'],
])('%s shows as %s', (openclose, text, tone) => {
  expect(pharmacyStatus(openclose, texts)).toEqual({ text, tone });
});

it('says nothing of an unknown state', () => {
  expect(pharmacyStatus('?', texts)).toBeNull();
  expect(pharmacyStatus(null, texts)).toBeNull();
});

it('knows a pharmacy on duty before its hours', () => {
  expect(typeOf({ is_garde: '1', type: 'N' })?.text).toBe('type_garde');
  expect(typeOf({ is_garde: '0', type: 'N' })?.text).toBe('type_nuit');
  expect(typeOf({ is_garde: '0', type: 'J' })?.text).toBe('type_jour');
  // Only the duty flag makes a pharmacy one on duty; the letter alone gives no type.
  expect(typeOf({ is_garde: '0', type: 'G' })).toBeFalsy();
});

it('writes the address in the order of each language, without what is missing', () => {
  const place = {
    address: '7 rue Ali',
    address_ar: 'نهج علي',
    delegation: 'Bab Bhar',
    delegation_ar: 'باب بحر',
    gouvernorat: 'Tunis',
    gouvernorat_ar: 'تونس',
    lat: 0,
    lng: 0,
  };
  expect(pharmacyAddress(place, false)).toBe('7 rue Ali, Bab Bhar, Tunis');
  expect(pharmacyAddress(place, true)).toBe('تونس، باب بحر، نهج علي');
  expect(pharmacyAddress({ ...place, delegation_ar: null, address_ar: '' }, true)).toBe('تونس');
  // The Arabic governorate decides for the whole address: without it the other Arabic parts are
  // not used either.
  expect(pharmacyAddress({ ...place, gouvernorat_ar: null }, true)).toBe('7 rue Ali, Bab Bhar, Tunis');
});
