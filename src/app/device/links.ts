import { inject, Service } from '@angular/core';
import { App, type URLOpenListenerEvent } from '@capacitor/app';
import { defer, EMPTY, filter, from, map, type Observable, share, switchMap } from 'rxjs';
import { PhonePlatform } from './platform';
import { pluginEvents } from './plugin-events';
import { simulation } from './simulation';

/** Links of our own domain that the phone hands to the app. */
@Service()
export class Links {
  private readonly platform = inject(PhonePlatform);
  private launchLink?: Promise<string | null>;

  /** Links opened while the app runs. The one that launched it is `launch()`. */
  readonly opened: Observable<string> = defer(() => {
    if (this.platform.kind !== 'phone') return from(simulation()).pipe(switchMap((phone) => phone?.links ?? EMPTY));
    return from(this.launch()).pipe(
      switchMap((launchLink) => {
        // The plug-in gives the launching link to its first listener too.
        let first = true;
        return pluginEvents<URLOpenListenerEvent>((next) => App.addListener('appUrlOpen', next)).pipe(
          map(({ url }) => encrypted(url)),
          filter((url) => {
            const repeated = first && url === launchLink;
            first = false;
            return !repeated;
          }),
        );
      }),
    );
  }).pipe(share());

  /** The link that launched the app, or null. */
  launch(): Promise<string | null> {
    return (this.launchLink ??= this.readLaunchLink());
  }

  private async readLaunchLink(): Promise<string | null> {
    if (this.platform.kind !== 'phone') return (await (await simulation())?.launched())?.link ?? null;
    const url = (await App.getLaunchUrl())?.url;
    return url ? encrypted(url) : null;
  }
}

/** An invitation names the site without "https://", and most apps then open it as "http://". */
const encrypted = (url: string): string => url.replace(/^http:/i, 'https:');
