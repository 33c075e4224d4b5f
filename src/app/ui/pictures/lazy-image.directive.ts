import { DestroyRef, Directive, effect, ElementRef, inject, input } from '@angular/core';

const placeholder = 'assets/img/img.svg';

/** `<img [appLazy]="address">` fetches its picture when it comes into view, and stands for one that can't be fetched. */
@Directive({ selector: 'img[appLazy]', host: { '(error)': 'image.src = placeholder' } })
export class LazyImageDirective {
  readonly appLazy = input.required<string>();
  protected readonly image = inject<ElementRef<HTMLImageElement>>(ElementRef).nativeElement;
  protected readonly placeholder = placeholder;

  constructor() {
    let inView = false;
    const observer = new IntersectionObserver(
      (changes) => {
        if (!changes.some(({ isIntersecting }) => isIntersecting)) return;
        observer.disconnect();
        inView = true;
        this.image.src = this.appLazy();
        // A neighbour that only touches the edge is not in view.
      },
      { rootMargin: '-1px' },
    );
    this.image.src = placeholder;
    observer.observe(this.image);
    inject(DestroyRef).onDestroy(() => observer.disconnect());
    effect(() => {
      const address = this.appLazy();
      if (inView) this.image.src = address;
    });
  }
}
