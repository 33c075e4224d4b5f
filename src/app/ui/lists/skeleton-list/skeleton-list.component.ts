import { Component, computed, input } from '@angular/core';

/** Grey cards in the place of a list that is loading, or the grey lines of one card. */
@Component({
  selector: 'app-skeleton-list',
  template: `
    @for (row of cards(); track row) {
      @if (pictures()) {
        <div class="skeleton picture"></div>
      } @else if (lines()) {
        <div class="line"><div class="skeleton" [style.inline-size.%]="[45, 30, 60, 35][row % 4]"></div></div>
      } @else {
        <div class="card row">
          <div class="skeleton avatar"></div>
          <div class="grow">
            <div class="skeleton" style="inline-size: 60%"></div>
            <div class="skeleton" style="inline-size: 85%"></div>
          </div>
        </div>
      }
    }
  `,
  styles: `
    :host {
      display: flex;
      flex-direction: column;
      gap: var(--space-3);
    }
    :host(.lines) {
      gap: 0;
    }
    .line {
      display: flex;
      align-items: center;
      min-block-size: 56px;
    }
    .line + .line {
      border-block-start: 1px solid var(--vantu-line);
    }
    .picture {
      border-radius: var(--radius);
      block-size: auto;
      margin: 0;
      aspect-ratio: 16 / 9;
    }
  `,
  host: { 'aria-hidden': 'true', '[class.lines]': 'lines()' },
})
export class SkeletonListComponent {
  readonly rows = input(4);
  /** The list is one of pictures. */
  readonly pictures = input(false);
  /** Its rows are texts alone, in a card that its host draws. */
  readonly lines = input(false);
  protected readonly cards = computed(() => Array.from({ length: this.rows() }, (_, index) => index));
}
