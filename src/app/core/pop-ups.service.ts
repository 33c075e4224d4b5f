import { inject, Injector, InputSignal, InputSignalWithTransform, ModelSignal, Service, Type } from '@angular/core';
import { BackButton } from '../device/back-button';
import type { Wording } from '../ui/panels/dialog/dialog.component';
import { checkmarkCircle, refreshOutline } from '../ui/pictures/first-icons';
import { focusBack } from './focus-back';
import { texts } from './language.service';
import { Loading } from './loading.service';
import { mainButton, measureByContent, nameOverlay, onTop, uncover } from './overlays';
import { screenChangedByItself } from './second-tap';

type InputValue<S> =
  S extends ModelSignal<infer V>
    ? V
    : S extends InputSignal<infer V>
      ? V
      : S extends InputSignalWithTransform<unknown, infer V>
        ? V
        : never;

/** The inputs of a component, by name. */
export type InputsOf<T> = { [K in keyof T as InputValue<T[K]> extends never ? never : K]?: InputValue<T[K]> };

/** The pop-up that a component stands in: with it the component closes itself, and never another one. */
export class PopUp<R = unknown> {
  /** What the component's own cross does, where that is more than closing: the phone's back key and a tap beside it do the same. */
  cross?: () => unknown;
  #close: (result?: R) => Promise<unknown> = () => Promise.resolve();
  attach(overlay: { dismiss(data?: unknown): Promise<boolean> }): void {
    this.#close = (result) => overlay.dismiss(result);
  }
  async close(result?: R): Promise<void> {
    await this.#close(result);
  }
}

/** What a component closes with: it says so by a readable `popUp`. */
export type ResultOf<T> = T extends { readonly popUp: PopUp<infer R> | null } ? R : undefined;

export interface OpenPopUp<R> {
  /** Settles when the pop-up has closed: its result, or undefined. */
  closed: Promise<R | undefined>;
  close(result?: R): Promise<void>;
}

/** Settles when the pop-up is there; `await popUps.modal(…).closed` waits for its result. */
export type Opening<R> = Promise<OpenPopUp<R>> & Pick<OpenPopUp<R>, 'closed'>;

/** A panel that lies over the screen now. */
export interface ShownPanel {
  /** It waits for an answer. */
  blocker: boolean;
  about?: string;
  close(): Promise<void>;
}

/** A pop-up on its way to the screen. */
interface Coming {
  component: Type<unknown>;
  /** The control by which it was asked for, or the last one before it came by itself. */
  tapped: Element | null;
  /** It can be tapped while it still slides in. */
  overlay?: Element;
}

/** How a panel stands to the user and to other panels. */
type Standing = Pick<ModalLook, 'blocker' | 'lock' | 'about'>;

type Create<R> = (component: Type<unknown>, injector: Injector, popUp: PopUp<R>) => Promise<HTMLIonModalElement | HTMLIonPopoverElement>;

export interface Question {
  title: string;
  /** A text, or its parts where some words are bold: `['Annuler avec ', { bold: name }, ' ?']`. */
  text: Wording;
  yes: string;
  /** Left out, it is a notice with one button. */
  no?: string;
  /** Both answers do something: a cross leads out. */
  cross?: boolean;
  /** A warning under the question. */
  notice?: string;
  /** "Yes" destroys something, and stands in red. */
  destroys?: boolean;
  /** Only for a text that isn't in the interface's language. */
  dir?: 'ltr' | 'rtl';
}

interface ModalLook {
  cssClass?: string;
  /** A blocker closes only by itself: no back key, tap beside it, swipe or Escape does. */
  blocker?: boolean;
  /** A blocker that opens also while all others are held back. */
  lock?: boolean;
  /** What it tells of: an older panel about the same gives way to it, with what lies over that. */
  about?: string;
  breakpoints?: number[];
  initialBreakpoint?: number;
}

interface PopoverLook {
  /** The tap: the panel stands at its control. */
  event?: Event;
  cssClass?: string;
  /** Nobody has tapped for it. */
  byItself?: boolean;
}

/** How a pop-up ends when the user wants it away: a tap beside it, Escape, or a swipe. */
const waved = ['backdrop', 'gesture'];

/** The frames of pop-ups weigh an eighth of the first screen, which shows none: they come right after it. */
const frames = {
  modal: () => import('@ionic/angular/modal-controller').then((m) => m.ModalController),
  popover: () => import('@ionic/angular/popover-controller').then((m) => m.PopoverController),
  toast: () => import('@ionic/angular/toast-controller').then((m) => m.ToastController),
};

/** Opens components over the current screen, loaded at that moment. */
@Service()
export class PopUps {
  private readonly injector = inject(Injector);
  private readonly backButton = inject(BackButton);
  private readonly loading = inject(Loading);
  private readonly texts = texts('controls');

