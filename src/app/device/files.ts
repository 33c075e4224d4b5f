import { inject, Service } from '@angular/core';
import { base64, chooseFile } from './file-input';
import { PhonePlatform } from './platform';
import { VantuPhone } from './vantu-phone';
import { openLink, webAddress } from './web-address';

export interface PickedFile {
  name: string;
  type: string;
  size: number;
  /** Base64, without a prefix. */
  data: string;
}

/** Files of the phone, and documents from the network. */
@Service()
export class Files {
  private readonly platform = inject(PhonePlatform);

  /** `accept` as in a file input; null when nothing was chosen. */
  async pick(accept?: string): Promise<PickedFile | null> {
    const file = await chooseFile(accept);
    return file && { name: file.name, type: file.type, size: file.size, data: await base64(file) };
  }

  /**
   * Opens a document of the network, kept on a phone under this name and listed by its title; one without a name takes the
   * place of the last such one, and is listed by its file's. False when it can't be had or shown.
   */
  open(url: string, name?: string, title = name ?? url.slice(url.lastIndexOf('/') + 1)): Promise<boolean> {
    return this.fetch(url, name ?? 'Vantu', title, true);
  }

  /** Brings a file of the network into the phone's downloads, where its notice stays; a browser opens it. False when it can't be had. */
  download(url: string, name: string): Promise<boolean> {
    return this.fetch(url, name, name, false);
  }

  /** What a document is, its address tells: servers name all kinds of types. */
  private async fetch(url: string, name: string, title: string, open: boolean): Promise<boolean> {
    const phone = this.platform.kind === 'phone';
    const address = webAddress(url, !phone);
    if (!address) return false;
    if (phone) {
      // What a script of the server writes is a PDF.
      const ending = /\.(?!php$)(\w+)$/i.exec(new URL(address).pathname)?.[1]?.toLowerCase() ?? 'pdf';
      const type = Object.keys(extensions).find((one) => extensions[one] === ending);
      return answered(VantuPhone.openDocument({ url: address, name: `${name}.${ending}`, title, type, open }));
    }
    openLink(address);
    return true;
  }

  /** What somebody has opened on this phone is nobody else's. */
  async forget(): Promise<void> {
    if (this.platform.kind === 'phone') await VantuPhone.forgetDocuments();
  }

  /** Opens a document by its address, or one that is the document itself. */
  show(address: string): Promise<boolean> {
    return address.startsWith('data:') ? this.openData(address) : this.open(address);
  }

  /** Opens a file that came whole, as a data address; `share` offers it to another app instead. */
  async openData(address: string, share = false): Promise<boolean> {
    const { type, data } = readDataAddress(address);
    const bytes = bytesOf(data);
    if (!bytes) return false;
    const name = `VantuApplication.${extensions[type] ?? /^image\/(\w+)/.exec(type)?.[1] ?? 'bin'}`;
    if (this.platform.kind === 'phone') return answered(VantuPhone.openFile({ data, name, type, share }));
    const url = URL.createObjectURL(new Blob([bytes], { type }));
    openLink(url, '_blank', shown.test(type) && !share ? undefined : name);
    // The new tab has read it by then.
    setTimeout(() => URL.revokeObjectURL(url), 60_000);
    return true;
  }
}

/** What a browser may show from the app's own origin. Anything else is only kept: a page would run its scripts as the app. */
const shown = /^(application\/pdf|image\/(png|jpeg|gif|webp))$/;

const extensions: Readonly<Record<string, string>> = {
  'application/pdf': 'pdf',
  'application/msword': 'doc',
  'application/vnd.openxmlformats-officedocument.wordprocessingml.document': 'docx',
  'audio/mpeg': 'mp3',
  'audio/wav': 'wav',
  'video/mp4': 'mp4',
  'text/plain': 'txt',
};

/** Whether the phone has opened the document; that it can't is no failure of the app. */
const answered = (opening: Promise<{ opened: boolean }>) =>
  opening.then(
    ({ opened }) => opened,
    () => false,
  );

/** Null for an empty file, or a text that is none. */
function bytesOf(base64: string): Uint8Array<ArrayBuffer> | null {
  try {
    return base64 ? Uint8Array.from(atob(base64), (letter) => letter.charCodeAt(0)) : null;
  } catch {
    return null;
  }
}

function readDataAddress(address: string): { type: string; data: string } {
  const [, type = '', data = ''] = /^data:([^;,]*)[^,]*;base64,(.*)$/s.exec(address) ?? [];
  return { type: type || 'application/octet-stream', data };
}
