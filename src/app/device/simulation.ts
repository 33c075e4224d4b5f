import { Capacitor } from '@capacitor/core';
import { environment } from '../../environments/environment';
import * as simulatedPhone from './simulated-phone/index';

/** The simulated phone, or null where there is none: on a phone and in a plain preview. */
export async function simulation(): Promise<typeof simulatedPhone | null> {
  return environment.simulatedPhone && !Capacitor.isNativePlatform() ? simulatedPhone : null;
}
