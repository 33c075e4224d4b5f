import { Component } from '@angular/core';

/** The app's sign over one step of a form. */
@Component({
  selector: 'app-logo-card',
  template: `
    <img src="assets/img/icon.svg" alt="Vantu" width="72" height="72" />
    <ng-content />
  `,
  styles: `
    :host {
      display: flex;
      flex-direction: column;
      gap: var(--space-4);
      padding-block-start: var(--space-6);
      text-align: center;
    }
    img {
      align-self: center;
    }
  `,
})
export class LogoCardComponent {}
