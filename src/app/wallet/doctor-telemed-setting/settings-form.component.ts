/*
 * Lets the doctor edit fee, duration and bank account, and saves the three together. The record is
 * turned into text fields held by a SharedForm, and computed values judge them as they are typed.
 * Saving first fetches the latest record, decides which account to send, writes through Wallet,
 * and only then updates the form and the local account.
 */
import { Component, computed, inject, input } from '@angular/core';
import { IonButton } from '@ionic/angular/ion-button';
import { DoctorAccount } from '../../core/doctor-account.service';
import { SharedForm } from '../../core/meanwhile';
import { PopUps } from '../../core/pop-ups.service';
import { underWay } from '../../core/under-way';
import type { DoctorProfileRecord } from '../../records/doctor-profile';
import { TextFieldComponent } from '../../ui/fields/text-field/text-field.component';
import { accountDigits, checkRIB, savedWithout } from '../bank-account';
import { FeeFieldComponent, positive } from '../fee-field.component';
import { Wallet } from '../wallet.service';

interface Settings {
  price: string;
  duree: string;
  rib: string;
  /** The account as the record writes it: one that nobody touched goes back as it came. */
  stored: string;
}

/**
 * A missing number becomes an empty field, not the word 'null'. A stored TN59 followed by 20
 * digits shows just the digits in rib, while stored keeps the full form.
 */
const readSettings = ({ price_telemed, duration_telemed, rib }: DoctorProfileRecord): Settings => ({
  price: String(price_telemed ?? ''),
  duree: String(duration_telemed ?? ''),
  rib: accountDigits(rib),
  stored: !rib || rib === 'null' ? '' : rib,
});

/** The settings as they are typed. */
@Component({
  selector: 'app-settings-form',
  imports: [FeeFieldComponent, IonButton, TextFieldComponent],
  template: `
    @let form = this.form();
    @let fields = form.fields();
    <form novalidate (submit)="$event.preventDefault(); updateData()">
      <app-fee-field costs="Frais bancaire" [value]="fields.price" (valueChange)="form.edit({ price: $event })" />
      <app-text-field
        inputmode="decimal"
        label="Durée (Minutes)"
        example="Exemple: 45 minutes"
        [value]="fields.duree"
        (valueChange)="form.edit({ duree: $event })"
        [wrong]="!minutes()"
        [error]="!minutes() && 'Durée est obligatoire'"
      />
      <app-text-field
        inputmode="numeric"
        enterkeyhint="done"
        label="Relevé d'identité bancaire (RIB)"
        [value]="fields.rib"
        (valueChange)="form.edit({ rib: $event })"
        [good]="valid()"
        [wrong]="wrong()"
        [error]="wrong() && 'Merci de vérifier votre RIB'"
      />
      <ion-button type="submit" expand="block" [disabled]="!fee() || !minutes() || saving()">Enregistrer</ion-button>
    </form>
  `,
  styles: `
    form {
      display: flex;
      flex-direction: column;
      gap: var(--space-5);
      --field-size: min(1.0625rem, 6vw);
    }
  `,
})
export class SettingsFormComponent {
  private readonly doctorAccount = inject(DoctorAccount);
  private readonly popUps = inject(PopUps);
  private readonly wallet = inject(Wallet);
  readonly record = input.required<DoctorProfileRecord>();

  /**
   * The same form is kept as long as the record is the same object; a new record builds a new
   * form, without the edits made in the old one.
   */
  readonly form = computed(() => new SharedForm(readSettings(this.record())));
  protected readonly fee = computed(() => positive(this.form().fields().price));
  protected readonly minutes = computed(() => positive(this.form().fields().duree));
  /** Banks print the number in groups. */
  private readonly digits = computed(() => this.form().fields().rib.replace(/\s/g, ''));
  /**
   * Twenty digits are checked with TN59 in front, a number that begins with a letter as it stands.
   */
  protected readonly valid = computed(() => checkRIB(this.digits()));
  /**
   * An empty field isn't wrong: it means that no account is wanted.
   */
  protected readonly wrong = computed(() => !!this.digits() && !this.valid());
  protected readonly saving = underWay({ goesOut: true });

  /** A mistyped account doesn't stop the rest of the save: the account before stays. */
  protected async updateData(): Promise<void> {
    await this.saving.run(async () => {
      const form = this.form();
      // The latest record is fetched before anything is sent, so that the form can work out its
      // fields against that and not just against the record it was opened with.
      const fields = form.toSend(readSettings(await this.doctorAccount.latest()));
      const [price_telemed, duration_telemed, rib, known] = [this.fee(), this.minutes(), this.digits(), accountDigits(fields.stored)];
      // These values are read after the wait, during which the fields may have changed, so the
      // button's own check isn't enough.
      if (!price_telemed || !duration_telemed) return;
      // An account that fails the check but equals the stored one was not mistyped now, so it
      // brings no warning.
      const refused = this.wrong() && rib !== known;
      // Typing '12' over a good account sends the stored one again. Untouched digits also go back
      // in their stored form, with or without TN59, and an emptied field sends an empty string.
      const sent = { price_telemed, duration_telemed, rib: refused || rib === known ? fields.stored : rib };
      await this.wallet.saveSettings(sent);
      // After a refusal the form is told that the known digits were saved, not the mistyped ones.
      // If saveSettings throws, neither this nor the edit below is reached.
      form.saved(refused ? { ...fields, rib: known } : fields);
      this.doctorAccount.edit(sent);
      if (refused) void this.popUps.toast(savedWithout('RIB'), 5000);
      else void this.popUps.toast('Modification a été effectuée avec succès');
    });
  }
}
