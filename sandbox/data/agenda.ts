/*
 * Adds the rare cases to the agendas of Salma and Karim: clashes, deletions, notes, video
 * evenings, files, reminders and a leave. `fillAgenda` does it in one pass through small helpers
 * that book, store a file or place an evening, with dates counted from the moment it runs. It must
 * come after `fillAppointments`, because it looks up two of Amira's video appointments by their
 * keys to attach documents.
 */
import { addAppointment } from '../world/appointments.ts';
import { atMinutes, DAY, dayStart } from '../world/clock.ts';
import type { Appointment, Doctor, Patient, Video } from '../world/entities.ts';
import { timesOn } from '../world/hours.ts';
import { knownOrNew } from '../world/patients.ts';
import { pdf } from '../world/pdf.ts';
import type { Tables } from '../world/tables.ts';
import { paidBefore, type Patients, workingDay } from './appointments.ts';
import type { Cast } from './doctors.ts';
import { mobileNumber } from './people.ts';
import { scene } from './portrait.ts';
import { Dice } from './random.ts';

/**
 * `video` is partial on its own account, as `Partial` reaches only one level down: a caller may
 * pass `{ free: true }` without the rest of a `Video`.
 */
type More = Partial<Omit<Appointment, 'video'>> & { video?: Partial<Video> };

