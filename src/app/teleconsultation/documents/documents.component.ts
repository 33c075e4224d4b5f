/*
 * Shows stored files as a row of buttons and opens the one that is tapped. The address decides the
 * way: a picture goes to the full-screen viewer, together with the other pictures unless each
 * stands alone, and anything else is fetched and handed to another app. While a document is being
 * fetched, its address is held in a signal, from which the template draws the spinner and the
 * loading text on that one tile.
 */
import { Component, inject, input, signal } from '@angular/core';
import { IonSpinner } from '@ionic/angular/ion-spinner';
import { documentTextOutline } from 'ionicons/icons';
import { texts } from '../../core/language.service';
import { PopUps } from '../../core/pop-ups.service';
import { isPicture } from '../../core/uploads.service';
import { Files } from '../../device/files';
import { IonIcon } from '../../ui/pictures/ion-icon';

export interface StoredDocument {
  /**
   * Serves as the identity of a document: the row is tracked by it and the loading mark is
   * compared with it, so two entries shouldn't share one.
   */
  src: string;
  name?: string;
}

/** A row of stored files: a picture opens in the viewer, a document in another app. The host may set the width of a `--tile`. */
@Component({
  selector: 'app-documents',
  imports: [IonIcon, IonSpinner],
  template: `
    @for (one of documents(); track one.src) {
      <button type="button" class="plain" [attr.aria-label]="one.name || texts().document + ' ' + ($index + 1)" (click)="open(one)">
        @if (isPicture(one.src)) {
          <img [src]="one.src" alt="" loading="lazy" />
        } @else {
          <span class="sheet">
            @if (isDowload() === one.src) {
              <ion-spinner name="crescent" aria-hidden="true" />
            } @else {
              <ion-icon [icon]="icon" />
            }
          </span>
        }
        @if (isDowload() === one.src) {
          <span class="name">{{ controls().chargement }}</span>
        } @else if (one.name) {
          <span class="name" dir="auto">{{ one.name }}</span>
        }
      </button>
    }
  `,
  styles: `
    :host {
      gap: var(--space-3);
    }
    button {
      flex: none;
      inline-size: var(--tile, 112px);
    }
    img,
    .sheet {
      display: grid;
      place-items: center;
      inline-size: 100%;
      block-size: 96px;
      border: 1px solid var(--vantu-line);
      border-radius: var(--radius-small);
      object-fit: cover;
    }
    .sheet {
      background: var(--vantu-accent-soft);
      color: var(--vantu-accent);
    }
    ion-icon {
      font-size: 36px;
    }
    .name {
      display: -webkit-box;
      overflow: hidden;
      margin-block-start: var(--space-1);
      font-size: 0.875rem;
      line-height: 1.3;
      hyphens: auto;
      overflow-wrap: anywhere;
      -webkit-box-orient: vertical;
      -webkit-line-clamp: 2;
    }
  `,
  host: { class: 'sideways' },
})
export class DocumentsComponent {
  private readonly files = inject(Files);
  private readonly popUps = inject(PopUps);

  readonly documents = input.required<readonly StoredDocument[]>();
  /** Each picture is a document of its own: the viewer doesn't lead on to the next. */
  readonly single = input(false);
  protected readonly texts = texts('telemed-rdv-detail');
  protected readonly controls = texts('controls');
  protected readonly icon = documentTextOutline;
  protected readonly isPicture = isPicture;
  /** The address of the document that is being fetched. */
  protected readonly isDowload = signal('');

  protected async open({ src }: StoredDocument): Promise<void> {
    if (isPicture(src)) return this.view(src);
    // A second tap on a document that is still being fetched does nothing. A tap on a different
    // one starts that too and moves the mark to it, while the first goes on.
    if (this.isDowload() === src) return;
    this.isDowload.set(src);
    const opened = await this.files.open(src);
    // Another one may have been tapped since.
    this.isDowload.update((address) => (address === src ? '' : address));
    // Told even if the mark has moved on to another document by then.
    if (!opened) await this.popUps.toast(this.texts().illisible);
  }

  /**
   * The index counts pictures only: with a.pdf, b.jpg and c.PNG, a tap on c.PNG opens the viewer
   * at 1, not 2. The tapped address has passed the same test as the filter's, so it is found in
   * the list.
   */
  private view(src: string): void {
    const images = this.single()
      ? [src]
      : this.documents()
          .map((one) => one.src)
          .filter(isPicture);
    void this.popUps.pictures(images, { index: images.indexOf(src) });
  }
}
