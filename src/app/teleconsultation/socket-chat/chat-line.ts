import { environment } from '../../../environments/environment';
import { storedAddress } from '../../core/uploads.service';

/** What the doctor's app tells in his name. */
export type Notice = 'call' | 'prescription' | 'record';
export type LineKind = Notice | 'pdf' | 'picture' | 'text';

const uploads = `${environment.webHost}/uploads/`;

export const fileAddress = (storedName: string): string => storedAddress('telemed_chat', storedName);

/** A line that is a file's address shows the file; nothing from elsewhere is loaded. */
export function kindOf(msg: string, fromDoctor: boolean): LineKind {
  if (fromDoctor) {
    if (msg.split('#')[0] === 'CALL') return 'call';
    if (msg === 'Cliquez ici pour consulter votre ordonnance') return 'prescription';
    if (msg === 'Modifie votre fiche') return 'record';
  }
  if (!msg.startsWith(uploads) || /\s/.test(msg)) return 'text';
  return /\.pdf$/i.test(msg) ? 'pdf' : 'picture';
}
