import { doctorCard } from '../world/views/doctor.ts';
import type { Endpoint } from './call.ts';

/** Short cards of some doctors, keyed by their ids. */
export const getPreviewDoctor: Endpoint = ({ world, form }) =>
  Object.fromEntries(
    form.ids('doctors_id').flatMap((id) => {
      const doctor = world.doctors.get(id);
      return doctor ? [[id, doctorCard(world, doctor)]] : [];
    }),
  );
