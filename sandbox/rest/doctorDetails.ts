import { isoDay, monthKey } from '../world/dates.ts';
import type { Doctor, MonthCount } from '../world/entities.ts';
import { nextFreeDay, takenTimes } from '../world/hours.ts';
import { nameFr } from '../world/names.ts';
import { plain } from '../world/search.ts';
import { doctorDetailsRecord } from '../world/views/doctor.ts';
import type { World } from '../world/world.ts';
import { byAction, type Call, type Endpoint } from './call.ts';

/** One more opened profile, call or read publication in the doctor's statistics. */
export function count(world: World, doctor: number, kind: MonthCount['kind']): void {
  const month = monthKey(new Date());
  const row =
    world.monthCounts.find((one) => one.doctor === doctor && one.month === month && one.kind === kind)
    ?? world.monthCounts.add({ doctor, month, kind, number: 0 });
  row.number++;
}

const letters = (text: string): string => plain(text).replace(/[^a-z0-9]/g, '');

/** The doctor by his id, or by the name in the address of the doctor's page on the web site: "salma-ben-youssef". */
function find({ world, form }: Call): Doctor | undefined {
  const name = letters(form.text('username'));
  return name ? world.doctors.find((one) => letters(nameFr(one)) === name) : world.doctors.get(form.text('id'));
}

const none = { response: 'No Record Find!' };

const details: Endpoint = (call) => {
  const doctor = find(call);
  if (!doctor) return none;
  count(call.world, doctor.id, 'profile');
  return doctorDetailsRecord(call.world, doctor);
};

/** What everybody may know of a doctor. */
export const doctorDetails = byAction({
  '': details,
  click: (call) => {
    const doctor = find(call);
    if (doctor && call.form.text('todo') === 'call') count(call.world, doctor.id, 'call');
    return { response: 'success' };
  },
  /** The taken times of a day. */
  dispo: (call) => {
    const [doctor, date] = [find(call), call.form.date('date')];
    return doctor && date ? takenTimes(call.world, doctor, date) : [];
  },
  next: (call) => {
    const [doctor, date] = [find(call), call.form.date('date')];
    const next = doctor && date && nextFreeDay(call.world, doctor, date);
    return next ? { next: isoDay(next) } : none;
  },
});
