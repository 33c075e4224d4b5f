/*
 * Shapes one stored doctor into several records, from a short label to the full record of the
 * practice. `doctorLabel` resolves speciality, titled names and picture, and the card, the search
 * line and the public profile pick from it; the practice's own record reads the tables itself.
 * Small helpers for place, leave and substitutes keep those parts alike wherever they appear.
 * Opening hours and the open state depend on the moment of the call, so the same doctor can give
 * different records at different times.
 */
import { dayTime, isoDay } from '../dates.ts';
import type { Doctor, Week } from '../entities.ts';
import { isOpen, weekOn } from '../hours.ts';
import { nameAr, nameFr, titledAr, titledFr } from '../names.ts';
import type { World } from '../world.ts';

/** Compact text with the keys "1" to "7", two entries a day: readers compare it letter by letter. */
export const weekText = (week: Week | undefined): string | null =>
  week ? JSON.stringify(Object.fromEntries(week.map((day, index) => [index + 1, day]))) : null;

/** Several flags of the doctor's own record are "1" or null. */
const on = (flag: boolean): '1' | null => (flag ? '1' : null);
/**
 * The numeric counterpart of `on`: false is 0 here and null there. The two are not
 * interchangeable, because the difference survives in the JSON.
 */
const bit = (flag: boolean): 0 | 1 => (flag ? 1 : 0);
/**
 * The separator stays even when one half is empty, so the position still tells which number it is:
 * ['71', ''] gives "71 / " and ['', '71'] gives " / 71". Two empty halves give null.
 */
const pair = ([first, second]: [string, string]): string | null => (first || second ? `${first} / ${second}` : null);

/** The photo's address; the generic picture when there is none. */
export const photoUrl = (world: World, doctor: Doctor): string => `${world.web}${doctor.photo ?? '/img/img.png'}`;
/**
 * Points into the `thumbnail` folder: '/offices/a.png' becomes '/offices/thumbnail/a.png', and a
 * path without '/offices/' stays as it is. Unlike `photoUrl`, a doctor without a photo gets an
 * empty string, not the generic picture.
 */
const largePhotoUrl = (world: World, doctor: Doctor): string =>
  doctor.photo ? `${world.web}${doctor.photo.replace('/offices/', '/offices/thumbnail/')}` : '';

/** The doctor in the records of other things, with his title. */
export function doctorLabel(world: World, doctor: Doctor) {
  const speciality = world.specialities.at(doctor.speciality).name;
  return {
    doctor: titledFr(doctor),
    doctor_ar: titledAr(doctor),
    speciality: speciality.fr,
    speciality_ar: speciality.ar,
    image: photoUrl(world, doctor),
  };
}

/** The doctor who stands behind an answer. */
export function doctorCard(world: World, doctor: Doctor) {
  // The label's keys differ from the card's, so they are renamed here: `doctor` becomes `name`,
  // `doctor_ar` becomes `name_ar` and `image` becomes `img`. The names therefore carry the title,
  // unlike those in the search line.
  const { doctor: name, doctor_ar, speciality, speciality_ar, image } = doctorLabel(world, doctor);
  return {
    id: String(doctor.id),
    img: image,
    name,
    name_ar: doctor_ar,
    speciality,
    speciality_ar,
    id_speciality: String(doctor.speciality),
    gender: doctor.gender,
  };
}

/**
 * Spread into both the search line and the public profile, so a key renamed here changes in both.
 */
function place(world: World, doctor: Doctor) {
  const governorate = world.locations.at(doctor.governorate).name;
  const delegation = world.locations.at(doctor.delegation).name;
  return { gouvernorat: governorate.fr, gouvernorat_ar: governorate.ar, delegation: delegation.fr, delegation_ar: delegation.ar };
}

/**
 * Filters by doctor alone: leaves that are already over are listed too, and nothing is sorted
 * here.
 */
