import { computed, signal } from '@angular/core';

/** A new password, typed twice. Blanks at its ends are no part of it: the log-in leaves them out. */
export class NewPassword {
  readonly pwd1 = signal('');
  readonly pwd2 = signal('');
  readonly value = computed(() => this.pwd1().trim());
  readonly repeated = computed(() => !!this.value() && this.pwd2().trim() === this.value());
  /** What a try without an answer may have made the password of the account. */
  private sent = '';

  /** Sends the change, for which `send` says whether the old password was right. The old password may be what an earlier try has made of it. */
  async change(old: string, send: (old: string, value: string) => Promise<boolean>): Promise<boolean> {
    const [sent, value] = [this.sent, this.value()];
    this.sent = value;
    const changed = (await send(old.trim(), value)) || (!!sent && (await send(sent, value)));
    this.sent = '';
    return changed;
  }
}
