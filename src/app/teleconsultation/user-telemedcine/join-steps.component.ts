/*
 * Draws the patient's progress as four numbered names, worked out from the wizard's current
 * `Step`. The wizard has more steps than the four shown, so `shown` hides the list where it
 * doesn't apply and `reached` turns the step into a count of names to highlight. Both compare
 * steps by number and so depend on the order of the enum in `JoinVisit`.
 */
import { Component, computed, inject } from '@angular/core';
import { texts } from '../../core/language.service';
import { JoinVisit, Step } from './join-visit';

/** How far the patient has come, in four steps. */
@Component({
  selector: 'app-join-steps',
  template: `
    @if (shown()) {
      <ol>
        @for (name of names(); track $index) {
          <li [class.reached]="$index < reached()" [attr.aria-current]="$index === reached() - 1 ? 'step' : null"
            ><b>{{ $index + 1 }}</b
            >{{ name }}</li
          >
        }
      </ol>
    }
  `,
  styles: `
    ol {
      display: flex;
      max-inline-size: 640px;
      margin: 0 auto;
      padding: 0 var(--space-2) var(--space-3);
      list-style: none;
    }
    li {
      position: relative;
      display: flex;
      flex: 1;
      flex-direction: column;
      align-items: center;
      gap: var(--space-1);
      min-inline-size: 0;
      color: var(--vantu-ink-soft);
      font-size: min(0.8125rem, 3.6vw);
    }
    b {
      z-index: 1;
      display: grid;
      place-items: center;
      inline-size: 32px;
      block-size: 32px;
      border-radius: 50%;
      background: var(--vantu-line);
      color: var(--vantu-ink-soft);
      font-size: 1rem;
    }
    li::before {
      position: absolute;
      inset-block-start: 15px;
      inset-inline: 0;
      block-size: 2px;
      background: var(--vantu-line);
      content: '';
    }
    li:first-child::before {
      inset-inline-start: 50%;
      background: var(--vantu-accent);
    }
    li:last-child::before {
      inset-inline-end: 50%;
    }
    .reached {
      color: var(--vantu-ink);
      font-weight: 600;
    }
    .reached b {
      background: var(--vantu-accent);
      color: #fff;
    }
    .reached::before {
      background: var(--vantu-accent);
    }
  `,
})
export class JoinStepsComponent {
  private readonly step = inject(JoinVisit).step;
  private readonly texts = texts('user-telemed');
  /**
   * Read inside `computed`, so that the names follow the texts when these change.
   */
  protected readonly names = computed(() => {
    const { Connexion, Verification, Paiement, Terminer } = this.texts();
    return [Connexion, Verification, Paiement, Terminer];
  });
  /**
   * By number these are the steps 1 to 4, Invitation to MedicalFile, and 8, SmsCode. A step put
   * into the enum before Checklist would show the list too.
   */
  protected readonly shown = computed(
    () => !!this.texts().Salle && ((this.step() !== Step.Key && this.step() < Step.Checklist) || this.step() === Step.SmsCode),
  );
  /**
   * Payment is 3, so the names at 0, 1 and 2 are highlighted and the third is the current one.
   * SmsCode is 8 by its place but still belongs to the check of the identity, hence 2.
   */
  protected readonly reached = computed(() => (this.step() === Step.SmsCode ? 2 : Math.max(1, this.step())));
}
