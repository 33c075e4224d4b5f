/*
 * Shows one teleconsultation from two sources: the entry its opener passes in, which is there at
 * once, and the record read from the server, which takes over when it arrives. The form and the
 * shown values are built on both, and the record is read again when a live message or a push
 * reports a change. Saving and paying write their result back into the entry object itself.
 * Because such a write notifies no signal, the payment is also held in a signal of its own.
 */
import { Component, computed, DestroyRef, inject, input, OnInit, signal } from '@angular/core';
import { takeUntilDestroyed } from '@angular/core/rxjs-interop';
import { IonButton } from '@ionic/angular/ion-button';
import { IonContent } from '@ionic/angular/ion-content';
import { IonSpinner } from '@ionic/angular/ion-spinner';
import { cardOutline } from 'ionicons/icons';
import { slashDate } from '../../core/dates';
import { Guide } from '../../core/guide.service';
import { LanguageService, texts } from '../../core/language.service';
import { PopUp, PopUps } from '../../core/pop-ups.service';
import { Reading } from '../../core/reading';
import { underWay } from '../../core/under-way';
import { storedAddress } from '../../core/uploads.service';
import { Writing } from '../../core/writing.service';
import { Pushes } from '../../device/pushes';
import { TelemedService } from '../../live/telemed.service';
import type { TeleconsultListItem, TeleconsultRecord } from '../../records/teleconsult';
import { FloatingButtonComponent } from '../../ui/bars/floating-button/floating-button.component';
import { PageHeaderComponent } from '../../ui/bars/page-header/page-header.component';
import { LoadFailedComponent } from '../../ui/lists/load-failed/load-failed.component';
import { ChosenFiles } from '../chosen-files/chosen-files';
import { ChosenFilesComponent } from '../chosen-files/chosen-files.component';
import { DocumentsComponent } from '../documents/documents.component';
import { payColours } from '../list-item';
import { addresses, documentsOf, fileChanged, MedicalTexts } from '../medical-file';
import { MedicalFiles } from '../medical-files.service';
import { RdvdetailsComponent } from '../rdvdetails/rdvdetails.component';
import { summaryOf } from '../summary';
import { isOwed } from '../waiting-time';

/** One teleconsultation: the doctor's documents, the patient's medical file, and the payment where it is still owed. */
@Component({
  selector: 'app-user-telemed-detail-rdv',
  imports: [
    ChosenFilesComponent,
    DocumentsComponent,
    FloatingButtonComponent,
    IonButton,
    IonContent,
    IonSpinner,
    LoadFailedComponent,
    PageHeaderComponent,
    RdvdetailsComponent,
  ],
  templateUrl: './user-telemed-detail-rdv.component.html',
  styleUrl: './user-telemed-detail-rdv.component.css',
})
export class UserTelemedDetailRdvComponent implements OnInit {
  private readonly guide = inject(Guide);
  private readonly language = inject(LanguageService);
  private readonly medicalFiles = inject(MedicalFiles);
  private readonly popUp = inject(PopUp);
  private readonly popUps = inject(PopUps);

  /** The opener's own entry: what is changed here stands in it afterwards. At least its two ids are there. */
  readonly rdv = input.required<TeleconsultListItem>();