  private readonly opening = new Set<Coming>();
  private tapped: Element | null = null;
  readonly shown = new Set<ShownPanel>();
  /** How many have been asked for and aren't there yet: on a slow connection that takes a while. */
  awaited = 0;
  /** How often all panels were sent away: one that was still on its way then doesn't come. */
  private cleared = 0;
  /** The app isn't locked, or is open again. Panels wait for it, and so does whatever a link or a message leads to; false drops them. */
  free = Promise.resolve(true);
  locked = false;

  constructor() {
    addEventListener(
      'ionModalWillPresent',
      ({ target }) => target instanceof HTMLElement && target.matches('.sheet') && measureByContent(target),
    );
    // What comes by itself takes no tap that was meant for what stood there before.
    addEventListener('ionPopoverWillPresent', ({ target }) => (target as Element).matches('.endcall') && screenChangedByItself());
    // The framework's own name for a sheet's handle is English.
    addEventListener('ionModalDidPresent', ({ target }) =>
      (target as HTMLElement).shadowRoot?.querySelector('.modal-handle')?.setAttribute('aria-label', this.texts().agrandir),
    );
    // A list of choices is in the language of the screen on which it was opened, and has the name of the field that opened it.
    addEventListener('click', ({ target }) => (this.tapped = target as Element), { capture: true });
    for (const coming of ['ionAlertWillPresent', 'ionActionSheetWillPresent']) {
      addEventListener(coming, ({ target }) => {
        const { tapped } = this;
        const { dir, lang } = tapped?.closest<HTMLElement>('[dir][lang]') ?? document.documentElement;
        const field = tapped?.closest('ion-select');
        Object.assign(target as HTMLElement, { dir, lang, ariaLabel: field?.label ?? field?.ariaLabel ?? null });
      });
    }
  }

  /** Fetches what the first pop-up needs before anybody taps, or the network is lost. */
  async prepare(): Promise<void> {
    await Promise.all(Object.values(frames).map((load) => load()));
  }

  /** While the app is locked nothing opens but the lock: panels that are asked for meanwhile come once it is open (true), or never. */
  holdBack(open: Promise<boolean>): void {
    const free = open.catch(() => false);
    this.free = free;
    this.locked = true;
    void free.then(() => {
      if (this.free !== free) return;
      this.free = Promise.resolve(true);
      this.locked = false;
    });
  }

  private async frame<T>(load: () => Promise<Type<T>>): Promise<T> {
    const controller = await load();
    return this.injector.get(controller, null) ?? Injector.create({ parent: this.injector, providers: [controller] }).get(controller);
  }

  /** Shows a component as a full-screen panel (or a sheet, with breakpoints). */
  modal<T>(load: () => Promise<Type<T>>, inputs: InputsOf<T> = {}, look: ModalLook = {}): Opening<ResultOf<T>> {
    const { lock = false, blocker = lock, about, ...options } = look;
    return this.open(load, { blocker, lock, about }, async (component, injector, popUp) =>
      (await this.frame(frames.modal)).create({
        component,
        componentProps: inputs,
        injector,
        backdropDismiss: !blocker,
        ...(lock && { cssClass: 'lock' }),
        ...options,
        // A sheet that has to be asked would hardly follow the finger that pulls it down.
        canDismiss:
          !!options.breakpoints
          || ((_data?: unknown, role = '') => {
            if (!waved.includes(role)) return Promise.resolve(true);
            if (blocker || this.loading.shown()) return Promise.resolve(false);
            popUp.cross?.();
            return Promise.resolve(!popUp.cross);
          }),
      }),
    );
  }

  /** Shows a component in a small panel. */
  popover<T>(
    load: () => Promise<Type<T>>,
    inputs: InputsOf<T> = {},
    { event, cssClass, byItself = false }: PopoverLook = {},
  ): Opening<ResultOf<T>> {
    return this.open(load, {}, async (component, injector) =>
      (await this.frame(frames.popover)).create({
        component,
        componentProps: inputs,
        injector,
        event,
        cssClass: byItself ? 'endcall' : cssClass,
        // Whoever taps beside what has come by itself meant something else.
        backdropDismiss: !byItself,
        htmlAttributes: { role: 'dialog' },
      }),
    );
  }

  /** Asks a question: true for yes, false for no, undefined when it was closed without an answer. */
  async ask({
    title,
    text,
    yes,
    no,
    cross,
    notice,
    destroys,
    dir = document.documentElement.dir === 'rtl' ? 'rtl' : 'ltr',
  }: Question): Promise<boolean | undefined> {
    const answer = await this.loading.asking(
      () =>
        this.modal(
          () => import('../ui/panels/dialog/dialog.component').then((m) => m.DialogComponent),
          {
            alert: { titre: title, text, alertplus: notice },
            btOui: yes,
            btNon: no,
            cross,
            destroys,
            ownTitle: true,
            dir,
          },
          { cssClass: 'card-dialog' },
        ).closed,
    );
    return answer && answer.data === 'Y';
  }

  /** Shows pictures full screen, beginning with one of them; `share` offers them to other apps, `remove` deletes one for good. */
  pictures(
    images: readonly string[],
    { index = 0, share = false, remove }: { index?: number; share?: boolean; remove?: (image: string) => Promise<boolean> } = {},
  ): Opening<undefined> {
    return this.modal(() => import('../ui/panels/image-show/image-show.component').then((m) => m.ImageShowComponent), {
      images,
      index,
      share,
      remove,
    });
  }

