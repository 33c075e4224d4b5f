/*
 * Checks with one table how a line's text and its sender decide what it shows as.
 */
import { environment } from '../../../environments/environment';
import { kindOf } from './chat-line';

const uploads = `${environment.webHost}/uploads/`;

// An address counts only if it opens the line and no white space follows; one's own CALL line
// stays text.
it.each([
  ['CALL#hier à 9 h', false, 'call'], ['CALL#hier à 9 h', true, 'text'],
  ['Cliquez ici pour consulter votre ordonnance', false, 'prescription'], ['Modifie votre fiche', false, 'record'],
  [`${uploads}telemed_chat/a.pdf`, true, 'pdf'], [`${uploads}telemed_chat/a.png`, false, 'picture'],
  [`https://x.example/?${uploads}a.pdf`, false, 'text'], [`${uploads}a.pdf et https://x.example`, false, 'text'],
])('%s, own: %s, shows as %s', (msg, own, kind) => expect(kindOf(msg, own)).toBe(kind));
