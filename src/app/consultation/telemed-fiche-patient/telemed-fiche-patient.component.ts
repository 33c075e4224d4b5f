import { SlicePipe } from '@angular/common';
import { Component, computed, inject, input, linkedSignal, OnInit, signal } from '@angular/core';
import { takeUntilDestroyed } from '@angular/core/rxjs-interop';
import { IonButton } from '@ionic/angular/ion-button';
import { IonContent } from '@ionic/angular/ion-content';
import { IonFooter } from '@ionic/angular/ion-footer';
import { IonSpinner } from '@ionic/angular/ion-spinner';
import { add, callOutline, folderOpenOutline, giftOutline, saveOutline } from 'ionicons/icons';
import { ageOf } from '../../core/dates';
import { DoctorAccount } from '../../core/doctor-account.service';
import { SharedForm } from '../../core/meanwhile';
import { Panels } from '../../core/panels';
import { PopUps } from '../../core/pop-ups.service';
import { Reading } from '../../core/reading';
import { underWay } from '../../core/under-way';
import { isPicture, storedAddress } from '../../core/uploads.service';
import { Writing } from '../../core/writing.service';
import { ChatLog } from '../../live/chat-log.service';
import { SocketGlobalService } from '../../live/socket-global.service';
import type { RecordId, TeleconsultRecord } from '../../records/teleconsult';
import { DocumentsComponent } from '../../teleconsultation/documents/documents.component';
import { documentsOf, fileChanged, MedicalTexts } from '../../teleconsultation/medical-file';
import { MedicalFiles } from '../../teleconsultation/medical-files.service';
import { FloatingButtonComponent } from '../../ui/bars/floating-button/floating-button.component';
import { PageHeaderComponent } from '../../ui/bars/page-header/page-header.component';
import { TabsComponent } from '../../ui/bars/tabs/tabs.component';
import { EmptyStateComponent } from '../../ui/lists/empty-state/empty-state.component';
import { LoadFailedComponent } from '../../ui/lists/load-failed/load-failed.component';
import { SkeletonListComponent } from '../../ui/lists/skeleton-list/skeleton-list.component';
import { SwipePanelsDirective } from '../../ui/panels/swipe-panels.directive';
import { IonIcon } from '../../ui/pictures/ion-icon';
import { DoctorConsultations } from '../doctor-consultations.service';

const tabs = [
  { id: 'info', name: 'Informations', icon: 'assets/telemed/ic-info-blue.svg' },
  { id: 'documents', name: 'Documents', icon: 'assets/telemed/image-blue.svg' },
  { id: 'notes', name: 'Notes', icon: 'assets/telemed/Fill.svg' },
] as const;

const noteOf = ({ report }: TeleconsultRecord) => ({ report: report ?? '' });

/** The doctor's file of a teleconsultation: what the patient tells, both sides' documents, and private notes. */
@Component({
  selector: 'app-telemed-fiche-patient',
  imports: [
    DocumentsComponent,
    EmptyStateComponent,
    FloatingButtonComponent,
    IonButton,
    IonContent,
    IonFooter,
    IonIcon,
    IonSpinner,
    LoadFailedComponent,
    PageHeaderComponent,
    SkeletonListComponent,
    SlicePipe,
    SwipePanelsDirective,
    TabsComponent,
  ],
  templateUrl: './telemed-fiche-patient.component.html',
  styleUrls: ['../../ui/panels/swipe-panels.css', './telemed-fiche-patient.component.css'],
  host: { dir: 'ltr', lang: 'fr' },
})
export class TelemedFichePatientComponent implements OnInit {
  private readonly doctorAccount = inject(DoctorAccount);
  private readonly consultations = inject(DoctorConsultations);
  private readonly log = inject(ChatLog);
  private readonly medicalFiles = inject(MedicalFiles);
  private readonly panels = inject(Panels);
  private readonly popUps = inject(PopUps);
  private readonly socket = inject(SocketGlobalService);

  readonly id = input.required<RecordId>();

  protected readonly icons = { add, callOutline, folderOpenOutline, giftOutline, saveOutline };
  protected readonly tabs = tabs;
  protected readonly index = signal(0);
  protected readonly fields = [
    { name: 'antecedents', label: 'Antécédents médicaux' },
    { name: 'raison', label: 'Raison de la consultation' },
    { name: 'remarques', label: 'Remarques' },
  ] as const;

  private readonly consultation = computed(() => ({ id: this.id(), id_doctor: this.doctorAccount.id ?? '' }));
  protected readonly record = new Reading<TeleconsultRecord>();
  private readonly sent = computed(() => documentsOf(this.record.value()));
  protected readonly age = computed(() => ageOf(this.record.value()?.patient.birthdate) ?? '--');
  protected readonly form = new MedicalTexts();
  protected readonly note = new SharedForm({ report: '' }, ['report']);
  /** The patient's documents have no names but their files', which say nothing about a picture. */
  protected readonly files = computed(() =>
    this.sent().patient.map((src) => ({ name: isPicture(src) ? '' : src.slice(src.lastIndexOf('/') + 1), src })),
  );
  protected readonly ordonnaces = linkedSignal(() => this.sent().doctor);
  protected readonly updating = underWay();
  protected readonly noting = underWay({ goesOut: true });

  constructor() {
    // Also what was written in another tab.
    inject(Writing).alsoIn(() => this.form.changed() || this.note.changed());
    // Documents arrive here also when the panel that sends them was closed before the end.
    this.consultations.sent.pipe(takeUntilDestroyed()).subscribe(({ id, documents }) => {
      if (String(id) !== String(this.id())) return;
      // After a lost answer some may stand here already.
      this.ordonnaces.update((list) => [
        ...list.filter((one) => !documents.some(({ src }) => one.src.endsWith(src))),
        ...documents.map(({ name, src }) => ({ name, src: storedAddress('telemed', src) })),
      ]);
    });
  }

  ngOnInit(): void {
    void this.getData();
  }

  protected async getData(): Promise<void> {
    const record = await this.record.read(this.medicalFiles.detail(this.consultation()));
    if (!record) return;
    this.form.renew(record);
    this.note.renew(noteOf(record));
  }

  protected choose(tab: (typeof tabs)[number]['id']): void {
    this.index.set(tabs.findIndex(({ id }) => id === tab));
  }

  /** Saves the medical texts, and tells a patient who is in the waiting room. */
  protected async update({ patient }: TeleconsultRecord): Promise<void> {
    await this.updating.run(async () => {
      await this.medicalFiles.save(this.consultation(), this.form);
      void this.popUps.toast('Modification avec succèss');
      await this.log.say(this.socket, { from: `dr${this.consultation().id_doctor}`, to: `pt${patient.id_patient}`, msg: fileChanged });
    });
  }

  protected async addNote(): Promise<void> {
    await this.noting.run(async () => {
      const note = this.note.toSend(noteOf(await this.medicalFiles.detail(this.consultation())));
      await this.consultations.act('report', this.id(), note);
      this.note.saved(note);
      void this.popUps.toast("C'est noté");
    });
  }

  protected ordonnance({ patient }: TeleconsultRecord): void {
    void this.panels.sendDocuments(this.id(), patient);
  }
}
