import { inject, Service } from '@angular/core';
import { doubleTap } from './double-tap';
import { PhonePlatform } from './platform';
import { simulation } from './simulation';
import { VantuPhone } from './vantu-phone';
import { openLink } from './web-address';

/** Digits and a leading plus alone: numbers come from outside, and other signs can redirect the phone itself. */
export const dialled = (number: string | number): string =>
  String(number)
    .replace(/^[^\d+]+/, '')
    .replace(/(?!^\+)\D/g, '');

/** Telephone calls. */
@Service()
export class Dialer {
  private readonly platform = inject(PhonePlatform);

  call(number: string): void {
    const digits = dialled(number);
    if (!digits || doubleTap(digits)) return;
    if (this.platform.kind === 'phone') void VantuPhone.call({ number: digits });
    else void simulation().then((phone) => (phone ? phone.call(digits) : openLink(`tel:${digits}`, '_self')));
  }
}
