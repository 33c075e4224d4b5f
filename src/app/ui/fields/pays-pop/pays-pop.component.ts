/*
 * Lists countries or languages with their flags, narrows them as the user types and stores the one
 * tapped. The searched text and the bound entries feed one computed list, which the template
 * draws. A tap first writes the id to the device's store and then closes the pop-up with the same
 * id, so whoever opened it learns the choice.
 */
import { Component, computed, inject, input, signal } from '@angular/core';
import { IonItem } from '@ionic/angular/ion-item';
import { IonLabel } from '@ionic/angular/ion-label';
import { IonList } from '@ionic/angular/ion-list';
import { IonSearchbar } from '@ionic/angular/ion-searchbar';
import { LanguageService, texts } from '../../../core/language.service';
import { PopUp } from '../../../core/pop-ups.service';
import { DeviceStore } from '../../../device/store';
import type { ServiceCountry } from '../../../records/country';
import type { LanguageOption } from '../../../records/language-option';
import { EmptyStateComponent } from '../../lists/empty-state/empty-state.component';
import { FirstRowDirective } from '../../lists/first-row.directive';
import { SearchNameDirective } from '../search-name.directive';

/** A list of countries, or of languages, that can be searched. The choice is stored; its opener applies it. */
@Component({
  selector: 'app-pays-pop',
  imports: [EmptyStateComponent, FirstRowDirective, IonItem, IonLabel, IonList, IonSearchbar, SearchNameDirective],
  template: `
    <ion-searchbar
      placeholder="..."
      [appSearchName]="search().Recherche"
      [debounce]="0"
      (ionInput)="searched.set($event.detail.value ?? '')"
    />
    <ion-list [appFirstRow]="searched()">
      @for (entry of feltredData(); track entry.id; let last = $last) {
        <ion-item button [detail]="false" [lines]="last ? 'none' : 'full'" (click)="choose(entry)">
          <img slot="start" [src]="entry.flag" alt="" width="30" height="30" />
          <ion-label>{{ local(entry, 'name') }}</ion-label>
        </ion-item>
      } @empty {
        <app-empty-state [title]="search().aucun" />
      }
    </ion-list>
  `,
  styles: `
    :host {
      display: block;
      max-block-size: 60vh;
      overflow-y: auto;
    }
    ion-searchbar {
      padding-block-start: var(--space-3);
    }
    img {
      object-fit: contain;
    }
  `,
  host: { class: 'ion-content-scroll-host' },
})
export class PaysPopComponent {
  readonly data = input.required<readonly (ServiceCountry | LanguageOption)[]>();
  private readonly device = inject(DeviceStore);
  readonly popUp = inject<PopUp<string>>(PopUp);

  protected readonly local = inject(LanguageService).local;
  protected readonly search = texts('searching');
  protected readonly searched = signal('');
  /**
   * The search bar has no debounce, so this runs at each change of the text. The text is kept as
   * typed; searchPays does the trimming.
   */
  protected readonly feltredData = computed(() => searchPays(this.data(), this.searched()));

  protected async choose(entry: ServiceCountry | LanguageOption): Promise<void> {
    // Types are gone at run time, so the presence of a 'lang' property tells a language from a
    // country and picks the key to store under. The write is awaited before closing: the opener
    // finds the new value already stored, and if the write fails the pop-up stays open.
    await this.device.set('lang' in entry ? 'lang' : 'pays', entry.id);
    await this.popUp.close(entry.id);
  }
}

/** The entries whose French or Arabic name holds the text; accents count, capitals don't. */
export function searchPays<T extends { name: string; name_ar?: string }>(entries: readonly T[], text: string): readonly T[] {
  // An empty or blank text becomes '', which every string contains, so all entries stay.
  const wanted = text.trim().toLowerCase();
  // A missing Arabic name counts as ''. For example '  TUN ' becomes 'tun' and is found in
  // 'tunisie', while 'egypte' isn't found in 'égypte'.
  return entries.filter(({ name, name_ar }) => [name, name_ar ?? ''].some((one) => one.trim().toLowerCase().includes(wanted)));
}