  /** Takes panels away from the screen that they cover, and with them a list that a select has opened. */
  async closeAll(panels: Iterable<ShownPanel> = this.shown): Promise<void> {
    if (panels === this.shown) this.cleared++;
    const lists = document.querySelectorAll<HTMLIonActionSheetElement | HTMLIonAlertElement>('ion-action-sheet, ion-alert');
    await Promise.all([...[...lists].map((list) => list.dismiss()), ...[...panels].map((panel) => panel.close())]);
  }

  /** Says something at the foot of the screen; `again` offers to try what did not work once more. */
  async toast(message: string, duration = 2000, again?: { text: string; run: () => unknown }): Promise<void> {
    const buttons = again && [{ text: again.text, icon: refreshOutline, handler: () => void again.run() }];
    const toast = await (
      await this.frame(frames.toast)
    ).create({ message, duration, position: 'bottom', buttons, positionAnchor: mainButton() });
    await toast.present();
  }

  /** Says that what somebody has asked for isn't there any more. */
  gone(): Promise<void> {
    return this.toast(this.texts().disparu, 3000);
  }

  /** Takes away the toast on show, if any. */
  async clearToast(): Promise<void> {
    await (await (await this.frame(frames.toast)).getTop())?.dismiss();
  }

  /** Says at the top of the screen that something worked; settles when the message has closed. */
  async success(message: string): Promise<void> {
    const toast = await (
      await this.frame(frames.toast)
    ).create({ message, duration: 3000, position: 'top', icon: checkmarkCircle, cssClass: 'success' });
    await toast.present();
    await toast.onDidDismiss();
  }

  private open<T>(load: () => Promise<Type<T>>, standing: Standing, create: Create<ResultOf<T>>): Opening<ResultOf<T>> {
    this.awaited++;
    const opening = this.present(load, standing, create).finally(() => this.awaited--);
    const closed = opening.then((popUp) => popUp.closed);
    // Whoever doesn't wait for the result hears of a failure through the opening itself.
    closed.catch(() => undefined);
    return Object.assign(opening, { closed });
  }

  private async present<R>(
    load: () => Promise<Type<unknown>>,
    { blocker = false, lock = false, about }: Standing,
    create: Create<R>,
  ): Promise<OpenPopUp<R>> {
    const { cleared, tapped } = this;
    const opener = document.activeElement;
    const giveBack = focusBack();
    const component = await this.loading.fetch(load);
    // What doesn't open, as the second tap of a double tap, is for its caller a pop-up that was closed.
    const nothing = { closed: Promise.resolve(undefined), close: () => Promise.resolve() };
    if ((!lock && !(await this.free)) || this.isSurplus(component, tapped, blocker)) return nothing;
    const coming: Coming = { component, tapped };
    this.opening.add(coming);
    try {
      const popUp = new PopUp<R>();
      const overlay = await create(
        component,
        Injector.create({ parent: this.injector, providers: [{ provide: PopUp, useValue: popUp }] }),
        popUp,
      );
      coming.overlay = overlay;
      if (cleared !== this.cleared) {
        overlay.remove();
        return nothing;
      }
      popUp.attach(overlay);
      const outdated = this.outdated(about);
      const panel = { blocker, about, close: () => popUp.close() };
      this.shown.add(panel);
      const releaseBack = this.backButton.handle(
        lock ? 'lock' : 'over',
        () => {
          if (popUp.cross) popUp.cross();
          else if (!blocker) void popUp.close();
        },
        () => onTop(overlay),
      );
      const closed = overlay.onDidDismiss<R>().then(({ data }) => {
        releaseBack();
        this.shown.delete(panel);
        if (!this.shown.size) uncover();
        giveBack();
        return data;
      });
      await overlay.present();
      nameOverlay(overlay, opener);
      await Promise.all(outdated.map((panel) => panel.close()));
      return { closed, close: (result) => popUp.close(result) };
    } finally {
      this.opening.delete(coming);
    }
  }

  /** It was asked for twice, or by a tap that was meant for what stood there before the panel that is just opening. */
  private isSurplus(component: Type<unknown>, tapped: Element | null, blocker: boolean): boolean {
    return [...this.opening].some((one) => {
      const isTwice = one.component === component;
      // A blocker may come by itself meanwhile.
      const isTooQuick = one.tapped !== tapped && !blocker;
      // Whoever taps in a panel that is still sliding in wants what that opens.
      return (isTwice || isTooQuick) && !one.overlay?.contains(tapped);
    });
  }

  /** An older panel about the same, with what lies over it. */
  private outdated(about: string | undefined): ShownPanel[] {
    const panels = [...this.shown];
    const former = about === undefined ? -1 : panels.findIndex((panel) => panel.about === about);
    return former < 0 ? [] : panels.slice(former).filter((panel) => !panel.blocker);
  }
}
