import { isPicture, isStoredAddress } from '../../../core/uploads.service';
import { fileChanged } from '../../medical-file';

/** What the doctor's app tells in his name. */
export type Notice = 'call' | 'prescription' | 'record';
export type LineKind = Notice | 'document' | 'picture' | 'text';

/** A line that is a file's address shows the file; nothing from elsewhere is loaded. */
export function lineKind(msg: string, fromDoctor: boolean): LineKind {
  if (fromDoctor) {
    if (msg.split('#')[0] === 'CALL') return 'call';
    if (msg === 'Cliquez ici pour consulter votre ordonnance') return 'prescription';
    if (msg === fileChanged) return 'record';
  }
  if (!isStoredAddress(msg)) return 'text';
  return isPicture(msg) ? 'picture' : 'document';
}
