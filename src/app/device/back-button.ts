import { inject, Service } from '@angular/core';
import { App } from '@capacitor/app';
import { Platform } from '@ionic/angular/platform';
import { PhonePlatform } from './platform';
import { simulation } from './simulation';

/** The phone's back button: of all handlers only the one of the highest priority runs, the newest among equals. */
@Service()
export class BackButton {
  private readonly platform = inject(Platform);

  constructor() {
    const { kind } = inject(PhonePlatform);
    // Without a listener of its own the plug-in goes back in the page history.
    if (kind === 'phone') void App.addListener('backButton', () => undefined);
    if (kind === 'simulated') void simulation().then((phone) => phone?.pressBackOnEscape());
  }

  /** Returns the handler's release. While it doesn't apply, a press goes to the others. */
  handle(priority: number, handler: () => void | Promise<void>, applies = () => true): () => void {
    const subscription = this.platform.backButton.subscribe((press) => {
      if (applies()) press.register(priority, () => handler());
    });
    return () => subscription.unsubscribe();
  }
}
