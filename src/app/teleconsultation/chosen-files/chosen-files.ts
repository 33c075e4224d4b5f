import { DestroyRef, inject, signal } from '@angular/core';
import { isPicture, UploadFolder, Uploads } from '../../core/uploads.service';
import { chooseFile } from '../../device/file-input';

export interface ChosenFile {
  /** The picture itself, or what stands for a document. */
  view: string;
  file: File;
  /** What the sender calls it. */
  name?: string;
}

/** The files that a person adds before he sends them. */
export class ChosenFiles {
  private readonly uploads = inject(Uploads);
  readonly list = signal<readonly ChosenFile[]>([]);

  constructor(
    private readonly folder: UploadFolder,
    private readonly document = 'assets/telemed/file.svg',
  ) {
    inject(DestroyRef).onDestroy(() => this.remove(...this.list()));
  }

  /** Null when nothing was chosen. */
  async choose(name?: string): Promise<ChosenFile | null> {
    const file = await chooseFile();
    if (!file) return null;
    const chosen = { view: isPicture(file.name) ? URL.createObjectURL(file) : this.document, file, name };
    this.list.update((list) => [...list, chosen]);
    return chosen;
  }

  remove(...gone: readonly ChosenFile[]): void {
    this.list.update((list) => list.filter((one) => !gone.includes(one)));
    for (const one of gone) if (one.view.startsWith('blob:')) URL.revokeObjectURL(one.view);
  }

  /** The names under which the server keeps these files. After a failure the next call uploads only what is missing. */
  async upload(files = this.list()): Promise<string[]> {
    const uploads = await Promise.allSettled(files.map(({ file }) => this.uploads.send(file, this.folder)));
    return uploads.map((upload) => {
      if (upload.status === 'rejected') throw upload.reason;
      return upload.value;
    });
  }
}
