import { Component, ElementRef, input, model, output, viewChildren } from '@angular/core';
import { digitsOf } from '../../../core/letters';

/** One box for each digit of a code, five unless more or fewer are bound. */
@Component({
  selector: 'app-code-boxes',
  template: `
    @for (digit of digits(); track $index; let nth = $index) {
      <input
        #box
        inputmode="numeric"
        enterkeyhint="next"
        [attr.autocomplete]="nth ? 'off' : 'one-time-code'"
        [attr.aria-label]="label() + ' ' + (nth + 1) + '/' + digits().length"
        [attr.aria-invalid]="wrong()"
        [readOnly]="locked()"
        [value]="digit"
        (focus)="mark(box)"
        (input)="set($event, nth)"
        (keydown.backspace)="digit || boxes()[nth - 1]?.nativeElement?.focus()"
      />
    }
  `,
  // Numbers run from left to right in Arabic too.
  host: { dir: 'ltr', role: 'group', '[attr.aria-label]': 'label()' },
  styles: `
    :host {
      display: flex;
      justify-content: center;
      gap: var(--space-2);
    }
    input {
      inline-size: 52px;
      min-inline-size: 0;
      block-size: 64px;
      padding: 0;
      border: 1px solid #8698a5;
      border-radius: var(--radius-small);
      background: var(--vantu-card);
      color: inherit;
      font: 600 1.75rem var(--font-latin);
      text-align: center;
    }
    input[aria-invalid='true'] {
      border-color: var(--vantu-danger);
    }
    input:read-only {
      background: var(--vantu-page);
      color: var(--vantu-ink-soft);
    }
  `,
})
export class CodeBoxesComponent {
  readonly digits = model(['', '', '', '', '']);
  readonly label = input('Code');
  readonly wrong = input(false);
  /** Shows the digits without letting them be changed. */
  readonly locked = input(false);
  /** The last box was filled. */
  readonly typed = output();
  protected readonly boxes = viewChildren<ElementRef<HTMLInputElement>>('box');

  focus(): void {
    this.boxes()[0]?.nativeElement.focus();
  }

  /** A panel above takes the cursor back at once: marking the digit would draw it here again, without end. */
  protected mark(box: HTMLInputElement): void {
    if (document.activeElement === box) box.select();
  }

  /** Keeps the digit typed last. Several at once, as a suggestion of the keyboard writes them over the box, go to the boxes that follow. */
  protected set(event: Event, nth: number): void {
    const box = event.target as HTMLInputElement;
    const old = this.digits()[nth] ?? '';
    const typed = digitsOf((event as InputEvent).data ?? box.value).slice(0, this.digits().length - nth);
    const kept = box.value ? old : '';
    this.digits.update((digits) => digits.map((digit, place) => typed[place - nth] ?? (place === nth ? kept : digit)));
    box.value = this.digits()[nth] ?? '';
    if (!typed) return;
    const last = nth + typed.length - 1;
    if (last < this.digits().length - 1) this.boxes()[last + 1]?.nativeElement.focus();
    else this.typed.emit();
  }
}
