import { inject, Service } from '@angular/core';
import { environment } from '../../environments/environment';
import { PhonePlatform } from '../device/platform';
import { RemoteConfiguration } from '../device/remote-configuration';
import type { AppRemoteConfig } from '../records/remote-config';
import { CurrentValue } from './current-value';
import { readJson, recordOf } from './form';

/** True when the store's version comes strictly before the installed one; digits compare as numbers (3.1.9 < 3.1.10). */
export function isNewerThanStore(installed: string, store: string | undefined): boolean {
  if (!store) return false;
  const [own, offered] = [installed, store].map((version) => version.split('.').map(Number)) as [number[], number[]];
  const first = own.findIndex((part, index) => part !== (offered[index] ?? 0));
  return first >= 0 && (own[first] ?? 0) > (offered[first] ?? 0);
}

/** Addresses of which newer versions have others. */
type Server = 'TARGET_URL' | 'telemed_socket_io' | 'telemed_url_serveur';

/** What a push may change by itself. */
const switches = ['call', 'segment_enabled', 'vantuAi_enabled', 'quenna_jeux_enabled', 'quenna_jeux'];

/** How long a start waits for news where the phone still holds the former ones. */
const patience = 3000;

/** The server addresses, keys and feature switches, held before the first screen. */
@Service()
export class RemoteConfigService {
  private readonly platform = inject(PhonePlatform);
  private readonly remote = inject(RemoteConfiguration);

  readonly AppRemoteConfig = new CurrentValue<AppRemoteConfig | null>(null);
  /** The installed version is newer than the store's: the beta servers are used. */
  isBeta = false;

  async Init(): Promise<void> {
    await this.platform.ready();
    if (!this.platform.native) {
      this.AppRemoteConfig.next(environment.defaultConfig);
      return;
    }
    const fetched = this.remote.fetchAndActivate().catch((error: unknown) => console.warn(error));
    const publishHeld = async () => this.publish(await this.remote.text('App_remote_config'));
    // Refused, slow or out of reach, it starts with what the phone still holds. The first start has nothing else to wait for.
    await Promise.race([fetched, new Promise((go) => setTimeout(go, patience))]);
    if (!(await publishHeld())) {
      await fetched;
      if (!(await publishHeld())) throw new Error('The remote configuration is not an object.');
    }
    const version = await this.platform.version();
    const { app_android_version, app_ios_version } = this.getCurrentAppRemoteConfigStatus();
    this.isBeta =
      !!app_android_version && isNewerThanStore(version, this.platform.os === 'android' ? app_android_version : app_ios_version);
  }

  /** Takes over the keys of the object in the text and leaves the others alone; anything but an object changes nothing. */
  publish(text: string): boolean {
    const value = recordOf(readJson(text));
    if (value) this.AppRemoteConfig.next({ ...this.AppRemoteConfig.value, ...value } as AppRemoteConfig);
    return !!value;
  }

  /** A push says that something has changed. Its switches count at once; addresses and keys come from the remote configuration alone. */
  async renew(pushed: string): Promise<void> {
    const entries = Object.entries(recordOf(readJson(pushed)) ?? {}).filter(([key]) => switches.includes(key));
    const news = JSON.stringify(Object.fromEntries(entries));
    this.publish(news);
    await this.remote.fetchAndActivate({ changed: true });
    this.publish(await this.remote.text('App_remote_config'));
    // The phone may still have been given the former ones.
    this.publish(news);
  }

  getCurrentAppRemoteConfigStatus(): AppRemoteConfig {
    return this.AppRemoteConfig.value ?? environment.defaultConfig;
  }

  /** Where a server is; a newer version than the store's has its own, if one is named. */
  server(name: Server): string {
    const config = this.getCurrentAppRemoteConfigStatus();
    return (this.isBeta && config[`${name}_beta`]) || config[name];
  }

  /** Reads another parameter of the remote configuration, fetched afresh. */
  async GetRemoteConfig(key: string): Promise<string> {
    await this.remote.fetchAndActivate();
    return this.remote.text(key);
  }
}
