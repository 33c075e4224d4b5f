/*
 * Shows one large button with an invitation and hands the tap to HomeReading, so the card holds no
 * state and makes no request of its own.
 */
import { Component, inject } from '@angular/core';
import { texts } from '../../core/language.service';
import { HomeReading } from './home-reading';

/** Invites to ask the doctors a question. */
@Component({
  selector: 'app-ask-card',
  template: `
    <button type="button" class="plain card" (click)="reading.poserQuestion()">
      <img src="assets/accueil/question.svg" alt="" width="48" height="48" loading="lazy" />
      <span class="text">{{ texts().RepExpert }}</span>
      <span class="now">{{ texts().Posez }}</span>
    </button>
  `,
  styles: `
    :host {
      display: block;
      padding: var(--space-3) var(--space-4) var(--space-6);
    }
    button {
      display: flex;
      flex-direction: column;
      align-items: center;
      gap: var(--space-3);
      inline-size: 100%;
      padding: var(--space-5) var(--space-4);
      text-align: center;
    }
    .text {
      white-space: pre-line;
    }
    .now {
      padding: 12px var(--space-4);
      border-radius: var(--radius-full);
      background: var(--vantu-accent);
      color: #fff;
      font-weight: 600;
    }
  `,
})
export class AskCardComponent {
  /**
   * Public to the template only; what follows a tap is decided in poserQuestion.
   */
  protected readonly reading = inject(HomeReading);
  /**
   * Called as a function in the template; line breaks inside the RepExpert text are kept, because
   * its style is pre-line.
   */
  protected readonly texts = texts('dashbord');
}
