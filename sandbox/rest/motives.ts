/*
 * Lists the motives of a speciality, keeps the list of those a doctor accepts, and puts one on a
 * booking. Doctors hold motive ids only, so names come from the speciality's list.
 */
import { byAction, type Endpoint } from './call.ts';

/** Every motive of a speciality. */
export const getMotifs: Endpoint = ({ world, form }) =>
  world.motives
    .where((one) => one.speciality === form.id('id_spe'))
    .map((one) => ({ id_motif: String(one.id), motif: one.name.fr, motif_ar: one.name.ar || null }));

/** The motives that a doctor accepts. */
export const motifConfig = byAction({
  get: ({ world, form }) => (world.doctors.get(form.text('i_doctor'))?.motives ?? []).map((id) => ({ i_motif: String(id) })),
  add: (call) => {
    const doctor = call.doctor('i_doctor');
    const motive = call.world.motives.get(call.form.text('i_motif'));
    // Unknown motives and duplicates are passed over, so repeating an `add` changes nothing.
    if (motive && !doctor.motives.includes(motive.id)) doctor.motives.push(motive.id);
    return { response: 'success' };
  },
  remove: (call) => {
    const doctor = call.doctor('i_doctor');
    doctor.motives = doctor.motives.filter((id) => id !== call.form.id('i_motif'));
    return { response: 'success' };
  },
});

/** Adds the motive to a booking just made; once. */
export const insertMotif: Endpoint = ({ world, form }) => {
  const appointment = world.appointments.get(form.text('i_appointment'));
  // A booking takes either a motive or a free text, and once it has one this call no longer
  // changes it.
  if (!appointment || appointment.motive || appointment.motiveText) return { error: 'unknown' };
  appointment.motive = world.motives.get(form.text('i_motif'))?.id ?? null;
  // `autre` counts only when `i_motif` matches no motive. If both are missing, the booking stays
  // open for a later call.
  if (!appointment.motive) appointment.motiveText = form.maybe('autre');
  return { response: 'success' };
};
