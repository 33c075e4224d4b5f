import { Component, computed, DestroyRef, inject, input, signal } from '@angular/core';
import { FallbackPictureDirective } from '../../ui/pictures/fallback-picture.directive';

/** A game's scenery: every five seconds one picture gives way to the next. Two layers take turns, the lower one with the odd numbers. */
@Component({
  selector: 'app-game-backdrop',
  imports: [FallbackPictureDirective],
  template: `
    <h1 class="unseen">Quenna</h1>
    <img alt="" [appFallbackPicture]="own" [src]="address()(lower())" />
    <img alt="" class="upper" [class.away]="!shown()" [appFallbackPicture]="own" [src]="address()(upper())" />
  `,
  styles: `
    :host {
      position: absolute;
      inset: 0;
      overflow: hidden;
      background: #4a0714;
    }
    img {
      position: absolute;
      inset: 0;
      inline-size: 100%;
      block-size: 100%;
      object-fit: cover;
    }
    .upper {
      transition: opacity 0.9s ease-in-out;
    }
    .away {
      opacity: 0;
    }
  `,
})
export class GameBackdropComponent {
  /** The address of a picture by its number. */
  readonly address = input.required<(number: number) => string>();
  /** The first and the last number. */
  readonly first = input.required<0 | 1>();
  readonly last = input.required<number>();

  protected readonly own = 'assets/img/quenna/BackgroundSlot.svg';
  protected readonly shown = signal(true);
  private readonly turns = signal({ lower: 0, upper: 0 });
  protected readonly lower = computed(() => this.picture(1, this.turns().lower));
  protected readonly upper = computed(() => this.picture(this.first() * 2, this.turns().upper));

  constructor() {
    let next: ReturnType<typeof setTimeout> | undefined;
    const timer = setInterval(() => {
      this.shown.update((shown) => !shown);
      const hidden = this.shown() ? 'lower' : 'upper';
      next = setTimeout(() => this.turns.update((turns) => ({ ...turns, [hidden]: turns[hidden] + 1 })), 3000);
    }, 5000);
    inject(DestroyRef).onDestroy(() => {
      clearInterval(timer);
      clearTimeout(next);
    });
  }

  /** Every other picture from its first, over and over. */
  private picture(first: number, turn: number): number {
    const count = Math.max(1, Math.floor((this.last() - first) / 2) + 1);
    return first + 2 * (turn % count);
  }
}
