import { isPaid } from '../world/appointments.ts';
import type { Appointment } from '../world/entities.ts';
import { transactionRecord } from '../world/views/payment.ts';
import { settled, teleconsultDetail, teleconsultRecord } from '../world/views/teleconsult.ts';
import { byAction, type Call } from './call.ts';

const none = [{ response: 'No Record Find!' }];
const ofVideo = (call: Call): Appointment => call.owned(call.appointment('id_teleconsult'), (one) => one.video !== null);

/** The stored files that a form names, as JSON text. */
export function storedFiles({ world, form }: Call, field: string): number[] {
  const names = form.json(field);
  return (Array.isArray(names) ? names : []).flatMap((name: unknown) => world.files.find((file) => file.name === name)?.id ?? []);
}

/** `teleconsult/`: the teleconsultations of whoever is signed in. */
export const teleconsult = byAction({
  listforpatient: (call) => {
    const { world } = call;
    const patient = call.patient('id_patient');
    const own = world.appointments.where((one) => one.video && one.patient === patient.id && one.status !== 'deleted');
    if (own.length === 0) return none;
    return own.sort((one, other) => other.start.getTime() - one.start.getTime()).map((one) => ({ ...teleconsultRecord(world, one), payed: settled(world, one) }));
  },
  checkPaid: (call) => [{ response: isPaid(call.world, ofVideo(call)) ? 'paid' : 'unpaid' }],
  detail: (call) => [teleconsultDetail(call.world, ofVideo(call), !call.maybePatient())],
  edit: (call) => {
    const { form } = call;
    const { video } = ofVideo(call);
    if (!video) return none;
    if (form.has('antecedents')) video.history = form.maybe('antecedents');
    if (form.has('raison')) video.reason = form.maybe('raison');
    if (form.has('remarques')) video.remarks = form.maybe('remarques');
    video.patientFiles.push(...storedFiles(call, 'files'));
    return { response: 'success' };
  },
  getTransactionPatient: (call) => {
    const { world } = call;
    const patient = call.patient('id_patient');
    return world.payments.where((payment) => world.appointments.at(payment.appointment).patient === patient.id).reverse()
      .map((payment) => transactionRecord(world, payment, 'patient'));
  },
});
