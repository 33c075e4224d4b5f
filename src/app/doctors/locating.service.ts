import { inject, Service } from '@angular/core';
import { Position } from '../device/position';
import { LanguageService } from '../core/language.service';
import { PopUps } from '../core/pop-ups.service';
import type { Place } from '../records/place';

/** Finds out where the phone is, asking on the way for whatever that needs. */
@Service()
export class Locating {
  private readonly popUps = inject(PopUps);
  private readonly position = inject(Position);
  private readonly texts = inject(LanguageService).section('user-doc');

  /** Null when the position can't be had. A refusal has then been explained to the person, unless it shall be `quiet`. */
  async locate({ quiet = false } = {}): Promise<Place | null> {
    try {
      return (await this.checkGPSPermission(quiet)) && (await this.position.requestAccuracy()) ? await this.position.current() : null;
    } catch (error) {
      console.warn(error);
      if (error instanceof Error && error.message === 'Illegal Access') {
        await this.popUps.modal(() => import('./location-dialog/location-dialog.component').then((m) => m.LocationDialogComponent), {}, { cssClass: 'card-dialog' });
      }
      return null;
    }
  }

  /** Whether the app may read the position, after asking for it if need be. */
  private async checkGPSPermission(quiet: boolean): Promise<boolean> {
    return (await this.position.permission()) === 'granted' || (await this.position.canRequestAccuracy()) || this.requestGPSPermission(quiet);
  }

  private async requestGPSPermission(quiet: boolean): Promise<boolean> {
    const answer = await this.position.requestPermission().catch(() => 'denied');
    if (answer === 'granted') return true;
    if (!quiet) await this.popUps.ask({ title: this.texts().activer, text: this.texts().sansPosition, yes: 'OK' });
    return false;
  }
}
