import { type Fields, recordOf } from './form';

/** The same thing asked for again is the same task. Where no action says what is asked for, the names of the fields do. */
export function taskOf(endpoint: string, { action, ...fields }: Fields): string {
  return `${endpoint} ${String(action ?? Object.keys(fields).join())}`.trim();
}

/**
 * Where "success" isn't the only answer to go on with: the fields or words that are one as well, such as the id of what was
 * made, or a refusal that the screen puts into words of its own. Two endpoints name nothing but errors: "any" record is one.
 */
const answers: Readonly<Record<string, readonly string[] | 'any'>> = {
  'appreview/ add': ['id'],
  'doctorInfos/ password': ['Password Successfully Changed', 'Wrong Old Password'],
  'inbox/ send': ['id'],
  'inscription/': 'any',
  'jeuxquenna/': ['id'],
  'patient/addRdv/ rdv': ['id', 'invalid_code', 'slot_taken', 'not_available'],
  'patientFollows/ add': ['exist', 'error'],
  'patientInfo/ edit': ['pwd incorrect'],
  'resetpwd/': 'any',
  'Teleconsult/ code': ['sent'],
  'Teleconsult/ new': ['id', 'invalid_code', 'slot_taken', 'not_available'],
  'vantuphone/ insert': ['id'],
  'virement/ requesttransfer': ['id_virement'],
};

/** Whether the server has done what a write asked for. Only its reply says so: an error, another word or nothing at all doesn't. */
export function isDone(task: string, reply: unknown): boolean {
  const answer: unknown = Array.isArray(reply) ? reply[0] : reply;
  // A stored file is answered with its name alone.
  if (typeof answer === 'string') return task.startsWith('uploadfile/') && answer !== '';
  const said = recordOf<Record<string, unknown>>(answer);
  if (!said) return false;
  const others = answers[task] ?? answers[task.replace(/ .*/, '')] ?? [];
  return /\bsuccess/i.test(String(said['response']))
    || (others === 'any' ? !('response' in said) : others.some((one) => said[one] != null || Object.values(said).includes(one)));
}
