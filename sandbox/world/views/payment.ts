/*
 * Joins a payment with its appointment and adds only the other party's details, chosen by `side`.
 */
import { dayTime, dayTimeSeconds } from '../dates.ts';
import type { Payment } from '../entities.ts';
import type { World } from '../world.ts';
import { doctorLabel } from './doctor.ts';

/** One payment; the doctor sees which patient paid, the patient which doctor was paid. */
export function transactionRecord(world: World, payment: Payment, side: 'doctor' | 'patient') {
  const appointment = world.appointments.at(payment.appointment);
  // Name, phone and birth date are those given for this appointment; only the address below comes
  // from the patient's account, so the two sources can disagree.
  const { name, phone, birthDate } = appointment.given;
  const { doctor, doctor_ar, speciality, speciality_ar } = doctorLabel(world, world.doctors.at(appointment.doctor));
  // `currency` is a number: 978 for 'EUR', 788 for anything else.
  return {
    num_transaction: String(payment.id),
    date_time_transaction: dayTimeSeconds(payment.paid),
    rdv: { price: payment.amount, currency: payment.currency === 'EUR' ? 978 : 788, datetime: dayTime(appointment.start) },
    ...(side === 'doctor'
      ? { patient: { name, location: world.patients.at(appointment.patient).address, phone, birthdate: birthDate } }
      : { doctor, doctor_ar, speciality, speciality_ar }),
  };
}
