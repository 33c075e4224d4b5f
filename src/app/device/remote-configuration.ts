import { inject, Service } from '@angular/core';
import { PhonePlatform } from './platform';
import { simulation } from './simulation';

/** Texts by key that the platform's people can change at any time. */
@Service()
export class RemoteConfiguration {
  private readonly platform = inject(PhonePlatform);

  /** Rejects when the texts can't be fetched. Those of the last twelve hours count as new, unless something is known to have changed. */
  async fetchAndActivate({ changed = false } = {}): Promise<void> {
    if (this.platform.kind === 'phone') {
      const { FirebaseRemoteConfig } = await import('@capacitor-firebase/remote-config');
      if (changed) await FirebaseRemoteConfig.fetchConfig({ minimumFetchIntervalInSeconds: 0 });
      await FirebaseRemoteConfig[changed ? 'activate' : 'fetchAndActivate']();
    } else {
      await (await this.simulated()).fetchAndActivate();
    }
  }

  /** The text of a key as last activated; empty for an unknown key. */
  async text(key: string): Promise<string> {
    if (this.platform.kind === 'phone') {
      const { FirebaseRemoteConfig } = await import('@capacitor-firebase/remote-config');
      return (await FirebaseRemoteConfig.getString({ key })).value;
    }
    return (await this.simulated()).configuredText(key);
  }

  private async simulated() {
    const simulated = await simulation();
    if (!simulated) throw new Error('No remote configuration in a browser');
    return simulated;
  }
}
