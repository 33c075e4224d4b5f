import { ago, dayStart } from '../world/clock.ts';
import { isoDay, lastMonths, readDate } from '../world/dates.ts';
import type { Doctor, Notification } from '../world/entities.ts';
import type { Tables } from '../world/tables.ts';
import type { Patients } from './appointments.ts';
import type { Cast } from './doctors.ts';
import { Dice } from './random.ts';

/** A hidden doctor, one who is replaced today and one on leave. */
export function fillAbsences(world: Tables, { salma }: Cast): void {
  const [hidden, replaced, away] = world.doctors.where((doctor) => doctor.usesAgenda && !doctor.noTimes && doctor.id !== salma.id) as [
    Doctor,
    Doctor,
    Doctor,
  ];
  hidden.hidden = true;
  const [today, end] = [isoDay(ago(1)), isoDay(ago(-6))];
  replaced.substitutes.push({ name: { fr: 'Nadia Rezgui', ar: 'نادية الرزقي' }, firstDay: today, lastDay: end });
  world.leaves.add({ doctor: away.id, title: 'Congé annuel', start: dayStart(new Date()), end: dayStart(new Date(), 12) });
  const monday = dayStart(new Date(), 13);
  world.leaves.add({
    doctor: salma.id,
    title: 'Congrès de cardiologie',
    start: readDate(`${isoDay(monday)} 14:00`) ?? monday,
    end: readDate(`${isoDay(dayStart(monday, 1))} 12:00`) ?? monday,
  });
  world.leaves.add({ doctor: salma.id, title: 'Vacances', start: dayStart(new Date(), -60), end: dayStart(new Date(), -50) });
}

/** Follows, messages, calls and notices of the demo people. */
export function fillContacts(world: Tables, { salma, karim }: Cast, { amira, others }: Patients): void {
  const dice = new Dice(20);
  const dentist = world.doctors.find((one) => one.speciality === 29 && one.usesAgenda && !one.hidden) ?? karim;
  const follow = (patient: number, doctor: number) =>
    world.follows.add({ patient, doctor, muted: false, source: 'app', since: ago(dice.between(3, 200)) });
  for (const doctor of [salma, karim, dentist]) follow(amira.id, doctor.id);
  for (const patient of others.slice(0, 14)) follow(patient.id, salma.id);
  world.broadcasts.add({
    doctor: salma.id,
    title: 'Vaccin contre la grippe',
    text: 'Le vaccin est disponible au cabinet.\nPensez à prendre rendez-vous.',
    sent: ago(9),
  });

  const secretary = world.secretaries.find((one) => one.doctor === salma.id);
  const say = (from: number, to: number, text: string, days: number, minutes: number, read = true) =>
    world.messages.add({ from, to, text, sent: ago(days, minutes), read, question: null, appointment: null, files: [] });
  say(amira.login, salma.login, 'Bonjour docteur, dois-je venir à jeun demain ?', 3, 50);
  say(salma.login, amira.login, 'Bonjour Amira, non, ce n’est pas nécessaire.', 3, 20);
  say(amira.login, salma.login, 'Merci beaucoup !', 3, 10);
  say(salma.login, amira.login, 'N’oubliez pas d’apporter vos anciens examens.', 0, 95, false);
  say(karim.login, amira.login, 'Votre certificat est prêt.', 1, 30, false);
  others.slice(0, 12).forEach((patient, index) => {
    say(patient.login, salma.login, 'Bonjour docteur, j’ai une question sur mon traitement.', index, 200 + index, index > 3);
    if (index % 2) say(salma.login, patient.login, 'Bonjour, prenez-le le matin avec un peu d’eau.', index, 100 + index);
  });
  if (secretary) {
    say(secretary.login, salma.login, 'Le patient de 15 h a appelé, il aura dix minutes de retard.', 0, 240);
    say(salma.login, secretary.login, 'Merci Hela.', 0, 230);
  }

  const notice = (login: number, kind: Notification['kind'], about: number, sender: string, text: string, created: Date, seen: boolean) =>
    world.notifications.add({ login, kind, about, sender, text, created, seen });
  const doctorName = 'Dr Salma Ben Youssef';
  const next = world.appointments.find((one) => one.patient === amira.id && one.doctor === salma.id && one.status === 'confirmed');
  const question = world.questions.find((one) => one.patient === amira.id);
  if (question) notice(amira.login, 'quest', question.id, doctorName, 'a répondu à votre question', ago(5), true);
  notice(amira.login, 'inbox', salma.login, doctorName, 'null', ago(2, 180), true);
  if (next) notice(amira.login, 'rdv', next.id, doctorName, 'a confirmé votre rendez-vous', ago(1), false);
  notice(amira.login, 'inbox', salma.login, doctorName, 'N’oubliez pas d’apporter vos anciens examens.', ago(0, 95), false);
  for (const request of world.appointments
    .where((one) => one.doctor === salma.id && one.bookedBy === 'patient' && one.start.getTime() > Date.now())
    .slice(0, 25)) {
    for (const login of [salma.login, ...(secretary ? [secretary.login] : [])])
      notice(
        login,
        'rdv',
        request.id,
        request.given.name,
        'a demandé un rendez-vous',
        ago(dice.between(0, 4), dice.between(1, 900)),
        false,
      );
  }

  for (let index = 0; index < 14; index++) {
    const outcome = dice.pick(['held', 'missed', 'callback'] as const);
    world.phoneCalls.add({
      patient: dice.pick(others).id,
      doctor: salma.id,
      started: ago(14 - index, dice.between(0, 500)),
      outcome,
      minutes: outcome === 'held' ? dice.between(2, 15) : null,
    });
  }
  for (const key of lastMonths(12).reverse()) {
    world.monthCounts.add({ doctor: salma.id, month: key, kind: 'profile', number: dice.between(80, 320) });
    world.monthCounts.add({ doctor: salma.id, month: key, kind: 'call', number: dice.between(10, 60) });
    world.monthCounts.add({ doctor: salma.id, month: key, kind: 'publication', number: dice.between(100, 900) });
  }
}
