import { inject, Service } from '@angular/core';
import { PhonePlatform } from './platform';

/** Which way round the screen is. */
@Service()
export class Orientation {
  private readonly platform = inject(PhonePlatform);

  /** Rejects when the phone refuses. A browser's window has no orientation to lock. */
  async lockPortrait(): Promise<void> {
    if (this.platform.kind !== 'phone') return;
    const { ScreenOrientation } = await import('@capacitor/screen-orientation');
    await ScreenOrientation.lock({ orientation: 'portrait' });
  }
}