  protected readonly texts = texts('telemed-rdv-detail');
  protected readonly controls = texts('controls');
  protected readonly labels = texts('labels');
  protected readonly icon = cardOutline;
  protected readonly fields = ['antecedents', 'raison', 'remarques'] as const;
  protected readonly record = new Reading<TeleconsultRecord>();
  protected readonly form = new MedicalTexts();
  protected readonly files = new ChosenFiles('telemed');
  /**
   * A changed text or a newly chosen file is enough to count as unsaved work.
   */
  protected readonly ischanged = computed(() => this.form.changed() || !!this.files.list().length);
  protected readonly edit = underWay();
  private readonly sent = computed(() => documentsOf(this.record.value()));
  /**
   * A record that has files decides, even if the patient's part is empty; until then the entry's
   * own addresses are shown. Each address is wrapped as an object with a src.
   */
  protected readonly documents = computed(() =>
    (this.record.value()?.files ? this.sent().patient : addresses(this.rdv().files)).map((src) => ({ src })),
  );
  protected readonly ordonnaces = computed(() => this.sent().doctor);
  private readonly paid = signal(false);
  /**
   * Entry and record must both still count as owed, so one of them saying otherwise is enough to
   * hide the payment. Until the record is read, the entry is simply tested twice.
   */
  protected readonly owed = computed(() => [this.rdv(), this.record.value() ?? this.rdv()].every(isOwed) && !this.paid());
  /** The card writes its dates in another way than the opener. */
  protected readonly summary = computed((): TeleconsultListItem => {
    const [rdv, record] = [this.rdv(), this.record.value()];
    // The later spread wins: the record's summary replaces the entry's fields of the same name.
    // Without a record just the date is rewritten.
    const card = { ...rdv, ...(record ? summaryOf(record, this.language.local) : { date: slashDate(rdv.date) }) };
    // A payment made here comes first, then the entry, then the record. With 0 in the entry and 1
    // in the record, the result is 1.
    return { ...card, payed: this.paid() ? 1 : rdv.payed || card.payed };
  });

  constructor() {
    // Unsaved changes count here while no save is running; once one runs, this condition is false.
    inject(Writing).alsoIn(() => this.ischanged() && !this.edit());
    // What the subscription returns is handed to onDestroy, so listening ends with the component.
    inject(DestroyRef).onDestroy(
      inject(TelemedService).on('receive_msg', ({ msg }) => {
        if (msg === fileChanged) void this.load();
      }),
    );
    // The practice has moved the teleconsultation.
    inject(Pushes)
      .of('/user-agenda')
      .pipe(takeUntilDestroyed())
      .subscribe(() => void this.load());
  }

  ngOnInit(): void {
    // A required input cannot be read in the constructor, so the filling starts here. The entry's
    // texts come first, so the form has content before the server has answered.
    this.form.renew(this.rdv());
    void this.load();
  }

  protected async load(): Promise<void> {
    const record = await this.record.read(this.medicalFiles.detail(this.rdv()));
    // A reading that yields no record leaves the form as it is.
    if (record) this.form.renew(record);
  }

  protected async saveForm(): Promise<void> {
    // Held before the first wait, so the entry that was sent is also the one that receives the
    // result.
    const rdv = this.rdv();
    await this.edit.run(async () => {
      // If this fails, the lines below are skipped: the entry keeps its old values and the panel
      // stays open.
      const names = await this.medicalFiles.save(rdv, this.form, this.files);
      Object.assign(rdv, this.form.fields());
      // Grows the list just where the entry already has one. With [] and the stored name
      // 'stored.pdf', it ends up holding that one file's address.
      if (Array.isArray(rdv.files)) rdv.files = [...addresses(rdv.files), ...names.map((name) => storedAddress('telemed', name))];
      void this.popUps.toast(this.texts().succes);
      await this.popUp.close();
    });
  }

  protected async leave(): Promise<void> {
    if (await this.guide.agrees(this.ischanged())) await this.popUp.close();
  }

  protected async payer(): Promise<void> {
    // The payment gets a copy to mark, so neither the computed summary nor the opener's entry
    // changes while it is open.
    const [rdv, card] = [this.rdv(), { ...this.summary() }];
    await this.popUps.modal(
      () => import('../user-telemed-payment/user-telemed-payment.component').then((m) => m.UserTelemedPaymentComponent),
      { rdv: card, payment: true },
    ).closed;
    // Closing without a payment leaves payed at something other than the number 1, and nothing is
    // changed.
    if (card.payed !== 1) return;
    Object.assign(rdv, { payed: 1, ...payColours(1) });
    // The assignment above changes a plain object, which the computed values do not notice; this
    // signal makes them run again.
    this.paid.set(true);
  }
}
