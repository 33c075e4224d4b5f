/*
 * Shows a conversation in order of time and sends texts, photos and files from it. The rows on
 * screen start from the messages input, and what is sent from here is added to them locally. A
 * text appears before its request and is withdrawn if that fails, while a file waits in a pending
 * list and appears only once it has been stored. Texts and files go out independently of each
 * other.
 */
import { Component, computed, inject, input, linkedSignal, signal } from '@angular/core';
import { attach, camera, documentTextOutline, imageOutline, images, informationCircleOutline, send } from 'ionicons/icons';
import { isoDateTime, practiceTime, timeAndDay } from '../../core/dates';
import { PopUps } from '../../core/pop-ups.service';
import { Session } from '../../core/session.service';
import { StatusMessages } from '../../core/status-messages';
import { underWay } from '../../core/under-way';
import { isPicture } from '../../core/uploads.service';
import { chooseFile } from '../../device/file-input';
import { Files } from '../../device/files';
import { Photos } from '../../device/photos';
import type { InboxMessageRecord } from '../../records/inbox';
import { IonIcon } from '../../ui/pictures/ion-icon';
import { Messages } from '../messages.service';
import { PendingFilesComponent } from '../pending-files/pending-files.component';
import { ChipContent } from '../user-chat/chip-content.service';
import { fileKind, inlineFile } from './inline-file';

/** A conversation whose files travel inside its messages. It shows what it is given and what is sent from it. */
@Component({
  selector: 'app-older-chat',
  imports: [IonIcon, PendingFilesComponent],
  templateUrl: './older-chat.component.html',
  styleUrls: ['../composer.css', './older-chat.component.css'],
  host: { dir: 'ltr', lang: 'fr' },
})
export class OlderChatComponent {
  private readonly auth = inject(Session);
  private readonly chipContent = inject(ChipContent);
  private readonly files = inject(Files);
  private readonly inbox = inject(Messages);
  private readonly photos = inject(Photos);
  private readonly popUps = inject(PopUps);
  private readonly statusBar = inject(StatusMessages);
  /** In any order. */
  readonly messages = input.required<readonly InboxMessageRecord[]>();
  /** The partner's log-in; until it is known nothing can be sent. */
  readonly to = input.required<string>();
  /** Messages that continue a medical question lead to it. */
  readonly withQuestions = input(false);

  protected readonly icons = { attach, camera, documentTextOutline, imageOutline, images, informationCircleOutline, send };
  /**
   * Local rows last until the messages input changes, which builds the list anew from the input
   * alone. The copy is needed because sort works in place and the input is read-only.
   */
  protected readonly shown = linkedSignal(() =>
    [...this.messages()].sort((one, other) => (one.date_time ?? '').localeCompare(other.date_time ?? '')),
  );
  protected readonly own = computed(() => this.auth.medecin()?.data.id_login ?? '');
  protected readonly newMsg = signal('');
  protected readonly pending = signal<readonly File[]>([]);
  protected readonly choosing = signal(false);
  protected readonly busy = underWay({ cover: true });
  /**
   * The files of the latest attempt, as they were pending when it began; remove doesn't touch this
   * list.
   */
  private readonly tried = signal<readonly File[]>([]);
  /**
   * Empty while a run is under way, so that a file being sent doesn't count as failed yet.
   */
  protected readonly unsent = computed(() => (this.busy() ? [] : this.tried()));
  protected readonly timeAndDay = timeAndDay;

  protected isOwn({ from_i_login }: InboxMessageRecord): boolean {
    // The id is turned into a string first, since a numeric one would never equal own.
    return String(from_i_login) === this.own();
  }

  protected questionOf(message: InboxMessageRecord): string | null {
    return (this.withQuestions() && message.qid) || null;
  }

  protected fileOf(message: InboxMessageRecord): 'picture' | 'document' | null {
    // A message that leads to a question shows no file, whatever its is_attach says.
    return this.questionOf(message) ? null : fileKind(message.is_attach);
  }

