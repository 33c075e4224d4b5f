import { DestroyRef, ElementRef, inject, Service } from '@angular/core';
import { App } from '@capacitor/app';
import { Platform } from '@ionic/angular/platform';
import { PhonePlatform } from './platform';
import { simulation } from './simulation';

/** Who takes a press of the back button: the highest that applies, and of two equals the one that came last. Ionic's own stand between them. */
const takers = {
  // 0: Ionic's own way to the page beneath, which adds a step to the browser's history.
  /** The page is left. */
  page: 1,
  /** A step within the page, or a way of its own out of it. */
  step: 10,
  // 99 and 100: Ionic closes an open menu, or a dialog of its own.
  /** A panel, a sheet or a call: whatever lies over the page. */
  over: 110,
  /** The whole app is covered while something is under way. */
  cover: 120,
  /** The lock, or a ringing call. */
  lock: 130,
} as const;

export type BackTaker = keyof typeof takers;

const openMenu = 99;

/** The phone's back button. In a browser its back button is the same, as long as something lies over the page, or would be lost with it. */
@Service()
export class BackButton {
  private readonly ionicPlatform = inject(Platform);
  /** Which way the browser's own buttons have led last. Only newer browsers tell. */
  way?: 'forward' | 'back';
  /** A step would lose what somebody is writing. */
  loses = () => false;
  /** The page on show, whatever lies over it. */
  private page?: Element;

  constructor() {
    document.addEventListener(
      'ionViewWillEnter',
      ({ target }) => {
        if (target instanceof Element && target.parentElement?.localName === 'ion-router-outlet') this.page = target;
      },
      true,
    );
    const { kind } = inject(PhonePlatform);
    // Without a listener of its own the plug-in goes back in the page history.
    if (kind === 'phone') void App.addListener('backButton', () => undefined);
    else if ('navigation' in window) this.closeBeforeLeaving();
    if (kind === 'simulated') void simulation().then((phone) => phone?.pressBackOnEscape());
  }

  /** Returns the handler's release. While it doesn't apply, a press goes to the others. */
  handle(taker: BackTaker, handler: () => void | Promise<void>, applies = () => true): () => void {
    const subscription = this.ionicPlatform.backButton.subscribe((press) => {
      if (applies()) press.register(takers[taker], () => handler());
    });
    return () => subscription.unsubscribe();
  }

  /** Handles presses for the component that is being made, while its page is on show. */
  onPage(taker: BackTaker, handler: () => void | Promise<void>, applies = () => true): void {
    const { nativeElement } = inject<ElementRef<Element>>(ElementRef);
    inject(DestroyRef).onDestroy(this.handle(taker, handler, () => !!this.page?.contains(nativeElement) && applies()));
  }

  /** How many steps back in the browser's history a page lies, if it is still the same app's. Older browsers don't tell. */
  stepsTo(path: string): number | undefined {
    if (!('navigation' in window)) return undefined;
    const [current, entries] = [navigation.currentEntry?.index ?? 0, navigation.entries()];
    const steps =
      entries
        .slice(0, current)
        .reverse()
        .findIndex(({ sameDocument, url }) => sameDocument && url && new URL(url).pathname === path) + 1;
    return steps || undefined;
  }

  /** What lies over the page takes the press, or what asks before a text is lost. What the app itself leaves was asked about before. */
  private closeBeforeLeaving(): void {
    navigation.addEventListener('navigate', (event) => {
      const { navigationType, destination, userInitiated, cancelable } = event;
      if (navigationType === 'replace') return;
      const steps = navigationType === 'traverse';
      const back = steps && destination.index < (navigation.currentEntry?.index ?? 0);
      this.way = back ? 'back' : 'forward';
      const loses = this.loses();
      const take = steps && userInitiated && cancelable && (back || loses) && taker(back && loses ? takers.step : openMenu);
      if (!take) return;
      event.preventDefault();
      void take();
    });
  }
}

/** The handler that a press would reach, if it stands no lower than asked for. */
function taker(lowest: number): (() => unknown) | undefined {
  const found: { priority: number; handler: () => unknown }[] = [];
  const register = (priority: number, handler: () => unknown) => found.push({ priority, handler });
  document.dispatchEvent(new CustomEvent('ionBackButton', { detail: { register } }));
  return found
    .filter(({ priority }) => priority >= lowest)
    .sort((one, other) => one.priority - other.priority)
    .at(-1)?.handler;
}
