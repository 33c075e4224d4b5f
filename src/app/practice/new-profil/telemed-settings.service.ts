import { computed, inject, linkedSignal, Service } from '@angular/core';
import { Account } from '../../core/account.service';
import { PopUps } from '../../core/pop-ups.service';
import { mistyped, openAccount } from '../../wallet/bank-account';
import { positive } from '../../wallet/fee-field.component';
import { ProfileEditor } from './profile-editor.service';

/** What a doctor asks for a teleconsultation, and where it is paid to. */
@Service({ autoProvided: false })
export class TelemedSettings {
  private readonly account = inject(Account);
  private readonly editor = inject(ProfileEditor);
  private readonly popUps = inject(PopUps);

  readonly price = linkedSignal(() => String(this.editor.opened()?.price_telemed ?? ''));
  readonly priceEur = linkedSignal(() => String(this.editor.opened()?.price_telemed_euro ?? ''));
  readonly bank = linkedSignal(() => openAccount(this.editor.opened()?.rib));
  /** In Tunisia both fees are needed, elsewhere the one in euros. */
  readonly priced = computed(() => positive(this.priceEur()) > 0 && (this.editor.pays() !== 'tn' || positive(this.price()) > 0));

  async updateData(): Promise<void> {
    // The fields keep the last good account beside what is being typed: saving that one would look like a success.
    if (mistyped(this.bank())) return this.popUps.toast('Merci de vérifier votre IBAN');
    await this.editor.saving.run(async () => {
      const { duration, duration_telemed } = this.editor.record() ?? {};
      const sent = { price_telemed_euro: positive(this.priceEur()), duration_telemed: duration_telemed || duration, rib: this.bank().iban };
      const price = positive(this.price());
      await this.editor.saveCompte([], { ...sent, price_telemed: price || '', is_telemed: '1' });
      this.account.edit({ ...sent, price_telemed: price || null });
      void this.popUps.toast('Modification effectuée avec succès');
    });
  }
}
