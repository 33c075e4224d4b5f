/*
 * Checks the opening text at fixed moments of one sample week, and for hours that hold no session.
 */
import dayjs from 'dayjs';
import { getOpenDuration } from './opening-hours';

const texts = { Ouvert: 'Cabinet ouvert', Ferme: 'Cabinet fermé', duration: 'Ouvre', demain: 'demain à ', hour: ' à ' };
const morning = { start: '08:00', end: '12:00' };
const afternoon = { start: '14:00', end: '18:00' };
/**
 * Days 3 and 4 are missing, 6 is null and 7 has two empty sessions: all three forms mean closed.
 * So Wednesday looks ahead to Friday, and Friday afternoon to Monday.
 */
const week = { 1: [morning, afternoon], 2: [null, { start: '15:00', end: '24:00' }], 5: [morning, null], 6: null, 7: [null, null] };

// The expected weekday names and spans of time are dayjs's French ones.
beforeAll(() => dayjs.locale('fr'));

// 2026-12-21 is a Monday.
it.each([
  ['2026-12-21 07:00', 'Ouvre dans une heure'],
  ['2026-12-21 08:00', 'Cabinet ouvert'],
  ['2026-12-21 12:00', 'Cabinet ouvert'],
  ['2026-12-21 12:01', 'Ouvre dans 2 heures'],
  ['2026-12-21 19:00', 'Ouvre demain à 15:00'],
  ['2026-12-22 23:59', 'Cabinet ouvert'],
  ['2026-12-23 10:00', 'Ouvre vendredi à 08:00'],
  ['2026-12-25 13:00', 'Ouvre lundi à 08:00'],
  ['2026-12-27 13:00', 'Ouvre demain à 08:00'],
])('at %s says %s', (now, text) => {
  expect(getOpenDuration(JSON.stringify(week), texts, dayjs(now))).toBe(text);
});

it('names the weekday when only today remains, next week', () => {
  // From Monday (1) the search tries 2 to 7 and then 1 again, which isn't tomorrow, so the weekday
  // is named.
  expect(getOpenDuration(JSON.stringify({ 1: [morning, null] }), texts, dayjs('2026-12-21 13:00'))).toBe('Ouvre lundi à 08:00');
});

it.each([null, '', 'x', '[]', '{}'])('is closed for hours %j', (hours) => {
  expect(getOpenDuration(hours, texts)).toBe('Cabinet fermé');
});
