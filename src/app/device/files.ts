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

  /** Opens a document of the network, kept on a phone under this name and listed by its title; false when it can't be had or shown. */
  async open(url: string, name = 'Vantu.pdf', title = name): Promise<boolean> {
    const phone = this.platform.kind === 'phone';
    const address = webAddress(url, !phone);
    if (!address) return false;
    if (phone) return (await VantuPhone.openDocument({ url: address, name, title })).opened;
    openLink(address);
    return true;
  }
}