  protected async sendMessage(): Promise<void> {
    // Both are read once, so that a change of recipient or text during the request can't mix two
    // messages.
    const [text, to] = [this.newMsg(), this.to()];
    if (!to) return;
    // Not awaited: the text doesn't wait for the files, and files go out even when there is no
    // text.
    if (this.pending().length) void this.sendFiles(to);
    if (!text.trim()) return;
    // The row has no id yet, so the object itself is kept to find it again if sending fails.
    const row = this.add({ message: text });
    this.newMsg.set('');
    try {
      await this.inbox.send(to, text);
    } catch {
      // Refused: what was typed comes back, before anything typed since.
      this.shown.update((shown) => shown.filter((one) => one !== row));
      // If "Merci" is refused after "Bonsoir" was typed, the field holds "Merci", a line break and
      // "Bonsoir".
      this.newMsg.update((since) => (since ? `${text}\n${since}` : text));
    }
  }

  protected async takePhoto(): Promise<void> {
    this.choosing.set(false);
    // A photo that can't be taken counts as none: nothing is added and no error goes further.
    const photo = await this.photos.take(50).catch(() => null);
    // atob gives one character for each byte, and its char code is that byte's value.
    if (photo) this.choose(new File([Uint8Array.from(atob(photo), (letter) => letter.charCodeAt(0))], 'Photo.jpg', { type: 'image/jpeg' }));
  }

  protected async fileChoose(): Promise<void> {
    this.choosing.set(false);
    const file = await chooseFile();
    if (file) this.choose(file);
  }

  protected remove(file: File): void {
    // Compares the objects, so two files of the same name stay distinct.
    this.pending.update((all) => all.filter((one) => one !== file));
  }

  /** Always fetched, also what was just sent from here. */
  protected async getAttachment(message: InboxMessageRecord): Promise<void> {
    await this.busy.run(async () => {
      const [address] = await this.chipContent.documents(message);
      if (!address) return;
      // Pictures open inside the app with a way to share them; any other file goes to Files, and
      // the status bar tells the outcome.
      if (isPicture(address)) await this.popUps.pictures([address], { share: true });
      else this.statusBar.showOutcome(address, await this.files.show(address));
    });
  }

  protected presentPopover(event: Event, value: string): void {
    void this.popUps.popover(
      () => import('../question-inbox/question-inbox.component').then((m) => m.QuestionInboxComponent),
      { value },
      { event },
    );
  }

  private choose(file: File): void {
    this.pending.update((all) => [...all, file]);
  }

  /** What could not be read or sent stays for another try. */
  private async sendFiles(to: string): Promise<void> {
    await this.busy.run(async () => {
      this.tried.set(this.pending());
      // The loop walks the list as it was at the start. remove and choose replace the array
      // instead of changing it, so no file is skipped, and one chosen meanwhile waits for the next
      // sending.
      for (const file of this.pending()) {
        const entry = await inlineFile(file).catch(() => null);
        // An unreadable file is passed over and stays pending, while the others still go out.
        if (!entry) continue;
        // Each file is a message of its own with an empty text. A refusal ends the loop, so this
        // file and those after it stay pending.
        const id_inbox = await this.inbox.send(to, '', { attach: JSON.stringify([entry]) });
        // The type doubles as is_attach: fileKind reads "png" as a picture and "pdf" as a
        // document.
        this.add({ id_inbox, message: '', is_attach: entry.type });
        this.remove(file);
      }
    });
  }

  private add(fields: Partial<InboxMessageRecord>): InboxMessageRecord {
    // The given fields come last and override the defaults, such as the empty id once the real one
    // is known.
    const row = {
      id_inbox: '',
      from_i_login: this.own(),
      to_i_login: this.to(),
      message: '',
      is_attach: '',
      is_read: '0',
      qid: null,
      date_time: isoDateTime(practiceTime()),
      ...fields,
    };
    this.shown.update((shown) => [...shown, row]);
    return row;
  }
}