const holidays = (world: World, doctor: Doctor) =>
  world.leaves.where((leave) => leave.doctor === doctor.id).map((leave) => ({ start: dayTime(leave.start), end: dayTime(leave.end) }));

/**
 * Substitutes are stored inside the doctor, so no table is read; their first and last day pass
 * through without formatting.
 */
const substitutes = (doctor: Doctor) =>
  doctor.substitutes.map((one) => ({ name: one.name.fr, name_ar: one.name.ar, start_date: one.firstDay, end_date: one.lastDay }));

/** One line of a search. */
export function doctorListRecord(world: World, doctor: Doctor) {
  // The label's titled names are left out on purpose of the record below, which takes the plain
  // ones from `nameFr` and `nameAr`.
  const { speciality, speciality_ar, image } = doctorLabel(world, doctor);
  // Three outcomes: true gives 'Ouvert', false gives 'Fermé', and null stays null in this record.
  // `doctorDetailsRecord` has only two words and shows null as 'Fermé'.
  const open = isOpen(doctor);
  return {
    id: String(doctor.id),
    name: nameFr(doctor),
    name_ar: nameAr(doctor),
    speciality,
    speciality_ar,
    img: image,
    gender: doctor.gender,
    ...place(world, doctor),
    lat: doctor.lat,
    lng: doctor.lng,
    hours: weekText(weekOn(doctor, new Date())),
    hours_telemed: weekText(doctor.weeks.telemed),
    openclose: open === null ? null : open ? 'Ouvert' : 'Fermé',
    is_pro: bit(doctor.usesAgenda),
    is_online_app: bit(doctor.sharesSlots),
    has_telemed: bit(doctor.telemed),
    price_telemed: doctor.feeTnd,
    duration_telemed: doctor.telemedMinutes,
    bio: doctor.training.fr,
    bio_ar: doctor.training.ar,
    spec: String(doctor.speciality),
    distance: '',
  };
}

/** The public profile. */
export function doctorDetailsRecord(world: World, doctor: Doctor) {
  const { speciality, speciality_ar, image } = doctorLabel(world, doctor);
  // NFD splits "é" into "e" and a separate accent, so the filter after it drops just the accent;
  // in the other order the whole letter would vanish. "Pédiatre" and "Ali Ben Salah" give
  // "pediatre-ali-ben-salah". Digits and other scripts are dropped too, so different doctors may
  // share a slug, and the id behind it in `url` tells them apart.
  const slug = `${speciality}-${nameFr(doctor)}`
    .normalize('NFD')
    .replace(/[^A-Za-z\s-]/g, '')
    .replace(/\s+/g, '-')
    .toLowerCase();
  // Empty Arabic texts, languages and payment methods become null here, whereas the search line
  // and the doctor's own record pass on empty text. `filter(Boolean)` removes the unused halves of
  // the two number pairs, so `phones` may hold from none to four entries.
  return {
    id: String(doctor.id),
    name: nameFr(doctor),
    name_ar: nameAr(doctor),
    speciality,
    speciality_ar,
    speciality_id: String(doctor.speciality),
    img: image,
    imgx2: largePhotoUrl(world, doctor),
    gender: doctor.gender,
    phones: [...doctor.phones, ...doctor.mobiles].filter(Boolean),
    loginid: String(doctor.login),
    url: `${world.web}/medecin/${slug}-${doctor.id}.html`,
    location: doctor.address.fr,
    address_ar: doctor.address.ar || null,
    ...place(world, doctor),
    i_gouvernorat: String(doctor.governorate),
    pays_doc: doctor.country,
    lat: doctor.lat,
    lng: doctor.lng,
    bio: doctor.training.fr,
    bioall: doctor.training.fr,
    bio_ar: doctor.training.ar || null,
    languages: doctor.languages.join(',') || null,
    method: doctor.payment.join(',') || null,
    cnam: bit(doctor.insurance),
    photos: doctor.photos.map((photo) => `${world.web}${photo}`),
    hours: weekText(weekOn(doctor, new Date())),
    hours_telemed: weekText(doctor.weeks.telemed),
    duration: String(doctor.minutes),
    holiday: holidays(world, doctor),
    no_app_time: bit(doctor.noTimes),
    openclose: isOpen(doctor) ? 'Ouvert' : 'Fermé',
    substitutes: substitutes(doctor),
    is_pro: bit(doctor.usesAgenda),
    is_online_app: bit(doctor.sharesSlots),
    is_active: bit(doctor.active),
    has_telemed: bit(doctor.telemed),
    has_call: bit(doctor.takesCalls),
    is_hide_plus: bit(doctor.hidden),
  };
}

