/*
 * Draws one teleconsultation as a card and reports taps through its outputs, without acting on
 * them itself. The parent says through the when input whether it is today's, coming or past; that
 * choice picks the buttons. Together with the closed state of the record and the presence of the
 * patient it also yields the colour and the small label, both computed, so they follow the inputs
 * by themselves.
 */
import { Component, computed, input, output } from '@angular/core';
import { IonButton } from '@ionic/angular/ion-button';
import { callOutline, chatboxEllipsesOutline, informationCircleOutline, shareSocialOutline, timeOutline, videocam } from 'ionicons/icons';
import { clockTime } from '../../core/dates';
import type { TeleconsultRecord } from '../../records/teleconsult';
import { isClosed } from '../../teleconsultation/waiting-time';
import { IonIcon } from '../../ui/pictures/ion-icon';

/** A paid teleconsultation in the doctor's agenda, with what the doctor can do about it. */
@Component({
  selector: 'app-consultation-card',
  imports: [IonButton, IonIcon],
  template: `
    <article class="card" [attr.data-look]="look()">
      <ion-icon class="video" [icon]="icons.videocam" />
      <!-- A past teleconsultation opens by its button alone. -->
      <button type="button" class="plain grow" [disabled]="when() === 'past'" (click)="view.emit()">
        <strong dir="auto">{{ rdv().patient.name }}</strong>
        <span class="line"
          ><ion-icon [icon]="icons.timeOutline" />{{ clockTime(rdv().datetime) }}
          @if (chip(); as chip) {
            <span class="chip">{{ chip }}</span>
          }
        </span>
      </button>
      <div class="actions">
        @if (when() === 'past') {
          <ion-button fill="clear" aria-label="Fiche patient" (click)="view.emit()"
            ><ion-icon slot="icon-only" [icon]="icons.informationCircleOutline"
          /></ion-button>
        } @else {
          <ion-button fill="clear" aria-label="Partager" (click)="share.emit()"
            ><ion-icon slot="icon-only" [icon]="icons.shareSocialOutline"
          /></ion-button>
          <ion-button fill="clear" aria-label="Envoyer un SMS" [disabled]="!rdv().patient.phone" (click)="send.emit()"
            ><ion-icon slot="icon-only" [icon]="icons.chatboxEllipsesOutline"
          /></ion-button>
        }
        @if (rdv().patient.phone; as phone) {
          <ion-button fill="clear" color="success" aria-label="Appeler" (click)="call.emit(phone)"
            ><ion-icon slot="icon-only" [icon]="icons.callOutline"
          /></ion-button>
        }
      </div>
    </article>
  `,
  styles: `
    .card {
      --look: var(--vantu-accent);
      --look-soft: var(--vantu-accent-soft);
      display: flex;
      flex-wrap: wrap;
      align-items: center;
      column-gap: var(--space-3);
      padding-block: var(--space-2);
      border-inline-start: 5px solid var(--look);
    }
    [data-look='good'] {
      --look: var(--vantu-success);
      --look-soft: var(--vantu-success-soft);
    }
    [data-look='bad'] {
      --look: var(--vantu-danger);
      --look-soft: var(--vantu-danger-soft);
    }
    .video {
      flex: none;
      color: var(--look);
      font-size: 26px;
    }
    .grow {
      flex-basis: 7rem;
    }
    button:disabled {
      cursor: default;
    }
    strong {
      display: block;
      overflow-wrap: anywhere;
    }
    .line {
      display: flex;
      flex-wrap: wrap;
      align-items: center;
      gap: var(--space-1) var(--space-2);
      color: var(--vantu-ink-soft);
    }
    .chip {
      padding: 2px 10px;
      border-radius: var(--radius-full);
      background: var(--look-soft);
      color: var(--look);
      font-size: 0.8125rem;
      font-weight: 600;
    }
    .actions {
      display: flex;
      margin-inline-start: auto;
    }
    ion-button {
      inline-size: var(--touch);
      margin: 0;
      --padding-start: 0;
      --padding-end: 0;
    }
  `,
})
export class ConsultationCardComponent {
  readonly rdv = input.required<TeleconsultRecord>();
  /**
   * Set by the parent and not derived from the record's date, so a consultation of today that the
   * doctor has closed can be shown as 'past'.
   */
  readonly when = input.required<'today' | 'coming' | 'past'>();
  /** The patient is in the waiting room. */
  readonly connected = input(false);
  /**
   * Carries no record, like send and share: the parent has to know which card it listens to.
   */
  readonly view = output();
  readonly send = output();
  readonly share = output();
  /** The doctor wants to call this phone number of the patient. */
  readonly call = output<string>();

  /**
   * Held as a field because the template can't see imports; the same goes for clockTime.
   */
  protected readonly icons = { callOutline, chatboxEllipsesOutline, informationCircleOutline, shareSocialOutline, timeOutline, videocam };
  protected readonly clockTime = clockTime;
  /**
   * Matters for past cards alone: it separates a consultation that took place from one that
   * expired.
   */
  private readonly held = computed(() => isClosed(this.rdv()));
  /**
   * The value lands in data-look. 'plain' matches no style rule, so the accent colours set on
   * .card remain; 'good' and 'bad' replace them with the success and danger colours.
   */
  protected readonly look = computed(() => {
    if (this.when() === 'coming') return 'plain';
    // The question depends on the day: a past card is good if it was closed, today's if the
    // patient is connected. An absent patient today therefore gives 'bad', though chip stays
    // empty.
    return (this.when() === 'past' ? this.held() : this.connected()) ? 'good' : 'bad';
  });
  protected readonly chip = computed(() => {
    if (this.when() === 'past') return this.held() ? `${this.rdv().duree} min` : 'Expiré';
    // A coming card ignores connected, even if the patient is already waiting.
    return this.when() === 'today' && this.connected() ? 'Connecté' : '';
  });
}
