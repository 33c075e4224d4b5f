import { DestroyRef, inject, signal, type WritableSignal } from '@angular/core';
import { PopUps } from '../../core/pop-ups.service';
import { isPicture, UploadFolder, Uploads } from '../../core/uploads.service';
import { chooseFile } from '../../device/file-input';

export interface ChosenFile {
  /** The picture itself, or what stands for a document. */
  view: string;
  file: File;
  /** What the sender calls it. */
  name?: string;
  /** How far it has come; null before anybody has sent it. */
  state: WritableSignal<'coming' | 'stored' | 'failed' | null>;
}

/** The files that a person adds before he sends them. */
export class ChosenFiles {
  private readonly popUps = inject(PopUps);
  private readonly uploads = inject(Uploads);
  readonly list = signal<readonly ChosenFile[]>([]);

  constructor(
    private readonly folder: UploadFolder,
    private readonly document = 'assets/telemed/file.svg',
  ) {
    inject(DestroyRef).onDestroy(() => this.remove(...this.list()));
  }

  /** A picture full screen; a document can't be looked at before it is sent. */
  show({ view }: ChosenFile): void {
    if (view.startsWith('blob:')) void this.popUps.pictures([view]);
  }

  /** Null when nothing was chosen. */
  async choose(name?: string): Promise<ChosenFile | null> {
    const file = await chooseFile();
    if (!file) return null;
    const chosen: ChosenFile = { view: isPicture(file.name) ? URL.createObjectURL(file) : this.document, file, name, state: signal(null) };
    this.list.update((list) => [...list, chosen]);
    return chosen;
  }

  remove(...gone: readonly ChosenFile[]): void {
    this.list.update((list) => list.filter((one) => !gone.includes(one)));
    for (const one of gone) if (one.view.startsWith('blob:')) URL.revokeObjectURL(one.view);
  }

  /** The names under which the server keeps these files. What fails stays in the list, marked, and the next call uploads only that. */
  async upload(files = this.list()): Promise<string[]> {
    const uploads = await Promise.allSettled(files.map((one) => this.send(one)));
    return uploads.map((upload) => {
      if (upload.status === 'rejected') throw upload.reason;
      return upload.value;
    });
  }

  private async send({ file, state }: ChosenFile): Promise<string> {
    if (state() !== 'stored') state.set('coming');
    try {
      const name = await this.uploads.send(file, this.folder);
      state.set('stored');
      return name;
    } catch (error) {
      state.set('failed');
      throw error;
    }
  }
}
