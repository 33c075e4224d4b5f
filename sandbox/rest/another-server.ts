import { Refusal } from './call.ts';
import type { Form } from './form.ts';

type Change = (value: unknown) => unknown;

const number: Change = (value) => (typeof value === 'string' && /^\d+$/.test(value) ? Number(value) : value);
const text: Change = (value) => (typeof value === 'number' ? String(value) : value);
const numbers: Change = (value) => (Array.isArray(value) ? value.map(number) : value);
const empty: Change = (value) => value ?? '';
const zero: Change = (value) => value ?? '0';
/** What a server makes of nothing that joins its texts carelessly. */
const nullText: Change = (value) => value ?? 'null';
const seconds: Change = (value) => (typeof value === 'string' ? value.replace(/( \d\d:\d\d)$/, '$1:00') : value);
const dayFirst: Change = (value) => (typeof value === 'string' ? value.split('-').reverse().join('/') : value);
const iso: Change = (value) => (typeof value === 'string' ? value.replace(' ', 'T') : value);

const consultation: Record<string, Change> = {
  id: number,
  id_doctor: number,
  id_login: number,
  id_login_doctor: number,
  id_login_patient: number,
  id_patient: number,
  phone: number,
  currency: text,
  price_telemed: (value) => text(value ?? 0),
  price_telemed_euro: text,
  duration: text,
  datetime: seconds,
  duree: empty,
  antecedents: nullText,
  raison: nullText,
  remarques: nullText,
};

/** Fields for which the app relies on no kind of value, by endpoint. What the app compares as it comes, such as the ids of a patient's visits, stays. */
const fields: Record<string, Record<string, Change>> = {
  'appointments/': {
    id_appointment: number,
    phone: number,
    telecurrency: number,
    date_time: seconds,
    date_notified: empty,
    google: zero,
    motif: zero,
    code: empty,
    location: empty,
    email: empty,
  },
  'appreview/': { id: number },
  'doctorDetails/': {
    id: number,
    phones: numbers,
    cnam: text,
    duration: text,
    address_ar: empty,
    bio_ar: empty,
    languages: empty,
    method: empty,
    start: iso,
    end: iso,
  },
  'doctors/': { id: number, lat: text, lng: text, is_online_app: text, has_telemed: text, delegation: empty },
  'doctorInfos/': { id_off: number, duration: number, duration_telemed: text, version_checker: text, method: empty, rib: nullText },
  'doctorsReminders/': { id_remind: number, remdatetime: (value) => `${String(value)} 00:00:00` },
  'getmotifs/': { id_motif: number },
  'getpatientnotif/': { id_notification: number, notif: text, msg: text, is_viewed: number },
  'inbox/': { id: number, id_login: number, from_i_login: number, to_i_login: number, id_inbox: number, date_time: iso },
  'jeuxquenna/': { id: number },
  'locations/': { id_location: number },
  'magazine/': { id: number, id_mag: number, category: number, i_doctor: number },
  'motifConfig/': { i_motif: number },
  'notification/': { id: number, id_app: number, patient: empty },
  'patient/addRdv/': { id: number },
  'patient/rdv/': { id_doctor: number, payed: text, doctor_ar: empty, image: empty },
  'PatientQuestions/': { id: number, id_reply: number, is_helpful: empty },
  'patientFollows/': { id_doctor: number },
  'patientInfo/': { phone: number, pat_gouvernorat: text, pat_delegation: text, birthdate: dayFirst },
  'patients/': { id: number, phone: (value) => number(empty(value)), email: empty, location: empty, country: empty, naiss: empty },
  'pharmaceuticals/': { id: number, classid: number, laboid: number, id_class: number, img: empty, Notice: empty, Indication: empty },
  'pharmacy/': { id_pharmacy: number, phone: number, lat: text, lng: text },
  'publishing/': { id: number },
  'questions/': { id: number, id_reply: number, qkey: number, is_publish: text, height: text, weight: text, location: empty },
  'repondeur/': { id: number, id_appointment: number, device: empty },
  'reviews/': { reply: text },
  'Teleconsult/': consultation,
  'teleconsult/': consultation,
  'virement/': { id_virement: number, amount: text, transfer_fees: text, amount_rs: text, date_time: iso, transfer_datetime: iso },
};

