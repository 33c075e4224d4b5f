import { nationalNumber, tunisia, typedNumber } from './phone-number';

const morocco = { ...tunisia, code: 'ma', dial_code: '+212', length: 10, exemple: '0650 123456' };
const algeria = { ...tunisia, code: 'dz', dial_code: '+213', length: 9, exemple: '' };

it.each([
  ['20 123 456', tunisia, '20123456'],
  ['+216 20-123-456', tunisia, '20123456'],
  ['0021620123456', tunisia, '20123456'],
  ['21620123456', tunisia, '20123456'],
  ['٠٠٢١٦٢٠١٢٣٤٥٦', tunisia, '20123456'],
  ['21612345', tunisia, '21612345'],
  ['+21', tunisia, '+21'],
  ['+212650123456', tunisia, '+212650123456'],
  ['+212 650 123456', morocco, '0650123456'],
  ['+212 0650 123456', morocco, '0650123456'],
  ['212 650 123456', morocco, '0650123456'],
  ['0650123456', morocco, '0650123456'],
  ['650123456', morocco, '0650123456'],
  ['65012345', morocco, '65012345'],
  ['0550 12 34 56', algeria, '550123456'],
  ['+213 0550 12 34 56', algeria, '550123456'],
  ['055012345', algeria, '055012345'],
  ['0650123456', tunisia, '0650123456'],
])('reads the phone number %s', (text, country, number) => {
  expect(nationalNumber(text, country)).toBe(number);
});

it.each([
  ['20 123 4567', tunisia, '20123456'],
  ['216 20 123 456', tunisia, '20123456'],
  ['+216 20 123 456', tunisia, '20123456'],
  ['00216 20 123 456', tunisia, '20123456'],
  ['٢١٦ ٢٠ ١٢٣ ٤٥٦', tunisia, '20123456'],
  ['21 620 123', tunisia, '21620123'],
  ['216 20 123 45', tunisia, '2162012345'],
  ['212 650 123456', morocco, '0650123456'],
  ['212 0650 123456', morocco, '0650123456'],
  ['+33 6 12 34 56 78', tunisia, '+33612345678'],
])('keeps of %s, typed sign by sign, no other number', (text, country, number) => {
  expect([...text].reduce((typed, sign) => typedNumber(typed + sign, country, typed), '')).toBe(number);
});

it.each([
  ['a digit too many in the middle', '20123456', '201293456', '20123456'],
  ['a digit less', '20123456', '2013456', '2013456'],
  ['a digit less of a number from a longer country', '6501234567', '650123456', '650123456'],
  ['a whole number in place of a begun one', '201', '98 765 432 1', '98765432'],
])('makes no other number of %s', (_, before, text, number) => {
  expect(typedNumber(text, tunisia, before)).toBe(number);
});
