/*
 * Asks for a fingerprint through the biometric plug-in on a phone, and through the simulation
 * elsewhere. `verify` doesn't call `available` first, and reports a refusal as a value.
 */
import { inject, Service } from '@angular/core';
import { PhonePlatform } from './platform';
import { simulation } from './simulation';

export interface FingerprintTexts {
  title: string;
  subtitle: string;
  description: string;
  cancel: string;
}

/** The phone's fingerprint reader. */
@Service()
export class Fingerprint {
  private readonly platform = inject(PhonePlatform);

  async available(): Promise<boolean> {
    // A browser without a simulation has no reader.
    if (this.platform.kind !== 'phone') return (await simulation()) !== null;
    const { NativeBiometric } = await import('@capgo/capacitor-native-biometric');
    return (await NativeBiometric.isAvailable({ useFallback: false })).isAvailable;
  }

  async verify({ title, subtitle, description, cancel }: FingerprintTexts): Promise<'biometric_success' | 'refused'> {
    if (this.platform.kind !== 'phone') {
      // Without a simulation this is undefined, which counts as refused.
      const touched = await (await simulation())?.touchReader({ title, subtitle, description, cancel });
      return touched ? 'biometric_success' : 'refused';
    }
    const { NativeBiometric } = await import('@capgo/capacitor-native-biometric');
    // Each rejection of this call becomes `refused`, be it a cancel or a fault, so callers can't
    // tell them apart; a failed import above still rejects.
    return NativeBiometric.verifyIdentity({
      title,
      subtitle,
      description,
      negativeButtonText: cancel,
      useFallback: false,
      maxAttempts: 5,
    }).then(
      () => 'biometric_success' as const,
      () => 'refused' as const,
    );
  }
}
