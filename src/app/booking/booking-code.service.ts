import { inject, Service } from '@angular/core';
import { Subscription } from 'rxjs';
import { PhonePlatform } from '../device/platform';
import { TextMessages } from '../device/text-messages';
import { LanguageService } from '../core/language.service';
import { RequestFailed } from '../core/request-failed';
import { Requests } from '../core/requests.service';
import { StatusMessages } from '../core/status-messages';
import { StoreService } from '../core/store.service';

type Contact = { phone: string } | { email: string };

/** Has the 4-digit code that confirms a booking sent to the patient. No reply holds it. */
@Service()
export class BookingCode {
  private readonly bus = inject(StoreService);
  private readonly language = inject(LanguageService);
  private readonly messages = inject(TextMessages);
  private readonly platform = inject(PhonePlatform);
  private readonly requests = inject(Requests);
  private readonly status = inject(StatusMessages);
  private reading?: Subscription;

  /** The first code of a booking. Where the phone can read its text message, the text follows on `SmsReciverCode`. */
  async first(contact: Contact, pays: string): Promise<void> {
    // The text of an earlier booking must not confirm this one.
    this.bus.SmsReciverCode.next(null);
    this.reading?.unsubscribe();
    // The message may be faster than the reply.
    const reading = this.messages.next().subscribe({ next: (text) => this.bus.SmsReciverCode.next(text), error: () => undefined });
    this.reading = reading;
    try {
      await this.send(contact, pays);
    } catch (error) {
      reading.unsubscribe();
      throw error;
    }
  }

  async send(contact: Contact, pays: string | null): Promise<void> {
    const hash = await this.messages.appHash();
    if (hash === null && this.platform.native) {
      this.status.showFailure();
      throw new RequestFailed('The phone gives no hash for text messages.');
    }
    const sms_code = (hash ?? '').replaceAll('+', '%2B');
    await this.requests.write('patient/addRdv/', { action: 'code', sms_code, ...contact, pays, lang: this.language.langDetect() });
  }
}
