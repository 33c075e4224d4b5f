/*
 * Shows a round + button that either asks for an appointment at once or first unfolds two kinds to
 * choose from, depending on whether video is offered. Every path ends in choose, which folds the
 * buttons and tells the parent the kind; creating the appointment is left to the parent.
 */
import { Component, input, output, signal } from '@angular/core';
import { IonIcon } from '@ionic/angular/ion-icon';
import { addOutline, businessOutline, videocamOutline } from 'ionicons/icons';
import type { ConsultKind } from '../event-majr/editor-opening';

/** The agenda's + button. A doctor who gives teleconsultations chooses which one it is to be. */
@Component({
  selector: 'app-new-appointment',
  imports: [IonIcon],
  template: `
    @if (open()) {
      <button type="button" class="plain kind untouched" animate.enter="fadeInOut" (click)="choose('video')"><ion-icon [icon]="icons.videocamOutline" aria-hidden="true" />Téléconsultation</button>
      <button type="button" class="plain kind untouched" animate.enter="fadeInOut" (click)="choose('personne')"><ion-icon [icon]="icons.businessOutline" aria-hidden="true" />Consultation</button>
    }
    <button type="button" class="plain plus" aria-label="Nouveau rendez-vous" [attr.aria-expanded]="video() ? open() : null" (click)="tap()">
      <ion-icon [icon]="icons.addOutline" aria-hidden="true" />
    </button>
  `,
  styles: `
    :host {
      position: absolute; inset-block-end: calc(var(--space-4) + env(safe-area-inset-bottom)); inset-inline-start: var(--space-4); z-index: var(--layer-above);
      display: flex; flex-direction: column; align-items: flex-start; gap: var(--space-3); pointer-events: none;
    }
    button { box-shadow: var(--shadow-high); pointer-events: auto }
    .plus { display: grid; place-items: center; inline-size: 60px; block-size: 60px; border-radius: 50%; background: var(--vantu-accent); color: #fff; font-size: 30px }
    .plus ion-icon { transition: transform 0.2s }
    [aria-expanded='true'] ion-icon { transform: rotate(45deg) }
    .kind { display: flex; align-items: center; gap: var(--space-3); padding-inline: var(--space-4) var(--space-5); border-radius: var(--radius-full); background: var(--vantu-card); font-weight: 600 }
    .kind ion-icon { color: var(--vantu-accent); font-size: 22px }
  `,
  host: { dir: 'ltr', lang: 'fr' },
})
export class NewAppointmentComponent {
  /**
   * While this is false, the + has nothing to unfold, so the template also drops its aria-expanded
   * attribute.
   */
  readonly video = input(false);
  readonly create = output<ConsultKind>();
  protected readonly icons = { addOutline, businessOutline, videocamOutline };
  /**
   * Besides the two extra buttons, this turns the + by 45 degrees into a cross, through the style
   * on aria-expanded.
   */
  protected readonly open = signal(false);

  protected tap(): void {
    // With video, a first tap unfolds and a second folds again without emitting. Without it, one
    // tap emits 'personne' directly.
    if (this.video()) this.open.update((open) => !open);
    else this.choose('personne');
  }

  protected choose(kind: ConsultKind): void {
    // Folded before the parent hears of it, so the choices are closed whatever the parent opens in
    // answer.
    this.open.set(false);
    this.create.emit(kind);
  }
}
