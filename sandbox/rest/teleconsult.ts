import { isPaid, isPatientOf } from '../world/appointments.ts';
import type { Appointment, Payment, Video } from '../world/entities.ts';
import { recordsOf } from '../world/fields.ts';
import { teleconsultation } from '../world/happenings.ts';
import { joinLink, shortened } from '../world/links.ts';
import { transactionRecord } from '../world/views/payment.ts';
import { teleconsultDetail, teleconsultRecord } from '../world/views/teleconsult.ts';
import { byAction, type Call, type Endpoint, Refusal } from './call.ts';
import { ownAppointment } from './practice.ts';

const none = [{ response: 'No Record Find!' }];
const success = { response: 'success' };

function videoOf(appointment: Appointment): Video {
  if (!appointment.video) throw new Refusal(404, 'No teleconsultation');
  return appointment.video;
}

/** A file that the caller has uploaded before, by its stored name. */
function uploaded(call: Call, name: unknown): number[] {
  const { login } = call.session();
  const file = call.world.files.find((one) => one.name === name && one.login === login);
  return file ? [file.id] : [];
}

/** The teleconsultation that a form names, if it concerns the caller and the doctor or patient in the form is the caller. */
function consultation(call: Call): Appointment {
  const { form } = call;
  call.session();
  const appointment = call.owned(
    teleconsultation(call.world, form.text('id_teleconsult')),
    (one) =>
      call.concerns(one)
      && (!form.has('id') || form.id('id') === one.doctor)
      && (!form.has('id_patient') || isPatientOf(one, form.id('id_patient'))),
  );
  videoOf(appointment);
  return appointment;
}

/** Payments of the appointments that fit, the oldest first. */
const payments = ({ world }: Call, fits: (appointment: Appointment) => boolean): Payment[] =>
  world.payments
    .where((payment) => !payment.refunded && fits(world.appointments.at(payment.appointment)))
    .sort((one, other) => one.paid.getTime() - other.paid.getTime());

/** The doctor's own writes about one of his teleconsultations. */
const ofDoctor =
  (write: (call: Call, video: Video, appointment: Appointment) => unknown): Endpoint =>
  (call) => {
    const appointment = ownAppointment(call, teleconsultation(call.world, call.form.text('id_teleconsult')));
    return write(call, videoOf(appointment), appointment) ?? success;
  };

/** `teleconsult/`: the teleconsultations of the signed-in patient or doctor. */
export const teleconsult = byAction({
  listforpatient: (call) => {
    const { world } = call;
    const patient = call.patient('id_patient');
    const own = world.appointments.where((one) => one.video && isPatientOf(one, patient.id) && one.status !== 'deleted');
    if (own.length === 0) return none;
    return own.sort((one, other) => other.start.getTime() - one.start.getTime()).map((one) => teleconsultRecord(world, one));
  },
  checkPaid: (call) => [{ response: isPaid(call.world, consultation(call)) ? 'paid' : 'unpaid' }],
  detail: (call) => [teleconsultDetail(call.world, consultation(call), !call.maybePatient())],
  edit: (call) => {
    const { form } = call;
    const video = videoOf(consultation(call));
    if (form.has('antecedents')) video.history = form.maybe('antecedents');
    if (form.has('raison')) video.reason = form.maybe('raison');
    if (form.has('remarques')) video.remarks = form.maybe('remarques');
    // New files join those that are there.
    const names = form.json('files');
    if (Array.isArray(names)) video.patientFiles = [...new Set([...video.patientFiles, ...names.flatMap((name) => uploaded(call, name))])];
    return success;
  },
  /** The patient's screen turns this list round. */
  getTransactionPatient: (call) => {
    const patient = call.patient('id_patient');
    return payments(call, (one) => isPatientOf(one, patient.id)).map((one) => transactionRecord(call.world, one, 'patient'));
  },
  /** The newest first: the doctor's screens show this list as it comes. */
  getTransactionDoctor: (call) => {
    const doctor = call.doctor('id');
    return payments(call, (one) => one.doctor === doctor.id)
      .reverse()
      .map((one) => transactionRecord(call.world, one, 'doctor'));
  },
  report: ofDoctor(({ form }, video) => {
    video.privateNote = form.maybe('report');
  }),
  /** Documents for the patient. If one of them is unknown, none is sent: the app would tell the patient of something that is not there. */
  docs: ofDoctor((call, video) => {
    const sent = recordsOf(call.form.json('files')).map(({ name, src }) => ({
      label: typeof name === 'string' ? name : '',
      file: uploaded(call, src)[0],
    }));
    if (sent.length === 0 || sent.some(({ file }) => file === undefined)) return { error: 'Unknown file' };
    for (const { label, file } of sent)
      if (file !== undefined && !video.doctorFiles.some((known) => known.file === file)) video.doctorFiles.push({ label, file });
    return undefined;
  }),
  close: ofDoctor(({ form }, video, appointment) => {
    video.held = Math.max(0, Math.round(form.number('duree') ?? 0));
    appointment.status = 'done';
  }),
  linkbysms: (call) => {
    const { world, form } = call;
    const doctor = call.doctor('id_doctor');
    const appointment = call.owned(world.appointmentByKey(form.text('telekey')), (one) => one.doctor === doctor.id);
    const { key } = videoOf(appointment);
    if (!form.maybe('telephone')) return [{ error: 'no_phone' }];
    world.sendText(
      form.text('telephone'),
      `${world.nameOf(doctor.login)} vous attend en téléconsultation. Code ${key} : ${shortened(world, joinLink(world, key))}`,
    );
    return [success];
  },
});
