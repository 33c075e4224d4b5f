/*
 * Lets a form collect photos: a tap on the dashed button asks the gallery service for a picture,
 * and one that comes back is appended to `images`, the two-way model shared with the host. A grid
 * shows the photos, each with a cross that takes it out again. Both changes put a new array in the
 * model instead of altering the old one, so that whatever reads the signal is told. While at least
 * one photo is there, the field also reports to `Writing`.
 */
import { Component, inject, input, model } from '@angular/core';
import { closeCircle } from 'ionicons/icons';
import { Gallery } from '../../../core/gallery.service';
import { texts } from '../../../core/language.service';
import { Writing } from '../../../core/writing.service';
import { IonIcon } from '../../pictures/ion-icon';

/** A photo as the forms send it. */
export interface SentPhoto {
  /**
   * Agrees with the `image/jpeg` prefix that AccessGallery puts into `data`.
   */
  type: 'jpeg';
  /** A data address. */
  data: string;
}

/** Photos that go with a form: added one by one from the gallery, and taken away again. */
@Component({
  selector: 'app-photos-field',
  imports: [IonIcon],
  template: `
    <button type="button" class="plain add" (click)="AccessGallery()"
      ><img src="assets/img/image.svg" alt="" width="32" height="32" />{{ label() }}</button
    >
    @if (images().length) {
      <div class="pictures">
        @for (image of images(); track image) {
          <div>
            <img [src]="image.data" alt="" />
            <button type="button" class="plain" [attr.aria-label]="texts().supprimerPhoto" (click)="remove(image)"
              ><ion-icon [icon]="cross"
            /></button>
          </div>
        }
      </div>
    }
  `,
  styles: `
    :host {
      display: flex;
      flex-direction: column;
      gap: var(--space-4);
    }
    .add {
      display: flex;
      align-items: center;
      justify-content: center;
      gap: var(--space-3);
      min-block-size: 64px;
      border: 2px dashed var(--vantu-line);
      border-radius: var(--radius-small);
      color: var(--vantu-accent);
      font-weight: 600;
    }
    .pictures {
      display: grid;
      grid-template-columns: 1fr 1fr;
      gap: var(--space-3);
    }
    .pictures div {
      position: relative;
    }
    .pictures img {
      display: block;
      inline-size: 100%;
      border-radius: var(--radius-small);
      aspect-ratio: 1;
      object-fit: cover;
    }
    .pictures button {
      position: absolute;
      inset-block-start: 0;
      inset-inline-end: 0;
      display: grid;
      place-items: center;
      inline-size: var(--touch);
      color: var(--vantu-danger);
    }
    ion-icon {
      border-radius: 50%;
      background: #fff;
      font-size: 28px;
    }
  `,
})
export class PhotosFieldComponent {
  private readonly gallery = inject(Gallery);
  readonly label = input.required<string>();
  readonly images = model<readonly SentPhoto[]>([]);
  protected readonly texts = texts('controls');
  protected readonly cross = closeCircle;

  constructor() {
    // A photo without a text yet is something written, too.
    inject(Writing).alsoIn(() => this.images().length > 0);
  }

  protected async AccessGallery(): Promise<void> {
    const picture = await this.gallery.choose(50);
    // A falsy result adds nothing. The list is read here, after the wait, so a photo removed while
    // the gallery was open stays removed.
    if (picture) this.images.update((images) => [...images, { type: 'jpeg', data: `data:image/jpeg;base64,${picture}` }]);
  }

  /**
   * Compares objects, not contents: the same picture added twice makes two objects, and only the
   * tapped one goes. The template tracks the rows by the same identity.
   */
  protected remove(photo: SentPhoto): void {
    this.images.update((images) => images.filter((one) => one !== photo));
  }
}
