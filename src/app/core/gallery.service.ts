import { inject, Service } from '@angular/core';
import { Photos } from '../device/photos';
import { texts } from './language.service';
import { PopUps } from './pop-ups.service';

/** The phone's pictures. One that can't be read is said to be so: some phones keep theirs in a form that no browser knows. */
@Service()
export class Gallery {
  private readonly photos = inject(Photos);
  private readonly popUps = inject(PopUps);
  private readonly texts = texts('controls');

  /** As base64 JPEG without a prefix; null when there is none. */
  async choose(quality: number): Promise<string | null> {
    try {
      return await this.photos.fromGallery(quality);
    } catch {
      void this.popUps.toast(this.texts().photoIllisible);
      return null;
    }
  }
}
