/*
 * Shows a bar that CSS alone fills in 0.8 seconds, so its width says nothing about real progress.
 * The text below it waits for the language service to report a stored language.
 */
import { Component, inject, input, signal } from '@angular/core';
import { LanguageService, texts } from '../../../core/language.service';

/** A bar that fills to 90 % and stays there until its host takes it away. */
@Component({
  selector: 'app-vantu-loader',
  template: `
    <div class="track" aria-hidden="true">
      <div class="fill" [id]="loaderId()" [style.filter]="invertPer() ? 'invert(' + invertPer() + ')' : null"></div>
    </div>
    @if (languageChosen()) {
      <p role="status" [style.color]="color()">{{ texts().text }}</p>
    }
  `,
  styles: `
    :host {
      display: flex;
      flex-direction: column;
      align-items: center;
      gap: var(--space-3);
    }
    .track {
      direction: ltr;
      inline-size: 238px;
      background: url('/assets/svgIcon/laoding0.svg') no-repeat;
    }
    .fill {
      inline-size: 90%;
      block-size: 30px;
      background: url('/assets/svgIcon/laoding100.svg') no-repeat;
      animation: move 0.8s steps(180);
    }
    p {
      padding-inline: var(--space-4);
      font-size: 0.875rem;
      text-align: center;
    }
    @keyframes move {
      from {
        inline-size: 0;
      }
    }
  `,
})
export class VantuLoaderComponent {
  readonly loaderId = input.required<string>();
  readonly color = input<string>();
  /**
   * Goes as it is into the CSS `invert()`: 1 gives `invert(1)`, while the number 0 sets no filter.
   */
  readonly invertPer = input<number | string>(0);
  protected readonly texts = texts('config-loading');
  /** Before the first choice nobody knows in which language to ask for patience. */
  protected readonly languageChosen = signal(false);

  constructor() {
    // Until the promise settles, and also when it gives null, only the bar is shown. The
    // constructor doesn't wait for it, so the bar appears without delay.
    void inject(LanguageService)
      .stored()
      .then((language) => this.languageChosen.set(language !== null));
  }
}
