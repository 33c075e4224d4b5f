/*
 * Makes the sandbox's patients and their appointments, dated around the moment it runs.
 * `fillPatients` comes first, since `fillAppointments` needs its result along with the doctors.
 * The latter fills Salma's agenda at random and then books fixed cases for Amira and Youssef,
 * whose states can be relied on. `workingDay` and `paidBefore` are also used for the special cases
 * added to the agendas afterwards.
 */
import { addAppointment } from '../world/appointments.ts';
import { atMinutes, DAY, dayStart, MINUTE } from '../world/clock.ts';
import type { Appointment, Doctor, Patient } from '../world/entities.ts';
import { onLeave, timesOn } from '../world/hours.ts';
import type { Tables } from '../world/tables.ts';
import { type Cast, demoPassword } from './doctors.ts';
import { mobileNumber, type Person, person } from './people.ts';
import { Dice } from './random.ts';
import { both } from './specialities.ts';

/**
 * Amira and Youssef are made with an email and can sign in; the forty others have neither email
 * nor password.
 */
export interface Patients {
  amira: Patient;
  youssef: Patient;
  others: Patient[];
}

/**
 * The default birth date is rolled only if none is passed. Its month is one digit after a fixed
 * zero and its day starts at 10, so the result keeps the form 1987-04-17 without padding.
 */
function addPatient(
  world: Tables,
  dice: Dice,
  who: Person,
  email: string | null,
  birthDate = `${dice.between(1950, 2015)}-0${dice.between(1, 9)}-${dice.between(10, 28)}`,
): Patient {
  // Only places that have a parent: the place becomes the delegation, its parent the governorate.
  const place = dice.pick(world.locations.where((location) => location.parent !== null && location.country === 'tn'));
  const phone = mobileNumber(dice);
  // The login gets the phone only together with an email, while the patient's own record below has
  // it in either case.
  const login = world.logins.add({
    role: 'patient',
    email,
    phone: email ? phone : null,
    password: email ? demoPassword : null,
    social: [],
  });
  return world.patients.add({
    login: login.id,
    name: who.last.fr,
    givenName: who.first.fr,
    gender: who.gender,
    phone,
    country: 'tn',
    email,
    address: null,
    birthDate,
    governorate: place.parent,
    delegation: place.id,
  });
}

export function fillPatients(world: Tables): Patients {
  const dice = new Dice(36);
  const amira = addPatient(world, dice, { gender: 'F', first: both('Amira'), last: both('Trabelsi') }, 'patient@vantu.tn', '1991-03-07');
  const youssef = addPatient(world, dice, { gender: 'H', first: both('Youssef'), last: both('Gharbi') }, 'patient2@vantu.tn', '1984-11-21');
  return { amira, youssef, others: Array.from({ length: 40 }, () => addPatient(world, dice, person(dice), null)) };
}

/** The nearest working day at least `days` away, in the direction of `days`. */
export function workingDay(doctor: Doctor, days: number): Date {
  // Zero counts as forward, so a search from today never goes into the past.
  const step = days < 0 ? -1 : 1;
  let date = dayStart(new Date(), days);
  // Moves on while the doctor has no times, from -5 to -6 and so on. It gives up after 14 steps
  // and returns a day without times, which callers must allow for.
  for (let tries = 0; tries < 14 && timesOn(doctor, date).length === 0; tries++) date = dayStart(date, step);
  return date;
}

/** A teleconsultation that was paid three hours before its start, or before now. */
export function paidBefore(world: Tables, appointment: Appointment, amount: number, currency: 'TND' | 'EUR' = 'TND'): Appointment {
  if (appointment.video) appointment.video.currency = currency;
  // The earlier of now and the start counts: a consultation held at 18:00 was paid at 15:00, one
  // for tomorrow three hours ago. No payment lies in the future.
  const paid = new Date(Math.min(Date.now(), appointment.start.getTime()) - 3 * 60 * MINUTE);
  world.payments.add({ appointment: appointment.id, amount, currency, paid, refunded: false });
  return appointment;
}

