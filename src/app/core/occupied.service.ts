import { DestroyRef, ElementRef, inject, Service } from '@angular/core';
import { Router } from '@angular/router';
import { Conference } from '../device/conference';
import { Guide } from './guide.service';
import { Loading } from './loading.service';
import { PopUps } from './pop-ups.service';
import { Writing } from './writing.service';

/** Whether the person is in the middle of something that nothing may take away unasked. */
@Service()
export class Occupied {
  private readonly conference = inject(Conference);
  private readonly guide = inject(Guide);
  private readonly loading = inject(Loading);
  private readonly popUps = inject(PopUps);
  private readonly router = inject(Router);
  private readonly writing = inject(Writing);
  private readonly screens = new Set<Element>();

  /** For the screen or card that is being made: with it in view, somebody settles the time of a consultation, is on the way to one, waits or rings for it. */
  byConsultation(): void {
    const { nativeElement } = inject<ElementRef<Element>>(ElementRef);
    this.screens.add(nativeElement);
    inject(DestroyRef).onDestroy(() => this.screens.delete(nativeElement));
  }

  /** A consultation is on, or somebody writes. */
  acts(): boolean {
    // What lies in another tab of a page isn't in view. A screen that its parent lays out has no box of its own.
    const inView = (screen: Element) =>
      [screen, ...screen.children].some((part) => part.checkVisibility()) && !screen.closest('[role=tabpanel][inert]');
    return this.conference.isOpen() || [...this.screens].some(inView) || this.writing.now();
  }

  /**
   * A consultation is on, somebody writes, or a question waits for its answer. With `panels` an open panel counts too, and a panel or a page
   * that was tapped for and isn't there yet.
   */
  now({ panels }: { panels: boolean }): boolean {
    const awaits = this.popUps.awaited > 0 || this.router.currentNavigation() !== null;
    const waiting = (panels && awaits) || [...this.popUps.shown].some(({ blocker }) => panels || blocker);
    return waiting || this.acts() || this.loading.occupied() || this.guide.searching();
  }
}
