/*
 * Shows the conversation of one patient with one doctor and sends new lines and files. Stored
 * lines, lines that arrive over the socket and lines just sent meet in one list, from which the
 * display picks this patient's and decides what each looks like. A file is uploaded first and then
 * travels as an ordinary line holding its address. Who talks to whom follows from the joined
 * record, so that input has to be set before the component initialises.
 */
import { afterRenderEffect, Component, computed, DestroyRef, inject, input, OnInit, signal, viewChild } from '@angular/core';
import { IonButton } from '@ionic/angular/ion-button';
import { IonContent } from '@ionic/angular/ion-content';
import { IonIcon } from '@ionic/angular/ion-icon';
import { IonProgressBar } from '@ionic/angular/ion-progress-bar';
import { attach, callOutline, chatbubblesOutline, close, createOutline, documentTextOutline, downloadOutline, send } from 'ionicons/icons';
import { DoctorProfiles } from '../../core/doctor-profiles.service';
import { EndpointService } from '../../core/endpoint.service';
import { readJson } from '../../core/form';
import { PopUp, PopUps } from '../../core/pop-ups.service';
import { underWay } from '../../core/under-way';
import { Files } from '../../device/files';
import { doctorPicture } from '../../doctors/doctor-picture';
import { ChatLog } from '../../live/chat-log.service';
import { TelemedService } from '../../live/telemed.service';
import type { SocketChatEntry, SocketPeerId } from '../../records/socket';
import type { TeleconsultRecord } from '../../records/teleconsult';
import { EmptyStateComponent } from '../../ui/empty-state/empty-state.component';
import { LazyImageDirective } from '../../ui/lazy-image.directive';
import { PageHeaderComponent } from '../../ui/page-header/page-header.component';
import { ChosenFiles } from '../chosen-files/chosen-files';
import { fileAddress, kindOf } from './chat-line';

/** Lines and files between a waiting patient and his doctor. Closes with true when the patient wants to see what the doctor has sent him. */
@Component({
  selector: 'app-user-telemed-chat',
  imports: [EmptyStateComponent, IonButton, IonContent, IonIcon, IonProgressBar, LazyImageDirective, PageHeaderComponent],
  templateUrl: './user-telemed-chat.component.html',
  styleUrl: './user-telemed-chat.component.css',
  host: { dir: 'ltr', lang: 'fr' },
})
export class UserTelemedChatComponent implements OnInit {
  private readonly auth = inject(EndpointService);
  private readonly documents = inject(Files);
  private readonly log = inject(ChatLog);
  protected readonly popUp = inject<PopUp<true>>(PopUp);
  private readonly popUps = inject(PopUps);
  private readonly profiles = inject(DoctorProfiles);
  private readonly telemed = inject(TelemedService);

  /** The record with which the patient has joined the waiting room, as JSON text. */
  readonly current_user = input.required<string>();
  protected readonly record = computed(() => readJson<TeleconsultRecord>(this.current_user()));
  private readonly patient = computed<SocketPeerId>(() => `pt${this.record()?.patient.id_patient}`);
  /**
   * Serves both as the address on the socket and as the key of the stored log, for example dr4.
   */
  private readonly doctor = computed<SocketPeerId>(() => `dr${this.record()?.id_doctor}`);
  /**
   * Holds whatever the log has for this doctor, other patients' lines included; the template
   * should read msgs instead.
   */
  private readonly entries = signal<readonly SocketChatEntry[]>([]);
  /** Another patient may have written to the same doctor on this phone. */
  protected readonly msgs = computed(() => this.entries()
    .filter(({ from, to }) => from === this.patient() || to === this.patient())
    .map(({ to, msg }) => ({ msg, own: to === this.doctor(), kind: kindOf(msg, to === this.doctor()) })));
  protected readonly newMsg = signal('');
  /**
   * The folder must be the one that fileAddress uses, or the addresses sent wouldn't lead to the
   * uploaded files.
   */
  protected readonly files = new ChosenFiles('telemed_chat', 'assets/telemed/file.svg');
  protected readonly upload = underWay();
  protected readonly is_dowload = underWay();
  protected readonly picture = doctorPicture;
  protected readonly icons = { attach, callOutline, chatbubblesOutline, close, createOutline, documentTextOutline, downloadOutline, send };
  private doctor_id: Promise<string> = Promise.resolve('');
  private readonly content = viewChild(IonContent);