export function fillAppointments(world: Tables, { salma, karim }: Cast, { amira, youssef, others }: Patients): void {
  const dice = new Dice(13);
  const now = Date.now();
  const number = (): number => dice.between(100_000_000, 999_999_999);
  // The alphabet leaves out i, l, o, 0 and 1, which are easily confused.
  const key = (): string => Array.from({ length: 10 }, () => dice.pick([...'abcdefghjkmnpqrstuvwxyz23456789'])).join('');
  const book = (
    doctor: Doctor,
    patient: Patient,
    start: Date,
    status: Appointment['status'],
    more: Partial<Parameters<typeof addAppointment>[3]> = {},
  ): Appointment =>
    addAppointment(world, doctor, patient, {
      id: number(),
      start,
      status,
      bookedBy: dice.chance(0.6) ? 'patient' : 'practice',
      created: new Date(start.getTime() - dice.between(2, 12) * DAY),
      motive: doctor.motives.length ? dice.pick(doctor.motives) : null,
      ...more,
    });
  // Wraps around when the day has fewer times: the ninth (`nth` 8) of six becomes the third. With
  // no times at all the index is NaN, and the day's start is returned.
  const at = (doctor: Doctor, days: number, nth: number): Date => {
    const day = workingDay(doctor, days);
    const times = timesOn(doctor, day);
    return times[nth % times.length] ?? day;
  };
  const pay = (appointment: Appointment, amount: number): Appointment => paidBefore(world, appointment, amount);

  // Salma's agenda: five weeks back and three ahead, about half full.
  for (let days = -35; days <= 21; days++) {
    const day = dayStart(new Date(), days);
    for (const start of timesOn(salma, day)) {
      // Up to a week ahead 45 of 100 times are taken, later 20; times during a leave stay empty.
      if (!dice.chance(days > 7 ? 0.2 : 0.45) || onLeave(world, salma, start)) continue;
      const past = start.getTime() < now;
      // Repeated words are weights: four of seven past appointments are done, three of five coming
      // ones confirmed.
      const status = past
        ? dice.pick(['done', 'done', 'done', 'done', 'missed', 'cancelled', 'requested'] as const)
        : dice.pick(['confirmed', 'confirmed', 'confirmed', 'requested', 'cancelled'] as const);
      const isVideo = dice.chance(0.18);
      const appointment = book(
        salma,
        dice.pick(others),
        start,
        status,
        isVideo ? { video: { key: key(), held: status === 'done' ? dice.between(9, 24) : null, reason: 'Palpitations' } } : {},
      );
      // A video consultation that took place is paid in any case, a confirmed one in seven of ten;
      // the other states have no payment.
      if (isVideo && (status === 'done' || (status === 'confirmed' && dice.chance(0.7)))) pay(appointment, dice.chance(0.15) ? 25 : 50);
    }
  }

  // One appointment of each kind for the demo patient.
  const demo: Partial<Parameters<typeof addAppointment>[3]> = { bookedBy: 'patient' };
  // Salma stands in if fewer than two other doctors fit, so the bookings below find a doctor in
  // any case.
  const [second = salma, third = salma] = world.doctors.where(
    (doctor) => doctor.telemed && doctor.usesAgenda && doctor.country === 'tn' && doctor.id !== salma.id,
  );
  book(salma, amira, at(salma, 3, 4), 'confirmed', demo);
  book(karim, amira, workingDay(karim, 2), 'requested', demo);
  book(second, amira, at(second, 9, 2), 'requested', demo);
  // `fillAgenda` finds this one by its key `amira2paid`, and `amira5done` further down, to add
  // documents. Rename them in both places.
  pay(
    book(salma, amira, atMinutes(new Date(now + DAY), 18 * 60 + 20), 'confirmed', {
      ...demo,
      video: { key: 'amira2paid', reason: 'Essoufflement à l’effort', history: 'Hypertension' },
    }),
    50,
  );
  // Confirmed but without a payment, unlike the one before; the next is free and needs none.
  book(salma, amira, atMinutes(new Date(now + 2 * DAY), 18 * 60 + 40), 'confirmed', {
    ...demo,
    video: { key: 'amira3owed', reason: 'Contrôle' },
  });
  book(third, amira, atMinutes(new Date(now + 4 * DAY), 19 * 60), 'confirmed', { ...demo, video: { key: 'amira4free', free: true } });
  book(salma, amira, at(salma, -20, 3), 'done', demo);
  book(second, amira, at(second, -12, 5), 'missed', demo);
  book(third, amira, at(third, -8, 1), 'cancelled', demo);
  // A request whose day has passed without an answer.
  book(karim, amira, workingDay(karim, -5), 'requested', demo);
  pay(
    book(salma, amira, atMinutes(new Date(now - 15 * DAY), 18 * 60), 'done', {
      ...demo,
      video: { key: 'amira5done', held: 18, reason: 'Palpitations' },
    }),
    50,
  );
  book(salma, youssef, at(salma, 5, 8), 'requested', demo);
}
