import { computed, inject, Service, signal } from '@angular/core';
import { Subscription } from 'rxjs';
import { Latest } from '../../core/latest';
import { Requests } from '../../core/requests.service';
import { TextMessages } from '../../device/text-messages';

const patience = 59;

/** Waits for the text message with the patient's code; after a while he may ask for another one, or type the code. */
@Service({ autoProvided: false })
export class SmsWait {
  private readonly messages = inject(TextMessages);
  private readonly requests = inject(Requests);
  private readonly latest = new Latest();
  private reading?: Subscription;
  private clock?: ReturnType<typeof setInterval>;

  /** The seconds until another code may be asked for; null before the first. */
  readonly timer$ = signal<number | null>(null);
  /** The phone itself reads the message. */
  readonly CodeLister = signal(false);
  /** The message has not been read yet. */
  readonly CountDownTimerInterval = signal(false);
  /** Nothing is left for the patient to do but wait. */
  readonly waiting = computed(() => this.CodeLister() && this.timer$() !== 0);

  /** `found` gets the first five characters of the message. False where the phone reads none: the patient types the code. */
  async start({ phone, code }: { phone?: string; code?: string }, found: (code: string) => void): Promise<boolean> {
    this.stop();
    const current = this.latest.start();
    this.countDown();
    // The message may be faster than the reply.
    const reading = this.messages.next().subscribe({
      next: (text) => {
        this.CountDownTimerInterval.set(false);
        found(text.slice(0, 5));
      },
      error: () => undefined,
    });
    this.reading = reading;
    const hash = await this.messages.appHash().catch(() => null);
    if (hash === null || !current()) {
      reading.unsubscribe();
      return false;
    }
    this.CodeLister.set(true);
    this.requests.write('Teleconsult/', { action: 'code', sms_code: hash.replaceAll('+', '%2B'), code, phone }).catch(() => {
      reading.unsubscribe();
      if (current()) this.CodeLister.set(false);
    });
    return true;
  }

  stop(): void {
    this.latest.drop();
    clearInterval(this.clock);
    this.reading?.unsubscribe();
    this.timer$.set(null);
    this.CodeLister.set(false);
    this.CountDownTimerInterval.set(false);
  }

  private countDown(): void {
    const end = Date.now() + patience * 1000;
    this.timer$.set(patience);
    this.CountDownTimerInterval.set(true);
    this.clock = setInterval(() => {
      const left = Math.max(0, Math.round((end - Date.now()) / 1000));
      this.timer$.set(left);
      if (!left) clearInterval(this.clock);
    }, 1000);
  }
}
