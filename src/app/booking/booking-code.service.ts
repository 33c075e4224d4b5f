/*
 * Asks the server to send the code that confirms a booking, by text message or by email. The
 * inherited `send` runs the callback with an `sms_code`, and the callback turns it into the
 * request.
 */
import { inject, Service } from '@angular/core';
import { taskOf } from '../core/done';
import { LanguageService } from '../core/language.service';
import { RequestFailed } from '../core/request-failed';
import { Requests } from '../core/requests.service';
import { SentCode } from '../core/sent-code';
import { StatusMessages } from '../core/status-messages';
import { PhonePlatform } from '../device/platform';
import type { BookingDraft } from '../records/booking-draft';

/** The code that confirms a booking. No reply holds it. */
@Service()
export class BookingCode extends SentCode {
  private readonly language = inject(LanguageService);
  private readonly platform = inject(PhonePlatform);
  private readonly requests = inject(Requests);
  private readonly statusBar = inject(StatusMessages);

  constructor() {
    super(4);
  }

  /** Has it sent to the patient's phone, or to his address. */
  sendTo({ tun = true, phone, email }: BookingDraft, pays: string | null): Promise<void> {
    return this.send(async (sms_code) => {
      // On a native phone a missing hash ends the attempt before any request: the failure is
      // shown, then thrown for `send` to end on.
      if (sms_code === null && this.platform.native) {
        this.statusBar.showFailure(taskOf('patient/addRdv/', { action: 'code' }));
        throw new RequestFailed('The phone gives no hash for text messages.');
      }
      // A null `sms_code` gets here outside the native app and is sent as an empty text. A draft
      // without `tun` counts as true and sends the phone number.
      await this.requests.write('patient/addRdv/', {
        action: 'code',
        sms_code: sms_code ?? '',
        ...(tun ? { phone } : { email }),
        pays,
        lang: this.language.langDetect(),
      });
    });
  }
}