/** The doctor's own record, as he and his secretary see it. */
export function doctorProfileRecord(world: World, doctor: Doctor) {
  const speciality = world.specialities.at(doctor.speciality);
  const { winter, summer, ramadan, telemed } = doctor.weeks;
  // Fills the gap for a season without its own week: first the week that applies today, then an
  // empty string if there is none. With only `winter` stored, `summer` therefore shows today's
  // week. `ramadan` and `telemed` bypass this helper below and stay null when absent.
  const text = (week: Week | undefined): string => weekText(week ?? weekOn(doctor, new Date())) ?? '';
  // `opening` changes its shape: an object as soon as one of the four weeks exists, otherwise an
  // empty array. `image` has no generic picture to fall back on, so an absent photo passes through
  // as stored. Flags come in three forms, "1" or null, 1 or 0, and "1" or "0", so choose the
  // helper per key and not by habit.
  return {
    id_doctor: String(doctor.id),
    type: doctor.title,
    firstname: doctor.first.fr,
    lastname: doctor.last.fr,
    firstname_ar: doctor.first.ar,
    lastname_ar: doctor.last.ar,
    diploma: doctor.training.fr,
    diploma_ar: doctor.training.ar,
    speciality: { id_speciality: String(speciality.id), title: speciality.name.fr },
    image: doctor.photo && `${world.web}${doctor.photo}`,
    photos: doctor.photos.map((photo) => `${world.web}${photo}`),
    location: {
      address: doctor.address.fr,
      address_ar: doctor.address.ar,
      state: { id_location: String(doctor.governorate), name: world.locations.at(doctor.governorate).name.fr },
      city: { id_location: String(doctor.delegation) },
    },
    pays_doc: doctor.country,
    phone: pair(doctor.phones),
    mobile: pair(doctor.mobiles),
    homevisit: on(doctor.homeVisits),
    share_availability: on(doctor.sharesSlots),
    auto_confirm_app: on(doctor.autoConfirm),
    no_app_time: on(doctor.noTimes),
    method: doctor.payment.join(','),
    cnam: bit(doctor.insurance),
    duration: String(doctor.minutes),
    acts: doctor.acts.map(({ act, active }) => ({ id: String(act), name: world.acts.at(act).name.fr, active: bit(active) })),
    motifs: doctor.motives.map((id) => ({ id: String(id), title: world.motives.at(id).name.fr })),
    substitutes: substitutes(doctor),
    holiday: holidays(world, doctor),
    opening:
      winter || summer || ramadan || telemed
        ? { winter: text(winter), summer: text(summer), ramadan: weekText(ramadan), telemed: weekText(telemed) }
        : [],
    is_ramadan: bit(doctor.ramadan),
    has_telemed: bit(doctor.telemed),
    price_telemed: doctor.feeTnd,
    price_telemed_euro: doctor.feeEur,
    duration_telemed: doctor.telemedMinutes,
    rib: doctor.bankAccount,
    has_call: bit(doctor.takesCalls),
    receivers_call: doctor.receivers.join(',') || null,
    is_vantu_link: on(doctor.followService),
    is_mreply: doctor.answersQuestions ? '1' : '0',
    version_checker: 1,
    register_date: isoDay(doctor.registered),
    version_os: '14',
  };
}
