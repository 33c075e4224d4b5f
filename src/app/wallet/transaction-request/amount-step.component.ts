/*
 * Asks how much of the balance shall be paid out and shows what will arrive. The typed text is the
 * source: amount, faults and deductions are computed from it together with the balance and rate of
 * the parent. A valid amount is handed up through ask, and the parent makes the request. Faults of
 * an empty or too small amount are held back until something has been typed.
 */
import { Component, computed, ElementRef, input, output, signal, viewChild } from '@angular/core';
import { IonButton } from '@ionic/angular/ion-button';
import { helpCircleOutline } from 'ionicons/icons';
import type { Amount } from '../../records/wallet';
import { IonIcon } from '../../ui/pictures/ion-icon';
import { written } from '../movements';
import { check, dinars, preview, readAmount } from '../payout-steps';

/** How much of the balance shall go to the bank, and what arrives there. */
@Component({
  selector: 'app-amount-step',
  imports: [IonButton, IonIcon],
  template: `
    <p
      >Vous avez
      <span class="balance"
        >{{ balance()[0] }}.<small>{{ balance()[1] }}</small> TND</span
      ></p
    >
    <label for="payout-amount">Veuillez indiquer le montant, en dinars, que vous souhaitez recevoir via virement</label>
    <div>
      <div class="field" [class.wrong]="isChange() && !is().valid">
        <button type="button" class="plain" aria-label="Règlement" (click)="help.emit()"><ion-icon [icon]="question" /></button>
        <input
          #box
          id="payout-amount"
          inputmode="decimal"
          autocomplete="off"
          enterkeyhint="done"
          placeholder="0"
          aria-describedby="payout-wrong"
          [value]="mnt()"
          (input)="change(box.value)"
          (keydown.enter)="send()"
        />
        <span>TND</span>
      </div>
      <div id="payout-wrong" role="alert">
        @if (is().tooMuch) {
          <p class="field-error">Le montant demandé ne doit pas être supérieur à votre solde</p>
        }
        @if (isChange() && is().tooLittle) {
          <p class="field-error">Le montant minimum est de 50 TND</p>
        }
        @if (isChange() && is().missing) {
          <p class="field-error">Veuillez indiquer le montant</p>
        }
      </div>
    </div>
    @if (isChange() && is().valid) {
      <dl class="card sums">
        <div
          ><dt>Retenu à la source ({{ rs() }}%)</dt><dd class="less">-{{ dinars(off().withheld) }} TND</dd></div
        >
        @if (off().fraisBanq > 0) {
          <div
            ><dt>Frais de virement</dt><dd class="less">-{{ dinars(off().fraisBanq) }} TND</dd></div
          >
        }
        <div
          ><dt>Montant brut</dt><dd>{{ dinars(off().mntBrut) }} TND</dd></div
        >
      </dl>
    }
    <ion-button expand="block" [disabled]="!is().valid || busy()" (click)="send()">Envoyer</ion-button>
  `,
  styleUrls: ['./step.css', './amount-step.component.css'],
})
export class AmountStepComponent {
  readonly solde = input.required<number>();
  readonly rs = input.required<Amount>();
  /**
   * Disables the button while the parent is at work.
   */
  readonly busy = input(false);
  /**
   * Asks the parent to show the rules; the step doesn't open them itself.
   */
  readonly help = output();
  readonly ask = output<number>();

  protected readonly dinars = dinars;
  protected readonly question = helpCircleOutline;
  protected readonly balance = computed(() => written(this.solde()));
  /**
   * Kept as typed and not as a number, so that a half-written amount such as "49," isn't rewritten
   * under the doctor's fingers.
   */
  protected readonly mnt = signal('');
  /**
   * Turns true with the first input and stays so; emptying the field afterwards therefore does
   * show that the amount is missing.
   */
  protected readonly isChange = signal(false);
  private readonly amount = computed(() => readAmount(this.mnt()));
  /**
   * Depends on the balance too: when the parent lowers it, an amount that was valid becomes too
   * much without being typed again. Valid runs from 50 up to the whole balance, both included.
   */
  protected readonly is = computed(() => check(this.amount(), { sold: this.solde() }));
  /**
   * Computed for an invalid amount as well, but the template shows it only for a valid one. With
   * 200 at 10 percent: 20.000 withheld, 7.000 fee, 173.000 left.
   */
  protected readonly off = computed(() => preview(this.amount(), this.rs()));
  private readonly box = viewChild.required<ElementRef<HTMLInputElement>>('box');

  /**
   * For the parent, which calls it when the rules have been closed. The field must have been
   * rendered by then, as the query is a required one.
   */
  focus(): void {
    this.box().nativeElement.focus();
  }

  protected change(typed: string): void {
    this.mnt.set(typed);
    this.isChange.set(true);
  }

  /**
   * The Enter key comes here without passing the disabled button, so validity is tested again.
   */
  protected send(): void {
    if (this.is().valid) this.ask.emit(this.amount());
  }
}
