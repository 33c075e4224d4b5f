import { computed, signal } from '@angular/core';

/** A new password, typed twice. Blanks at its ends are no part of it: the log-in leaves them out. */
export class NewPassword {
  readonly pwd1 = signal('');
  readonly pwd2 = signal('');
  readonly value = computed(() => this.pwd1().trim());
  readonly repeated = computed(() => !!this.value() && this.pwd2().trim() === this.value());
}
