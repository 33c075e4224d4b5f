import { Directive, effect, ElementRef, inject, input } from '@angular/core';
import { texts } from '../../core/language.service';

/** The name of a search field for screen readers, by default what it shows while empty: the framework calls each of them "search text". */
@Directive({ selector: 'ion-searchbar' })
export class SearchNameDirective {
  private readonly texts = texts('controls');
  readonly placeholder = input('');
  readonly appSearchName = input<string>();

  constructor() {
    const bar = inject<ElementRef<HTMLIonSearchbarElement>>(ElementRef).nativeElement;
    effect(() => {
      const [name, clear] = [this.appSearchName() ?? this.placeholder(), this.texts().effacer];
      void bar.getInputElement().then((field) => {
        field.setAttribute('aria-label', name);
        bar.querySelector('.searchbar-clear-button')?.setAttribute('aria-label', clear);
      });
    });
  }
}
