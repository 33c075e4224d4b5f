import { Component } from '@angular/core';

/** The app's sign over a card with one step of a form. */
@Component({
  selector: 'app-logo-card',
  template: `
    <img src="assets/img/icon.svg" alt="Vantu" width="72" height="72" />
    <div class="card"><ng-content /></div>
  `,
  styles: `
    :host { display: flex; flex-direction: column; gap: var(--space-5); padding-block-start: var(--space-6) }
    img { align-self: center }
    .card { display: flex; flex-direction: column; gap: var(--space-3) }
  `,
})
export class LogoCardComponent {}
