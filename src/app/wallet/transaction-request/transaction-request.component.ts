/*
 * Leads one payout through its steps: ask for an amount, have the statement mailed, send the
 * signed copy, wait, see the outcome. The signal index says which step is on screen, and request
 * holds the payout once there is one. Both start from the record that the opener passed and are
 * then moved on by the answers of the wallet service. A step moves forward after its call has
 * succeeded, so a failure leaves the doctor where he was.
 */
import { afterRenderEffect, Component, computed, inject, input, linkedSignal, model, signal, viewChild } from '@angular/core';
import { IonButton } from '@ionic/angular/ion-button';
import { IonContent } from '@ionic/angular/ion-content';
import { arrowForward, checkmark, downloadOutline, sendOutline } from 'ionicons/icons';
import { slashDate } from '../../core/dates';
import { PopUp, PopUps } from '../../core/pop-ups.service';
import { underWay } from '../../core/under-way';
import { Files } from '../../device/files';
import type { Amount, TransferRecord } from '../../records/wallet';
import { PageHeaderComponent } from '../../ui/bars/page-header/page-header.component';
import { DrawnSignComponent } from '../../ui/pictures/drawn-sign/drawn-sign.component';
import { IonIcon } from '../../ui/pictures/ion-icon';
import { firstStep, marks, steps } from '../payout-steps';
import { Wallet } from '../wallet.service';
import { AmountStepComponent } from './amount-step.component';
import { DocumentStepComponent } from './document-step.component';
import { OutcomeStepComponent } from './outcome-step.component';

/** A payout from the amount to the bank; one that exists goes on where it stands. */
@Component({
  selector: 'app-transaction-request',
  imports: [
    AmountStepComponent,
    DocumentStepComponent,
    DrawnSignComponent,
    IonButton,
    IonContent,
    IonIcon,
    OutcomeStepComponent,
    PageHeaderComponent,
  ],
  templateUrl: './transaction-request.component.html',
  styleUrls: ['../../ui/bars/page-header/brand.css', './step.css', './transaction-request.component.css'],
  host: { dir: 'ltr', lang: 'fr' },
})
export class TransactionRequestComponent {
  private readonly files = inject(Files);
  private readonly popUps = inject(PopUps);
  private readonly wallet = inject(Wallet);
  protected readonly popUp = inject(PopUp);

  /**
   * Writable, because a request that didn't go through leads to a fresh balance being put here.
   */
  readonly solde = model.required<number>();
  /**
   * The percentage withheld. The field of the same name in a payout record is something else: the
   * certificate that download opens.
   */
  readonly rs = input.required<Amount>();
  /**
   * Null for a new payout.
   */
  readonly trans = input<TransferRecord | null>(null);

  protected readonly icons = { arrowForward, checkmark, downloadOutline, sendOutline };
  protected readonly steps = steps;
  /**
   * Follows the opener's record but can be replaced here by the payout that was just created or
   * found.
   */
  protected readonly request = linkedSignal(() => this.trans());
  /**
   * An existing payout opens at 2, 3 or 4, never at 1: that step is entered from ask, right after
   * a new request.
   */
  protected readonly index = linkedSignal(() => firstStep(this.trans()));
  /**
   * The status is undefined before there is a payout, which leaves the last point without a tick
   * or refusal.
   */
  protected readonly marks = computed(() => marks(this.index(), this.request()?.status));
  /** The signed statement that was chosen here. */
  protected readonly file = signal<File | null>(null);
  /** Covers the screen: a doctor who left before the answer would find a list without what he has just done. */
  protected readonly sending = underWay({ cover: true });
  /**
   * Not required, since the amount step may not be on screen.
   */
  private readonly amountStep = viewChild(AmountStepComponent);
  private readonly content = viewChild.required(IonContent);

  constructor() {
    // Each step begins at its top.
    afterRenderEffect(() => {
      // Read for the dependency alone: without it the effect wouldn't run again when the step
      // changes.
      this.index();
      void this.content().scrollToTop(0);
    });
  }

  /**
   * Called by Ionic when the view has entered. A new payout begins with the rules; one that exists
   * was asked for under them already.
   */
  ionViewDidEnter(): void {
    if (!this.trans()) void this.showReglement();
  }

  protected async showReglement(): Promise<void> {
    await this.popUps.popover(
      () => import('../transaction-reglement/transaction-reglement.component').then((m) => m.TransactionReglementComponent),
      {},
      { byItself: true },
    ).closed;
    // The focus waits for the rules to close, as the pop-up lies over the field until then.
    this.amountStep()?.focus();
  }

  /**
   * Asks the service for a payout in course before making a new one, as there may be one the
   * opener didn't know of. If found, it is shown at its own step instead and the amount is
   * dropped; otherwise the new payout goes on to step 1.
   */
  protected async ask(amount: number): Promise<void> {
    await this.sending.run(async () => {
      const other = await this.wallet.inCourse();
      if (other) void this.popUps.toast('Une demande de virement est déjà en cours : la voici', 5000);
      // The right side is awaited first, so a failed request leaves the signal as it was and the
      // step unchanged.
      this.request.set(other ?? (await this.wallet.request(amount)));
      this.index.set(other ? firstStep(other) : 1);
    });
    // Refused: patients may have been paid back meanwhile.
    if (!this.request())
      await this.wallet.balance().then(
        ({ sold }) => this.solde.set(sold),
        () => undefined,
      );
  }

  protected async sendByMail(request: TransferRecord): Promise<void> {
    await this.sending.run(async () => {
      await this.wallet.mailStatement(request);
      void this.popUps.toast('Veuillez vérifier votre boîte de réception');
      // Reached only when the mail went out; the next step asks for the signed copy of that
      // statement.
      this.index.set(2);
    });
  }

  protected async sendDocument(request: TransferRecord): Promise<void> {
    const file = this.file();
    // Without a new file nothing is sent. Where a copy was uploaded before, the message says that
    // nothing changed; otherwise it asks for the document.
    if (!file) return this.popUps.toast(request.upload ? 'Aucune modification détectée..' : 'Veuillez ajouter le document signé');
    await this.sending.run(async () => {
      await this.wallet.sendSigned(request, file);
      this.index.set(3);
    });
  }

  /**
   * The kind is also the name of the record's field that holds the document, so both values must
   * match fields of TransferRecord.
   */
  protected async download(kind: 'pdf' | 'rs', request: TransferRecord): Promise<void> {
    const day = slashDate(request.date_time);
    const [name, title] = kind === 'pdf' ? ['Note débours', `Débours ${day}`] : ["CERTIFICAT DE RETENUE D'IMPÔT", `CRI VANTU${day}`];
    // The phone's own notice tells of a download that failed.
    await this.files.open(request[kind], name, title);
  }
}
