import type { Appointment } from './entities.ts';
import type { World } from './world.ts';

/** Short links carry ids as base-62 numbers; the app is built with the same three values. */
const ALPHABET = '0123456789abcdefghijklmnopqrstuvwxyzABCDEFGHIJKLMNOPQRSTUVWXYZ';
const DOCTOR_OFFSET = 4_000_000_000_000n;
const APPOINTMENT_OFFSET = 5_000_000_000_000n;

function key(id: number, offset: bigint): string {
  let text = '';
  for (let rest = BigInt(id) + offset; rest > 0n; rest /= 62n) text = (ALPHABET[Number(rest % 62n)] ?? '') + text;
  return text;
}

/** A link as the platform hands it out. It leads to the long one. */
export const shortened = (world: World, link: string): string =>
  `${world.web}/s/${Buffer.from(link.slice(world.site.length)).toString('base64url')}`;

/** The link that opens an appointment without a log-in. */
export const appointmentLink = (world: World, appointment: Appointment): string =>
  `${world.site}/app/${key(appointment.doctor, DOCTOR_OFFSET)}/${key(appointment.id, APPOINTMENT_OFFSET)}`;

/** The link that makes a patient follow the doctor; printed as a QR code too. */
export const followLink = (world: World, doctor: number, source: string): string =>
  `${world.site}/profile/${key(doctor, DOCTOR_OFFSET)}?src=${source}`;

/** The link into the waiting room of a teleconsultation. */
export const joinLink = (world: World, telekey: string): string => `${world.site}/app?mode=teleconsult:${telekey}`;
