import { pharmacyAddress, pharmacyStatus, typeOf } from './pharmacy-texts';

const texts = { fermee: 'مغلقة', ouvert: 'مفتوحة' };

it.each([
  ['Fermée', 'مغلقة', 'closed'], ['Ouverte', 'مفتوحة', 'open'], ['Ferme dans 1 heure', 'Ferme dans 1 heure', 'expire'], ['Ouvre à 14:00', 'Ouvre à 14:00', 'open'],
])('%s shows as %s', (openclose, text, tone) => {
  expect(pharmacyStatus(openclose, texts)).toEqual({ text, tone });
});

it('says nothing of an unknown state', () => {
  expect([pharmacyStatus('?', texts), pharmacyStatus(null, texts)]).toEqual([null, null]);
});

it('knows a pharmacy on duty before its hours', () => {
  expect([['1', 'N'], ['0', 'N'], ['0', 'J'], ['0', 'G']].map(([is_garde = '', type = '']) => typeOf({ is_garde, type })?.text))
    .toEqual(['type_garde', 'type_nuit', 'type_jour', undefined]);
});

it('writes the address in the order of each language, without what is missing', () => {
  const place = { address: '7 rue Ali', address_ar: 'نهج علي', delegation: 'Bab Bhar', delegation_ar: 'باب بحر', gouvernorat: 'Tunis', gouvernorat_ar: 'تونس', lat: 0, lng: 0 };
  expect(pharmacyAddress(place, false)).toBe('7 rue Ali, Bab Bhar, Tunis');
  expect(pharmacyAddress(place, true)).toBe('تونس، باب بحر، نهج علي');
  expect(pharmacyAddress({ ...place, delegation_ar: null, address_ar: '' }, true)).toBe('تونس');
  expect(pharmacyAddress({ ...place, gouvernorat_ar: null }, true)).toBe('7 rue Ali, Bab Bhar, Tunis');
});
