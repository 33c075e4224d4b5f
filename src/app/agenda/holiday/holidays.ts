import dayjs from 'dayjs';
import { readDate } from '../../core/dates';
import { listOf } from '../../core/form';

/** A leave or an absence, as the list of a doctor's own has it. */
export interface HolidayRecord {
  id_off: string | number;
  title: string;
  /** Local date and time. */
  start_date: string;
  end_date: string;
}

/** The leaves still to come, the next one first, and those that have begun, the latest first. */
export function splitHolidays(reply: unknown, now: Date): { holidays: HolidayRecord[]; histo: HolidayRecord[] } {
  const [first] = listOf<{ conge?: unknown }>(reply);
  const timeOf = ({ start_date }: HolidayRecord) => (readDate(start_date) ?? dayjs(0)).valueOf();
  const all = listOf<HolidayRecord>(first?.conge);
  return {
    holidays: all.filter((one) => timeOf(one) >= now.getTime()).sort((one, other) => timeOf(one) - timeOf(other)),
    histo: all.filter((one) => timeOf(one) < now.getTime()).sort((one, other) => timeOf(other) - timeOf(one)),
  };
}
