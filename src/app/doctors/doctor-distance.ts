import type { DoctorListRecord } from '../records/doctor-search';
import { distance } from './distance';
import type { DrivingElement } from './driving-distances.service';
import type { Place } from '../search/user-doctor/doctor-query';

/** Driving takes about this many minutes for a kilometre as the crow flies, in town and on the road. */
const minutesPerKm = 1.5;

const minutes = (value: number): string => String(Math.max(1, Math.round(value)));

function withDistance(doctor: DoctorListRecord, position: Place, drive?: DrivingElement): DoctorListRecord {
  const straight = distance(position.latitude, position.longitude, Number(doctor.lat ?? NaN), Number(doctor.lng ?? NaN), 'K');
  const km = drive?.distance ? drive.distance.value / 1000 : straight;
  if (!Number.isFinite(km)) return doctor;
  const text = km.toFixed(2);
  return { ...doctor, distance: { text, value: text }, duration: { text: minutes(drive?.duration ? drive.duration.value / 60 : km * minutesPerKm) } };
}

const kilometres = ({ distance: known }: DoctorListRecord): number => (known ? Number(known.value) : Infinity);

/**
 * The doctors with their distance from the position, nearest first. Without driving distances, or where one is missing,
 * the straight line counts. Doctors without a position come last.
 */
export function byDistance(doctors: readonly DoctorListRecord[], position: Place, drives: readonly DrivingElement[] | null): DoctorListRecord[] {
  const known = doctors.map((doctor, index) => withDistance(doctor, position, drives?.[index]));
  // Of equally long drives the server's later doctor comes first, of equal straight lines the earlier one.
  if (drives) known.reverse();
  return known.sort((one, other) => (kilometres(one) === kilometres(other) ? 0 : kilometres(one) - kilometres(other)));
}
