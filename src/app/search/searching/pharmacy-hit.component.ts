import { Component, computed, inject, input } from '@angular/core';
import { IonIcon } from '@ionic/angular/ion-icon';
import { call, contrast, locationOutline, map, moon, navigateOutline, sunny, timeOutline } from 'ionicons/icons';
import { HighlightDirective } from '../../ui/highlight.directive';
import type { PharmacyLocation, PharmacyRecord } from '../../records/pharmacy';
import { LanguageService, texts } from '../../core/language.service';
import { pharmacyAddress, pharmacyStatus } from './pharmacy-texts';

/** What the pharmacy finder does for the search that it opened. Both keep the tap from the card around the button. */
export interface PharmacyHost {
  OpenMap(location: PharmacyLocation, event: Event): unknown;
  CallNumber(phone: string, id: string, event: Event): unknown;
}

/** A pharmacy found: a tap shows the way, the green button calls. */
@Component({
  selector: 'app-pharmacy-hit',
  imports: [HighlightDirective, IonIcon],
  templateUrl: './pharmacy-hit.component.html',
  styleUrl: './pharmacy-hit.component.css',
})
export class PharmacyHitComponent {
  readonly pharmacy = input.required<PharmacyRecord>();
  readonly term = input('');
  readonly host = input<PharmacyHost>();

  protected readonly texts = texts('searching');
  protected readonly icons = { call, locationOutline, map, navigateOutline, timeOutline };
  protected readonly local = inject(LanguageService).local;
  protected readonly arabic = inject(LanguageService).arabic;
  protected readonly name = computed(() => this.local(this.pharmacy(), 'pharmaname'));
  protected readonly address = computed(() => pharmacyAddress(this.pharmacy().location, this.arabic()));
  protected readonly status = computed(() => pharmacyStatus(this.pharmacy().openclose, this.texts()));
  /** On duty, by day or by night. */
  protected readonly marker = computed(() => {
    const { is_garde, type } = this.pharmacy();
    return is_garde === '1' ? contrast : type === 'J' ? sunny : type === 'N' ? moon : null;
  });
}
