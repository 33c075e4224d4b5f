import { type Fields, recordOf } from './form';

/** The same thing asked for again is the same task. Where no action says what is asked for, the names of the fields do. */
export function taskOf(endpoint: string, { action, ...fields }: Fields): string {
  return `${endpoint} ${String(action ?? Object.keys(fields).join())}`.trim();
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

/** What these refuse, their screens say themselves. */
const ownWords = /^(inscription\/|resetpwd\/|patientFollows\/ add$|patient\/addRdv\/ rdv$|Teleconsult\/ new$)/;

/** An answer without any content says that these were not done. */
const answered = /^(doctorsReminders\/ add|patient\/addRdv\/ rdv|Teleconsult\/ new)$/;

/** Also a status may say that the code of a booking is wrong, whichever a server has for it. */
export const refusesCode = (task: string, status: number): boolean =>
  /^(patient\/addRdv\/ rdv|Teleconsult\/ new)$/.test(task) && status >= 403 && status < 500 && status !== 408 && status !== 429;

/** What the server says of it; of a list its first entry counts. */
export const answerIn = (reply: unknown): unknown => (Array.isArray(reply) ? reply[0] : reply);

/** An empty field names none: many a server adds `error: false` to each success. */
export function namesError(answer: unknown): boolean {
  const said = recordOf<{ error?: unknown; Erreur?: unknown; response?: unknown }>(answer);
  return !!(said?.error || said?.Erreur) || said?.response === 'error';
}

/** Whether the server has done what a write asked for. It has, whatever it answers, unless that names an error or lacks what is needed. */
export function isDone(task: string, reply: unknown): boolean {
  const answer = answerIn(reply);
  // A stored file is answered with its name alone.
  if (task.startsWith('uploadfile/')) return typeof answer === 'string' && answer !== '';
  if (answered.test(task) && (answer ?? '') === '') return false;
  const said = recordOf<Record<string, unknown>>(answer) ?? {};
  // What is wrong with a patient's name stands there, in whichever word.
  if (task === 'Teleconsult/ verif' && said['response'] != null) return true;
  if (namesError(answer)) return ownWords.test(task);
  // Here the field alone says it.
  if (task === 'patientFollows/ BroadcastNotification') return !('error' in said);
  return needed[task]?.some((one) => said[one] != null || Object.values(said).includes(one)) ?? true;
}
