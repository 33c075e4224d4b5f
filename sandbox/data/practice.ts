/*
 * Adds months of activity to a world that already has doctors, patients and appointments: payouts,
 * paid video visits, reviews, phone calls, broadcasts and monthly counts. Most of it goes to one
 * doctor, salma; the video visits go to a doctor found by search, the counts to karim. Payouts,
 * reviews and calls read what is already in the world, so her appointments must be there first.
 * One dice is passed along, which makes the order of the steps part of the result.
 */
import { addAppointment } from '../world/appointments.ts';
import { ago, atMinutes, DAY, MINUTE } from '../world/clock.ts';
import { lastMonths } from '../world/dates.ts';
import type { Doctor } from '../world/entities.ts';
import { addPayout, balance, settlePayout } from '../world/payouts.ts';
import type { Tables } from '../world/tables.ts';
import type { Patients } from './appointments.ts';
import { type Cast, demoPassword } from './doctors.ts';
import { Dice } from './random.ts';

/** One payout of each kind, from part of what the doctor has earned. */
function fillPayouts(world: Tables, doctor: Doctor): void {
  // Read once, before the first payout, so that the five parts below are taken from the same sum.
  // Together they ask for 0.6 of it, before rounding and the minimum.
  const earned = balance(world, doctor);
  // Rounds down to a multiple of 10, but never below 50. With 1234 earned, a part of 0.2 is 246.8
  // and asks for 240; with 700, a part of 0.06 is 42 and asks for 50.
  const ask = (part: number, days: number) => addPayout(world, doctor, Math.max(50, Math.floor((earned * part) / 10) * 10), ago(days));
  /** Asks for a payout, and sends the signed statement back: before that the platform looks at nothing. */
  const sendBack = (part: number, days: number) => {
    const payout = ask(part, days);
    return Object.assign(payout, { signedCopy: payout.statement });
  };
  settlePayout(world, sendBack(0.2, 70), 'DONE', '', ago(64));
  settlePayout(world, sendBack(0.2, 34), 'DONE', '', ago(30));
  settlePayout(world, sendBack(0.06, 16), 'FAIL', 'La signature manque sur la note de débours.');
  settlePayout(world, sendBack(0.08, 9), 'PROGRESS');
  ask(0.06, 2);
}

/** A doctor who can still ask for his first payout. */
function fillEarner(world: Tables, { others }: Patients): void {
  // Takes the last doctor that fits. When none does, nothing is added and the login below does not
  // exist.
  const doctor = world.doctors.where((one) => one.telemed && !one.noTimes && !one.hidden && one.country === 'tn').at(-1);
  if (!doctor) return;
  Object.assign(world.logins.at(doctor.login), { email: 'docteur3@vantu.tn', password: demoPassword });
  others.slice(0, 12).forEach((patient, index) => {
    // Evenings three days apart, from 18:00 to 19:40 in steps of 20 minutes. Index 7 is 23 days
    // ago at 18:20.
    const start = atMinutes(ago(2 + index * 3), 18 * 60 + 20 * (index % 6));
    const appointment = addAppointment(world, doctor, patient, {
      start,
      created: ago(5 + index * 3),
      status: 'done',
      bookedBy: 'patient',
      video: { held: 12 + index },
    });
    const currency = index === 5 ? 'EUR' : 'TND';
    // The sixth visit alone is paid in euros. The 40 stands in for a missing fee, while a fee of 0
    // would stay 0.
    world.payments.add({
      appointment: appointment.id,
      amount: (currency === 'EUR' ? doctor.feeEur : doctor.feeTnd) ?? 40,
      currency,
      paid: new Date(start.getTime() - 90 * MINUTE),
      refunded: false,
    });
  });
}

function fillReviews(world: Tables, doctor: Doctor): void {
  const held = world.appointments.where((one) => one.doctor === doctor.id && one.status === 'done').slice(0, 8);
  held.forEach((one, index) => {
    const answers =
      [
        [1, 1, 1, 1, 10],
        [1, 2, 1, 1, 8],
        [1, 1, 0, 1, 9],
        [0, 3, 1, 0, 4],
        [1, null, null, 1, null],
      ][index % 5] ?? [];
    // Only the fourth row starts with 0. With at most eight appointments it is used once, so a
    // single review carries a reason and a comment.
    const came = answers[0] !== 0;
    world.bookingReviews.add({
      appointment: one.id,
      answers,
      reason: came ? null : 2,
      comment: came ? null : 'Le cabinet m’a rappelée le matin même.',
      at: new Date(one.start.getTime() + DAY),
    });
  });
}

/** Calls to the practice's phone: more than a page, one number twice, an appointment that waits and one that stands. */
function fillAnsweringLine(world: Tables, dice: Dice, doctor: Doctor, { others }: Patients): void {
  const [desk, old] = ['Téléphone de l’accueil', 'Ancien téléphone'].map((name, index) =>
    world.companions.add({ doctor: doctor.id, name, active: index === 0, created: ago(200 - index * 90) }),
  );
  // Gives a list of one or none, so taking its first element below yields undefined when no such
  // appointment lies ahead.
  const booked = (status: 'requested' | 'confirmed') =>
    world.appointments.where((one) => one.doctor === doctor.id && one.status === status && one.start > new Date()).slice(0, 1);
  const [waiting, standing] = [booked('requested'), booked('confirmed')];
  for (let index = 0; index < 24; index++) {
    const [appointment] = index === 22 ? waiting : index === 20 ? standing : [];
    // Calls 11 and 17 borrow patient 3, who also makes call 3, so that number comes back.
    const patient = others[index === 17 || index === 11 ? 3 : index];
    // Calls run from oldest to newest, and the last six are never marked as called back. Every
    // seventh, from index 0, came in on the old phone. Digits are rolled only when neither
    // appointment nor patient has a number.
    world.answeringCalls.add({
      doctor: doctor.id,
      device: (index % 7 ? desk : old)?.id ?? null,
      number: appointment?.given.phone ?? patient?.phone ?? `7${dice.digits(7)}`,
      at: ago((23 - index) * 0.7, dice.between(5, 300)),
      messageSent: index % 4 !== 1,
      calledBack: index < 18 && index % 3 !== 0,
      appointments: appointment ? [appointment.id] : [],
    });
  }
}

/** What a practice has gathered over the months. */
export function fillPractice(world: Tables, { salma, karim }: Cast, patients: Patients): void {
  // Shared by the calls and the monthly counts: one roll more or less in the calls changes every
  // count after them.
  const dice = new Dice(9);
  fillPayouts(world, salma);
  fillEarner(world, patients);
  fillReviews(world, salma);
  fillAnsweringLine(world, dice, salma, patients);
  for (const [title, text, days] of [
    ['Fermeture du cabinet', 'Le cabinet sera fermé le lundi de l’Aïd.', 40],
    ['Téléconsultations du soir', 'Je vous reçois désormais en vidéo de 18 h à 21 h.', 24],
  ] as const)
    world.broadcasts.add({ doctor: salma.id, title, text, sent: ago(days) });
  for (const month of lastMonths(8).reverse()) {
    for (const kind of ['profile', 'call', 'publication'] as const) {
      world.monthCounts.add({ doctor: karim.id, month, kind, number: dice.between(5, 90) });
    }
  }
}
