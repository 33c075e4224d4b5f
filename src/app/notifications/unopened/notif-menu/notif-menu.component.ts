/*
 * Shows a short menu for one notification or for all of them, and hands the choice back to the
 * opener. Nothing is deleted here: a delete row closes the pop-up, and the opener gets the mode
 * back as data. Only the exact text "all" brings the rows for the whole list; with another value,
 * or none, the row for a single notification appears.
 */
import { Component, inject, input } from '@angular/core';
import { notificationsOffOutline, trashOutline } from 'ionicons/icons';
import { PopUp } from '../../../core/pop-ups.service';
import { MenuRowComponent } from '../../../ui/lists/menu-row/menu-row.component';

/** What can be done with one notification, or with all of them. */
@Component({
  selector: 'app-notif-menu',
  imports: [MenuRowComponent],
  template: `
    @if (mode() === 'all') {
      <button app-menu-row [sign]="icons.trashOutline" (click)="remove()"
        >Supprimer tous<br /><small class="soft">Supprimer toutes les notifications</small></button
      >
      <button app-menu-row [sign]="icons.notificationsOffOutline"
        >Déactiver<br /><small class="soft">Arrête de recevoir des notifications comme celle-ci</small></button
      >
    } @else {
      <button app-menu-row [sign]="icons.trashOutline" (click)="remove()"
        >Supprimer<br /><small class="soft">Supprimer cette notification</small></button
      >
    }
  `,
  styles: `
    :host {
      display: block;
      padding: var(--space-2);
    }
  `,
})
export class NotifMenuComponent {
  readonly popUp = inject<PopUp<{ action: true; data: unknown }>>(PopUp);
  /** "all", or the notification. */
  readonly mode = input<unknown>();
  protected readonly icons = { notificationsOffOutline, trashOutline };

  protected remove(): void {
    // For the whole list the result is { action: true, data: 'all' }; for one notification, data
    // is the value that was passed in as the mode.
    void this.popUp.close({ action: true, data: this.mode() });
  }
}