/** Fields that another server leaves out where they hold nothing. */
const leftOut: Record<string, string[]> = { 'inbox/': ['message', 'is_attach'], 'repondeur/': ['is_confirm'] };

/** Endpoints whose answer may be no list at all when nothing is found. */
const withoutLists = ['Teleconsult/', 'doctorsReminders/', 'patients/', 'teleconsult/', 'vantuphone/', 'virement/'];
/** Endpoints whose list may hold one entry that says that there is none. */
const sayingNone = ['PatientQuestions/', 'inbox/', 'locations/', 'notification/', 'pharmacy/', 'questions/'];
/** Endpoints where a write must be answered with something; elsewhere the status alone says that it was done. */
const answering = ['doctorsReminders/', 'patient/rdv/'];

/** An entry that has lost its date. */
const undated = { id: '0', date: null, calendar: { id_app: '0', date: null, patient: null } };

/** The answer only says that a write was done. Nobody needs the number of a message that was sent. */
const isDone = (endpoint: string, json: string) =>
  /^\[?\{"response":"(success|sent)"\}\]?$/.test(json) || (endpoint === 'inbox/' && /^\{"id":"\d+"\}$/.test(json));

/** Requests that anybody may send, signed in or not: they come without a session's fields. */
const anybodys = new RegExp(
  [
    '^(appreview|deeplinkGenerator|doctorDetails|doctors|fcmNotif|getmotifs|getpatientnotif|getPreviewDoctor|inscription|insertMotif)/',
    '^(isversion|jeuxquenna|live|locations|magazine|patient/addRdv|patientFollows|pharmaceuticals|pharmacy|publishing|repondeur)/',
    '^(resetpwd|sendnotif|specialities|support|Teleconsult|updateUserInfo|uploadfile|vantuphone)/',
    '^(inbox/doctor|motifConfig/get|PatientQuestions/(view|category|followersQuest|listpubQuestion))$',
    '^teleconsult/(checkPaid|detail|edit|report|docs|close|linkbysms|getTransactionPatient)$',
  ].join('|'),
);
const withoutId = /^(reviews|PatientQuestions)\/|^teleconsult\/listforpatient$/;
const withoutToken = /^inbox\/(newget|secretary|setread)$/;

/** Another server takes a session's field where none belongs for a wrong one: beside it the form's `id` is often somebody else's. */
export function refuseSurplus(endpoint: string, form: Form): void {
  const request = `${endpoint}${form.text('action')}`;
  const link = endpoint === 'patient/rdv/' && !form.has('id');
  if (
    (form.has('id_token') && (link || anybodys.test(request) || withoutId.test(request)))
    || (form.has('jwt') && (link || anybodys.test(request) || withoutToken.test(request)))
  )
    throw new Refusal(401, `${request} carries no such session field`);
}

/** An answer of the sandbox as another server may give it: with other words, kinds of values and ways to say nothing. */
export function asAnotherServer(endpoint: string, reply: unknown): unknown {
  const whole = endpoint === 'notification/' && Array.isArray(reply) ? [...reply, undated] : reply;
  const said = JSON.stringify(whole).replace('"invalid_code"', '"Code incorrect"').replace('"slot_taken"', '"Réservé"');
  if (endpoint === 'patient/addRdv/' && said.includes('"Code incorrect"')) throw new Refusal(403, 'Code incorrect');
  // Every server says in these words that it doesn't know a teleconsultation's key.
  const json = endpoint === 'Teleconsult/' ? said : said.replace('"No Record Find!"', '"Nothing"');
  if (isDone(endpoint, json)) return answering.includes(endpoint) ? { response: 'Done' } : null;
  if (json === '[]' && withoutLists.includes(endpoint)) return null;
  if ((json === '[]' || json === '{"response":"Nothing"}') && sayingNone.includes(endpoint)) return [{ response: 'Nothing' }];
  if (endpoint === 'stats/') return JSON.parse(json, (_, value: unknown) => text(value));
  const changes = new Map(Object.entries(fields[endpoint] ?? {}));
  return JSON.parse(json, (name, value: unknown) =>
    value === null && leftOut[endpoint]?.includes(name) ? undefined : (changes.get(name)?.(value) ?? value),
  );
}
