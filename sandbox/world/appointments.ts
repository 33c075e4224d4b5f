import { randomBytes } from 'node:crypto';
import type { Appointment, Doctor, Patient, PatientFile, Video } from './entities.ts';
import { fullName } from './names.ts';
import type { Tables } from './tables.ts';

type Booking = Pick<Appointment, 'start' | 'bookedBy' | 'status'> & Partial<Omit<Appointment, 'video'>> & { video?: Partial<Video> };

const letters = 'abcdefghjkmnpqrstuvwxyz23456789';
const randomKey = (): string => [...randomBytes(10)].map((byte) => letters[byte % letters.length]).join('');

/** What a new appointment says of its patient, as the practice knows him. */
export const givenBy = (patient: Patient): Appointment['given'] => {
  const { phone, country, email, birthDate } = patient;
  return { name: fullName(patient), phone, country, email, birthDate };
};

/** What a teleconsultation with this doctor starts with. */
export function newVideo(doctor: Doctor, fields: Partial<Video> = {}): Video {
  const key = fields.key ?? randomKey();
  return {
    key,
    room: `vantu-${key}`,
    language: null,
    free: false,
    feeTnd: fields.free ? null : doctor.feeTnd,
    feeEur: fields.free ? null : doctor.feeEur,
    currency: 'TND',
    held: null,
    history: null,
    reason: null,
    remarks: null,
    privateNote: null,
    guests: [],
    patientFiles: [],
    doctorFiles: [],
    ...fields,
  };
}

/** The practice's file of a patient, opened when there is none. */
export function patientFile(world: Tables, doctor: number, patient: number): PatientFile {
  return (
    world.patientFiles.find((file) => file.doctor === doctor && file.patient === patient)
    ?? world.patientFiles.add({ doctor, patient, code: null })
  );
}

/** An appointment goes to the account of its patient. With a patient's last appointment the practice's file goes along: it knows each patient once. */
export function handOver(world: Tables, appointment: Appointment, patient: number): void {
  const { doctor, patient: former } = appointment;
  appointment.patient = patient;
  const [file, old] = [patientFile(world, doctor, patient), patientFile(world, doctor, former)];
  if (world.appointments.find((one) => one.doctor === doctor && one.patient === former)) return;
  file.code ??= old.code;
  world.patientFiles.remove(old);
}

/** An account that was let in to a teleconsultation by a code counts as its patient. */
export const isPatientOf = (appointment: Appointment, patient: number): boolean =>
  appointment.patient === patient || !!appointment.video?.guests.includes(patient);

/** Stores an appointment; the first one also opens the patient's file at the practice. */
export function addAppointment(world: Tables, doctor: Doctor, patient: Patient, { video, ...fields }: Booking): Appointment {
  patientFile(world, doctor.id, patient.id);
  return world.appointments.add({
    kind: video ? 'video' : 'visit',
    doctor: doctor.id,
    patient: patient.id,
    lengths: 1,
    created: new Date(),
    motive: null,
    motiveText: null,
    info: null,
    instructions: [],
    reminder: null,
    deleted: null,
    calendarId: null,
    given: givenBy(patient),
    video: video ? newVideo(doctor, video) : null,
    ...fields,
  });
}

export const isPaid = (world: Tables, appointment: Appointment): boolean =>
  world.payments.find((payment) => payment.appointment === appointment.id && !payment.refunded) !== undefined;
