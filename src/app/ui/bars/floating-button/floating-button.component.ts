import { afterNextRender, Component, DestroyRef, ElementRef, inject, input, signal } from '@angular/core';
import { IonIcon } from '../../pictures/ion-icon';
import { scrollerOf } from '../scroll-area';

/**
 * One action that floats over the end of a long page: `<app-floating-button slot="fixed" …>` inside the content. It draws back to its
 * sign in the corner while somebody reads down the page. The host may set its `--ground` and `--ink`.
 */
@Component({
  selector: 'app-floating-button',
  imports: [IonIcon],
  template: `
    @let sign = small() || reading();
    <button
      type="button"
      class="plain"
      [class.on]="on()"
      [class.pulsing]="pulsing()"
      [class.sign]="sign"
      [attr.aria-label]="label() || null"
      [disabled]="disabled()"
      [attr.aria-hidden]="disabled() || null"
      ><ion-icon [icon]="icon()" />
      @if (!sign) {
        {{ label() }}
      }
    </button>
  `,
  styles: `
    :host {
      inset-inline: 0;
      inset-block-end: calc(var(--space-4) + env(safe-area-inset-bottom));
      display: flex;
      justify-content: center;
      padding-inline: var(--space-4);
      pointer-events: none;
    }
    button {
      display: flex;
      align-items: center;
      gap: var(--space-2);
      min-block-size: 52px;
      padding: var(--space-2) var(--space-4);
      border-radius: 26px;
      background: var(--ground, var(--vantu-card));
      box-shadow: var(--shadow-high);
      color: var(--ink, var(--vantu-accent));
      font-size: min(1rem, 20px);
      font-weight: 600;
      text-align: start;
      pointer-events: auto;
    }
    .sign {
      justify-content: center;
      inline-size: 52px;
      margin-inline-start: auto;
      padding: 0;
    }
    button:disabled {
      opacity: 0.5;
    }
    .on {
      background: var(--vantu-accent);
      color: #fff;
    }
    ion-icon {
      flex: none;
      font-size: 22px;
    }
    /* A ring around the button: what a finger aims at stays still. */
    .pulsing {
      position: relative;
    }
    .pulsing::before {
      content: '';
      position: absolute;
      inset: 0;
      border-radius: inherit;
      color: var(--ground, var(--vantu-accent));
      animation: ring 1.6s ease-out infinite;
    }
    @keyframes ring {
      from {
        box-shadow: 0 0 0 0;
      }
      to {
        box-shadow: 0 0 0 14px transparent;
      }
    }
    @media (prefers-reduced-motion: reduce) {
      .pulsing::before {
        animation: none;
      }
    }
  `,
})
export class FloatingButtonComponent {
  readonly icon = input.required<string>();
  readonly label = input('');
  /** What it opens has an effect on the page now. */
  readonly on = input(false);
  /** Draws the eye. */
  readonly pulsing = input(false);
  /** A tap does nothing, also not to what lies beneath. */
  readonly disabled = input(false);
  /** Its host wants the sign alone. */
  readonly small = input(false);
  protected readonly reading = signal(false);

  constructor() {
    const host = inject<ElementRef<HTMLElement>>(ElementRef).nativeElement;
    const gone = new AbortController();
    inject(DestroyRef).onDestroy(() => gone.abort());
    afterNextRender(async () => {
      const page = await scrollerOf(host);
      let last = page?.scrollTop ?? 0;
      page?.addEventListener(
        'scroll',
        () => {
          const way = page.scrollTop - last;
          if (page.scrollTop > 0 && Math.abs(way) < 8) return;
          last = page.scrollTop;
          this.reading.set(last > 0 && way > 0);
        },
        { signal: gone.signal, passive: true },
      );
    });
  }
}
