import { inject, Service } from '@angular/core';
import { PhonePlatform } from './platform';
import { simulation } from './simulation';
import { VantuPhone } from './vantu-phone';

/** The right to draw over other apps, which a call needs to show itself. */
@Service()
export class OverlayPermission {
  private readonly platform = inject(PhonePlatform);

  async granted(): Promise<boolean> {
    if (this.platform.kind !== 'phone') return (await simulation())?.overlayGranted() ?? false;
    return (await VantuPhone.canDrawOver()).granted;
  }

  async request(): Promise<boolean> {
    if (this.platform.kind !== 'phone') return (await simulation())?.requestOverlay() ?? false;
    return (await VantuPhone.requestDrawOver()).granted;
  }
}
