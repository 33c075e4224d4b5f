import { instant, wall } from '../world/clock.ts';
import type { Doctor, Location, Span, Week } from '../world/entities.ts';
import { hashPassword } from '../world/passwords.ts';
import type { Tables } from '../world/tables.ts';
import { PASSWORD } from './accounts.ts';
import { mobileNumber, type Person, person } from './people.ts';
import { portrait, scene } from './portrait.ts';
import { Dice } from './random.ts';
import { both, specialityShares } from './specialities.ts';

const span = (start: string, end: string): Span => ({ start, end });
const closed: Week[number] = [null, null];

/** Five equal days, a Saturday and a closed Sunday. */
const week = (day: Week[number], saturday: Week[number] = closed): Week => [day, day, day, day, day, saturday, closed];

const practiceWeeks: Week[] = [
  week([span('08:00', '12:00'), span('14:00', '18:00')], [span('08:00', '13:00'), null]),
  week([span('09:00', '13:00'), span('15:00', '19:00')], [span('09:00', '13:00'), null]),
  week([span('08:30', '16:30'), null]),
  week([span('08:00', '13:00'), span('14:30', '17:30')], [span('08:00', '12:00'), null]),
  week([span('10:00', '14:00'), span('16:00', '20:00')], [span('10:00', '14:00'), null]),
];
const queueWeek = week([span('00:00', '24:00'), null], [span('00:00', '24:00'), null]);
const summerWeek = week([span('08:00', '14:00'), null], [span('08:00', '12:00'), null]);
const ramadanWeek = week([span('09:00', '15:00'), null], [span('09:00', '13:00'), null]);
const telemedWeek = week([span('18:00', '21:00'), null], [span('10:00', '12:00'), null]);

const streets = [
  'Avenue Habib Bourguiba|شارع الحبيب بورقيبة',
  'Rue de la Liberté|نهج الحرية',
  'Avenue de la République|شارع الجمهورية',
  'Rue Ibn Khaldoun|نهج ابن خلدون',
  'Avenue Farhat Hached|شارع فرحات حشاد',
  'Rue du Lac|نهج البحيرة',
  'Avenue de Carthage|شارع قرطاج',
];
const faculties = ['Tunis|تونس', 'Sousse|سوسة', 'Sfax|صفاقس', 'Monastir|المنستير'];

/** The demo password's digest, made once. */
export const demoPassword = hashPassword(PASSWORD, 'vantu-demo');

interface Plan {
  person?: Person;
  speciality: number;
  place: Location;
  email?: string;
  changes?: Partial<Doctor>;
}

function addDoctor(world: Tables, dice: Dice, { person: who = person(dice), speciality, place, email, changes }: Plan): Doctor {
  const login = world.logins.add({ role: 'doctor', email: email ?? null, phone: null, password: email ? demoPassword : null, social: [] });
  const usesAgenda = dice.chance(0.8);
  const telemed = usesAgenda && dice.chance(0.4);
  const noTimes = usesAgenda && dice.chance(0.12);
  const street = both(dice.pick(streets));
  const faculty = both(dice.pick(faculties));
  const number = dice.between(1, 120);
  const minutes = dice.pick([15, 20, 30, 30, 40]);
  const feeTnd = dice.pick([35, 40, 50, 60]);
  const practice = world.specialities.at(speciality).name;
  const acts = world.acts.where((act) => act.speciality === speciality);
  const year = wall(new Date()).year - dice.between(4, 28);
  const doctor = world.doctors.add({
    login: login.id,
    speciality,
    governorate: place.parent ?? place.id,
    delegation: place.id,
    title: 'Dr',
    first: who.first,
    last: who.last,
    gender: who.gender,
    country: place.country,
    address: { fr: `${number} ${street.fr}, ${place.name.fr}`, ar: `${number} ${street.ar}، ${place.name.ar}` },
    lat: Number((place.lat + (dice.next() - 0.5) * 0.016).toFixed(6)),
    lng: Number((place.lng + (dice.next() - 0.5) * 0.012).toFixed(6)),
    phones: [`7${dice.digits(7)}`, ''],
    mobiles: [mobileNumber(dice), dice.chance(0.2) ? mobileNumber(dice) : ''],
    photo: null,
    photos: [],
    training: {
      fr: `${practice.fr}, diplômé${who.gender === 'F' ? 'e' : ''} de la faculté de médecine de ${faculty.fr} (${year}).\nAncien${who.gender === 'F' ? 'ne' : ''} interne des hôpitaux.`,
      ar: `${practice.ar}، خريج${who.gender === 'F' ? 'ة' : ''} كلية الطب ب${faculty.ar} (${year}).`,
    },
    languages: dice.pick([
      ['Français', 'Arabe'],
      ['Français', 'Arabe', 'Anglais'],
      ['Arabe', 'Français', 'Italien'],
    ]),
    payment: dice.pick([['ES'], ['ES', 'CQ'], ['ES', 'CQ', 'CB']]),
    registered: instant(wall(new Date()).year - dice.between(1, 6), dice.between(1, 12), dice.between(1, 28)),
    usesAgenda,
    sharesSlots: usesAgenda,
    active: true,
    hidden: false,
    autoConfirm: dice.chance(0.3),
    noTimes,
    homeVisits: dice.chance(0.25),
    insurance: dice.chance(0.6),
    answersQuestions: dice.chance(0.5),
    followService: usesAgenda && dice.chance(0.7),
    ramadan: false,
    minutes,
    telemed,
    feeTnd: telemed ? feeTnd : null,
    feeEur: telemed ? Math.round(feeTnd / 2) : null,
    telemedMinutes: telemed ? 20 : null,
    bankAccount: null,
    takesCalls: telemed && dice.chance(0.5),
    receivers: [],
    weeks: {
      ...(noTimes
        ? { winter: queueWeek, summer: queueWeek }
        : { winter: dice.pick(practiceWeeks), summer: summerWeek, ramadan: ramadanWeek }),
      ...(telemed ? { telemed: telemedWeek } : {}),
    },
    acts: acts.map((act) => ({ act: act.id, active: dice.chance(0.75) })),
    motives: usesAgenda
      ? world.motives
          .where((motive) => motive.speciality === speciality)
          .map((motive) => motive.id)
          .slice(0, dice.between(3, 6))
      : [],
    substitutes: [],
    ...changes,
  });
  // Hours that a doctor changes change in this world alone.
  doctor.weeks = structuredClone(doctor.weeks);
  if (doctor.takesCalls) doctor.receivers = [doctor.id];
  if (email || dice.chance(0.85)) doctor.photo = picture(world, doctor, `dr-${doctor.id}.svg`, portrait(doctor.id, doctor.gender));
  if (email || dice.chance(0.4)) {
    doctor.photos = ['Accueil', 'Salle d’attente', 'Cabinet'].map((room, index) =>
      picture(world, doctor, `cabinet-${doctor.id}-${index + 1}.jpg`, scene(room, doctor.id + index)),
    );
  }
  return doctor;
}

