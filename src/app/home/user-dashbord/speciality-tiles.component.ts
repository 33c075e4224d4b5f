/*
 * Shows the rows from specialityTiles() as lists inside one strip, so that they scroll as one. A
 * tap on a tile passes the whole tile to HomeShortcuts. The heading's button and the extra tile at
 * the end of the last row both lead to 'Médecin'. Rows are tracked by their position, as they have
 * no id, and tiles by the id of their speciality.
 */
import { Component, computed, inject } from '@angular/core';
import { texts } from '../../core/language.service';
import { breakable } from '../../search/breakable';
import { HomeShortcuts } from '../home-shortcuts.service';
import { specialityTiles } from './home-tiles';
import { HomeTitleComponent } from './home-title.component';

/** The specialities asked for most: three rows that scroll sideways together. */
@Component({
  selector: 'app-speciality-tiles',
  imports: [HomeTitleComponent],
  template: `
    <app-home-title [title]="texts().specialites" [all]="texts().voitTous" (open)="shortcuts.goTo('Médecin')" />
    <div class="strip rows sideways">
      @for (row of specialities(); track $index; let last = $last) {
        <ul>
          @for (speciality of row; track speciality.id) {
            <li>
              <button type="button" class="plain tile" (click)="shortcuts.toSpeciality(speciality)">
                <span class="picture"><img [src]="speciality.icon" alt="" width="45" height="45" /></span>
                {{ breakable(speciality.name) }}
              </button>
            </li>
          }
          @if (last) {
            <li>
              <button type="button" class="plain tile" (click)="shortcuts.goTo('Médecin')">
                <span class="picture"><img src="assets/sep/all.svg" alt="" width="45" height="45" /></span>
                {{ texts().voitTous }}
              </button>
            </li>
          }
        </ul>
      }
    </div>
  `,
  styleUrl: './tiles.css',
})
export class SpecialityTilesComponent {
  /**
   * A template reaches only the members of its class, so the imported function needs this field to
   * be called there.
   */
  protected readonly breakable = breakable;
  protected readonly shortcuts = inject(HomeShortcuts);
  protected readonly texts = texts('dashbord');
  /**
   * The names of the tiles come from this section; the heading and the "all" label come from
   * 'dashbord'.
   */
  private readonly names = texts('speciality');
  /**
   * Built again only when the names change; the ids stay the same, so the tiles keep their
   * elements.
   */
  protected readonly specialities = computed(() => specialityTiles(this.names()));
}
