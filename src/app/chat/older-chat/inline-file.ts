import { base64, jpeg } from '../../device/file-input';

/** A file that travels inside its message. */
export interface InboxAttachEntry {
  /** "png" for every picture, "pdf" for every other file: the data address says more. */
  type: 'png' | 'pdf';
  /** The file itself, as a data address. */
  data: string;
}

/** A chosen file ready to be sent; a photo goes out no larger than a screen shows it. */
export async function inlineFile(file: File): Promise<InboxAttachEntry> {
  if (/^image\/(jpeg|png|webp)$/.test(file.type)) return { type: 'png', data: `data:image/jpeg;base64,${await jpeg(file, 80)}` };
  return {
    type: file.type.startsWith('image/') ? 'png' : 'pdf',
    data: `data:${file.type || 'application/octet-stream'};base64,${await base64(file)}`,
  };
}

/** How a message names its file: nothing without one. Older messages say nothing about theirs: pictures. */
export function fileKind(is_attach: string | null | undefined): 'picture' | 'document' | null {
  if (is_attach === '') return null;
  return is_attach?.split(',')[0] === 'pdf' ? 'document' : 'picture';
}
