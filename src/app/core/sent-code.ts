import { computed, inject, signal, type WritableSignal } from '@angular/core';
import { Subscription } from 'rxjs';
import { TextMessages } from '../device/text-messages';
import { CurrentValue } from './current-value';

/** In seconds. */
const patience = 59;

/**
 * A code that comes by text message or e-mail and proves whose phone or address that is: typed into boxes or read by the phone itself,
 * and asked for again only after a while. Created in the injection context of whoever has it sent.
 */
export class SentCode {
  private readonly textMessages = inject(TextMessages);
  private reading?: Subscription;
  private clock?: ReturnType<typeof setInterval>;

  readonly digits: WritableSignal<string[]>;
  readonly code = computed(() => this.digits().join(''));
  readonly complete = computed(() => this.digits().every(Boolean));
  /** The digits that the phone has read in the message. */
  readonly SmsReciverCode = new CurrentValue<string[] | null>(null);
  /** The phone reads the message itself. */
  readonly CodeLister = signal(false);
  /** The seconds until another one may be asked for; null while nobody has to wait. */
  readonly timer$ = signal<number | null>(null);
  /** They follow the words of the button that asks for it: " (59)". */
  readonly left = computed(() => (this.timer$() ? ` (${this.timer$()})` : ''));

  constructor(length: 4 | 5) {
    this.digits = signal(Array<string>(length).fill(''));
  }

  /** `ask` has the message sent, with the mark by which the phone knows it; null where it reads none. After a failure nobody has to wait for another try. */
  async send(ask: (sms_code: string | null) => Promise<unknown>): Promise<void> {
    this.forget();
    // The message may be faster than the reply.
    const reading = this.textMessages.next().subscribe({ next: (text) => this.read(text), error: () => undefined });
    this.reading = reading;
    try {
      const hash = await this.textMessages.appHash().catch(() => null);
      if (this.reading !== reading) return;
      this.CodeLister.set(hash !== null);
      await ask(hash?.replaceAll('+', '%2B') ?? null);
    } catch (error) {
      if (this.reading === reading) {
        this.forget();
        this.wait(0);
      }
      throw error;
    }
  }

  /** From now on it takes a while until another one may be asked for. */
  wait(seconds = patience): void {
    const end = Date.now() + seconds * 1000;
    clearInterval(this.clock);
    this.timer$.set(seconds);
    this.clock = setInterval(() => {
      const left = Math.max(0, Math.round((end - Date.now()) / 1000));
      this.timer$.set(left);
      if (!left) clearInterval(this.clock);
    }, 1000);
  }

  /** Nobody waits for a code any more. */
  stop(): void {
    this.forget();
    this.clear();
    clearInterval(this.clock);
    this.timer$.set(null);
  }

  clear(): void {
    this.digits.update((digits) => digits.map(() => ''));
  }

  private read(text: string): void {
    const digits = /^\d+/.exec(text)?.[0] ?? '';
    if (digits.length === this.digits().length) this.SmsReciverCode.next([...digits]);
  }

  /** What an earlier message said proves nothing any more. */
  private forget(): void {
    this.reading?.unsubscribe();
    this.reading = undefined;
    this.CodeLister.set(false);
    this.SmsReciverCode.next(null);
  }
}