/** What a practice's screens need beside ordinary days: crowded, deleted, annotated and evening appointments, documents and reminders. */
export function fillAgenda(world: Tables, { salma, karim }: Cast, { amira, others }: Patients): void {
  const dice = new Dice(14);
  const now = new Date();
  // `more` is spread last, so it overrides the defaults, such as `bookedBy`. `created` counts back
  // from now, not from the start.
  const book = (doctor: Doctor, patient: Patient, start: Date, status: Appointment['status'], more: More = {}): Appointment =>
    addAppointment(world, doctor, patient, {
      id: dice.between(100_000_000, 999_999_999),
      start,
      status,
      bookedBy: 'practice',
      created: new Date(now.getTime() - dice.between(0, 6) * DAY),
      ...more,
    });
  // Returns the id only; appointments refer to their documents by it.
  const file = (name: string, type: string, bytes: Uint8Array, login: number): number =>
    world.files.add({ folder: 'telemed', name, type, bytes, login }).id;

  // Patients who can't be called, one who lives abroad.
  const byEmail = ['Leïla Ouni', 'Sami Haddad'].map((name, index) => knownOrNew(world, name, null, `patient${index + 3}@example.tn`, 'tn'));
  // Has neither phone nor email, whereas the two above can still be written to, at patient3 and
  // patient4.
  const unreachable = knownOrNew(world, 'Fethi Ayari', null, null, 'tn');
  const abroad = knownOrNew(world, 'Khadija Alaoui', '0612345678', null, 'ma');

  // Four at the same time, and a full day of the doctor who receives by queue.
  const day = workingDay(salma, 2);
  // The fourth time of that day, or its very start if the day has fewer than four.
  const time = timesOn(salma, day)[3] ?? day;
  // All four are booked, but only the first, Leïla Ouni, is kept to be annotated.
  const [annotated] = [...byEmail, unreachable, abroad].map((patient) => book(salma, patient, time, 'confirmed'));
  Object.assign(annotated ?? {}, {
    lengths: 2,
    info: 'Préfère être reçue par le Dr Ben Youssef elle-même.',
    reminder: { days: 2, hour: '18:00', language: 'ar' },
    calendarId: 'demo-event-1',
    instructions: ['Venir à jeun', 'Apporter les anciens électrocardiogrammes', 'Noter la tension matin et soir'],
  });
  // Karim receives by queue, so these six share the day itself as their start instead of a time
  // each.
  for (const patient of others.slice(0, 6))
    book(karim, patient, workingDay(karim, 1), dice.pick(['confirmed', 'requested']), { bookedBy: 'patient' });
  for (const [index, days] of [-9, -2, 4].entries()) {
    // Only the middle one, two days back, was deleted by the doctor; the other two by her
    // secretary.
    const by = index % 2 ? 'Dr Salma Ben Youssef' : 'Hela Mansouri';
    book(salma, dice.pick(others), timesOn(salma, workingDay(salma, days))[5] ?? dayStart(now, days), 'deleted', {
      deleted: { by, at: new Date(now.getTime() - dice.between(1, 20) * 3_600_000) },
    });
  }
  // Numbers the files F12 to F31, and passes over a patient who has no file with Salma.
  for (const [index, patient] of others.slice(0, 20).entries()) {
    const known = world.patientFiles.find((one) => one.doctor === salma.id && one.patient === patient.id);
    if (known) known.code = `F${index + 12}`;
  }

  // Evenings by video: ten that were held, three today, and those to come.
  const evening = (days: number, nth: number): Date => atMinutes(dayStart(now, days), 18 * 60 + nth * 20);
  // `nth` counts steps of twenty minutes from 18:00, so 3 is 19:00. Day and step make the key
  // distinct: ten days ago at step 3 gives `salma10n3x`, already ten characters long. A key in
  // `more` replaces it.
  const video = (days: number, nth: number, status: Appointment['status'], more: Partial<Video> = {}): Appointment =>
    book(salma, dice.pick(others), evening(days, nth), status, {
      bookedBy: 'patient',
      video: { key: `salma${days + 20}n${nth}x`.padEnd(10, 'z'), reason: 'Suivi de la tension', ...more },
    });
  const blood = file('bilan-sanguin.jpg', 'image/svg+xml', Buffer.from(scene('Bilan sanguin', 5)), amira.login);
  const prescription = file(
    'ordonnance.pdf',
    'application/pdf',
    pdf('Ordonnance', ['Dr Salma Ben Youssef, cardiologue', '', 'Bisoprolol 2,5 mg : un comprimé le matin', 'Contrôle dans trois mois']),
    salma.login,
  );
  const documents = { patientFiles: [blood], doctorFiles: [{ label: 'Ordonnance', file: prescription }] };
  // Documents go to the days divisible by three (-9, -6, -3); -8 and -4 are paid with 25 EUR, the
  // rest with 50 TND.
  for (let days = -10; days < 0; days++)
    paidBefore(
      world,
      video(days, 3, 'done', { held: dice.between(8, 25), ...(days % 3 ? {} : documents) }),
      days % 4 ? 50 : 25,
      days % 4 ? 'TND' : 'EUR',
    );
  for (const nth of [3, 4, 5]) paidBefore(world, video(0, nth, 'confirmed'), 50);
  video(1, 5, 'requested');
  video(2, 5, 'confirmed', { language: 'ar', key: 'salmaarabe' });
  video(3, 1, 'confirmed', { free: true });
  paidBefore(world, video(3, 2, 'requested'), 50);
  // These keys are given in `fillAppointments`. If one isn't found, the documents land in an empty
  // object and nothing tells of it.
  for (const [key, more] of [
    ['amira2paid', { patientFiles: [blood] }],
    ['amira5done', documents],
  ] as const) {
    Object.assign(world.appointments.find((one) => one.video?.key === key)?.video ?? {}, more);
  }

  // The two in the past count as sent, those in 6 and 30 days don't; French and Arabic take turns.
  for (const [index, days] of [-12, -3, 6, 30].entries()) {
    world.reminders.add({
      doctor: salma.id,
      name: ['Olfa Dridi', 'Mourad Triki', 'Asma Slama', 'Habib Cherif'][index] ?? '',
      phone: mobileNumber(dice),
      day: dayStart(now, days),
      language: index % 2 ? 'ar' : 'fr',
      sent: days < 0,
    });
  }
  world.leaves.add({ doctor: karim.id, title: 'Formation', start: dayStart(now, 20), end: dayStart(now, 22) });
}
