import { Component, computed, input } from '@angular/core';
import { verifArabicLang } from '../core/custom-function';

/** What somebody has written: with its line breaks, and running as its own letters do, whatever the language of the app. */
@Component({
  selector: 'app-users-text',
  template: `{{ text() }}`,
  styles: `:host { display: block; overflow-wrap: anywhere; text-align: start; white-space: pre-line }`,
  host: { '[dir]': 'direction()' },
})
export class UsersTextComponent {
  readonly text = input.required<string | null | undefined>();
  protected readonly direction = computed(() => (verifArabicLang(this.text() ?? '') ? 'rtl' : 'ltr'));
}
