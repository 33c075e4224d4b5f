import { inject, InputSignal, InputSignalWithTransform, Injector, ModelSignal, Service, Type } from '@angular/core';
import { ModalController } from '@ionic/angular/modal-controller';
import { PopoverController } from '@ionic/angular/popover-controller';
import { ToastController } from '@ionic/angular/toast-controller';
import { checkmarkCircle } from 'ionicons/icons';

type InputValue<S> = S extends ModelSignal<infer V> ? V : S extends InputSignal<infer V> ? V : S extends InputSignalWithTransform<unknown, infer V> ? V : never;

/** The inputs of a component, by name. */
export type InputsOf<T> = { [K in keyof T as InputValue<T[K]> extends never ? never : K]?: InputValue<T[K]> };

/** The pop-up that a component stands in: with it the component closes itself, and never another one. */
export class PopUp<R = unknown> {
  #close: (result?: R) => Promise<unknown> = () => Promise.resolve();
  attach(overlay: { dismiss(data?: unknown): Promise<boolean> }): void {
    this.#close = (result) => overlay.dismiss(result);
  }
  async close(result?: R): Promise<void> {
    await this.#close(result);
  }
}

export interface OpenPopUp<R> {
  /** Settles when the pop-up has closed: its result, or undefined. */
  closed: Promise<R | undefined>;
  close(result?: R): Promise<void>;
}

/** A panel that lies over the screen now. */
export interface ShownPanel {
  /** It waits for an answer. */
  blocker: boolean;
  close(): Promise<void>;
}

interface ModalLook {
  cssClass?: string;
  /** A blocker can't be dismissed by a tap beside it, a swipe or Escape. */
  blocker?: boolean;
  breakpoints?: number[];
  initialBreakpoint?: number;
}

/** Opens components over the current screen, loaded at that moment. */
@Service()
export class PopUps {
  private readonly injector = inject(Injector);
  private readonly modals = inject(ModalController);
  private readonly popovers = inject(PopoverController);
  private readonly toasts = inject(ToastController);

  /** The components on their way to the screen. */
  private readonly opening = new Set<Type<unknown>>();
  readonly shown = new Set<ShownPanel>();

  /** Shows a component as a full-screen panel (or a sheet, with breakpoints). */
  modal<T, R = unknown>(load: () => Promise<Type<T>>, inputs: InputsOf<T> = {}, look: ModalLook = {}): Promise<OpenPopUp<R>> {
    const { blocker, ...options } = look;
    return this.present(load, (component, injector) => this.modals.create({
      component,
      componentProps: inputs,
      injector,
      backdropDismiss: !blocker,
      ...(blocker ? { canDismiss: (_data?: unknown, role?: string) => Promise.resolve(role !== 'backdrop' && role !== 'gesture') } : {}),
      ...options,
    }), blocker);
  }

  /** Shows a component in a small panel, at the tapped control if the event is given. */
  popover<T, R = unknown>(load: () => Promise<Type<T>>, inputs: InputsOf<T> = {}, event?: Event, cssClass?: string): Promise<OpenPopUp<R>> {
    return this.present(load, (component, injector) => this.popovers.create({ component, componentProps: inputs, injector, event, cssClass, htmlAttributes: { role: 'dialog' } }));
  }

  /** Takes panels away from the screen that they cover. */
  async closeAll(panels: Iterable<ShownPanel> = this.shown): Promise<void> {
    await Promise.all([...panels].map((panel) => panel.close()));
  }

  async toast(message: string, duration = 2000): Promise<void> {
    const toast = await this.toasts.create({ message, duration, position: 'bottom' });
    await toast.present();
  }

  /** Takes away the toast on show, if any. */
  async clearToast(): Promise<void> {
    await (await this.toasts.getTop())?.dismiss();
  }

  /** Says at the top of the screen that something worked; settles when the message has closed. */
  async success(message: string): Promise<void> {
    const toast = await this.toasts.create({ message, duration: 3000, position: 'top', icon: checkmarkCircle, cssClass: 'success' });
    await toast.present();
    await toast.onDidDismiss();
  }

  private async present<R>(
    load: () => Promise<Type<unknown>>, create: (component: Type<unknown>, injector: Injector) => Promise<HTMLIonModalElement | HTMLIonPopoverElement>, blocker = false,
  ): Promise<OpenPopUp<R>> {
    const component = await load();
    // The second tap of a double tap opens nothing, and its caller sees a pop-up that was closed.
    if (this.opening.has(component)) return { closed: Promise.resolve(undefined), close: () => Promise.resolve() };
    this.opening.add(component);
    try {
      const popUp = new PopUp<R>();
      const overlay = await create(component, Injector.create({ parent: this.injector, providers: [{ provide: PopUp, useValue: popUp }] }));
      popUp.attach(overlay);
      const panel = { blocker, close: () => popUp.close() };
      this.shown.add(panel);
      const closed = overlay.onDidDismiss<R>().then(({ data }) => {
        this.shown.delete(panel);
        return data;
      });
      await overlay.present();
      return { closed, close: (result) => popUp.close(result) };
    } finally {
      this.opening.delete(component);
    }
  }
}
