/*
 * Shows the menu tiles in one row and sends a tap to HomeShortcuts with the tile's `to`. The list
 * is derived from two things, the texts and the session, so it is built again when either changes.
 * The tile for 'Médecin' alone carries a data-measure attribute.
 */
import { Component, computed, inject } from '@angular/core';
import { texts } from '../../core/language.service';
import { Session } from '../../core/session.service';
import { HomeShortcuts } from '../home-shortcuts.service';
import { menuTiles } from './home-tiles';
import { HomeTitleComponent } from './home-title.component';

/** What people come for, in one row that scrolls sideways. */
@Component({
  selector: 'app-shortcut-tiles',
  imports: [HomeTitleComponent],
  template: `
    <app-home-title [title]="texts().search" />
    <ul class="strip roads sideways">
      @for (tile of menu(); track tile.to) {
        <li>
          <button
            type="button"
            class="plain tile"
            [attr.data-measure]="tile.to === 'Médecin' ? 'visit' : null"
            (click)="shortcuts.goTo(tile.to)"
          >
            <span class="picture"><img [src]="tile.icon" alt="" loading="lazy" [style.inline-size]="tile.width" /></span>
            {{ tile.name }}
          </button>
        </li>
      }
    </ul>
  `,
  styleUrl: './tiles.css',
})
export class ShortcutTilesComponent {
  private readonly auth = inject(Session);
  protected readonly shortcuts = inject(HomeShortcuts);
  protected readonly texts = texts('dashbord');
  /**
   * Only null counts as signed out. Of the ten tiles three have `cnx`, so a visitor sees seven;
   * the filter keeps the order, and signing in adds the three at the end.
   */
  protected readonly menu = computed(() => {
    const connected = this.auth.medecin() !== null;
    return menuTiles(this.texts()).filter(({ cnx }) => connected || !cnx);
  });
}
