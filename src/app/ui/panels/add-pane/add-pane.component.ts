/*
 * Puts a bottom sheet with a title over a veil, for as long as `state` is not `Bottom`. The sheet
 * and this component share that state by two-way binding: drawing the sheet down, tapping the veil
 * or setting it from the host all end in the same removal. With no distance kept at the top, the
 * open sheet fills the whole height.
 */
import { Component, input, model } from '@angular/core';
import { close } from 'ionicons/icons';
import { IonIcon } from '../../pictures/ion-icon';
import { BottomSheetComponent, DrawerState } from '../bottom-sheet/bottom-sheet.component';

/** The sheet in which something is added to the list behind it; a tap on that closes the sheet. */
@Component({
  selector: 'app-add-pane',
  imports: [BottomSheetComponent, IonIcon],
  template: `
    @if (state() !== DrawerState.Bottom) {
      <div class="veil" animate.enter="fadeInOut" (click)="state.set(DrawerState.Bottom)"></div>
      <app-bottom-sheet [(state)]="state" [distanceTop]="0" [veiled]="true">
        <header>
          <h2 class="grow">{{ title() }}</h2>
          @if (state() === DrawerState.Top) {
            <button type="button" class="plain" aria-label="Réduire" (click)="state.set(DrawerState.Docked)"
              ><ion-icon [icon]="icon"
            /></button>
          }
        </header>
        <ng-content />
      </app-bottom-sheet>
    }
  `,
  styles: `
    :host {
      display: contents;
    }
    .veil {
      position: absolute;
      inset: 0;
      z-index: var(--layer-above);
      background: rgba(var(--ion-background-color-rgb), 0.99);
    }
    header {
      display: flex;
      align-items: center;
      min-block-size: var(--touch);
    }
    header button {
      display: grid;
      place-items: center;
      inline-size: var(--touch);
      font-size: 26px;
    }
  `,
})
export class AddPaneComponent {
  /**
   * The host opens the pane by setting `Docked` or `Top`, and reads here that it was closed.
   */
  readonly state = model.required<DrawerState>();
  readonly title = input.required<string>();
  /**
   * A template reaches only members of its class, so the enum has to be one.
   */
  protected readonly DrawerState = DrawerState;
  protected readonly icon = close;
}
