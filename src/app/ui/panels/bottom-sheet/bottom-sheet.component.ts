import { afterNextRender, Component, computed, DestroyRef, ElementRef, inject, input, model, output, signal } from '@angular/core';
import { focusBack } from '../../../core/focus-back';
import { texts } from '../../../core/language.service';
import { BackButton } from '../../../device/back-button';

export enum DrawerState {
  Bottom,
  Docked,
  Top,
}

/**
 * A sheet at the foot of the screen, to draw up and down by its handle. Its host takes it away once it is at the bottom.
 * For keyboards and screen readers it is a dialog, called by its title.
 */
@Component({
  selector: 'app-bottom-sheet',
  template: `
    @if (!fixed()) {
      <button
        type="button"
        class="plain handle"
        [attr.aria-label]="texts().agrandir"
        [attr.aria-expanded]="state() === DrawerState.Top"
        (click)="toggle()"
      ></button>
    }
    <div class="body"><ng-content /></div>
  `,
  styles: `
    :host {
      position: fixed;
      z-index: var(--layer-sheet);
      inset-inline: 0;
      inset-block-end: 0;
      display: flex;
      flex-direction: column;
      max-inline-size: 640px;
      margin-inline: auto;
      border-radius: var(--radius-large) var(--radius-large) 0 0;
      background: var(--vantu-card);
      box-shadow: var(--shadow-high);
      transition: block-size 350ms cubic-bezier(0.3, 1.4, 0.6, 1);
      interpolate-size: allow-keywords;
    }
    /* What it is about, and the way back, stay in sight. */
    :host(.docked) {
      max-block-size: calc(100% - var(--header, 0px));
    }
    :host(:focus) {
      outline: none;
    }
    :host(.held) {
      transition: none;
    }
    :host(.full) {
      border-radius: 0;
      padding-block-start: env(safe-area-inset-top);
    }
    :host(.loose),
    :host(.loose) .body {
      touch-action: none;
    }
    .handle {
      display: grid;
      flex: none;
      place-items: center;
      min-block-size: 32px;
      cursor: grab;
      touch-action: none;
    }
    .handle::before {
      content: '';
      inline-size: 44px;
      block-size: 5px;
      border-radius: 3px;
      background: var(--vantu-line);
    }
    .body {
      flex: 1;
      min-block-size: 0;
      padding: var(--sheet-padding, 0 var(--space-4) calc(var(--space-4) + env(safe-area-inset-bottom)));
      overflow-y: auto;
    }
  `,
  host: {
    role: 'dialog',
    tabindex: '-1',
    '(pointerdown)': 'take($event)',
    '(pointermove)': 'draw($event)',
    '(pointerup)': 'release()',
    '(pointercancel)': 'release()',
    '[class.loose]': 'loose()',
    '[attr.aria-modal]': 'veiled()',
    '[class.docked]': 'held() === null && state() === DrawerState.Docked',
    '[class.held]': 'held() !== null',
    '[class.full]': 'state() === DrawerState.Top && !distanceTop()',
    '[style.block-size]': 'height()',
  },
})
export class BottomSheetComponent {
  protected readonly texts = texts('controls');
  private readonly sheet = inject<ElementRef<HTMLElement>>(ElementRef).nativeElement;
  protected readonly DrawerState = DrawerState;

  readonly state = model(DrawerState.Docked);
  /** Docked, it is as high as its content, or only a look into that: so high, in letters of the usual size. */
  readonly dockedHeight = input<number>();
  /** Without a handle: it can't be drawn. */
  readonly fixed = input(false);
  /** Nothing in it scrolls: a finger draws it wherever it lies. */
  readonly loose = input(false);
  /** What stays free above the open sheet. */
  readonly distanceTop = input(30);
  /** Its host has laid a veil over the rest, which can't be used until the sheet has gone. */
  readonly veiled = input(false);
  /** The user has drawn the sheet down to the bottom, or pressed the phone's back key. */
  readonly closed = output();

