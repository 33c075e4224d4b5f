/*
 * Narrows the given countries while the user types, and answers with the id of the one tapped.
 * searchPays puts the cleaned text into `search`, from which the drawn list is computed; setPays
 * stores the id and closes the pop-up with it.
 */
import { Component, computed, inject, input, signal } from '@angular/core';
import { IonItem, IonLabel, IonList, IonSearchbar } from '@ionic/angular';
import { DeviceStore } from '../../device/store';
import type { ServiceCountry } from '../../records/country';
import { LanguageService } from '../../services/language.service';
import { PopUp } from '../../services/pop-ups.service';

/** A searchable list of countries; the choice is stored and returned. */
@Component({
  selector: 'app-pays-pop',
  imports: [IonItem, IonLabel, IonList, IonSearchbar],
  template: `
    <ion-searchbar placeholder="..." [debounce]="0" (ionInput)="searchPays($event.detail.value)" />
    <ion-list>
      @for (country of feltredData(); track country.id; let last = $last) {
        <ion-item button [detail]="false" [lines]="last ? 'none' : 'full'" (click)="setPays(country)">
          <img slot="start" [src]="country.flag" alt="" width="30" height="30" />
          <ion-label>{{ lang() === 'ar' ? country.name_ar : country.name }}</ion-label>
        </ion-item>
      }
    </ion-list>
  `,
  styles: `
    :host { display: block; max-block-size: 60vh; overflow-y: auto }
    img { border-radius: 4px; object-fit: contain }
  `,
})
export class PaysPopComponent {
  private readonly device = inject(DeviceStore);
  private readonly popUp = inject(PopUp);
  private readonly search = signal('');

  readonly data = input.required<readonly ServiceCountry[]>();
  protected readonly lang = inject(LanguageService).langDetect;
  /**
   * Looks in both names whatever language is shown, so a country listed under its Arabic name is
   * also found by `name`.
   */
  protected readonly feltredData = computed(() =>
    this.data().filter(({ name, name_ar }) => [name, name_ar].some((text) => text.trim().toLowerCase().includes(this.search()))));

  /**
   * Trims and lower-cases just as the filter does with the names, because `includes` compares
   * exactly: ' TUN ' has to become 'tun' to match.
   */
  protected searchPays(text: string | null | undefined): void {
    this.search.set((text ?? '').trim().toLowerCase());
  }

  /**
   * Neither call is awaited: the pop-up closes without waiting for the store, and its opener gets
   * the id from the result.
   */
  protected setPays({ id }: ServiceCountry): void {
    void this.device.set('pays', id);
    void this.popUp.close(id);
  }
}
