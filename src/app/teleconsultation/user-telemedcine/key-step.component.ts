/*
 * Shows a form whose text field is bound both ways to the `room` signal of the shared JoinVisit,
 * and hands the key over with `Verif` once it is long enough. The component holds no state of its
 * own: the key and the mark of a wrong one live in JoinVisit, so the field turns red and shows its
 * error as soon as `wrongKey` is set there.
 */
import { Component, computed, inject } from '@angular/core';
import { IonButton } from '@ionic/angular/ion-button';
import { texts } from '../../core/language.service';
import { TextFieldComponent } from '../../ui/fields/text-field/text-field.component';
import { JoinVisit } from './join-visit';

const keyLength = 10;

/** The patient types the key that he has received. */
@Component({
  selector: 'app-key-step',
  imports: [IonButton, TextFieldComponent],
  template: `
    <form class="column card" novalidate (submit)="$event.preventDefault(); verify()">
      <h1
        >{{ texts().invit }} <span class="app-text-highlight">{{ texts().invit2 }}</span> {{ texts().invit3 }}</h1
      >
      <img src="assets/telemed/invitation.svg" alt="" width="180" height="140" />
      <p>{{ texts().invitLog }}</p>
      <app-text-field
        inputmode="text"
        enterkeyhint="go"
        [label]="texts().Code"
        [(value)]="visit.room"
        [wrong]="visit.wrongKey()"
        [error]="visit.wrongKey() && texts().codeFaux"
      />
      <ion-button type="submit" expand="block" [disabled]="!complete()"><span lang="fr">Vérifier</span></ion-button>
    </form>
  `,
  styleUrl: './steps.css',
})
export class KeyStepComponent {
  protected readonly visit = inject(JoinVisit);
  protected readonly texts = texts('user-telemed');
  /**
   * The length must match exactly, and blanks in `room` count: with ten wanted, nine or eleven
   * characters keep the button disabled.
   */
  protected readonly complete = computed(() => this.visit.room().length === keyLength);

  protected verify(): void {
    // Checked again because a form can be submitted from the keyboard too, not just by the button.
    if (this.complete()) void this.visit.Verif();
  }
}
