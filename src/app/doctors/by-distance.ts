import type { Place } from '../records/place';
import { distance } from './distance';
import type { DrivingElement } from './driving-distances.service';

/** Where something lies, as the server says it. */
export interface Lies {
  lat: unknown;
  lng: unknown;
}

/** Bare numbers, in kilometres and minutes: the cards add the units. */
interface Way {
  distance: { text: string; value: string };
  duration: { text: string };
}

/** Driving takes about this many minutes for a kilometre as the crow flies, in town and on the road. */
const minutesPerKm = 1.5;

const minutes = (value: number): string => String(Math.max(1, Math.round(value)));

function wayTo({ lat, lng }: Lies, position: Place, drive?: DrivingElement): Way | null {
  const straight = distance(position.latitude, position.longitude, Number(lat ?? NaN), Number(lng ?? NaN), 'K');
  const km = drive?.distance ? drive.distance.value / 1000 : straight;
  if (!Number.isFinite(km)) return null;
  const text = km.toFixed(2);
  return { distance: { text, value: text }, duration: { text: minutes(drive?.duration ? drive.duration.value / 60 : km * minutesPerKm) } };
}

/**
 * The records with their distance from the position, nearest first. Without driving distances, or where one is missing,
 * the straight line counts. Those without a position come last.
 */
export function byDistance<T extends object>(
  records: readonly T[],
  where: (record: T) => Lies,
  position: Place,
  drives: readonly DrivingElement[] | null,
): T[] {
  const known = records.map((record, index) => {
    const way = wayTo(where(record), position, drives?.[index]);
    return { record: { ...record, ...way }, km: way ? Number(way.distance.value) : Infinity };
  });
  // Of equally long drives the server's later record comes first, of equal straight lines the earlier one.
  if (drives) known.reverse();
  return known.sort((one, other) => (one.km === other.km ? 0 : one.km - other.km)).map(({ record }) => record);
}
