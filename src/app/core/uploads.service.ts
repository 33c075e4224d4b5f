import { inject, Service } from '@angular/core';
import { environment } from '../../environments/environment';
import type { Fields } from './form';
import { Requests } from './requests.service';

/** Where the platform keeps files; they are then served under the web host's `/uploads/`. */
export type UploadFolder = 'offices' | 'telemed' | 'telemed_chat' | 'telemed_chat/wav';

const uploads = `${environment.webHost}/uploads/`;

/** Where a file is that was stored under this name. */
export const storedAddress = (folder: UploadFolder, name: string): string => `${uploads}${folder}/${name}`;

/** A text that is such an address and nothing else: a link inside a sentence is none. A file may keep the name that it had, blanks included. */
export const isStoredAddress = (text: string): boolean => text.startsWith(uploads) && /^\S+$|\.\w{3,4}$/.test(text);

/** What the phone can show by itself: a file by its ending, one that came whole by its type. Anything else opens in another app. */
export const isPicture = (address: string): boolean => /^data:image\/(?!hei[cf])|\.(png|jpe?g|gif|webp|bmp|svg)$/i.test(address);

/** Puts files on the platform's server. */
@Service()
export class Uploads {
  private readonly requests = inject(Requests);
  private readonly names = new WeakMap<File, Promise<string>>();

  /** The name under which the file is kept; one that is there or on its way isn't sent again. Rejects when it wasn't kept, which has then been said. */
  send(file: File, folder: UploadFolder, more: Fields = {}): Promise<string> {
    const name = this.names.get(file) ?? this.requests.write<string>('uploadfile/', { file, folder, ...more });
    this.names.set(file, name);
    name.catch(() => this.names.delete(file));
    return name;
  }
}
