/*
 * Holds what the template needs to present one doctor, and neither loads nor changes any of it.
 * The opener passes in the record, the languages, the payment flags and the direction of the text.
 * `doctor` alone is required; the rest have defaults or may be missing.
 */
import { Component, inject, input } from '@angular/core';
import { IonContent } from '@ionic/angular/ion-content';
import { LanguageService, Section, texts } from '../../../core/language.service';
import type { DoctorDetailsRecord } from '../../../records/doctor-details';
import { PageHeaderComponent } from '../../../ui/bars/page-header/page-header.component';
import type { DoctorLanguageItem } from '../../user-doctor-detais/profile';

/**
 * The flags are independent: a doctor may take both, and both are false when the opener passes
 * none.
 */
export interface PaymentModeFlags {
  /** Cash. */
  esp: boolean;
  /** Cheques. */
  cheq: boolean;
}

/** The whole presentation of a doctor: training, languages, payment, insurance, address. */
@Component({
  selector: 'app-more-content',
  imports: [IonContent, PageHeaderComponent],
  templateUrl: './more-content.component.html',
  styles: `
    .languages {
      display: grid;
      grid-template-columns: repeat(4, 1fr);
      gap: var(--space-3);
      margin: 0;
      padding: 0;
      list-style: none;
      text-align: center;
    }
    .languages img {
      display: block;
      block-size: 35px;
      margin: 0 auto var(--space-1);
    }
    .biography {
      white-space: pre-line;
    }
    section {
      display: flex;
      flex-direction: column;
      gap: var(--space-3);
    }
  `,
})
export class MoreContentComponent {
  /**
   * The section's texts come from the opener, unlike `labels`, which are looked up here; undefined
   * if none are passed.
   */
  readonly userDoc = input<Section<'doc-detais'>>();
  readonly doctor = input.required<DoctorDetailsRecord>();
  readonly langues = input<readonly DoctorLanguageItem[]>([]);
  readonly dir = input<'ltr' | 'rtl'>('ltr');
  readonly pay = input<PaymentModeFlags>({ esp: false, cheq: false });
  protected readonly labels = texts('labels');
  protected readonly local = inject(LanguageService).local;
}