  /** The sheet's height while a finger holds it. */
  protected readonly held = signal<number | null>(null);
  protected readonly height = computed(() => {
    const [held, docked] = [this.held(), this.dockedHeight()];
    if (held !== null) return `${held}px`;
    if (this.state() === DrawerState.Top) return `calc(100% - ${this.distanceTop()}px)`;
    return docked ? `${docked / 16}rem` : 'auto';
  });
  /** How high the sheet was when it was last docked. */
  private docked = 300;
  private grip = 0;
  private moved = false;

  constructor() {
    const life = inject(DestroyRef);
    life.onDestroy(
      inject(BackButton).handle(
        'over',
        () => this.lower(),
        () => this.state() !== DrawerState.Bottom,
      ),
    );
    afterNextRender(() => {
      life.onDestroy(this.keepBelow(this.sheet.closest('.ion-page')?.querySelector('ion-header')));
      life.onDestroy(this.takeFocus());
    });
  }

  /** Keeps the sheet below a header, which has no height before its panel comes in. Returns the way to end that. */
  private keepBelow(header?: HTMLElement | null): () => void {
    if (!header || typeof ResizeObserver === 'undefined') return () => undefined;
    const size = new ResizeObserver(() => this.sheet.style.setProperty('--header', `${header.offsetHeight}px`));
    size.observe(header);
    return () => size.disconnect();
  }

  /** Takes the focus into the sheet. Returns the way to give it back. */
  private takeFocus(): () => void {
    const giveBack = focusBack();
    const host = this.sheet.parentElement;
    // The way back stays free above the veil.
    const behind =
      this.veiled() && host
        ? [
            ...(host.parentElement as HTMLElement).querySelectorAll<HTMLElement>(':scope > :not([inert], app-page-header, ion-header)'),
          ].filter((one) => one !== host)
        : [];
    for (const one of behind) one.inert = true;
    this.sheet.setAttribute('aria-label', this.sheet.querySelector('h1, h2, h3, strong')?.textContent?.trim() ?? '');
    this.sheet.focus({ preventScroll: true });
    return () => {
      for (const one of behind) one.inert = false;
      if (this.sheet.contains(document.activeElement)) (document.activeElement as HTMLElement).blur();
      giveBack();
    };
  }

  protected take(event: PointerEvent): void {
    if (this.fixed() || !(this.loose() || (event.target as Element).matches('.handle'))) return;
    this.grip = event.clientY + this.sheet.offsetHeight;
    this.moved = false;
    if (this.state() === DrawerState.Docked) this.docked = this.sheet.offsetHeight;
    this.held.set(this.sheet.offsetHeight);
  }

  protected draw({ clientY, pointerId }: PointerEvent): void {
    const held = this.held();
    if (held === null) return;
    const height = Math.min(Math.max(this.grip - clientY, 0), innerHeight - this.distanceTop());
    if (!this.moved && Math.abs(height - held) <= 3) return;
    // From here on it is no tap on what lies under the finger.
    if (!this.moved) this.sheet.setPointerCapture(pointerId);
    this.moved = true;
    this.held.set(height);
  }

  /** The sheet goes on to the position that it was drawn towards. */
  protected release(): void {
    const height = this.held();
    this.held.set(null);
    if (height === null || !this.moved) return;
    this.moved = false;
    const position = nearestPosition(height, this.docked, innerHeight);
    if (position === DrawerState.Bottom) this.lower();
    else this.state.set(position);
  }

  private lower(): void {
    this.state.set(DrawerState.Bottom);
    this.closed.emit();
  }

  /** A tap or a key. */
  protected toggle(): void {
    this.state.update((state) => (state === DrawerState.Top ? DrawerState.Docked : DrawerState.Top));
  }
}

export function nearestPosition(height: number, docked: number, screen: number): DrawerState {
  if (height < docked / 2) return DrawerState.Bottom;
  return height < (docked + screen) / 2 ? DrawerState.Docked : DrawerState.Top;
}
