import { DestroyRef, inject, Signal, signal } from '@angular/core';
import type { IonContent } from '@ionic/angular/ion-content';

/** The sections of a page that fold out and in. At most one is open. */
export class FoldSections<Id extends string> {
  readonly open = signal<Id | null>(null);
  private scrolling?: ReturnType<typeof setTimeout>;

  constructor(private readonly content: Signal<IonContent>) {
    inject(DestroyRef).onDestroy(() => clearTimeout(this.scrolling));
  }

  /** Opens a section, with the others closed, or closes it; then the page's end comes into view, at once for whoever wants no motion. */
  fold(id: Id, title: HTMLElement): void {
    this.open.update((open) => (open === id ? null : id));
    const still = matchMedia('(prefers-reduced-motion: reduce)').matches;
    clearTimeout(this.scrolling);
    this.scrolling = setTimeout(() => void this.showEnd(title, still ? 0 : 300), still ? 0 : 200);
  }

  /** Scrolls to the page's end, but not so far that the section's title would leave the screen. */
  private async showEnd(title: HTMLElement, duration: number): Promise<void> {
    // Nothing moves away from somebody who is already writing there.
    if (document.activeElement?.matches('input, textarea')) return;
    const page = await this.content().getScrollElement();
    const toTitle = title.getBoundingClientRect().top - page.getBoundingClientRect().top;
    await this.content().scrollToPoint(0, Math.min(page.scrollHeight - page.clientHeight, page.scrollTop + toTitle), duration);
  }
}
