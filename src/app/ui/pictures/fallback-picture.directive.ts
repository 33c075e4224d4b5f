import { Directive, ElementRef, inject, input } from '@angular/core';

/** A picture that can't be loaded gives way to one of the app's own; one that only lacked the network comes back with it. */
@Directive({ selector: 'img[appFallbackPicture]', host: { '(error)': 'replace()' } })
export class FallbackPictureDirective {
  private readonly element = inject<ElementRef<HTMLImageElement>>(ElementRef).nativeElement;
  readonly appFallbackPicture = input('assets/accueil/doctors.svg', { transform: (path: string) => path || 'assets/accueil/doctors.svg' });

  protected replace(): void {
    const [path, missed] = [this.appFallbackPicture(), this.element.getAttribute('src')];
    if (missed === path) return;
    if (!navigator.onLine) addEventListener('online', () => this.show(missed ?? path, ''), { once: true });
    // A drawing is shown whole, where a photo may lose its edges.
    this.show(path, 'contain');
  }

  private show(src: string, fit: string): void {
    this.element.src = src;
    this.element.style.objectFit = fit;
  }
}
