/*
 * Tells whether the on-screen keyboard is up, from plug-in events on a phone and from the window's
 * visible height elsewhere. Subscribers share one source, and a late one hears nothing until the
 * next change.
 */
import { inject, Service } from '@angular/core';
import { defer, distinctUntilChanged, fromEvent, map, merge, type Observable, share } from 'rxjs';
import { PhonePlatform } from './platform';
import { pluginEvents } from './plugin-events';

const plugin = () => import('@capacitor/keyboard');

/** The keyboard on the screen. */
@Service()
export class Keyboard {
  private readonly platform = inject(PhonePlatform);

  readonly shown: Observable<boolean> = defer(() => {
    if (this.platform.kind === 'phone') {
      return merge(
        pluginEvents<unknown>(async (next) => (await plugin()).Keyboard.addListener('keyboardWillShow', next)).pipe(map(() => true)),
        pluginEvents<void>(async (next) => (await plugin()).Keyboard.addListener('keyboardWillHide', next)).pipe(map(() => false)),
      );
    }
    const view = window.visualViewport ?? window;
    // With an `innerHeight` of 800, a visible height of 500 gives 300, so true; 700 gives 100, so
    // false. Without `visualViewport` the difference is 0.
    return fromEvent(view, 'resize').pipe(map(() => innerHeight - (window.visualViewport?.height ?? innerHeight) > 150));
  }).pipe(distinctUntilChanged(), share());
}
