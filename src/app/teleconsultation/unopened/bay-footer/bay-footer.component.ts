/*
 * Opens the payment page for one teleconsultation and follows the addresses it loads until one of
 * two known endings appears. A refusal counts at once, while a success is believed when the server
 * confirms it. The outcome goes through `end`, which shows a toast and closes the modal with true
 * or false. When the visit gives no ending, the sheet stays open and the user can try again.
 */
import { Component, inject, input, signal } from '@angular/core';
import { IonButton } from '@ionic/angular/ion-button';
import { IonCheckbox } from '@ionic/angular/ion-checkbox';
import { IonSpinner } from '@ionic/angular/ion-spinner';
import { arrowForward } from 'ionicons/icons';
import { environment } from '../../../../environments/environment';
import { PopUp, PopUps } from '../../../core/pop-ups.service';
import { underWay } from '../../../core/under-way';
import type { TeleconsultRecord } from '../../../records/teleconsult';
import { BottomSheetComponent } from '../../../ui/panels/bottom-sheet/bottom-sheet.component';
import { IonIcon } from '../../../ui/pictures/ion-icon';
import { TeleconsultPayments } from '../../payments.service';

/**
 * The two addresses on which the payment page ends. They are compared without their query, so they
 * must not contain one themselves.
 */
const [paid, refused] = [`${environment.webHost}/payment_ok`, `${environment.webHost}/payment_ko`];
/**
 * Cuts off the query: `…/payment_ok?id=1` becomes `…/payment_ok`. The `?? ''` satisfies the type,
 * since `split` with a separator gives at least one piece.
 */
const pathOf = (address: string) => address.split('?')[0] ?? '';

/** Pays a teleconsultation on the platform's payment page. Closes its modal with the server's answer: paid or not. */
@Component({
  selector: 'app-bay-footer',
  imports: [BottomSheetComponent, IonButton, IonCheckbox, IonIcon, IonSpinner],
  host: { dir: 'ltr', lang: 'fr' },
  template: `
    <app-bottom-sheet [distanceTop]="30" (closed)="close()">
      <h2>Type de paiement</h2>
      <div class="choice" [class.chosen]="master()">
        <ion-checkbox labelPlacement="end" justify="start" [checked]="master()" (ionChange)="isMaster($event.detail.checked)"
          >Carte Bancaire</ion-checkbox
        >
        <img src="assets/img/mastercard.svg" alt="" width="35" />
      </div>
      <div class="choice" [class.chosen]="d17()">
        <ion-checkbox labelPlacement="end" justify="start" [checked]="d17()" (ionChange)="isD17($event.detail.checked)"
          >D17 Poste</ion-checkbox
        >
        <img src="assets/img/d17.svg" alt="" width="50" />
      </div>
      <ion-button expand="block" [disabled]="busy()" (click)="lancerPay()">
        Effectuer le paiment
        @if (busy()) {
          <ion-spinner slot="end" name="crescent" aria-hidden="true" />
        } @else {
          <ion-icon slot="end" [icon]="forward" />
        }
      </ion-button>
    </app-bottom-sheet>
  `,
  styles: `
    .choice {
      display: flex;
      align-items: center;
      justify-content: space-between;
      min-block-size: 56px;
      margin-block-start: var(--space-2);
      padding-inline: var(--space-4);
      border: 2px solid var(--vantu-line);
      border-radius: var(--radius);
    }
    .chosen {
      border-color: var(--vantu-accent);
      background: var(--vantu-accent-soft);
    }
    ion-checkbox {
      flex: 1;
      --size: 22px;
    }
    ion-button {
      margin-block-start: var(--space-4);
    }
  `,
})
export class BayFooterComponent {
  private readonly payments = inject(TeleconsultPayments);
  /**
   * Optional, so the component can also be created outside a modal; `close` then does nothing.
   */
  readonly popUp = inject<PopUp<boolean>>(PopUp, { optional: true });
  private readonly popUps = inject(PopUps);

  /**
   * Both ids are needed: the teleconsultation's for the payment page, and the doctor's as well for
   * the question to the server.
   */
  readonly rdv = input.required<Pick<TeleconsultRecord, 'id' | 'id_doctor'>>();

  /**
   * `master` and `d17` are never both true, as ticking one clears the other, but both may be
   * false: at the start, and after the ticked one is unticked.
   */
  protected readonly master = signal(false);
  protected readonly d17 = signal(false);
  protected readonly busy = underWay();
  protected readonly forward = arrowForward;

  /**
   * Clears the other choice on a tick alone. Unticking must leave it as it is, because clearing a
   * box fires its own change event with false.
   */
  protected isMaster(ticked: boolean): void {
    this.master.set(ticked);
    if (ticked) this.d17.set(false);
  }

  /**
   * Mirrors `isMaster`, with the same condition for the same reason.
   */
  protected isD17(ticked: boolean): void {
    this.d17.set(ticked);
    if (ticked) this.master.set(false);
  }

  protected async lancerPay(): Promise<void> {
    // After a failure the user can pay again.
    await this.busy.run(async () => {
      // The id is encoded because it becomes part of a query, where a character such as `&` would
      // end the value.
      const page = `${environment.transactionPage}?id_transaction=${encodeURIComponent(this.rdv().id)}`;
      // The whole path has to match. A test by prefix would also take `/payment_ok/more` for an
      // ending.
      const answer = await this.payments.visit(page, (address) => [paid, refused].includes(pathOf(address)));
      // The order matters: the comparison comes first, so for `/payment_ko` the server isn't asked
      // and the result is false. An empty `answer` skips `end` altogether, which leaves the modal
      // open without a toast.
      if (answer) this.end(pathOf(answer) === paid && (await this.payments.isPaidSoon(this.rdv())));
    });
  }

  /**
   * Dismissing the sheet calls this without a result, so whoever opened the modal gets undefined
   * there, as opposed to false for a payment that failed.
   */
  protected close(result?: boolean): void {
    void this.popUp?.close(result);
  }

  /**
   * Reached once an ending was seen. The toast isn't awaited, so the modal closes without waiting
   * for it.
   */
  private end(success: boolean): void {
    void this.popUps.toast(success ? 'Virement effectué avec succès' : 'Un problème se déclanche au niveau virement');
    this.close(success);
  }
}
