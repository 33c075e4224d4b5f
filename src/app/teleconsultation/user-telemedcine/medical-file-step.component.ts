/*
 * Collects a message and files for the doctor before the consultation, saves them against the
 * record held by the shared JoinVisit, then moves the wizard to the checklist. Text and files are
 * kept in two objects made here, which the template fills and `setFilePatient` passes on together.
 * Sending and skipping both end in `next`, so that is the single place that decides which step
 * follows.
 */
import { Component, inject } from '@angular/core';
import { IonButton } from '@ionic/angular/ion-button';
import { IonSpinner } from '@ionic/angular/ion-spinner';
import { arrowForward } from 'ionicons/icons';
import { texts } from '../../core/language.service';
import { underWay } from '../../core/under-way';
import { IonIcon } from '../../ui/pictures/ion-icon';
import { ChosenFiles } from '../chosen-files/chosen-files';
import { ChosenFilesComponent } from '../chosen-files/chosen-files.component';
import { MedicalTexts } from '../medical-file';
import { MedicalFiles } from '../medical-files.service';
import { RdvdetailsComponent } from '../rdvdetails/rdvdetails.component';
import { JoinVisit, Step } from './join-visit';

/** The patient writes to his doctor beforehand, and sends him documents. */
@Component({
  selector: 'app-medical-file-step',
  imports: [ChosenFilesComponent, IonButton, IonIcon, IonSpinner, RdvdetailsComponent],
  template: `
    <form class="column card" novalidate (submit)="$event.preventDefault(); setFilePatient()">
      <h1>{{ texts().rdvconfirme }}</h1>
      <app-rdvdetails [rdv]="visit.rdv()" />
      <p>{{ texts().dossier }}</p>
      <textarea
        #box
        class="text-box"
        rows="5"
        dir="auto"
        [placeholder]="texts().votreMsg"
        [attr.aria-label]="texts().votreMsg"
        [value]="file.fields().remarques"
        (input)="file.type('remarques', box.value)"
      ></textarea>
      <app-chosen-files [files]="files" />
      <ion-button type="submit" expand="block">
        @if (load()) {
          <ion-spinner name="crescent" [attr.aria-label]="controls().envoyer" />
        } @else {
          {{ controls().envoyer }}
        }
      </ion-button>
      <ion-button fill="clear" (click)="next()">{{ controls().passer }} <ion-icon slot="end" class="mirror" [icon]="forward" /></ion-button>
    </form>
  `,
  styleUrl: './steps.css',
})
export class MedicalFileStepComponent {
  private readonly medicalFiles = inject(MedicalFiles);
  protected readonly visit = inject(JoinVisit);
  protected readonly texts = texts('user-telemed');
  protected readonly controls = texts('controls');
  protected readonly forward = arrowForward;
  /**
   * Made with `new` rather than injected, so the draft belongs to this component: when the step is
   * shown afresh, it starts again from the record.
   */
  protected readonly file = new MedicalTexts();
  protected readonly files = new ChosenFiles('telemed');
  protected readonly load = underWay();

  /**
   * The record is read once, outside any effect, so a record renewed while the patient is typing
   * doesn't overwrite his words. Without a record the form starts from an empty object.
   */
  constructor() {
    // What the patient has told before stands there.
    this.file.renew(this.visit.record() ?? {});
  }

  protected async setFilePatient(): Promise<void> {
    const record = this.visit.record();
    // Nothing can be saved without a record. The patient stays on this step, from which the second
    // button still leads on.
    if (!record) return;
    // The callback reaches its `true` only after `save` has resolved. That value tells a finished
    // save from one that failed, and only the former moves the wizard on.
    const sent = await this.load.run(async () => {
      await this.medicalFiles.save(record, this.file, this.files);
      return true;
    });
    if (sent) this.next();
  }

  /**
   * Also called straight from the second button, in which case what has been typed or chosen isn't
   * saved by this step.
   */
  protected next(): void {
    this.visit.step.set(Step.Checklist);
  }
}
