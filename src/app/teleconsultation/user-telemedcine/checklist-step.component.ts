/*
 * Leads through six reminders before a video visit, one per tap on a single button. The counter
 * `nb` drives everything: the template shows the reminders up to and including the current one and
 * ticks those before it. After the last tick, the next tap moves the shared `JoinVisit` to its
 * permissions step and starts the camera check. An effect keeps the newest reminder in view while
 * the list grows.
 */
import { afterRenderEffect, Component, computed, ElementRef, inject, signal, viewChildren } from '@angular/core';
import { IonButton } from '@ionic/angular/ion-button';
import { checkmark } from 'ionicons/icons';
import { texts } from '../../core/language.service';
import { IonIcon } from '../../ui/pictures/ion-icon';
import { JoinVisit, Step } from './join-visit';

/** What to think of on the day itself: one thing after the other. */
@Component({
  selector: 'app-checklist-step',
  imports: [IonButton, IonIcon],
  template: `
    <div class="column">
      <img src="assets/telemed/rdv.svg" alt="" width="140" height="112" />
      <h1>{{ texts().jourJ }}</h1>
      <ul aria-live="polite">
        @for (name of consigne().slice(0, nb() + 1); track $index) {
          <li #item [class.checked]="$index < nb()">
            @if ($index < nb()) {
              <svg viewBox="0 0 24 24" width="32" height="32" aria-hidden="true">
                <circle cx="12" cy="12" r="12" />
                <path d="m6 12.500 4 4 8-8.500" />
              </svg>
            }
            {{ name }}
          </li>
        }
      </ul>
      <ion-button class="docked" expand="block" color="success" (click)="setStep()"
        ><ion-icon slot="start" [icon]="tick" />{{ texts().Continuer }}</ion-button
      >
    </div>
  `,
  styleUrl: './steps.css',
  styles: `
    :host {
      display: flex;
      flex-direction: column;
      box-sizing: border-box;
      min-block-size: 100%;
    }
    .column {
      flex: 1;
      inline-size: 100%;
      box-sizing: border-box;
    }
    h1 {
      text-align: center;
    }
    ul {
      display: flex;
      flex-direction: column;
      gap: var(--space-3);
      margin: 0;
      padding: 0;
      list-style: none;
    }
    /* Clear of the button below. */
    li {
      scroll-margin-block-end: 88px;
      padding: var(--space-5) var(--space-2);
      font-size: 1.5rem;
      font-weight: 600;
      line-height: 1.35;
      text-align: center;
      transition: font-size 0.2s;
    }
    .checked {
      display: flex;
      align-items: center;
      gap: var(--space-3);
      padding: 0;
      font-size: 1rem;
      font-weight: 400;
      text-align: start;
    }
    svg {
      flex: none;
      fill: var(--vantu-success);
    }
    path {
      fill: none;
      stroke: #fff;
      stroke-width: 2.5;
      stroke-linecap: round;
      stroke-linejoin: round;
      stroke-dasharray: 20;
      animation: draw 0.4s ease-out;
    }
    /* It stays under the finger while the list grows. */
    ion-button {
      position: sticky;
      inset-block-end: calc(var(--space-4) + env(safe-area-inset-bottom));
      margin-block-start: auto;
      min-block-size: 56px;
    }
    @keyframes draw {
      from {
        stroke-dashoffset: 20;
      }
    }
  `,
})
export class ChecklistStepComponent {
  /**
   * Shared with the other steps: setting its `step` is how this one hands over.
   */
  private readonly visit = inject(JoinVisit);
  protected readonly texts = texts('user-telemed');
  protected readonly tick = checkmark;
  /**
   * The order here is the order on screen. The number of entries must match the 6 in `setStep`:
   * with more, the last ones would never be shown or ticked; with fewer, some taps would change
   * nothing visible.
   */
  protected readonly consigne = computed(() => {
    const { endroitCalme, bonneConnexion, Charge, camera, documentsProximite, cameraMicro } = this.texts();
    return [endroitCalme, bonneConnexion, Charge, camera, documentsProximite, cameraMicro];
  });
  /**
   * How many are ticked. At 0 the first reminder stands alone, at 2 there are two ticked and a
   * third open, and at 6 the slice simply ends with the list, all ticked.
   */
  protected readonly nb = signal(0);
  private readonly items = viewChildren<ElementRef<HTMLElement>>('item');

  constructor() {
    // Runs after rendering, when the list item that the tap added exists and can be scrolled to.
    afterRenderEffect(() => {
      // Skipped at 0, so the page does not scroll when it opens. `nearest` moves it no further
      // than needed, and the scroll margin of the items keeps them clear of the docked button.
      if (this.nb()) this.items().at(-1)?.nativeElement.scrollIntoView({ block: 'nearest', behavior: 'smooth' });
    });
  }

  /** Six taps tick the list, the seventh leads on. */
  protected setStep(): void {
    // The sixth tap takes `nb` from 5 to 6 and stays here, so the last tick is seen before the
    // step changes.
    if (this.nb() < 6) {
      this.nb.update((nb) => nb + 1);
      return;
    }
    this.visit.step.set(Step.Permissions);
    // Started without waiting, so the next step shows at once while the check goes on.
    void this.visit.devices.checkCam();
  }
}
