import { inject, Service } from '@angular/core';
import { defer, EMPTY, from, Observable, switchMap } from 'rxjs';
import { PhonePlatform } from './platform';
import { pluginEvents } from './plugin-events';
import { simulation } from './simulation';
import { VantuPhone } from './vantu-phone';

const companionApp = 'korvex.callDetector';

/** What the companion app asks for, and the id under which it has registered this phone. */
export interface CompanionMessage {
  action?: string;
  id?: string;
}

/** The app beside this one that reports the calls of the practice's phones. */
@Service()
export class Companion {
  private readonly platform = inject(PhonePlatform);

  /** What the companion app tells; any other app could send such a message. */
  readonly messages: Observable<CompanionMessage> = defer(() => {
    if (this.platform.kind === 'phone') return pluginEvents<CompanionMessage>((next) => VantuPhone.addListener('companion', next));
    return from(simulation()).pipe(switchMap((phone) => phone?.companionMessages ?? EMPTY));
  });

  async installed(): Promise<boolean> {
    if (this.platform.kind !== 'phone') return (await simulation())?.companionInstalled() ?? false;
    const { AppLauncher } = await import('@capacitor/app-launcher');
    return (await AppLauncher.canOpenUrl({ url: companionApp })).value;
  }

  /** False when the companion app can't be opened. */
  async launch(): Promise<boolean> {
    if (this.platform.kind !== 'phone') return this.installed();
    const { AppLauncher } = await import('@capacitor/app-launcher');
    return (await AppLauncher.openUrl({ url: companionApp })).completed;
  }

  /** Tells the companion app, and no other, who is signed in here. */
  async sendInfo(info: Record<string, string>): Promise<void> {
    if (this.platform.kind === 'phone') await VantuPhone.tellCompanion({ info });
    else await (await simulation())?.tellCompanion(info);
  }
}
