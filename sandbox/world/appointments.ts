import { randomBytes } from 'node:crypto';
import type { Appointment, Doctor, Patient, Video } from './entities.ts';
import type { Tables } from './tables.ts';

type Booking = Pick<Appointment, 'start' | 'bookedBy' | 'status'> & Partial<Omit<Appointment, 'video'>> & { video?: Partial<Video> };

const letters = 'abcdefghjkmnpqrstuvwxyz23456789';
const randomKey = (): string => [...randomBytes(10)].map((byte) => letters[byte % letters.length]).join('');

/** What a teleconsultation with this doctor starts with. */
export function newVideo(doctor: Doctor, fields: Partial<Video> = {}): Video {
  const key = fields.key ?? randomKey();
  return {
    key, room: `vantu-${key}`, language: 'fr', free: false, feeTnd: doctor.feeTnd, feeEur: doctor.feeEur, currency: 'TND', held: null,
    history: null, reason: null, remarks: null, privateNote: null, patientFiles: [], doctorFiles: [], ...fields,
  };
}

/** Stores an appointment; the first one also opens the patient's file at the practice. */
export function addAppointment(world: Tables, doctor: Doctor, patient: Patient, { video, ...fields }: Booking): Appointment {
  if (!world.patientFiles.find((file) => file.doctor === doctor.id && file.patient === patient.id)) {
    world.patientFiles.add({ doctor: doctor.id, patient: patient.id, code: null });
  }
  return world.appointments.add({
    kind: video ? 'video' : 'visit',
    doctor: doctor.id,
    patient: patient.id,
    lengths: 1,
    created: new Date(),
    motive: null,
    motiveText: null,
    info: null,
    instructions: null,
    reminder: null,
    deleted: null,
    calendarId: null,
    given: {
      name: `${patient.givenName} ${patient.name}`.trim(), phone: patient.phone, country: patient.country, email: patient.email, birthDate: patient.birthDate,
    },
    video: video ? newVideo(doctor, video) : null,
    ...fields,
  });
}

export const isPaid = (world: Tables, appointment: Appointment): boolean =>
  world.payments.find((payment) => payment.appointment === appointment.id && !payment.refunded) !== undefined;
