import { Component, input } from '@angular/core';
import { lettersDirection } from '../../core/letters';

/** What somebody has written: with its line breaks, and running as its own letters do, whatever the language of the app. */
@Component({
  selector: 'app-users-text',
  template: `{{ text() }}`,
  styles: `
    :host {
      display: block;
      overflow-wrap: anywhere;
      text-align: start;
      white-space: pre-line;
    }
  `,
  host: { '[dir]': 'letters(text())' },
})
export class UsersTextComponent {
  readonly text = input.required<string | null | undefined>();
  protected readonly letters = lettersDirection;
}
