import { titleCase } from './title-case';

it.each([
  ['BÉJA', 'Béja'],
  ["L'ARIANA", "L'Ariana"],
  ['ben arous', 'Ben Arous'],
  ['تونس', 'تونس'],
  [null, ''],
])('writes %j as %j', (text, title) => {
  expect(titleCase(text)).toBe(title);
});
