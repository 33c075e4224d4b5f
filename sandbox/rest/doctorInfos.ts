/*
 * Shows and changes a doctor's own record: profile, switches, opening weeks, acts, substitutes,
 * photos, video consultation, calls, leave and password. Each action first resolves the doctor
 * from the form's `id`. An edit applies the JSON profile, if there is one, and then runs the
 * smaller editors in turn, each writing straight to the same doctor object. The helpers at the top
 * turn loosely typed JSON into text, spans and weeks, so a value of the wrong type becomes empty
 * text or null instead of an exception.
 */
import { dayTime, readClock } from '../world/dates.ts';
import type { Doctor, Season, Span, Week } from '../world/entities.ts';
import { type Fields, isRecord, recordsOf } from '../world/fields.ts';
import { storeBase64 } from '../world/files.ts';
import { isPassword } from '../world/passwords.ts';
import { readId } from '../world/table.ts';
import { doctorProfileRecord } from '../world/views/doctor.ts';
import { byAction, type Call, Refusal } from './call.ts';

/**
 * Booleans, null, lists and objects become empty text. A flag compared with '1' therefore accepts
 * 1 and "1", but not true.
 */
const words = (value: unknown): string => (typeof value === 'string' || typeof value === 'number' ? String(value) : '');

/** Two numbers written as "a / b". */
function numbers(value: unknown): [string, string] {
  // "71 / 72" gives ["71", "72"], and "71" alone gives ["71", ""]. The word "null" in second place
  // also counts as no number.
  const [first = '', second = ''] = words(value)
    .split('/')
    .map((part) => part.trim());
  return [first, second === 'null' ? '' : second];
}

function readSpan(value: unknown): Span | null {
  if (!isRecord(value)) return null;
  const [start, end] = [words(value['start']), words(value['end'])];
  // A span needs two readable times; with only one of them the whole span is null.
  return readClock(start) === undefined || readClock(end) === undefined ? null : { start, end };
}

/** Seven days under the keys "1" to "7". */
function readWeek(value: Fields): Week {
  // Index 0 reads key "1". Each day has exactly two spans, and a missing day or span becomes null,
  // so the result always replaces a whole week.
  return Array.from({ length: 7 }, (_, index) => {
    const day = value[String(index + 1)];
    return Array.isArray(day) ? [readSpan(day[0]), readSpan(day[1])] : [null, null];
  });
}

