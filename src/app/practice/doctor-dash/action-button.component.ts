/*
 * Draws the + button over the agenda and, once it is tapped, a menu of new entries in its place.
 * Whether the button is shown and whether the menu is open is kept in DashboardControls, so the
 * template, the back button and the handling of focus follow the same state. A tap on the veil and
 * the back button close the menu through the same call. The veil and the menu have the same
 * z-index, so the menu must come after the veil in the template to lie on top.
 */
import { afterRenderEffect, Component, DestroyRef, ElementRef, inject } from '@angular/core';
import type { NewEntry } from '../../agenda/agenda/agenda-taps';
import { DoctorAccount } from '../../core/doctor-account.service';
import { BackButton } from '../../device/back-button';
import { MovableDirective } from '../../ui/bars/movable.directive';
import { addOutline, calendarClearOutline, removeCircleOutline, time, videocam } from '../../ui/pictures/first-icons';
import { IonIcon } from '../../ui/pictures/ion-icon';
import { DashboardControls } from './dashboard-controls';

/** The + over the agenda, and what it begins. Its menu lies over a veil that covers the rest of the screen. */
@Component({
  selector: 'app-action-button',
  imports: [IonIcon, MovableDirective],
  template: `
    @if (controls.fabButtonOpened()) {
      <div class="veil" animate.leave="fadeInOut-leave" (click)="controls.closeFromBackdrop()"></div>
    }
    @if (controls.fabShown()) {
      <div class="place" appMovable="vertically">
        @if (controls.fabButtonOpened()) {
          @for (action of actions; track action.type) {
            @if (action.type !== 'Téleconsultation' || doctorAccount.offersVideo()) {
              <button type="button" class="plain action" (click)="controls.fabAgendaAction(action.type)">
                <span>{{ action.type }}</span><i><ion-icon [icon]="action.icon" /></i>
              </button>
            }
          }
        } @else {
          <button type="button" class="plain plus" aria-label="Ajouter" aria-expanded="false" (click)="controls.openFabButton()"
            ><ion-icon [icon]="plus"
          /></button>
        }
      </div>
    }
  `,
  styles: `
    :host {
      display: contents;
    }
    .veil,
    .place .action {
      animation: fade-from-nothing 200ms linear;
    }
    .veil {
      position: absolute;
      inset: 0;
      z-index: var(--layer-sheet);
      background: rgba(var(--ion-background-color-rgb), 0.99);
    }
    .place {
      position: absolute;
      inset-block-end: calc(64px + var(--space-5) + env(safe-area-inset-bottom));
      inset-inline-end: var(--space-4);
      z-index: var(--layer-sheet);
      display: flex;
      flex-direction: column;
      align-items: flex-end;
      justify-content: flex-end;
      gap: var(--space-4);
      /* As high as the open menu: wherever it is moved to, the menu finds its room. */
      min-block-size: 272px;
      pointer-events: none;
    }
    .place button {
      pointer-events: auto;
    }
    .plus,
    i {
      display: grid;
      place-items: center;
      inline-size: 56px;
      block-size: 56px;
      border-radius: 50%;
      background: var(--vantu-accent);
      box-shadow: var(--shadow-high);
      color: #fff;
      font-size: 27px;
    }
    .action {
      display: flex;
      align-items: center;
      gap: var(--space-3);
      font-weight: 600;
    }
    .action span {
      padding: 6px var(--space-4);
      border-radius: var(--radius-full);
      background: var(--vantu-card);
      box-shadow: var(--shadow);
    }
    .action:not(:last-child) i {
      background: var(--vantu-card);
      color: var(--vantu-accent);
    }
  `,
})
export class ActionButtonComponent {
  /**
   * Decides whether "Téleconsultation" is offered. Leaving it out doesn't disturb the focus, as
   * "Consultation" remains the last entry either way.
   */
  protected readonly doctorAccount = inject(DoctorAccount);
  /**
   * The state lives outside this component, so the menu can also be closed from elsewhere; the
   * effect in the constructor reacts to that too.
   */
  protected readonly controls = inject(DashboardControls);
  protected readonly plus = addOutline;
  /** From the top down: the most frequent entry takes the main button's place. */
  protected readonly actions: readonly { type: NewEntry; icon: string }[] = [
    { type: 'Absent', icon: removeCircleOutline },
    { type: 'Rappel', icon: time },
    { type: 'Téleconsultation', icon: videocam },
    { type: 'Consultation', icon: calendarClearOutline },
  ];

  constructor() {
    // The keyboard's focus goes into the menu as it opens, and back to the + as it closes.
    const host = inject<ElementRef<HTMLElement>>(ElementRef).nativeElement;
    // The state at the last run. It starts as false, so drawing a closed menu for the first time
    // doesn't pull the focus to the +.
    let before = false;
    // Runs after rendering, because the element to be focused is created by the same change of
    // state that calls for the focus. A plain effect could look for it too early.
    afterRenderEffect(() => {
      // Reading the signal here makes the effect run again when the menu opens or closes.
      const opened = this.controls.fabButtonOpened();
      // The last entry, "Consultation", gets the focus on opening, as it stands where the + was.
      // The element may be absent while the button is hidden, hence the optional call.
      // preventScroll keeps the page from jumping.
      if (opened !== before) host.querySelector<HTMLElement>(opened ? '.action:last-child' : '.plus')?.focus({ preventScroll: true });
      // Without this update a closing menu would look unchanged against the initial false, and the
      // focus would not return to the +.
      before = opened;
    });
    // What handle returns is run on destroy, so the back button no longer calls into a component
    // that is gone.
    inject(DestroyRef).onDestroy(
      inject(BackButton).handle(
        'over',
        () => this.controls.closeFromBackdrop(),
        () => this.controls.fabButtonOpened(),
      ),
    );
  }
}
