/*
 * Gathers a typed text, chosen files or one voice note and sends them through the Conversation it
 * is given. A voice note goes out alone; otherwise the files are uploaded while the text is sent
 * beside them. A recording is held in microphone only while it is being made, but in record until
 * it is sent or thrown away. What could not be sent stays here for another try.
 */
import { Component, computed, DestroyRef, inject, input, model, output, signal } from '@angular/core';
import { IonProgressBar } from '@ionic/angular/ion-progress-bar';
import { imageOutline, mic, send, trashOutline } from 'ionicons/icons';
import { texts } from '../../core/language.service';
import { PopUps } from '../../core/pop-ups.service';
import { underWay } from '../../core/under-way';
import { storedAddress, Uploads } from '../../core/uploads.service';
import { Writing } from '../../core/writing.service';
import { chooseFile } from '../../device/file-input';
import { type Recording, VoiceRecorder } from '../../device/voice-recorder';
import { IonIcon } from '../../ui/pictures/ion-icon';
import { PendingFilesComponent } from '../pending-files/pending-files.component';
import type { Conversation } from './conversation';

/** Seconds of a voice note. */
const longest = 30;

/** The foot of a conversation: a text, files and voice notes. */
@Component({
  selector: 'app-composer',
  imports: [IonIcon, IonProgressBar, PendingFilesComponent],
  templateUrl: './composer.component.html',
  styleUrls: ['../composer.css', './composer.component.css'],
})
export class ComposerComponent {
  private readonly popUps = inject(PopUps);
  private readonly recorder = inject(VoiceRecorder);
  private readonly uploads = inject(Uploads);
  private readonly writing = inject(Writing);
  readonly talk = input.required<Conversation>();
  /** A voice note is on its way. */
  readonly uploadRecord = model(false);
  /** Something is being sent. */
  readonly used = output();

  protected readonly texts = texts('msg');
  protected readonly controls = texts('controls');
  protected readonly icons = { imageOutline, mic, send, trashOutline };
  protected readonly files = signal<readonly File[]>([]);
  protected readonly upload = signal(false);
  /**
   * The files of the last attempt, including those that got through; these have left files by
   * then.
   */
  private readonly tried = signal<readonly File[]>([]);
  protected readonly unsent = computed(() => (this.upload() ? [] : this.tried()));
  protected readonly record = signal<Recording | null>(null);
  /** The microphone is on. */
  protected readonly listening = signal(false);
  protected readonly seconds = signal(0);
  protected readonly maxRecord = computed(() => this.seconds() >= longest);
  /**
   * 7 seconds give 00:07. The fixed minutes hold because seconds never passes longest, which is
   * below 60.
   */
  protected readonly recordingTimer = computed(() => `00:${String(this.seconds()).padStart(2, '0')}`);
  protected readonly sending = underWay();
  protected readonly asking = underWay();
  protected readonly idle = computed(() => !this.txt().trim() && !this.files().length && !this.record());
  private microphone: Recording | null = null;
  private ticking: ReturnType<typeof setInterval> | undefined;

  constructor() {
    // Leaving the conversation must also stop a microphone that is still waiting for permission.
    inject(DestroyRef).onDestroy(() => this.letGo());
    this.writing.alsoIn(() => !!this.record() || this.files().length > 0);
  }

  protected get txt(): Conversation['draft'] {
    return this.talk().draft;
  }

  protected async change(): Promise<void> {
    const file = await chooseFile();
    if (file) this.files.update((files) => [...files, file]);
  }

  protected delete(file: File): void {
    // Compared by identity, so two chosen files of the same name stay apart.
    this.files.update((files) => files.filter((one) => one !== file));
  }

  protected async send(): Promise<void> {
    // A voice note needs no flag here: saveWav takes it out of record before its first await, so a
    // second press cannot send it twice.
    if (this.sending() || this.upload()) return;
    this.used.emit();
    const note = this.record();
    // Files and text stay where they are and wait for the next press.
    if (note) return this.writing.goesOut(this.saveWav(note));
    // Not awaited, so a slow upload doesn't hold back the text.
    if (this.files().length) void this.writing.goesOut(this.uploadFiles());
    // The text goes out untrimmed, because Conversation compares it with the draft to decide
    // whether to clear it.
    const text = this.txt();
    if (!text.trim()) return;
    await this.sending.run(() => this.talk().send(text));
  }

  /** Their addresses go out once all have answered, also when the conversation has been closed by then. What failed stays. */
  private async uploadFiles(): Promise<void> {
    const talk = this.talk();
    const stored: [File, string][] = [];
    this.upload.set(true);
    this.tried.set(this.files());
    // A failed upload adds nothing to stored and doesn't stop the others. The pairs are in the
    // order in which the uploads finished, which is also the order of sending.
    await Promise.allSettled(this.files().map(async (file) => stored.push([file, await this.uploads.send(file, 'telemed_chat')])));
    for (const [file, name] of stored) {
      // The user may have removed the file while it was being uploaded.
      if (!this.files().includes(file)) continue;
      // A refused address leaves its file in the list, and the loop goes on with the next one.
      await talk.send(storedAddress('telemed_chat', name)).then(
        () => this.delete(file),
        () => undefined,
      );
    }
    this.upload.set(false);
  }

  protected async startRecording(): Promise<void> {
    await this.asking.run(async () => {
      // Kept before the answer about the microphone is awaited, so that letGo can stop it
      // meanwhile.
      const recording = (this.microphone = this.recorder.record());
      if (!(await recording.started)) {
        // Unless the conversation was left meanwhile.
        if (this.microphone) void this.popUps.toast(this.texts().sansMicro);
        return;
      }
      this.record.set(recording);
      this.listening.set(true);
      // Time is measured, not counted in ticks, so late ticks don't make the clock slow: 12,450 ms
      // show as 12.
      const begun = performance.now();
      this.ticking = setInterval(() => {
        this.seconds.set(Math.min(longest, Math.floor((performance.now() - begun) / 1000)));
        if (this.maxRecord() || recording.isOver) this.letGo();
      }, 200);
    });
  }

  /** Throws the voice note away. */
  protected stopRecording(): void {
    this.letGo();
    this.record.set(null);
    this.seconds.set(0);
  }

  /** A note that could not be sent comes back for another try. */
  private async saveWav(note: Recording): Promise<void> {
    // Both are read first, since stopRecording sets the seconds to 0 and the input may change
    // during the upload.
    const [talk, seconds] = [this.talk(), this.seconds()];
    this.stopRecording();
    this.uploadRecord.set(true);
    try {
      await talk.send(storedAddress('telemed_chat/wav', await this.uploads.send(note.file(), 'telemed_chat/wav')));
    } catch {
      // Only record and seconds come back; listening stays false, so the note shows as finished.
      this.record.set(note);
      this.seconds.set(seconds);
    }
    this.uploadRecord.set(false);
  }

  /** Turns the microphone off. */
  private letGo(): void {
    // Can run repeatedly, as it does when a note ends by itself and is then sent: clearing an old
    // timer does nothing, and microphone is null by then.
    clearInterval(this.ticking);
    this.microphone?.stop();
    this.microphone = null;
    this.listening.set(false);
  }
}
