/*
 * Wraps the shared chat for the patient's side. The JSON text in `current_user` is parsed into a
 * record, which supplies the header and the `ChatSide`: both chat names, the socket, the wording
 * of the notices and the way to the doctor's log-in. The chat does the sending and receiving by
 * itself; what comes back here is `followed`, which closes the pop-up.
 */
import { Component, computed, inject, input } from '@angular/core';
import { readJson } from '../../../core/form';
import { PopUp } from '../../../core/pop-ups.service';
import { doctorPicture } from '../../../doctors/doctor-picture';
import { DoctorProfiles } from '../../../doctors/doctor-profiles.service';
import { TelemedService } from '../../../live/telemed.service';
import type { TeleconsultRecord } from '../../../records/teleconsult';
import { PageHeaderComponent } from '../../../ui/bars/page-header/page-header.component';
import { type ChatSide, SocketChatComponent } from '../socket-chat/socket-chat.component';

/** A waiting patient writes to his doctor. Closes with true when he wants to see what the doctor has sent him. */
@Component({
  selector: 'app-user-telemed-chat',
  imports: [PageHeaderComponent, SocketChatComponent],
  template: `
    <app-page-header [title]="record()?.doctor ?? ''" [picture]="picture(record()?.image)" />
    <app-socket-chat [side]="side()" (followed)="popUp.close(true)" />
  `,
  host: { dir: 'ltr', lang: 'fr' },
})
export class UserTelemedChatComponent {
  private readonly profiles = inject(DoctorProfiles);
  private readonly telemed = inject(TelemedService);
  protected readonly popUp = inject<PopUp<true>>(PopUp);

  /** The record with which the patient has joined the waiting room, as JSON text. */
  readonly current_user = input.required<string>();
  /**
   * Parsed again only when the text changes. The template and `side` allow for a missing record.
   */
  protected readonly record = computed(() => readJson<TeleconsultRecord>(this.current_user()));
  protected readonly picture = doctorPicture;
  /**
   * With patient 7 and doctor 5 the names are `pt7` and `dr5`. The prefixes are part of the
   * contract: the chat matches lines by the full names and takes a sender starting with `dr` for
   * the doctor. Each notice has a text here, so none is filtered out as empty.
   */
  protected readonly side = computed((): ChatSide => {
    const { doctor = '', id_doctor = '', patient } = this.record() ?? {};
    return {
      me: `pt${patient?.id_patient}`,
      partner: `dr${id_doctor}`,
      socket: this.telemed,
      notices: {
        call: `Vous avez manqué un appel de ${doctor}`,
        prescription: `${doctor} vous envoie votre ordonnance`,
        record: `${doctor} a modifié votre fiche`,
      },
      // A function, so the profile is read when the chat asks for it and not when `side` is
      // computed. A missing profile gives an empty log-in.
      login: async () => (await this.profiles.read(id_doctor))?.loginid ?? '',
    };
  });
}
