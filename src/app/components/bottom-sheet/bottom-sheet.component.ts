/*
 * Holds projected content in a sheet whose height follows a finger or rests at one of two places,
 * docked or open. Pointer events on the handle lead through take, draw and release, which share
 * `held`: a number during the drag, null otherwise. The click that comes after them ends in
 * toggle, which needs `moved` to tell a tap from a drag. Closing is only announced; the parent has
 * to take the sheet away.
 */
import { Component, input, output, signal } from '@angular/core';

/** A sheet at the foot of the screen, to draw up and down by its handle. */
@Component({
  selector: 'app-bottom-sheet',
  template: `
    <section #panel [class.held]="held() !== null" [style.block-size]="height()">
      <button
        type="button" class="plain" aria-label="Agrandir ou réduire" [attr.aria-expanded]="open()" (click)="toggle()"
        (pointerdown)="take($event, panel.offsetHeight)" (pointermove)="draw($event.clientY)" (pointerup)="release()" (pointercancel)="release()"
      ></button>
      <div class="body"><ng-content /></div>
    </section>
  `,
  styles: `
    section {
      position: fixed; inset-inline: 0; inset-block-end: 0; z-index: 10; display: flex; flex-direction: column; max-inline-size: 640px; margin-inline: auto;
      border-radius: var(--radius-large) var(--radius-large) 0 0; background: var(--vantu-card); box-shadow: var(--shadow-high);
      transition: block-size 350ms cubic-bezier(0.3, 1.4, 0.6, 1);
    }
    .held { transition: none }
    button { display: grid; flex: none; place-items: center; min-block-size: 32px; cursor: grab; touch-action: none }
    button::before { content: ''; inline-size: 44px; block-size: 5px; border-radius: 3px; background: var(--vantu-line) }
    .body { flex: 1; min-block-size: 0; padding: 0 var(--space-4) calc(var(--space-4) + env(safe-area-inset-bottom)); overflow-y: auto }
  `,
})
export class BottomSheetComponent {
  readonly dockedHeight = input(300);
  /** What stays free above the open sheet. */
  readonly distanceTop = input(30);
  /** The user has drawn the sheet down and away. */
  readonly closed = output();

  protected readonly open = signal(false);
  /** The sheet's height while a finger holds it. */
  protected readonly held = signal<number | null>(null);
  /**
   * Pointer position plus sheet height at the moment of the grab. Taken at y 500 with a height of
   * 300 it is 800, so a finger at y 400 makes the sheet 400 high.
   */
  private grip = 0;
  private moved = false;

  protected height(): string {
    const held = this.held();
    if (held !== null) return `${held}px`;
    return this.open() ? `calc(100dvh - ${this.distanceTop()}px)` : `${this.dockedHeight()}px`;
  }

  protected take(event: PointerEvent, height: number): void {
    // With the pointer captured, moves and the release still reach the handle after the finger has
    // left it.
    (event.target as HTMLElement).setPointerCapture(event.pointerId);
    this.grip = event.clientY + height;
    this.moved = false;
    this.held.set(height);
  }

  protected draw(y: number): void {
    if (this.held() === null) return;
    const height = Math.min(Math.max(this.grip - y, 0), innerHeight - this.distanceTop());
    this.moved ||= Math.abs(height - (this.held() ?? 0)) > 3;
    this.held.set(height);
  }

  /**
   * With a docked height of 300 and a window of 800, letting go below 150 emits `closed`, above
   * 550 opens the sheet, and anything between docks it. Clearing `held` brings the transition
   * back, so the sheet glides to its place.
   */
  protected release(): void {
    const height = this.held();
    this.held.set(null);
    if (height === null || !this.moved) return;
    if (height < this.dockedHeight() / 2) this.closed.emit();
    else this.open.set(height > (this.dockedHeight() + innerHeight) / 2);
  }

  /** A tap, or a key: a drawn sheet has already found its place. */
  protected toggle(): void {
    if (!this.moved) this.open.update((open) => !open);
    // A key press comes without a take before it, so without this reset the first one after a drag
    // would do nothing.
    this.moved = false;
  }
}