  constructor() {
    // The socket may bring lines from other doctors as well; those are left out here. Giving up
    // the subscription on destroy keeps a closed chat from adding lines.
    const release = this.telemed.on('receive_msg', ({ from, msg }) => {
      // The service has stored it.
      if (from === this.doctor()) this.show({ from, to: this.patient(), msg });
    });
    inject(DestroyRef).onDestroy(release);
    // Runs after rendering, when a new line already has its height. Reading msgs makes it run
    // again whenever the list changes.
    afterRenderEffect(() => {
      if (this.msgs().length) void this.content()?.scrollToBottom(200);
    });
  }

  ngOnInit(): void {
    // Can't happen in the constructor, where the required input has no value yet. The promise is
    // kept, so that a line sent early waits for the id instead of asking again.
    this.doctor_id = this.getInfoDoc();
    // A line may arrive while the log is being read, so the stored ones go in front of what is
    // there by then.
    void this.log.lines(this.doctor()).then((stored) => this.entries.update((entries) => [...stored, ...entries]));
  }

  /**
   * Text and files are independent: one tap sends both if both are there.
   */
  protected send(): void {
    const msg = this.newMsg();
    if (msg) {
      // At once, so that a second tap finds nothing to send.
      this.newMsg.set('');
      // Gives the text back for another try, unless the patient has begun to write something new.
      this.sendMessage(msg).catch(() => {
        if (!this.newMsg()) this.newMsg.set(msg);
      });
    }
    if (this.files.list().length) void this.upload.run(() => this.sendFiles());
  }

  /** One line to the waiting room, to the log of this phone, and to the doctor's inbox. */
  private async sendMessage(msg: string): Promise<void> {
    const [from, to] = [this.patient(), this.doctor()];
    // Comes before anything that can fail or take time, so the line is visible at once and stays
    // even if the inbox refuses it.
    this.show({ from, to, msg });
    // A log that can't be written is only reported; the line still goes out.
    this.log.append(to, { from, to, msg }).catch((error: unknown) => console.error(error));
    this.telemed.emit('send_msg', { user: to, from, msg });
    // The one step whose failure reaches the caller. By then the line has already been handed to
    // the socket.
    await this.auth.send('inbox/', { action: 'send', id: this.auth.medecin()?.data.id_login, to: await this.doctor_id, msg });
  }

  /**
   * Files leave the list only after the upload has returned, and only those of this batch; if the
   * upload fails, they stay chosen.
   */
  private async sendFiles(): Promise<void> {
    const batch = this.files.list();
    const names = await this.files.upload(batch);
    this.files.remove(...batch);
    // The address alone makes the line, since kindOf treats anything with white space in it as
    // text. A failure isn't put back into the field, as the patient never typed this.
    for (const name of names) this.sendMessage(fileAddress(name)).catch(() => undefined);
  }

  protected async download(address: string): Promise<void> {
    await this.is_dowload.run(() => this.documents.open(address));
  }

  protected enlarge(address: string): void {
    void this.popUps.modal(() => import('../../ui/image-show/image-show.component').then((m) => m.ImageShowComponent), { images: [address] });
  }

  private show(entry: SocketChatEntry): void {
    // Needs a new array: a signal given the same one again would see no change, and nothing would
    // be redrawn.
    this.entries.update((entries) => [...entries, entry]);
  }

  private async getInfoDoc(): Promise<string> {
    // A profile that can't be read gives an empty id rather than a rejection, so the promise held
    // in doctor_id doesn't fail while nobody is waiting for it.
    const doctor = await this.profiles.read(this.record()?.id_doctor ?? '').catch(() => null);
    return doctor?.loginid ?? '';
  }
}
