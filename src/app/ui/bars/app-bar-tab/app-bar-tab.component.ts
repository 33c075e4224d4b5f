/*
 * Draws one tab button whose highlight follows the router's address or a flag from the host, and
 * whose label follows the bar around it. The address signal feeds `active`, which sets the host's
 * `active` class and the button's `aria-current`. The bar's title mode becomes a `label-…` class,
 * and the styles hide the label by it. The component never navigates by itself.
 */
import { Component, computed, inject, input } from '@angular/core';
import { toSignal } from '@angular/core/rxjs-interop';
import { NavigationEnd, Router } from '@angular/router';
import { IonRippleEffect } from '@ionic/angular/ion-ripple-effect';
import { filter, map, startWith } from 'rxjs';
import { AppBarComponent } from '../app-bar/app-bar.component';

/** A tab of the bottom bar: an icon and a label, or a spinner. The host handles the tap. */
@Component({
  selector: 'app-bar-tab',
  imports: [IonRippleEffect],
  template: `
    <button type="button" [attr.aria-current]="active() ? 'page' : null">
      <ng-content select="ion-spinner" />
      <span class="icon"><ng-content select="ion-icon" /></span>
      <span class="label"><ng-content select="ion-label" /></span>
      <ion-ripple-effect [type]="type()" />
    </button>
  `,
  styles: `
    :host {
      flex: 1;
    }
    button {
      position: relative;
      display: flex;
      flex-direction: column;
      align-items: center;
      justify-content: center;
      gap: 2px;
      inline-size: 100%;
      min-block-size: 56px;
      padding: 0;
      border: 0;
      background: none;
      color: var(--vantu-ink-soft);
      font: inherit;
      font-size: 0.8125rem;
      cursor: pointer;
    }
    .icon {
      font-size: 24px;
      line-height: 0;
    }
    :host(.active) button {
      color: var(--vantu-accent);
    }
    :host(.label-hide) .label,
    :host(.label-active-only:not(.active)) .label {
      display: none;
    }
  `,
  host: { '[class]': 'classes()', '[class.active]': 'active()' },
})
export class AppBarTabComponent {
  /**
   * Optional, so that a tab outside an `app-bar` still renders; its label then shows.
   */
  private readonly bar = inject(AppBarComponent, { optional: true });
  private readonly router = inject(Router);

  /** The tab is active while the current address ends with it. */
  readonly href = input<string | null>(null);
  /** The host itself says that it is active. */
  readonly on = input(false);
  readonly type = input<'bounded' | 'unbounded'>('unbounded');

  /**
   * `router.events` doesn't replay earlier navigations, so `startWith` supplies the present
   * address at once; without it `requireSync` would throw.
   */
  private readonly address = toSignal(
    this.router.events.pipe(
      filter((event) => event instanceof NavigationEnd),
      map(() => this.router.url),
      startWith(this.router.url),
    ),
    { requireSync: true },
  );
  /**
   * With `href` "/home", the address "/app/home" matches and "/home/list" doesn't. The `!!` check
   * keeps a tab without an `href` inactive, since each address ends with the fallback string.
   */
  protected readonly active = computed(() => this.on() || (!!this.href() && this.address().endsWith(this.href() ?? '')));
  /**
   * "active-only" gives `label-active-only`, which hides the label until the tab is active.
   */
  protected readonly classes = computed(() => `label-${this.bar?.titleMode() ?? 'show'}`);
}
