import { slashDay } from './dates.ts';
import type { Doctor, Payout } from './entities.ts';
import { storeFile } from './files.ts';
import { titledFr } from './names.ts';
import { pdf } from './pdf.ts';
import type { Tables } from './tables.ts';

/** What doctors earn by teleconsultations, and how it reaches their bank. Amounts are dinars. */

/** Percent withheld for the tax office. */
export const RATE = 10;
const LEAST = 50;
const EURO = 3.4;

/** To the millime. */
const round = (amount: number): number => Math.round(amount * 1000) / 1000;

const own = (world: Tables, doctor: Doctor): Payout[] => world.payouts.where((one) => one.doctor === doctor.id);

/** Payments less payouts. A refused payout still counts: the doctor sends it again. */
export function balance(world: Tables, doctor: Doctor): number {
  const earned = world.payments
    .where((one) => !one.refunded && world.appointments.get(one.appointment)?.doctor === doctor.id)
    .reduce((sum, one) => sum + one.amount * (one.currency === 'EUR' ? EURO : 1), 0);
  return round(own(world, doctor).reduce((rest, one) => rest - one.amount, earned));
}

function document(world: Tables, doctor: Doctor, title: string, payout: Pick<Payout, 'amount' | 'asked' | 'withheld' | 'fee'>): number {
  const { amount, asked, withheld, fee } = payout;
  const money = (value: number): string => `${value.toFixed(3)} TND`;
  const lines = [
    titledFr(doctor),
    `Demande du ${slashDay(asked)}`,
    `Montant : ${money(amount)}`,
    `Retenue à la source (${RATE} %) : ${money(withheld)}`,
    `Frais de virement : ${money(fee)}`,
    `Net : ${money(round(amount - withheld - fee))}`,
  ];
  return storeFile(world, 'virements', 'pdf', pdf(title, [...lines, '', 'Signature :']), doctor.login).id;
}

export function addPayout(world: Tables, doctor: Doctor, amount: number, asked = new Date()): Payout {
  const sums = { amount, asked, withheld: round((amount * RATE) / 100), fee: amount < 500 ? 7 : 0 };
  return world.payouts.add({
    ...sums,
    doctor: doctor.id,
    status: 'PENDING',
    reason: null,
    paid: null,
    signedCopy: null,
    certificate: null,
    statement: document(world, doctor, 'Note de débours', sums),
  });
}

/** The doctor's wish; undefined when it is refused: too little, too much, or beside one that is under way. */
export function requestPayout(world: Tables, doctor: Doctor, amount: number): Payout | undefined {
  const open = own(world, doctor).some((one) => one.status !== 'DONE');
  return open || amount < LEAST || amount > balance(world, doctor) ? undefined : addPayout(world, doctor, round(amount));
}

/** The platform's answer. Only a paid one has a certificate. */
export function settlePayout(world: Tables, payout: Payout, status: Payout['status'], reason = '', at = new Date()): void {
  payout.status = status;
  payout.paid = status === 'DONE' ? at : null;
  payout.reason = status === 'FAIL' ? reason || 'Coordonnées bancaires refusées' : null;
  payout.certificate = status === 'DONE' ? document(world, world.doctors.at(payout.doctor), 'Certificat de retenue d’impôt', payout) : null;
}
