/*
 * Checks, without a server, how a record becomes form fields and goes back out, and which message
 * a substitute's entries get.
 */
import dayjs from 'dayjs';
import { readProfile, writeProfile, writeSwitches } from './profile-form';
import { errorOf, missing, past, turned } from './substitute';

it('sends a profile that nobody has touched back as it came', () => {
  // Untidy on purpose: spaces and the word "null" in a phone number, a method given twice, ids as
  // text and as number.
  const form = readProfile({
    phone: ' 71 234 567 / null',
    mobile: null,
    method: 'ES, CQ,ES',
    cnam: 1,
    duration: 30,
    homevisit: '1',
    no_app_time: null,
    location: { address: 'Rue 1', state: { id_location: '12' }, city: { id_location: 340 } },
  });
  // Same in meaning, not letter by letter: 'ES, CQ,ES' comes back as 'ES,CQ', and an empty second
  // number leaves ' / '. The ids keep their types.
  expect(JSON.parse(writeProfile('Dr', form))).toEqual({
    type: 'Dr',
    firstName: '',
    lastName: '',
    firstName_ar: '',
    lastName_ar: '',
    address: 'Rue 1',
    address_ar: '',
    i_delegation: 340,
    i_gouvernorat: '12',
    phone: '71234567 / ',
    mobile: ' / ',
    diploma: '',
    diploma_ar: '',
    cnam: 1,
    method: 'ES,CQ',
    duration: 30,
  });
  // A record may hold a single phone number as a number, not as a text.
  expect(readProfile({ mobile: 22123456 as unknown as string })).toMatchObject({ mobile: '22123456', mobile1: '' });
  expect(writeSwitches(form)).toEqual({ homevisit: '1', share_availability: 'null', auto_confirm_app: 'null', no_app_time: 'null' });
});

it.each([
  ['', '2026-12-23', '2026-12-24', missing],
  ['Ali', '', '2026-12-24', missing],
  ['Ali', '2026-12-22', '2026-12-24', past],
  ['Ali', '2026-12-25', '2026-12-24', turned],
  ['Ali', '2026-12-23', '2026-12-23', ''],
])('a substitute %j from %j to %j: %j', (nom, date_deb, date_fin, error) => {
  // It is 17:00, yet a start on the 23rd passes: only days are compared, not hours.
  expect(errorOf({ nom, nom_ar: 'علي', date_deb, date_fin }, dayjs('2026-12-23T17:00'))).toBe(error);
});
