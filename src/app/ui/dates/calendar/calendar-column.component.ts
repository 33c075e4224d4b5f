import { NgTemplateOutlet } from '@angular/common';
import { Component, computed, input } from '@angular/core';
import type { CalendarDay, CalendarHost } from './calendar';
import { columnPieces, Hours } from './hour-grid';

/** A day's column: its free slots, its closed times, and in the week what takes place. */
@Component({
  selector: 'app-calendar-column',
  imports: [NgTemplateOutlet],
  template: `
    @for (piece of pieces(); track piece.row) {
      @if (piece.entries.length) {
        @if (!bare()) { <div class="cell" [style.grid-row]="piece.place"><ng-container [ngTemplateOutlet]="calendar().drawings().weekTime" [ngTemplateOutletContext]="{ $implicit: piece }" /></div> }
      } @else if (piece.disabled) {
        <i class="closed" [style.grid-row]="piece.place"></i>
      } @else {
        <button type="button" class="free" [attr.aria-label]="piece.name" [style.grid-row]="piece.place" (click)="calendar().tapTime(piece.time)"></button>
      }
    }
  `,
  styleUrl: './calendar-cells.css',
  styles: `
    :host { display: grid; contain: strict; grid-template-rows: inherit }
  `,
})
export class CalendarColumnComponent<T> {
  readonly calendar = input.required<CalendarHost<T>>();
  readonly day = input.required<CalendarDay<T>>();
  readonly hours = input.required<Hours>();
  /** Taken times stay empty: what takes place is drawn over them. */
  readonly bare = input(false);

  protected readonly pieces = computed(() => {
    const [disabled, name] = [this.calendar().slotDisabled(), this.calendar().slotName()];
    return columnPieces(this.day(), this.hours(), disabled).map((piece) => (
      { ...piece, place: `${piece.row + 1} / span ${piece.rows}`, name: piece.entries.length || piece.disabled ? '' : name(piece.time) }
    ));
  });
}
