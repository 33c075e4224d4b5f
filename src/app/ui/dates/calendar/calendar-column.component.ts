/*
 * Turns one day into a grid column. `pieces` cuts the day into runs of slots and drives the
 * template, which draws each run as entries, closed time or a tappable free slot. In the week a
 * run with entries becomes one cell; in the day view `begun` supplies, by the run's row, entries
 * that are laid over the grid by position. Entries are tested before closed time, so a run that
 * holds any is not drawn as closed.
 */
import { NgTemplateOutlet } from '@angular/common';
import { Component, computed, input } from '@angular/core';
import type { CalendarDay, CalendarHost, PlacedEntry } from './calendar';
import { columnPieces, Hours, placeOf, rowOf } from './hour-grid';

/** A day's column: from the top down its free slots, its closed times and what takes place. */
@Component({
  selector: 'app-calendar-column',
  imports: [NgTemplateOutlet],
  template: `
    @for (piece of pieces(); track piece.row) {
      @if (piece.entries.length) {
        @if (placed()) {
          @for (one of begun()[piece.row]; track one.entry.id) {
            <div
              class="entry"
              [style.--top]="one.top"
              [style.--height]="one.height"
              [style.--column]="one.column"
              [style.--columns]="one.columns"
            >
              <ng-container [ngTemplateOutlet]="calendar().drawings().dayEntry" [ngTemplateOutletContext]="{ $implicit: one }" />
            </div>
          }
        } @else {
          <div class="cell" [style.grid-row]="piece.place"
            ><ng-container [ngTemplateOutlet]="calendar().drawings().weekTime" [ngTemplateOutletContext]="{ $implicit: piece }"
          /></div>
        }
      } @else if (piece.disabled) {
        <i class="closed" [style.grid-row]="piece.place"></i>
      } @else {
        <button
          type="button"
          class="free"
          [attr.aria-label]="piece.name"
          [style.grid-row]="piece.place"
          (click)="calendar().tapTime(piece.time)"
        ></button>
      }
    }
  `,
  styleUrl: './calendar-cells.css',
  styles: `
    :host {
      display: grid;
      contain: strict;
      grid-template-rows: inherit;
    }
    /* It lies over its slots, as long as it takes. */
    .entry {
      position: absolute;
      inset-block-start: calc(var(--top) * var(--row) + 1px);
      inset-inline-start: calc(var(--column) / var(--columns) * 100%);
      display: flex;
      contain: strict;
      inline-size: calc(100% / var(--columns));
      block-size: calc(var(--height) * var(--row) - 2px);
      padding-inline: 2px;
    }
  `,
})
export class CalendarColumnComponent<T> {
  readonly calendar = input.required<CalendarHost<T>>();
  readonly day = input.required<CalendarDay<T>>();
  /**
   * Row numbers come from these hours, but the row heights are inherited from the surrounding
   * grid, so both must be cut into the same slots.
   */
  readonly hours = input.required<Hours>();
  /** In the day view, where what takes place stands; the week has a cell for each time. */
  readonly placed = input<readonly PlacedEntry<T>[] | null>(null);

  /** For each slot what begins in it. */
  protected readonly begun = computed(() => {
    // Indexed by row and sparse: a row in which nothing placed begins stays undefined, which the
    // template's loop treats as empty.
    const rows: (PlacedEntry<T> & ReturnType<typeof placeOf>)[][] = [];
    // The list of a row is made when its first entry arrives. An entry that lies 2.5 slots down
    // and lasts 2 gets `top` 2.5 and `height` 2, which the styles multiply by the row height.
    for (const one of this.placed() ?? [])
      (rows[rowOf(one.entry, this.hours())] ??= []).push({ ...one, ...placeOf(one.entry, this.hours()) });
    return rows;
  });

  protected readonly pieces = computed(() => {
    const [disabled, name] = [this.calendar().slotDisabled(), this.calendar().slotName()];
    // Grid lines count from 1 and rows from 0: row 2 over 2 slots becomes "3 / span 2". A name is
    // made just for free slots, as their buttons alone use it for a label.
    return columnPieces(this.day(), this.hours(), disabled).map((piece) => ({
      ...piece,
      place: `${piece.row + 1} / span ${piece.rows}`,
      name: piece.entries.length || piece.disabled ? '' : name(piece.time),
    }));
  });
}
