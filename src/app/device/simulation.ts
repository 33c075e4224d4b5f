import { Capacitor } from '@capacitor/core';
import { environment } from '../../environments/environment';

type SimulatedPhone = typeof import('./simulated-phone/index');

/** The simulated phone, or null where there is none: on a phone and in a plain preview. */
export async function simulation(): Promise<SimulatedPhone | null> {
  return environment.simulatedPhone && !Capacitor.isNativePlatform() ? import('./simulated-phone/index') : null;
}
