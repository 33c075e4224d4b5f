import { Component, computed, DestroyRef, inject, input, output } from '@angular/core';
import { closeCircle, documentTextOutline, musicalNotesOutline, videocamOutline } from 'ionicons/icons';
import { texts } from '../../core/language.service';
import { isPicture } from '../../core/uploads.service';
import { IonIcon } from '../../ui/pictures/ion-icon';

const signs: Readonly<Record<string, string>> = { video: videocamOutline, audio: musicalNotesOutline };

/** The files that wait to be sent, above the text; each can be taken away again. */
@Component({
  selector: 'app-pending-files',
  imports: [IonIcon],
  template: `
    @for (pending of shown(); track pending.file) {
      <figure>
        @if (pending.view; as view) {
          <img [src]="view" alt="" />
        } @else {
          <ion-icon [icon]="signOf(pending.file)" />
        }
        <figcaption dir="auto">{{ pending.file.name }}</figcaption>
        @if (unsent().includes(pending.file)) {
          <strong>{{ texts().nonEnvoye }}</strong>
        }
        <button
          type="button"
          class="plain"
          [attr.aria-label]="texts().supprimer + ' ' + pending.file.name"
          (click)="remove.emit(pending.file)"
          ><ion-icon [icon]="cross"
        /></button>
      </figure>
    }
  `,
  styles: `
    :host {
      display: flex;
      gap: var(--space-3);
      padding: var(--space-3) max(var(--space-4), 50% - 344px) 0;
      overflow-x: auto;
    }
    figure {
      position: relative;
      display: grid;
      flex: none;
      grid-template-rows: 1fr auto;
      place-items: center;
      inline-size: 96px;
      block-size: 96px;
      margin: 0;
      border-radius: var(--radius-small);
      background: var(--vantu-accent-soft);
      overflow: hidden;
    }
    img {
      inline-size: 100%;
      block-size: 100%;
      min-block-size: 0;
      object-fit: cover;
    }
    figure > ion-icon {
      color: var(--vantu-accent);
      font-size: 32px;
    }
    figcaption {
      inline-size: 100%;
      padding: 2px 6px;
      overflow: hidden;
      background: var(--vantu-card);
      font-size: 0.75rem;
      text-align: center;
      text-overflow: ellipsis;
      white-space: nowrap;
    }
    strong {
      position: absolute;
      inset-inline: 0;
      inset-block-end: 24px;
      padding: 2px;
      background: var(--vantu-danger);
      color: #fff;
      font-size: 0.75rem;
      text-align: center;
    }
    button {
      position: absolute;
      inset-block-start: 0;
      inset-inline-end: 0;
      display: grid;
      place-items: start end;
      inline-size: var(--touch);
      padding: 4px;
      color: var(--vantu-ink);
      font-size: 24px;
    }
    button ion-icon {
      border-radius: 50%;
      background: #fff;
    }
  `,
})
export class PendingFilesComponent {
  readonly files = input.required<readonly File[]>();
  /** Those of them that a try has left behind. */
  readonly unsent = input<readonly File[]>([]);
  readonly remove = output<File>();
  protected readonly texts = texts('controls');
  protected readonly cross = closeCircle;

  protected readonly shown = computed(() => this.files().map((file) => ({ file, view: this.pictureOf(file) })));
  private readonly pictures = new Map<File, string>();

  constructor() {
    inject(DestroyRef).onDestroy(() => this.pictures.forEach((picture) => URL.revokeObjectURL(picture)));
  }

  /** The address of a picture, made once. */
  private pictureOf(file: File): string | null {
    if (!isPicture(file.name)) return null;
    const picture = this.pictures.get(file) ?? URL.createObjectURL(file);
    this.pictures.set(file, picture);
    return picture;
  }

  protected signOf({ type }: File): string {
    return signs[type.split('/')[0] ?? ''] ?? documentTextOutline;
  }
}