/** The path of a stored practice picture, from its whole address; undefined for any other address. */
const photoPath = (address: string): string | undefined => /\/uploads\/offices\/[^/?#]+$/.exec(address)?.[0];

/** The form's `edit`: the profile as one JSON object. */
function editProfile({ world }: Call, doctor: Doctor, edit: Fields): void {
  // Only a missing key keeps the present text; a key with an empty value clears it.
  const text = (name: string, now: string): string => (name in edit ? words(edit[name]) : now);
  // An id that matches no location leaves the doctor where he is.
  const place = (name: string, now: number): number => world.locations.get(edit[name])?.id ?? now;
  doctor.title = text('type', doctor.title);
  doctor.first = { fr: text('firstName', doctor.first.fr), ar: text('firstName_ar', doctor.first.ar) };
  doctor.last = { fr: text('lastName', doctor.last.fr), ar: text('lastName_ar', doctor.last.ar) };
  doctor.address = { fr: text('address', doctor.address.fr), ar: text('address_ar', doctor.address.ar) };
  doctor.training = { fr: text('diploma', doctor.training.fr), ar: text('diploma_ar', doctor.training.ar) };
  doctor.governorate = place('i_gouvernorat', doctor.governorate);
  doctor.delegation = place('i_delegation', doctor.delegation);
  if ('phone' in edit) doctor.phones = numbers(edit['phone']);
  if ('mobile' in edit) doctor.mobiles = numbers(edit['mobile']);
  if ('cnam' in edit) doctor.insurance = words(edit['cnam']) === '1';
  // "a, b," becomes ["a", "b"]: the filter drops the empty part after the last comma.
  if ('method' in edit)
    doctor.payment = words(edit['method'])
      .split(',')
      .map((code) => code.trim())
      .filter(Boolean);
  // Empty text, zero and anything that is not a number are all falsy after Number(), so the
  // present duration stays.
  doctor.minutes = Number(text('duration', '')) || doctor.minutes;
}

function editPhotos({ world, form }: Call, doctor: Doctor): void {
  const store = (text: string): string => `/uploads/offices/${storeBase64(world, 'offices', 'png', text, doctor.login).name}`;
  const sent = (field: string): string | undefined => photoPath(form.text(field));
  // The address of a picture already stored wins over picture data sent along, so one call adds at
  // most one photo.
  const added = sent('photocab') ?? (form.maybe('photo') ? store(form.text('photo')) : undefined);
  if (added) doctor.photos = [...doctor.photos, added];
  // Runs after the adding, and only takes the path off the doctor's list. An address outside the
  // practice folder matches no entry.
  if (form.has('delphoto')) doctor.photos = doctor.photos.filter((photo) => photo !== sent('delphoto'));
  if (form.maybe('image')) doctor.photo = store(form.text('image'));
  else if (sent('imageurl')) doctor.photo = sent('imageurl') ?? null;
}

function editTelemed({ form }: Call, doctor: Doctor): void {
  if (form.has('is_telemed')) doctor.telemed = form.flag('is_telemed');
  if (form.has('price_telemed')) doctor.feeTnd = form.number('price_telemed');
  if (form.has('price_telemed_euro')) doctor.feeEur = form.number('price_telemed_euro');
  if (form.has('duration_telemed')) doctor.telemedMinutes = form.number('duration_telemed');
  if (form.has('rib')) doctor.bankAccount = form.maybe('rib');
}

function editCalls({ world, form }: Call, doctor: Doctor): void {
  if (form.has('has_call')) doctor.takesCalls = form.flag('has_call');
  if (!form.has('receivers_call')) return;
  const staff = [doctor.id, ...world.secretaries.where((one) => one.doctor === doctor.id).map((one) => one.id)];
  // Ids other than the doctor's and his secretaries' are dropped silently: with doctor 3 and
  // secretary 8, the ids 3, 8, 9 leave 3 and 8.
  doctor.receivers = form.ids('receivers_call').filter((id) => staff.includes(id));
}

function editSwitches({ form }: Call, doctor: Doctor): void {
  if (form.has('homevisit')) doctor.homeVisits = form.flag('homevisit');
  if (form.has('share_availability')) doctor.sharesSlots = form.flag('share_availability');
  if (form.has('auto_confirm_app')) doctor.autoConfirm = form.flag('auto_confirm_app');
  if (form.has('no_app_time')) doctor.noTimes = form.flag('no_app_time');
  if (form.has('vantulink')) doctor.followService = form.flag('vantulink');
}

function editLists({ world, form }: Call, doctor: Doctor): void {
  const opening = form.json('opening');
  // Checked before the loop writes any week, so a refused set of hours leaves all weeks as they
  // were. The telemed week is optional.
  if (isRecord(opening) && ![opening['ramadan'], opening['summer'], opening['winter']].every(isRecord))
    throw new Refusal(400, 'Each season has a week');
  for (const season of ['ramadan', 'summer', 'winter', 'telemed'] satisfies Season[]) {
    const week = isRecord(opening) ? opening[season] : undefined;
    if (isRecord(week)) doctor.weeks[season] = readWeek(week);
  }
  for (const act of recordsOf(form.json('acts'))) {
    // Only acts the doctor already has can be switched on or off; unknown ids are passed over.
    const known = doctor.acts.find((one) => one.act === readId(act['id']));
    if (known) known.active = words(act['active']) === '1';
  }
  if (form.maybe('newact')) {
    const name = form.text('newact');
    // The one name given serves for both languages, and the act is filed under the doctor's
    // speciality, where the search's list of acts finds it.
    doctor.acts.push({ act: world.acts.add({ name: { fr: name, ar: name }, speciality: doctor.speciality }).id, active: true });
  }
  const substitutes = form.json('substitutes');
  // The list sent replaces the old one, so an empty list removes all substitutes, while leaving
  // the field out keeps them.
  if (Array.isArray(substitutes)) {
    doctor.substitutes = recordsOf(substitutes).map((one) => ({
      name: { fr: words(one['name']), ar: words(one['name_ar']) },
      firstDay: words(one['start_date']),
      lastDay: words(one['end_date']),
    }));
  }
}

/** Leave and absences: listed, added or deleted by `do`. */
function leave({ world, form }: Call, doctor: Doctor) {
  // All three branches work on this doctor's leaves alone, so the id of another doctor's leave
  // finds nothing to delete.
  const own = world.leaves.where((one) => one.doctor === doctor.id);
  const wish = form.text('do');
  if (wish === 'new') {
    const [start, end] = [form.date('start'), form.date('end')];
    if (!start || !end || end <= start) throw new Refusal(400, 'A leave ends after it starts');
    // Touching is allowed, overlapping is not. Beside a leave from the 10th to the 12th, one from
    // the 12th to the 14th passes, but the 11th to the 13th is refused.
    if (own.some((one) => start < one.end && end > one.start)) throw new Refusal(400, 'Falls on another leave');
    world.leaves.add({ doctor: doctor.id, title: form.text('title'), start, end });
  } else if (wish === 'delete') {
    const found = own.find((one) => one.id === form.id('id_off'));
    if (found) world.leaves.remove(found);
  } else {
    return [
      {
        conge: own.map((one) => ({ id_off: String(one.id), title: one.title, start_date: dayTime(one.start), end_date: dayTime(one.end) })),
      },
    ];
  }
  return { response: 'success' };
}

/** The doctor's own record; his secretary sees and changes it too. */
export const doctorInfos = byAction({
  view: (call) => [doctorProfileRecord(call.world, call.doctor('id'))],
  /** Only what the form holds changes. */
  edit: (call) => {
    const doctor = call.doctor('id');
    const edit = call.form.json('edit');
    if (isRecord(edit)) editProfile(call, doctor, edit);
    for (const change of [editSwitches, editLists, editPhotos, editTelemed, editCalls]) change(call, doctor);
    return { response: 'success' };
  },
  conges: (call) => leave(call, call.doctor('id')),
  password: (call) => {
    call.doctor('id');
    const login = call.login();
    // A wrong old password is an ordinary reply whose text tells the outcome, not a Refusal.
    if (!isPassword(call.form.text('oldpass'), login.password)) return [{ password: 'Wrong Old Password' }];
    call.world.setPassword(login, call.form.text('newpass'), call.session());
    return [{ password: 'Password Successfully Changed' }];
  },
});
