import { Component, input } from '@angular/core';

export type TitleMode = 'show' | 'hide' | 'active-only';

/** A bar at the foot of a page, for `app-bar-tab` buttons and one raised round button (`<button class="raised">`) among them. */
@Component({
  selector: 'app-bar',
  template: `<ng-content />`,
  styles: `
    :host {
      display: flex;
      align-items: center;
      justify-content: space-around;
      min-block-size: 64px;
      padding: 0 var(--space-2) env(safe-area-inset-bottom);
      background: var(--vantu-card);
      box-shadow: 0 -1px 0 var(--vantu-line);
    }
  `,
  host: { role: 'navigation' },
})
export class AppBarComponent {
  readonly titleMode = input<TitleMode>('show');
}
