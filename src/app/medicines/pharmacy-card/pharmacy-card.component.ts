/*
 * Turns one pharmacy record into what its card shows: name, address, opening state, type and
 * minutes of driving. These are computed from the record and the language or its texts, so they
 * follow when either changes. The minutes are an empty string where the record has no duration.
 */
import { Component, computed, inject, input } from '@angular/core';
import { call, map, navigateOutline, timeOutline } from 'ionicons/icons';
import { LanguageService, texts } from '../../core/language.service';
import type { PharmacyHost, PharmacyRecord } from '../../records/pharmacy';
import { IonIcon } from '../../ui/pictures/ion-icon';
import { HighlightDirective } from '../../ui/texts/highlight.directive';
import { pharmacyAddress, pharmacyStatus, typeOf } from '../pharmacy-texts';

/** A pharmacy: a tap shows the way, the green button calls. */
@Component({
  selector: 'app-pharmacy-card',
  imports: [HighlightDirective, IonIcon],
  templateUrl: './pharmacy-card.component.html',
  styleUrl: './pharmacy-card.component.css',
})
export class PharmacyCardComponent {
  readonly pharmacy = input.required<PharmacyRecord>();
  /** The text searched for. */
  readonly term = input('');
  /**
   * Optional, unlike the pharmacy, so whatever reads it must allow for undefined.
   */
  readonly host = input<PharmacyHost>();

  protected readonly texts = texts('Pharmacie');
  protected readonly controls = texts('controls');
  protected readonly icons = { call, map, navigateOutline, timeOutline };
  protected readonly local = inject(LanguageService).local;
  protected readonly arabic = inject(LanguageService).arabic;
  protected readonly name = computed(() => this.local(this.pharmacy(), 'pharmaname'));
  protected readonly address = computed(() => pharmacyAddress(this.pharmacy().location, this.arabic()));
  /**
   * Null for an opening text that is not recognised, so the template needs a case without a state.
   */
  protected readonly status = computed(() => pharmacyStatus(this.pharmacy().openclose, this.texts()));
  /**
   * Undefined when the record is neither on duty nor marked as day or night.
   */
  protected readonly type = computed(() => typeOf(this.pharmacy()));
  /** "35 min" and "35" alike. */
  protected readonly minutes = computed(() => String(this.pharmacy().duration?.text ?? '').split(' ')[0]);
}
