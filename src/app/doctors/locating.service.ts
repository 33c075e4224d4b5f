import { inject, Service } from '@angular/core';
import { LanguageService } from '../core/language.service';
import { PopUps } from '../core/pop-ups.service';
import { type NoPosition, Position } from '../device/position';
import type { Place } from '../records/place';

/** Finds out where the phone is, asking on the way for whatever that needs. */
@Service()
export class Locating {
  private readonly popUps = inject(PopUps);
  private readonly position = inject(Position);
  private readonly texts = inject(LanguageService).section('user-doc');

  /** Null when the position can't be had. Why has then been explained to the person, unless it shall be `quiet`. */
  async locate({ quiet = false } = {}): Promise<Place | null> {
    const position = await this.find().catch((error: unknown) => {
      console.warn(error);
      return 'unknown' as const;
    });
    if (typeof position === 'object') return position;
    if (!quiet) await this.explain(position);
    return null;
  }

  private async find(): Promise<Place | NoPosition> {
    const allowed = (await this.position.permission()) === 'granted' || (await this.position.requestPermission()) === 'granted';
    return allowed ? this.position.current() : 'refused';
  }

  private async explain(reason: NoPosition): Promise<void> {
    const { activer, sansPosition, introuvable } = this.texts();
    if (reason === 'refused') await this.popUps.ask({ title: activer, text: sansPosition, yes: 'OK' });
    else if (reason === 'unknown') await this.popUps.toast(introuvable);
    else
      await this.popUps.modal(
        () => import('./location-dialog/location-dialog.component').then((m) => m.LocationDialogComponent),
        {},
        { cssClass: 'card-dialog' },
      );
  }
}
