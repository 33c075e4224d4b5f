import { inject, Service } from '@angular/core';
import { Shared, Sharing } from '../device/sharing';
import { LanguageService } from './language.service';
import { PopUps } from './pop-ups.service';

/** Shares something. Where the device has no sheet for that, it says that the link was copied instead. */
@Service()
export class ShareSheet {
  private readonly popUps = inject(PopUps);
  private readonly sharing = inject(Sharing);
  private readonly texts = inject(LanguageService).section('controls');

  async share(content: Shared): Promise<void> {
    if ((await this.sharing.share(content)) === 'copied') await this.popUps.toast(this.texts().copie);
  }
}
