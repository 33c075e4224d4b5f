/*
 * A form for a complaint: a reason from a short list, a free text and a switch to ask for a call.
 * The fields live in signals that the template writes on each change, and `reclamer` puts them
 * together into one message for the support endpoint. The form suppresses the browser's own submit
 * and validation, so the checks in `reclamer` and the marks in the template are what the user
 * meets. It renders once the texts hold `Raison`.
 */
import { Component, inject, signal } from '@angular/core';
import { IonButton } from '@ionic/angular/ion-button';
import { IonContent } from '@ionic/angular/ion-content';
import { IonSelect } from '@ionic/angular/ion-select';
import { IonSelectOption } from '@ionic/angular/ion-select-option';
import { IonToggle } from '@ionic/angular/ion-toggle';
import { texts } from '../../core/language.service';
import { PopUp, PopUps } from '../../core/pop-ups.service';
import { Requests } from '../../core/requests.service';
import { Session } from '../../core/session.service';
import { underWay } from '../../core/under-way';
import { CloseBarComponent } from '../../ui/panels/close-bar/close-bar.component';

/** A complaint about the teleconsultation service, which goes to the technical staff. */
@Component({
  selector: 'app-user-telemed-reclamation',
  imports: [CloseBarComponent, IonButton, IonContent, IonSelect, IonSelectOption, IonToggle],
  template: `
    <app-close-bar />
    <ion-content>
      @if (texts().Raison) {
        <form class="column" novalidate (submit)="$event.preventDefault(); reclamer()">
          <h1 class="row"><img src="assets/img/new_logo.svg" alt="Vantu" width="44" height="44" />{{ menu().reclamation }}</h1>
          <ion-select
            class="framed"
            interface="action-sheet"
            [class.wrong]="submited() && !raison()"
            labelPlacement="floating"
            [label]="texts().Raison"
            [cancelText]="controls().annuler"
            [value]="raison()"
            (ionChange)="raison.set($event.detail.value)"
          >
            @for (reason of [texts().rdv, texts().Paiement, texts().videoCall]; track reason) {
              <ion-select-option [value]="reason">{{ reason }}</ion-select-option>
            }
          </ion-select>
          @if (submited() && !raison()) {
            <p class="field-error" role="alert">{{ controls().obligatoire }}</p>
          }
          <textarea
            #box
            class="text-box"
            rows="6"
            dir="auto"
            [attr.aria-invalid]="submited() && !txt()"
            [placeholder]="texts().Renseignez"
            [attr.aria-label]="texts().Renseignez"
            [value]="txt()"
            (input)="txt.set(box.value)"
            aria-describedby="no-text"
          ></textarea>
          @if (submited() && !txt()) {
            <p class="field-error" id="no-text" role="alert">{{ controls().obligatoire }}</p>
          }
          <ion-toggle class="card" justify="space-between" [checked]="call()" (ionChange)="call.set($event.detail.checked)">{{
            texts().ReceveCall
          }}</ion-toggle>
          <ion-button type="submit" expand="block" [disabled]="sending()">{{ texts().Reclamer }}</ion-button>
        </form>
      }
    </ion-content>
  `,
  styles: `
    img {
      align-self: center;
    }
    .field-error {
      margin-block-start: calc(-1 * var(--space-2));
    }
  `,
})
export class UserTelemedReclamationComponent {
  private readonly popUp = inject(PopUp);
  private readonly popUps = inject(PopUps);
  private readonly auth = inject(Session);
  private readonly requests = inject(Requests);
  protected readonly texts = texts('reclamation');
  /** The entry that leads here names the form. */
  protected readonly menu = texts('telemedMenu');
  protected readonly controls = texts('controls');
  /**
   * Holds the displayed text of the reason, not a key, so the message carries it in the language
   * of the screen. An empty string means that none was chosen.
   */
  protected readonly raison = signal('');
  protected readonly txt = signal('');
  protected readonly call = signal(false);
  /** "Réclamer" was tapped: what is missing is marked. */
  protected readonly submited = signal(false);
  /**
   * Disables the submit button while the complaint is on its way.
   */
  protected readonly sending = underWay();

  protected async reclamer(): Promise<void> {
    // Set before the check, because the error marks depend on it. It stays set, so a mark
    // disappears as soon as its own field is filled.
    this.submited.set(true);
    // Both fields are required; the switch is optional and does not count here.
    if (!this.txt() || !this.raison()) return;
    await this.sending.run(async () => {
      // One line for each part, and `filter(Boolean)` drops the empty one: the reason "Paiement"
      // with the text "Double débit" and the switch off gives two lines, without a line break at
      // the end. With the switch on, its label follows as a third.
      const message = [this.raison(), this.txt(), this.call() ? this.texts().ReceveCall : ''].filter(Boolean).join('\n');
      // Whoever is not signed in as a doctor is sent as a patient.
      const type = this.auth.isAuthenticatedMedecin() ? 'doctor' : 'patient';
      // Awaited before the toast and the close: if it rejects, neither runs, and the form keeps
      // what was typed.
      await this.requests.write('support/', { message, id_login: this.auth.medecin()?.data.id_login, type, upload: '[]' });
      // Not awaited, so the form closes without waiting for the toast.
      void this.popUps.toast('Votre réclamation est prise en compte');
      await this.popUp.close();
    });
  }
}
