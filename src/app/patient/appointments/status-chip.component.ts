/*
 * Turns a status number into a short colored label in the current language. The number is the
 * position in `statuses`, so entries must not be reordered or inserted in between: 1 gives
 * 'Confirmé' and 4 gives 'Annulé'.
 */
import { Component, computed, inject, input } from '@angular/core';
import { LanguageService } from '../../core/language.service';

/** By `status_id`. */
const statuses = [
  { label: 'En cours', label_ar: 'قيد التقدم', color: 'warning' },
  { label: 'Confirmé', label_ar: 'تأكيد الموعد', color: 'accent' },
  { label: 'Effectué', label_ar: 'تم', color: 'success' },
  { label: 'Supprimé', label_ar: 'محذوف', color: 'danger' },
  { label: 'Annulé', label_ar: 'ملغى', color: 'danger' },
  { label: 'Expiré', label_ar: 'منقضي', color: 'danger' },
] as const;

/** How far an appointment has come. */
@Component({
  selector: 'app-status-chip',
  template: `{{ label() }}`,
  styles: `
    :host {
      flex: none;
      padding: 3px 8px;
      border: 1px solid currentColor;
      border-radius: var(--radius-full);
      font-size: 0.8125rem;
      font-weight: 600;
      line-height: 1.4;
    }
    :host:empty {
      display: none;
    }
  `,
  host: { '[style.color]': 'color()' },
})
export class StatusChipComponent {
  private readonly language = inject(LanguageService);
  readonly status = input.required<number>();
  /**
   * Undefined for a number outside 0 to 5, which the two signals below have to allow for.
   */
  private readonly entry = computed(() => statuses[this.status()]);
  /**
   * An unknown status gives `var(--vantu-ink-soft)`. The border follows, as it is drawn in
   * currentColor.
   */
  protected readonly color = computed(() => `var(--vantu-${this.entry()?.color ?? 'ink-soft'})`);
  /**
   * Should this be an empty text, the `:host:empty` style hides the chip with its border.
   */
  protected readonly label = computed(() => this.language.local(this.entry(), 'label'));
}
