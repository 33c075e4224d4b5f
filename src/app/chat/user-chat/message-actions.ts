import { DestroyRef, inject, Service, signal } from '@angular/core';
import { Panels } from '../../core/panels';
import { PopUps } from '../../core/pop-ups.service';
import { StatusMessages } from '../../core/status-messages';
import { underWay } from '../../core/under-way';
import { Files } from '../../device/files';
import { Sounds } from '../../device/sounds';
import { Messages } from '../messages.service';

/** What the rows of one conversation open and play. */
@Service({ autoProvided: false })
export class MessageActions {
  private readonly files = inject(Files);
  private readonly inbox = inject(Messages);
  private readonly panels = inject(Panels);
  private readonly popUps = inject(PopUps);
  private readonly sounds = inject(Sounds);
  private readonly statusBar = inject(StatusMessages);
  private readonly opening = underWay();
  private readonly downloads = new Set<string>();

  /** The voice note that is being played: one for the whole screen. */
  readonly listening = signal('');
  private stop: (() => void) | null = null;

  constructor() {
    inject(DestroyRef).onDestroy(() => this.silence());
  }

  showImage(index: number, images: string[]): void {
    void this.popUps.pictures(images, { index });
  }

  /** Plays a voice note, or pauses it. */
  listenRecord(address: string): void {
    const wasPlaying = this.listening() === address;
    this.silence();
    if (wasPlaying) return;
    this.listening.set(address);
    this.stop = this.sounds.once(address, () => this.silence());
  }

  silence(): void {
    this.stop?.();
    this.stop = null;
    this.listening.set('');
  }

  /** One document may wait for a better network; the others go on. */
  async downloadPDF(address: string): Promise<void> {
    if (this.downloads.has(address)) return;
    this.downloads.add(address);
    this.statusBar.showOutcome(address, await this.files.download(address, 'Vantu'));
    this.downloads.delete(address);
  }

  /** The teleconsultation to which this doctor has added documents. */
  async telemedFiche(teleconsultation: string, partner: string): Promise<void> {
    await this.opening.run(async () => {
      const id_doctor = await this.inbox.doctorBehind(partner);
      if (id_doctor) await this.panels.teleconsultation({ id: teleconsultation, id_doctor });
    });
  }
}
