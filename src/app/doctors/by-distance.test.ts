/*
 * Checks the order, distances and times that `byDistance` gives, with straight lines alone and
 * with drives. The helpers build practices due north of one position, so that the kilometres asked
 * for come out as the straight line, and turn the results into short lines to compare.
 */
import type { DoctorListRecord } from '../records/doctor-search';
import { byDistance } from './by-distance';
import type { DrivingElement } from './driving-distances.service';

const here = { latitude: 36.8, longitude: 10 };
/** A practice so many kilometres to the north. */
const doctor = (id: string, km: number) => ({ id, lat: String(36.8 + km / 111.19), lng: '10', distance: '' }) as DoctorListRecord;
/**
 * The texts differ from the values on purpose: a result that took them over would not match.
 */
const drive = (metres: number, seconds: number): DrivingElement => ({
  status: 'OK',
  distance: { text: 'x km', value: metres },
  duration: { text: '1 heure 5 min', value: seconds },
});
const measured = (doctors: DoctorListRecord[], position: typeof here, drives: DrivingElement[] | null) =>
  byDistance(doctors, (one) => one, position, drives);
const shown = (doctors: DoctorListRecord[]) =>
  doctors.map(({ id, distance, duration }) => `${id}: ${distance && distance.text} km, ${duration?.text} min`);

// 16 km at 1.5 minutes each make 24 minutes. For 0.1 km the 0.15 would round to 0, and is raised
// to 1.
it('puts the nearest first by the number, with a time that grows with the way', () => {
  expect(shown(measured([doctor('far', 40), doctor('middle', 16), doctor('near', 8), doctor('next door', 0.1)], here, null))).toEqual([
    'next door: 0.10 km, 1 min',
    'near: 8.00 km, 12 min',
    'middle: 16.00 km, 24 min',
    'far: 40.00 km, 60 min',
  ]);
});

// 3900 seconds are 65 minutes, and 700 are 11.67, rounded to 12. By road b falls behind a, though
// its straight line is shorter; the island has no drive and keeps its 20 km, at 30 minutes.
it('takes the way by road where the provider knows it', () => {
  const doctors = [doctor('a', 10), doctor('island', 20), doctor('b', 5)];
  expect(shown(measured(doctors, here, [drive(9030, 3900), { status: 'ZERO_RESULTS' }, drive(10670, 700)]))).toEqual([
    'a: 9.03 km, 65 min',
    'b: 10.67 km, 12 min',
    'island: 20.00 km, 30 min',
  ]);
});

// The sort is stable, so the list turned round beforehand decides between equals.
it('keeps the order of equal distances, turned round for drives', () => {
  const doctors = [doctor('a', 5), doctor('b', 5)];
  expect(measured(doctors, here, null).map(({ id }) => id)).toEqual(['a', 'b']);
  expect(measured(doctors, here, [drive(1000, 60), drive(1000, 60)]).map(({ id }) => id)).toEqual(['b', 'a']);
});

// A null latitude becomes NaN, which gives no way and sorts as infinitely far; the record keeps
// its own empty distance.
it('leaves a practice without a position at the end, without a distance', () => {
  const lost = { ...doctor('lost', 0), lat: null };
  expect(measured([lost, doctor('a', 5)], here, null).map(({ id, distance }) => [id, !!distance])).toEqual([
    ['a', true],
    ['lost', false],
  ]);
});
