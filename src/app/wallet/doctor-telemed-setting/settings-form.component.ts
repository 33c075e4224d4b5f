import { Component, computed, inject, input, linkedSignal, viewChild } from '@angular/core';
import { IonButton } from '@ionic/angular/ion-button';
import { Account } from '../../core/account.service';
import { latinDigits } from '../../core/letters';
import { PopUps } from '../../core/pop-ups.service';
import { underWay } from '../../core/under-way';
import type { AccountRecord } from '../../records/session';
import { TextFieldComponent } from '../../ui/fields/text-field/text-field.component';
import { accountDigits, checkRIB } from '../bank-account';
import { FeeFieldComponent, positive } from '../fee-field.component';
import { Wallet } from '../wallet.service';

/** The settings as they are typed: a number stays the record's own text until it is touched. */
@Component({
  selector: 'app-settings-form',
  imports: [FeeFieldComponent, IonButton, TextFieldComponent],
  template: `
    <form novalidate (submit)="$event.preventDefault(); updateData()">
      <app-fee-field costs="Frais bancaire" [(value)]="price" />
      <app-text-field inputmode="decimal" label="Durée (Minutes)" example="Exemple: 45 minutes" [(value)]="duree" [wrong]="!minutes()" [error]="!minutes() && 'Durée est obligatoire'" />
      <app-text-field
        #account inputmode="numeric" enterkeyhint="done" label="Relevé d'identité bancaire (RIB)" [(value)]="rib"
        [good]="valid()" [wrong]="wrong()" [error]="wrong() && 'Merci de vérifier votre RIB'"
      />
      <ion-button type="submit" expand="block" [disabled]="!fee() || !minutes() || saving()">Enregistrer</ion-button>
    </form>
  `,
  styles: `form { display: flex; flex-direction: column; gap: var(--space-5) }`,
})
export class SettingsFormComponent {
  private readonly account = inject(Account);
  private readonly popUps = inject(PopUps);
  private readonly wallet = inject(Wallet);
  readonly record = input.required<AccountRecord>();

  protected readonly price = linkedSignal(() => String(this.record().price_telemed ?? ''));
  protected readonly duree = linkedSignal(() => String(this.record().duration_telemed ?? ''));
  protected readonly rib = linkedSignal(() => accountDigits(this.record().rib));
  protected readonly fee = computed(() => positive(this.price()));
  protected readonly minutes = computed(() => positive(this.duree()));
  /** Banks print the number in groups. */
  private readonly digits = computed(() => latinDigits(this.rib()).replace(/\s/g, ''));
  protected readonly valid = computed(() => checkRIB(this.digits()));
  protected readonly wrong = computed(() => !!this.digits() && !this.valid());
  protected readonly saving = underWay();
  private readonly accountField = viewChild.required<TextFieldComponent>('account');

  protected async updateData(): Promise<void> {
    const [price_telemed, duration_telemed, rib, stored] = [this.fee(), this.minutes(), this.digits(), this.record().rib];
    if (!price_telemed || !duration_telemed) return;
    const untouched = rib === accountDigits(stored);
    if (this.wrong() && !untouched) return this.accountField().focus();
    await this.saving.run(async () => {
      // An account that nobody touched goes back as it came.
      const sent = { price_telemed, duration_telemed, rib: untouched && stored !== 'null' ? (stored ?? '') : rib };
      await this.wallet.saveSettings(sent);
      this.account.edit(sent);
      void this.popUps.toast('Modification a été effectuée avec succès');
    });
  }
}
