/*
 * Lets the doctor switch between his teleconsultation hours and his fees with payout account, all
 * read from and written to ProfileEditor. Nothing typed is kept here: a field sends its change to
 * profileEditor.edit, and the new value returns through form and the signals computed from it. The
 * hours section hands over to the week editor with the season 'telemed', and shows a button to the
 * fees while the editor counts them as missing.
 */
import { Component, computed, inject, signal } from '@angular/core';
import { Tab, TabsComponent } from '../../ui/bars/tabs/tabs.component';
import { TextFieldComponent } from '../../ui/fields/text-field/text-field.component';
import { checkRIB, compact, typeIban, typeRib } from '../../wallet/bank-account';
import { FeeFieldComponent } from '../../wallet/fee-field.component';
import { ProfileEditor } from './profile-editor.service';
import { WeekEditorComponent } from './week-editor.component';

type Section = 'hours' | 'hono';

/** When the doctor gives teleconsultations, what they cost, and the account that payouts go to. */
@Component({
  selector: 'app-telemed-tab',
  imports: [FeeFieldComponent, TabsComponent, TextFieldComponent, WeekEditorComponent],
  template: `
    <app-tabs class="sections" aria-label="Téléconsultation" [tabs]="sections" [(chosen)]="selectedT" />
    @if (selectedT() === 'hours') {
      @if (!profileEditor.priced()) {
        <button type="button" class="plain needed" (click)="selectedT.set('hono')">Honoraires est obligatoire</button>
      }
      @if (profileEditor.weeks().telemed) {
        <p class="soft">Valables pour : Hiver, Été, Ramadan</p>
      }
      <div role="tabpanel" aria-label="Horaires"><app-week-editor season="telemed" /></div>
    } @else {
      <div class="card" role="tabpanel" aria-label="Honoraires">
        @if (profileEditor.pays() === 'tn') {
          <app-fee-field [value]="form().price" (valueChange)="profileEditor.edit({ price: $event }, 'fees')" />
        }
        <app-fee-field
          label="Honoraires (Euro)"
          example="Exemple: 50 €"
          unit="€"
          [percent]="5"
          [value]="form().priceEur"
          (valueChange)="profileEditor.edit({ priceEur: $event }, 'fees')"
        />
        <h3>Numéro de compte bancaire international (IBAN)</h3>
        <app-text-field
          label="IBAN"
          [value]="bank().typedIban"
          (valueChange)="checkIban($event)"
          [good]="goodIban()"
          [wrong]="!goodIban()"
          [error]="!goodIban() && 'Merci de vérifier votre IBAN'"
        />
        <h3>Relevé d'identité bancaire (RIB)</h3>
        <app-text-field
          inputmode="numeric"
          enterkeyhint="done"
          label="RIB"
          example="0000000000000000000000000000"
          [value]="bank().rib"
          (valueChange)="checkRIB($event)"
          [good]="goodRib()"
          [wrong]="!!bank().rib && !goodRib()"
          [error]="!!bank().rib && !goodRib() && 'Merci de vérifier votre RIB'"
        />
      </div>
    }
  `,
  styleUrl: './fields.css',
  styles: `
    .card app-fee-field {
      margin-block-end: var(--space-3);
    }
    .sections {
      border-radius: var(--radius);
    }
    .needed {
      padding-inline: var(--space-4);
      border-radius: var(--radius-small);
      background: var(--vantu-danger-soft);
      color: var(--vantu-danger);
      font-weight: 600;
    }
  `,
})
export class TelemedTabComponent {
  protected readonly profileEditor = inject(ProfileEditor);
  protected readonly form = this.profileEditor.form;
  /**
   * Both bank fields read this one object, so a change made through either shows in the other as
   * soon as the editor's form has it.
   */
  protected readonly bank = computed(() => this.form().bank);

  protected readonly sections: readonly Tab<Section>[] = [
    { id: 'hours', name: 'Horaires' },
    { id: 'hono', name: 'Honoraires' },
  ];
  protected readonly selectedT = signal<Section>('hours');
  /**
   * Two conditions hold here: what is typed must be the account that is kept, and that account
   * must pass the check. While a typed IBAN differs from the last one kept in iban, the first
   * condition fails, even if the kept one is valid.
   */
  protected readonly goodIban = computed(() => compact(this.bank().typedIban) === this.bank().iban && checkRIB(this.bank().iban));
  /**
   * The same check serves IBAN and RIB, so the leading digit tells them apart: a text that starts
   * with letters, as an IBAN does, isn't good here. An empty RIB isn't good either, but the
   * template shows no error for it.
   */
  protected readonly goodRib = computed(() => /^\d/.test(this.bank().rib) && checkRIB(this.bank().rib));

  protected checkIban(typed: string): void {
    // typeIban makes the next account from the whole present one, so the edit replaces bank
    // entirely and not one field of it.
    this.profileEditor.edit({ bank: typeIban(this.bank(), typed) }, 'fees');
  }

  /**
   * Shares its name with the imported check: this.checkRIB takes typing from the template, the
   * bare checkRIB in the signals above tests a number.
   */
  protected checkRIB(typed: string): void {
    this.profileEditor.edit({ bank: typeRib(this.bank(), typed) }, 'fees');
  }
}
