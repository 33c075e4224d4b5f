import { inject, Service } from '@angular/core';
import { PhonePlatform } from './platform';
import { VantuPhone } from './vantu-phone';

/** Keeps the phone from going to sleep, and a call from being put aside with the app. */
@Service()
export class Awake {
  private readonly platform = inject(PhonePlatform);
  private readonly reasons = new Set<{ call: boolean }>();

  /** Keeps the phone awake until the returned function is called. */
  stay(reason: { call: boolean }): () => void {
    this.reasons.add(reason);
    this.tell();
    return () => {
      if (this.reasons.delete(reason)) this.tell();
    };
  }

  private tell(): void {
    if (this.platform.kind !== 'phone') return;
    const reasons = [...this.reasons];
    VantuPhone.stayAwake({ on: reasons.length > 0, call: reasons.some(({ call }) => call) }).catch(console.error);
  }
}
