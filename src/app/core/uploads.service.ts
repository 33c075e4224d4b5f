import { inject, Service } from '@angular/core';
import { environment } from '../../environments/environment';
import type { Fields } from './form';
import { Requests } from './requests.service';

/** Where the platform keeps files; they are then served under the web host's `/uploads/`. */
export type UploadFolder = 'offices' | 'telemed' | 'telemed_chat' | 'telemed_chat/wav';

const uploads = `${environment.webHost}/uploads/`;

/** Where a file is that was stored under this name. */
export const storedAddress = (folder: UploadFolder, name: string): string => `${uploads}${folder}/${name}`;

/** A text that is such an address and nothing else: a link inside a sentence is none. */
export const isStoredAddress = (text: string): boolean => text.startsWith(uploads) && !/\s/.test(text);

/** Puts files on the platform's server. */
@Service()
export class Uploads {
  private readonly requests = inject(Requests);

  /** The name under which the file is kept. Rejects when it wasn't, which has then been said. */
  send(file: File, folder: UploadFolder, more: Fields = {}): Promise<string> {
    return this.requests.write('uploadfile/', { file, folder, ...more });
  }
}
