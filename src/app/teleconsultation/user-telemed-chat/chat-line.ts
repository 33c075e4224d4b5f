import { environment } from '../../../environments/environment';
import { storedAddress } from '../../core/uploads.service';

/** What the patient's own lines and the doctor's look like. */
export type LineKind = 'call' | 'prescription' | 'record' | 'pdf' | 'picture' | 'text';

const uploads = `${environment.webHost}/uploads/`;

export const fileAddress = (storedName: string): string => storedAddress('telemed_chat', storedName);

/** A line that is a file's address shows the file; nothing from elsewhere is loaded. */
export function kindOf(msg: string, own: boolean): LineKind {
  if (!own) {
    if (isCall(msg)) return 'call';
    if (msg === 'Cliquez ici pour consulter votre ordonnance') return 'prescription';
    if (msg === 'Modifie votre fiche') return 'record';
  }
  if (!msg.startsWith(uploads) || /\s/.test(msg)) return 'text';
  return getExtention(msg) === 'pdf' ? 'pdf' : 'picture';
}

const isCall = (msg: string): boolean => msg.split('#')[0] === 'CALL';

const getExtention = (address: string): string => address.slice(address.lastIndexOf('.') + 1);
