/*
 * Offers two radio buttons that are tied to `value` in both directions: the owner's value decides
 * which one is checked, and a change writes 'H' or 'F' back. The owner also supplies the labels
 * and decides through `missing` when both are marked as wrong.
 */
import { Component, ElementRef, inject, input, model } from '@angular/core';

export type Gender = 'H' | 'F';

/** A new patient's gender: two choices side by side. */
@Component({
  selector: 'app-gender-choice',
  template: `
    <fieldset [class.missing]="missing()">
      <legend class="unseen">{{ texts().homme }} / {{ texts().femme }}</legend>
      <label><input type="radio" name="gender" [checked]="value() === 'H'" (change)="value.set('H')" />{{ texts().homme }}</label>
      <label><input type="radio" name="gender" [checked]="value() === 'F'" (change)="value.set('F')" />{{ texts().femme }}</label>
    </fieldset>
  `,
  styles: `
    :host {
      display: block;
    }
    fieldset {
      display: flex;
      flex-wrap: wrap;
      gap: var(--space-3);
      min-inline-size: 0;
      margin: 0;
      padding: 0;
      border: 0;
    }
    label {
      display: flex;
      flex: 1;
      align-items: center;
      gap: var(--space-3);
      min-block-size: 56px;
      padding-inline: var(--space-4);
      border: 1px solid #8698a5;
      border-radius: var(--radius-small);
      font-weight: 600;
    }
    label:has(:checked) {
      border-color: var(--vantu-accent);
      background: var(--vantu-accent-soft);
    }
    .missing label {
      border-color: var(--vantu-danger);
      color: var(--vantu-danger);
    }
    input {
      flex: none;
      inline-size: 24px;
      block-size: 24px;
      margin: 0;
      accent-color: var(--vantu-accent);
    }
  `,
})
export class GenderChoiceComponent {
  private readonly host = inject<ElementRef<HTMLElement>>(ElementRef).nativeElement;
  readonly texts = input.required<{ homme: string; femme: string }>();
  /**
   * The empty string means that nothing is chosen yet, and then neither button is checked. From
   * here it can't come back: a tap just switches between the two.
   */
  readonly value = model.required<Gender | ''>();
  readonly missing = input(false);

  /**
   * For the owner, when the choice is still open. It reaches the first button, that of 'H', and
   * focusing doesn't check it.
   */
  focus(): void {
    this.host.querySelector('input')?.focus();
  }
}
