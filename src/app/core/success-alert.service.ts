import { inject, Service } from '@angular/core';
import type { SignKind } from '../ui/pictures/drawn-sign/drawn-sign.component';
import { PopUps } from './pop-ups.service';

/** The short drawn alert that tells how something went. */
@Service()
export class SuccessAlerts {
  private readonly popUps = inject(PopUps);

  async showSuccessAlert(kind: SignKind, message: string | undefined, direction: 'ltr' | 'rtl' = 'ltr'): Promise<void> {
    await this.popUps.popover(() => import('../ui/panels/success-alert/success-alert.component').then((m) => m.SuccessAlertComponent), {
      kind,
      message: message ?? '',
      direction,
    });
  }
}
