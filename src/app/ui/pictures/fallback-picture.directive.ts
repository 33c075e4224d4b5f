import { Directive, ElementRef, inject, input } from '@angular/core';

/** A picture that can't be loaded gives way to one of the app's own; one that only lacked the network comes back with it. */
@Directive({ selector: 'img[appFallbackPicture]', host: { '(error)': 'replace()' } })
export class FallbackPictureDirective {
  private readonly element = inject<ElementRef<HTMLImageElement>>(ElementRef).nativeElement;
  readonly appFallbackPicture = input.required({ transform: (path: string) => path || 'assets/accueil/doctors.svg' });

  protected replace(): void {
    const [path, missed] = [this.appFallbackPicture(), this.element.getAttribute('src')];
    if (missed === path) return;
    // By then the host may want another picture.
    if (!navigator.onLine && missed) addEventListener('online', () => this.isReplaced() && (this.element.src = missed), { once: true });
    this.element.addEventListener('load', this.fit);
    this.element.src = path;
  }

  private isReplaced(): boolean {
    return this.element.getAttribute('src') === this.appFallbackPicture();
  }

  /** A drawing is shown whole, where a photo may lose its edges. */
  private readonly fit = (): void => {
    this.element.style.objectFit = this.isReplaced() ? 'contain' : '';
  };
}