function picture(world: Tables, doctor: Doctor, name: string, svg: string): string {
  world.files.add({ folder: 'offices', name, type: 'image/svg+xml', bytes: Buffer.from(svg), login: doctor.login });
  return `/uploads/offices/${name}`;
}

export interface Cast {
  /** The doctor who has everything switched on, and a secretary. */
  salma: Doctor;
  /** The doctor who receives by queue. */
  karim: Doctor;
}

export function fillDoctors(world: Tables): Cast {
  const dice = new Dice(29);
  const places = world.locations.where((place) => place.parent !== null);
  const find = (name: string): Location => places.find((place) => place.name.fr === name) ?? world.locations.at(1);
  const salma = addDoctor(world, dice, {
    person: { gender: 'F', first: both('Salma|سلمى'), last: both('Ben Youssef|بن يوسف') },
    speciality: 13,
    place: find('Bab Bhar'),
    email: 'docteur@vantu.tn',
    changes: {
      usesAgenda: true,
      sharesSlots: true,
      autoConfirm: false,
      noTimes: false,
      homeVisits: true,
      insurance: true,
      answersQuestions: true,
      followService: true,
      minutes: 30,
      telemed: true,
      feeTnd: 50,
      feeEur: 25,
      telemedMinutes: 20,
      takesCalls: true,
      bankAccount: 'TN5910006035183598478831',
      payment: ['ES', 'CQ', 'CB'],
      weeks: { winter: practiceWeeks[0], summer: summerWeek, ramadan: ramadanWeek, telemed: telemedWeek },
    },
  });
  const secretaryLogin = world.logins.add({
    role: 'secretary',
    email: 'secretaire@vantu.tn',
    phone: null,
    password: demoPassword,
    social: [],
  });
  world.secretaries.add({ login: secretaryLogin.id, doctor: salma.id, name: 'Hela Mansouri' });

  const karim = addDoctor(world, dice, {
    person: { gender: 'H', first: both('Karim|كريم'), last: both('Jaziri|الجزيري') },
    speciality: 36,
    place: find('La Marsa'),
    email: 'docteur2@vantu.tn',
    changes: {
      usesAgenda: true,
      sharesSlots: true,
      autoConfirm: true,
      noTimes: true,
      answersQuestions: true,
      followService: false,
      telemed: false,
      feeTnd: null,
      feeEur: null,
      telemedMinutes: null,
      takesCalls: false,
      minutes: 20,
      weeks: { winter: queueWeek, summer: queueWeek },
    },
  });

  // Half of the doctors practise in Greater Tunis, Sousse and Sfax, as in the country itself.
  const bigTowns = places.filter((place) =>
    ['Tunis', 'Ariana', 'Ben Arous', 'Sousse', 'Sfax'].includes(world.locations.get(place.parent)?.name.fr ?? ''),
  );
  const tunisian = places.filter((place) => place.country === 'tn');
  for (const { id, share } of specialityShares) {
    for (let count = 0; count < share; count++) {
      addDoctor(world, dice, { speciality: id, place: dice.pick(dice.chance(0.5) ? bigTowns : tunisian) });
    }
  }
  // So many dentists in Tunis that their list is longer than a page.
  const tunis = places.filter((place) => world.locations.get(place.parent)?.name.fr === 'Tunis');
  for (let count = 0; count < 24; count++) addDoctor(world, dice, { speciality: 29, place: dice.pick(tunis) });
  for (const speciality of [36, 13, 72]) {
    addDoctor(world, dice, { speciality, place: dice.pick(places.filter((place) => place.country === 'ma')) });
  }
  return { salma, karim };
}
