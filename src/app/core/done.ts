import { type Fields, recordOf } from './form';

/** What kind of request it is. Where no action says what is asked for, the names of the fields do; leave is read and changed by one action. */
export function requestKind(endpoint: string, { action, do: change, ...fields }: Fields): string {
  return `${endpoint} ${String(action ?? Object.keys(fields).join())}${change ? `-${String(change)}` : ''}`.trim();
}

/** What exactly is to be done: another patient, another text or another file is another task. Without any details it is the kind alone. */
export function taskOf(endpoint: string, fields: Fields): string {
  const { action: _, ...details } = fields;
  const told = JSON.stringify(details, (_name, value: unknown) =>
    value instanceof File ? [value.name, value.size, value.lastModified] : value,
  );
  return told === '{}' ? requestKind(endpoint, fields) : `${requestKind(endpoint, fields)} ${told}`;
}

/** Where the app can't go on with any answer: the fields or words of which it must hold one. */
const needed: Readonly<Record<string, readonly string[]>> = {
  'appreview/ add': ['id'],
  'doctorInfos/ password': ['Password Successfully Changed', 'Wrong Old Password'],
  'Teleconsult/ convertconsult': ['success'],
  'Teleconsult/ newconsult': ['success'],
  'vantuphone/ insert': ['id'],
  'virement/ requesttransfer': ['id_virement'],
};

/** What these refuse, their screens say themselves, or nobody needs to hear. */
const ownWords = /^(inscription\/|resetpwd\/|patientFollows\/ add$|patient\/rdv\/ linkApp$|patient\/addRdv\/ rdv$|Teleconsult\/ new$)/;

/** An answer without any content says that these were not done. */
const answered = /^(doctorsReminders\/ add|patient\/addRdv\/ rdv|Teleconsult\/ new)$/;

/** Also a status may say that the code of a booking is wrong, whichever a server has for it. */
export const refusesCode = (kind: string, status: number): boolean =>
  /^(patient\/addRdv\/ rdv|Teleconsult\/ new)$/.test(kind) && status >= 403 && status < 500 && status !== 408 && status !== 429;

/** What the server says of it; of a list its first entry counts. */
export const answerIn = (reply: unknown): unknown => (Array.isArray(reply) ? reply[0] : reply);

/** An empty field names none: many a server adds `error: false` to each success. */
export function namesError(answer: unknown): boolean {
  const said = recordOf<{ error?: unknown; Erreur?: unknown; response?: unknown }>(answer);
  return !!(said?.error || said?.Erreur) || said?.response === 'error';
}

/** Whether the server has done what a write asked for. It has, whatever it answers, unless that names an error or lacks what is needed. */
export function isDone(kind: string, reply: unknown): boolean {
  const answer = answerIn(reply);
  // A stored file is answered with its name alone.
  if (kind.startsWith('uploadfile/')) return typeof answer === 'string' && answer !== '';
  if (answered.test(kind) && (answer ?? '') === '') return false;
  const said = recordOf<Record<string, unknown>>(answer) ?? {};
  // What is wrong with a patient's name stands there, in whichever word.
  if (kind === 'Teleconsult/ verif' && said['response'] != null) return true;
  if (namesError(answer)) return ownWords.test(kind);
  // Here the field alone says it.
  if (kind === 'patientFollows/ BroadcastNotification') return !('error' in said);
  return needed[kind]?.some((one) => said[one] != null || Object.values(said).includes(one)) ?? true;
}
