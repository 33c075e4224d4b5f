/*
 * Shows the text it is given, in white on the given background, and has no state of its own. The
 * status role lets screen readers announce a changed text.
 */
import { Component, input } from '@angular/core';

/** A coloured strip with one line of text. */
@Component({
  selector: 'app-cnx',
  template: `{{ msg() }}`,
  styles: `
    :host {
      display: block;
      padding: var(--space-2) var(--space-4);
      box-shadow: 0 2px 8px rgb(29 43 54 / 25%);
      color: #fff;
      font-size: 0.875rem;
      font-weight: 500;
      text-align: center;
      unicode-bidi: plaintext;
    }
  `,
  host: { role: 'status', '[style.background]': 'colors() || "#000"' },
})
export class CnxComponent {
  readonly msg = input('');
  /**
   * Any CSS background. The default '' is falsy, so the strip turns black.
   */
  readonly colors = input('');
}
