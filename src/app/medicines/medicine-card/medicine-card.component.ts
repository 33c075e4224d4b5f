import { Component, computed, inject, input, output } from '@angular/core';
import { CountryService } from '../../core/country.service';
import type { PharmaceuticalRecord } from '../../records/pharmaceutical';
import { FallbackPictureDirective } from '../../ui/pictures/fallback-picture.directive';
import { priceText } from '../prices';

/** A medication in a list: a tap on its upper part opens the sheet. */
@Component({
  selector: 'app-medicine-card',
  imports: [FallbackPictureDirective],
  template: `
    <article class="card" dir="ltr">
      <button type="button" class="plain row" (click)="open.emit()">
        <img
          appFallbackPicture="assets/telemed/drugs1.svg"
          [src]="medicine().img || 'assets/telemed/drugs1.svg'"
          alt=""
          width="48"
          height="48"
          loading="lazy"
        />
        <span class="grow">
          <strong>{{ medicine().name }}</strong>
          @if (price()) {
            <span class="soft">{{ price() }}</span>
          }
        </span>
      </button>
      @if (medicine().class || medicine().Sous_Classe) {
        <p class="marks">
          @if (medicine().class; as name) {
            <span>{{ name }}</span>
          }
          @if (medicine().Sous_Classe; as name) {
            <span class="sub">{{ name }}</span>
          }
        </p>
      }
    </article>
  `,
  styles: `
    :host {
      display: block;
      content-visibility: auto;
      contain-intrinsic-block-size: auto 116px;
      overflow-clip-margin: 24px;
    }
    .card {
      padding: var(--space-3);
    }
    button {
      inline-size: 100%;
    }
    img {
      flex: none;
      border-radius: var(--radius-small);
      background: var(--vantu-page);
      object-fit: contain;
    }
    .grow > * {
      display: block;
      overflow-wrap: anywhere;
    }
    .marks {
      display: flex;
      flex-wrap: wrap;
      gap: var(--space-1) var(--space-2);
      margin-block-start: var(--space-2);
    }
    .marks span {
      padding: 2px 10px;
      border-radius: var(--radius-small);
      background: var(--vantu-page);
      font-size: 0.8125rem;
    }
    .marks .sub {
      background: var(--vantu-accent-soft);
      color: var(--vantu-accent-strong);
    }
  `,
})
export class MedicineCardComponent {
  /**
   * Required, so it can't be read while the component is being constructed; price is computed on
   * demand and reads it later.
   */
  readonly medicine = input.required<PharmaceuticalRecord>();
  /** How many decimals the price has; left out, it stands as the server sends it. */
  readonly decimals = input<number>();
  /**
   * Carries no value: the parent that supplied the medicine knows which card it listens to.
   */
  readonly open = output();
  private readonly countries = inject(CountryService);
  /**
   * Worked out again when the medicine or the decimals change. The country goes in because the
   * text of a price depends on it, and an empty result removes the price line from the card.
   */
  protected readonly price = computed(() => priceText(this.medicine().Prix_public, this.countries.Country(), this.decimals()));
}
