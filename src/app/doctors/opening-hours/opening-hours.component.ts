/*
 * Draws the rows it is given as a table with one line for a day and two columns for its sessions.
 * Both cells are made even when a day has fewer sessions, so the columns stay aligned. The word
 * for closed goes in the first cell, and only if the second session has no start either; a day
 * with an afternoon alone leaves that cell blank.
 */
import { Component, input } from '@angular/core';
import { texts } from '../../core/language.service';
import { OpeningHoursRow } from './opening-hours-row';

/** A doctor's week: each day with its sessions. */
@Component({
  selector: 'app-opening-hours',
  template: `
    <table>
      <thead
        ><tr
          ><td></td><th scope="col">{{ texts().sc1 }}</th
          ><th scope="col">{{ texts().sc2 }}</th></tr
        ></thead
      >
      <tbody>
        @for (row of hours(); track $index) {
          <tr>
            <th scope="row">{{ row.day }}</th>
            @for (session of [row.times[0], row.times[1]]; track $index) {
              <td>
                @if (session?.start) {
                  <span dir="ltr">{{ session?.start }} <b>-&gt;</b> {{ session?.end }}</span>
                } @else if ($first && !row.times[1]?.start) {
                  <span class="closed">{{ openingTexts().Ferme }}</span>
                }
              </td>
            }
          </tr>
        }
      </tbody>
    </table>
  `,
  styles: `
    table {
      inline-size: 100%;
      border-collapse: collapse;
      font-size: 0.9375rem;
    }
    th,
    td {
      padding: 9px 2px;
      text-align: center;
    }
    th {
      font-weight: 600;
    }
    tbody tr {
      border-block-start: 1px solid var(--vantu-line);
    }
    tbody th {
      text-align: start;
    }
    b {
      margin-inline: -2px;
      color: var(--vantu-accent);
      white-space: nowrap;
    }
    .closed {
      display: inline-block;
      padding: 3px 10px;
      border-radius: var(--radius-full);
      background: var(--vantu-danger);
      color: #fff;
      font-size: 0.8125rem;
    }
  `,
})
export class OpeningHoursComponent {
  /**
   * Rows in the order to show them, as parseToArray makes them. The table goes by the start of
   * each session, not by the row's seance, so a session with empty times shows as none.
   */
  readonly hours = input.required<OpeningHoursRow[]>();
  protected readonly texts = texts('doc-detais');
  protected readonly openingTexts = texts('opening');
}
