import { lastMonths, monthKey } from '../world/dates.ts';
import type { Appointment, MonthCount } from '../world/entities.ts';
import { statusWords } from '../world/views/appointment.ts';
import { byAction, type Call, type Endpoint } from './call.ts';

/** The counts of one kind by month, the oldest first. */
const monthly =
  (kind: MonthCount['kind']): Endpoint =>
  (call) => {
    const doctor = call.doctor('id');
    const rows = call.world.monthCounts.where((one) => one.doctor === doctor.id && one.kind === kind);
    return [Object.fromEntries(rows.sort((one, other) => one.month.localeCompare(other.month)).map((one) => [one.month, one.number]))];
  };

function appointments(call: Call): Appointment[] {
  const doctor = call.doctor('id');
  return call.world.appointments.where((one) => one.doctor === doctor.id && one.status !== 'deleted');
}

/** The numbers behind the doctor's charts. */
export const stats = byAction({
  profile: monthly('profile'),
  call: monthly('call'),
  publish: monthly('publication'),
  /** The app reads these numbers by their position. Their names must not be digits, which JSON readers would put first. */
  rdv: (call) => {
    const all = appointments(call).map((one) => statusWords(call.world, one).id);
    const names = { 'En attente': 0, 'Confirmés': 1, 'Effectués': 2, 'Annulés': 4, 'Expirés': 5 };
    return [Object.fromEntries(Object.entries(names).map(([name, id]) => [name, all.filter((one) => one === id).length]))];
  },
  /** The newest month comes first: the page turns this chart round. */
  activity: (call) => {
    const all = appointments(call);
    const count = (kind: Appointment['kind']) =>
      Object.fromEntries(
        lastMonths(12).map((month) => [month, all.filter((one) => one.kind === kind && monthKey(one.start) === month).length]),
      );
    return [{ 'Rendez-vous': count('visit'), 'Téléconsultations': count('video') }];
  },
});
