/*
 * Lists, adds and removes a doctor's reminders, and has the due ones sent whenever they are listed
 * or added.
 */
import { isoDay } from '../world/dates.ts';
import { sendReminders } from '../world/happenings.ts';
import { byAction } from './call.ts';

/** Text messages that ask patients to come again. */
export const doctorsReminders = byAction({
  get: (call) => {
    const doctor = call.doctor('id_doctor');
    // Comes before the reading, so that a reminder sent just now is already listed as 'C' and not
    // as 'P'.
    sendReminders(call.world, doctor);
    return call.world.reminders
      .where((one) => one.doctor === doctor.id)
      .sort((one, other) => one.day.getTime() - other.day.getTime())
      .map((one) => ({
        id_remind: String(one.id),
        remname: one.name,
        remphone: one.phone,
        remdatetime: isoDay(one.day),
        remstatus: one.sent ? 'C' : 'P',
      }));
  },
  /** An empty reply means that the reminder was not added. */
  add: (call) => {
    const { world, form } = call;
    const doctor = call.doctor('id_doctor');
    const [name, phone, day] = [form.text('remname'), form.text('remphone'), form.date('remdatetime')];
    // The phone must be digits only: "20 123 456" or a leading plus sign gives the empty reply.
    if (!name || !/^\d+$/.test(phone) || !day) return '';
    world.reminders.add({ doctor: doctor.id, name, phone, day, language: form.text('remlang') === 'ar' ? 'ar' : 'fr', sent: false });
    sendReminders(world, doctor);
    return { response: 'success' };
  },
  remove: (call) => {
    const { world, form } = call;
    const doctor = call.doctor('id_doctor');
    const reminder = world.reminders.get(form.text('id_remind'));
    // An unknown id still answers with success; a known one must pass the ownership check before
    // it is removed.
    if (reminder) world.reminders.remove(call.owned(reminder, (one) => one.doctor === doctor.id));
    return { response: 'success' };
  },
});
