import { Directive, ElementRef, inject, input } from '@angular/core';

/** A picture that can't be loaded gives way to one of the app's own. */
@Directive({ selector: 'img[appFallbackPicture]', host: { '(error)': 'replace()' } })
export class FallbackPictureDirective {
  private readonly element = inject<ElementRef<HTMLImageElement>>(ElementRef).nativeElement;
  readonly appFallbackPicture = input('assets/accueil/doctors.svg', { transform: (path: string) => path || 'assets/accueil/doctors.svg' });

  protected replace(): void {
    const path = this.appFallbackPicture();
    if (this.element.getAttribute('src') === path) return;
    this.element.src = path;
    // A drawing is shown whole, where a photo may lose its edges.
    this.element.style.objectFit = 'contain';
  }
}
