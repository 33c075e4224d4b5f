import { inject, Service } from '@angular/core';
import { PhonePlatform } from './platform';
import { VantuPhone } from './vantu-phone';

/** "normal" is the loudspeaker. */
export type AudioMode = 'ringtone' | 'earpiece' | 'normal' | 'bluetooth';

/** Where the phone's sound comes out. */
@Service()
export class AudioRoute {
  private readonly platform = inject(PhonePlatform);

  set(mode: AudioMode): void {
    if (this.platform.kind === 'phone') VantuPhone.audioRoute({ mode }).catch(console.error);
  }
}
