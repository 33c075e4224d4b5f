import { Component, inject, input } from '@angular/core';
import { IonButton } from '@ionic/angular/ion-button';
import { checkmarkDone } from 'ionicons/icons';
import { Panels } from '../../core/panels';
import { PopUp } from '../../core/pop-ups.service';
import { underWay } from '../../core/under-way';
import { Writing } from '../../core/writing.service';
import type { HeldConsultation, RecordId } from '../../records/teleconsult';
import { IonIcon } from '../../ui/pictures/ion-icon';
import { DoctorCalls } from '../doctor-calls.service';
import { DoctorConsultations } from '../doctor-consultations.service';

/** The doctor has left the video room: closes the consultation and goes on to its documents, or leaves it open. */
@Component({
  selector: 'app-end-call',
  imports: [IonButton, IonIcon],
  template: `
    <h2>Vous avez terminé la consultation</h2>
    <strong dir="auto">{{ patient().name }}</strong>
    <ion-icon [icon]="icon" />
    <div class="row">
      <ion-button class="grow" fill="outline" color="danger" [disabled]="closing()" (click)="goTo()">Oui</ion-button>
      <ion-button class="grow" color="success" [disabled]="closing()" (click)="popUp.close(true)">Non</ion-button>
    </div>
  `,
  styles: `
    :host {
      display: flex;
      flex-direction: column;
      align-items: center;
      gap: var(--space-4);
      padding: var(--space-5);
      text-align: center;
    }
    ion-icon {
      padding: var(--space-5);
      border-radius: 50%;
      background: var(--vantu-success-soft);
      color: var(--vantu-success);
      font-size: 72px;
    }
    .row {
      align-self: stretch;
    }
  `,
  host: { dir: 'ltr', lang: 'fr' },
})
export class EndCallComponent {
  private readonly doctorCalls = inject(DoctorCalls);
  private readonly consultations = inject(DoctorConsultations);
  private readonly panels = inject(Panels);
  /** Closes with true once the question is answered. */
  readonly popUp = inject<PopUp<boolean>>(PopUp);

  readonly id = input.required<RecordId>();
  /** How many minutes the consultation lasted. */
  readonly duree = input.required<string>();
  readonly patient = input.required<HeldConsultation['patient']>();
  /** The app is covered meanwhile: a tap beside the panel would take it away. */
  protected readonly closing = underWay({ cover: true });
  protected readonly icon = checkmarkDone;

  constructor() {
    // The phone's back key says neither yes nor no.
    this.popUp.cross = () => undefined;
    // An expired session is renewed over this question.
    inject(Writing).alsoIn(() => true);
  }

  /** After a failure the panel stays for another try. */
  protected async goTo(): Promise<void> {
    await this.closing.run(async () => {
      await this.consultations.act('close', this.id(), { duree: this.duree() });
      this.doctorCalls.silence({ patient: this.patient() }, this.id());
      await this.popUp.close(true);
      // What was prepared during the call lies there already.
      if (document.getElementById(`documents-${this.id()}`)) return;
      void this.panels.sendDocuments(this.id(), this.patient());
    });
  }
}
