import { Component, computed, inject, input } from '@angular/core';
import { DoctorAccount } from '../../../core/doctor-account.service';
import { readJson } from '../../../core/form';
import { PopUp } from '../../../core/pop-ups.service';
import { SocketGlobalService } from '../../../live/socket-global.service';
import type { TeleconsultPatient, TeleconsultRecord } from '../../../records/teleconsult';
import { MedicalFiles } from '../../../teleconsultation/medical-files.service';
import { type ChatSide, SocketChatComponent } from '../../../teleconsultation/unopened/socket-chat/socket-chat.component';
import { PageHeaderComponent } from '../../../ui/bars/page-header/page-header.component';

/** The doctor writes to the patient of one teleconsultation. Closes with true when the doctor wants to see what was sent. */
@Component({
  selector: 'app-doctor-telemed-chat',
  imports: [PageHeaderComponent, SocketChatComponent],
  template: `
    <app-page-header picture="assets/telemed/icon-user.svg" [title]="name()" />
    <app-socket-chat [side]="side()" (followed)="popUp.close(true)" />
  `,
  host: { dir: 'ltr', lang: 'fr' },
})
export class DoctorTelemedChatComponent {
  private readonly doctorAccount = inject(DoctorAccount);
  private readonly medicalFiles = inject(MedicalFiles);
  private readonly socket = inject(SocketGlobalService);
  protected readonly popUp = inject<PopUp<true>>(PopUp);

  /** The patient and the teleconsultation, as JSON texts. */
  readonly patient = input.required<string>();
  readonly rdv = input.required<string>();
  private readonly person = computed(() => readJson<TeleconsultPatient>(this.patient()));
  protected readonly name = computed(() => this.person()?.name ?? '');
  private readonly doctor = computed(() => this.doctorAccount.id ?? '');
  protected readonly side = computed((): ChatSide => ({
    me: `dr${this.doctor()}`,
    partner: `pt${this.person()?.id_patient}`,
    socket: this.socket,
    notices: { call: `${this.name()} a manqué votre appel.`, prescription: `vous avez envoyé l'ordonnance de ${this.name()}`, record: '' },
    login: async () =>
      String(
        (await this.medicalFiles.detail({ id: readJson<TeleconsultRecord>(this.rdv())?.id ?? '', id_doctor: this.doctor() })).patient
          .id_login ?? '',
      ),
  }));
}
