/*
 * Checks how a chat line is sorted by its text and its sender. The same `CALL` line is a notice
 * from the doctor and plain text from the patient.
 */
import { environment } from '../../../../environments/environment';
import { lineKind } from './chat-line';

const uploads = `${environment.webHost}/uploads/`;

// The last two rows hold a stored address inside a longer text, once after a foreign host and once
// before other words; both must stay text.
it.each([
  ['CALL#hier à 9 h', true, 'call'],
  ['CALL', true, 'call'],
  ['CALL#hier à 9 h', false, 'text'],
  ['Cliquez ici pour consulter votre ordonnance', true, 'prescription'],
  ['Modifie votre fiche', true, 'record'],
  [`${uploads}telemed_chat/a.pdf`, false, 'document'],
  [`${uploads}telemed_chat/A.PDF`, true, 'document'],
  [`${uploads}telemed_chat/a.png`, true, 'picture'],
  [`https://x.example/?${uploads}a.pdf`, true, 'text'],
  [`${uploads}a.pdf et https://x.example`, false, 'text'],
])('%s, from the doctor: %s, shows as %s', (msg, fromDoctor, kind) => expect(lineKind(msg, fromDoctor)).toBe(kind));
