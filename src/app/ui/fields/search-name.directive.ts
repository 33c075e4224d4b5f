import { Directive, effect, ElementRef, inject, input } from '@angular/core';
import { search } from 'ionicons/icons';
import { texts } from '../../core/language.service';

/**
 * A search field has the app's own sign, and a name for screen readers, by default what it shows while empty: the framework calls each of
 * them "search text".
 */
@Directive({ selector: 'ion-searchbar' })
export class SearchNameDirective {
  private readonly texts = texts('controls');
  readonly placeholder = input('');
  readonly appSearchName = input<string>();

  constructor() {
    const bar = inject<ElementRef<HTMLIonSearchbarElement>>(ElementRef).nativeElement;
    bar.searchIcon = search;
    effect(() => {
      const [name, clear] = [this.appSearchName() ?? this.placeholder(), this.texts().effacer];
      void bar.getInputElement().then((field) => {
        field.setAttribute('aria-label', name);
        bar.querySelector('.searchbar-clear-button')?.setAttribute('aria-label', clear);
      });
    });
  }
}
