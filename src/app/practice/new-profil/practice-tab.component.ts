/*
 * Shows the address, phone numbers, substitutes and photos of the practice on one tab. It keeps no
 * state of its own: typed text goes to `ProfileEditor` and comes back through the shared form, so
 * changes outlive a switch of tabs and are saved with those of the others. Phone numbers pass
 * through `setNumber` first, while addresses are stored as typed. Photos take another path,
 * through `ProfilePhotos`, which shows, adds and sends them apart from the form. The strip is
 * drawn once there is a photo, and the button rests while one is being sent.
 */
import { Component, inject } from '@angular/core';
import { IonButton } from '@ionic/angular/ion-button';
import { callOutline, phonePortraitOutline } from 'ionicons/icons';
import { TextFieldComponent } from '../../ui/fields/text-field/text-field.component';
import { IonIcon } from '../../ui/pictures/ion-icon';
import { PlaceFieldsComponent } from './place-fields.component';
import { ProfileEditor } from './profile-editor.service';
import { ProfilePhotos } from './profile-photos.service';
import { SubstitutesComponent } from './substitutes.component';

/** Where the practice is, how it is reached, who stands in for the doctor, and what it looks like. */
@Component({
  selector: 'app-practice-tab',
  imports: [IonButton, IonIcon, PlaceFieldsComponent, SubstitutesComponent, TextFieldComponent],
  template: `
    <section class="card">
      <h2>Localisation</h2>
      <app-text-field label="Adresse" [value]="form().adresse" (valueChange)="profileEditor.edit({ adresse: $event })" />
      <div dir="rtl" lang="ar"
        ><app-text-field label="العنوان" [value]="form().adresse_ar" (valueChange)="profileEditor.edit({ adresse_ar: $event })"
      /></div>
      <app-place-fields />
    </section>
    <section class="card">
      <h2>Contact</h2>
      <h3><ion-icon [icon]="icons.phonePortraitOutline" />Numéro de téléphone mobile</h3>
      <div class="pair">
        <app-text-field type="tel" label="Mobile 1" [value]="form().mobile" (valueChange)="setNumber('mobile', $event)" />
        <app-text-field type="tel" label="Mobile 2" [value]="form().mobile1" (valueChange)="setNumber('mobile1', $event)" />
      </div>
      <h3><ion-icon [icon]="icons.callOutline" />Numéro de téléphone fix</h3>
      <div class="pair">
        <app-text-field type="tel" label="Fix 1" [value]="form().tel" (valueChange)="setNumber('tel', $event)" />
        <app-text-field type="tel" label="Fix 2" [value]="form().tel1" (valueChange)="setNumber('tel1', $event)" />
      </div>
    </section>
    <app-substitutes />
    @if (pictures.photos().length) {
      <section class="photos">
        <h2>Photos</h2>
        <div class="strip">
          @for (photo of pictures.photos(); track photo) {
            <button type="button" class="plain" [attr.aria-label]="'Photo ' + ($index + 1)" (click)="pictures.showImage($index)"
              ><img [src]="photo" alt=""
            /></button>
          }
        </div>
      </section>
    }
    <ion-button expand="block" fill="outline" [disabled]="pictures.sending()" (click)="pictures.changeFile()">Ajouter une photo</ion-button>
  `,
  styleUrl: './fields.css',
  styles: `
    h3 {
      display: flex;
      align-items: center;
      gap: var(--space-2);
      font-weight: 500;
    }
    h3 ion-icon {
      color: var(--vantu-accent);
      font-size: 22px;
    }
    .photos {
      padding: var(--space-3) var(--space-4) var(--space-4);
      border-radius: var(--radius);
      background: var(--vantu-ink);
      color: #fff;
    }
    /* Photos that are pushed to their end don't push the editor's tabs. */
    .strip {
      display: flex;
      gap: var(--space-2);
      overflow-x: auto;
      margin-block-start: var(--space-3);
      overscroll-behavior-x: contain;
    }
    .strip button {
      flex: 0 0 calc((100% - 2 * var(--space-2)) / 3);
      block-size: 100px;
    }
    .strip img {
      inline-size: 100%;
      block-size: 100%;
      border-radius: var(--radius-small);
      object-fit: cover;
    }
  `,
})
export class PracticeTabComponent {
  protected readonly profileEditor = inject(ProfileEditor);
  /**
   * Has its own list of photos and its own `sending` state, which disables the button so that a
   * second photo can't be started from here before the first is done.
   */
  protected readonly pictures = inject(ProfilePhotos);
  /**
   * The editor's own signal, not a copy: a record that is read anew appears in the fields without
   * further work here.
   */
  protected readonly form = this.profileEditor.form;
  /**
   * A template reaches members of its class but not the imports of the file, so the icons are
   * handed on through this field.
   */
  protected readonly icons = { callOutline, phonePortraitOutline };

  /** A record keeps two numbers in one text, with a slash between them: typed within a number, it would cut that in two. */
  protected setNumber(field: 'mobile' | 'mobile1' | 'tel' | 'tel1', typed: string): void {
    // Each slash is removed and the rest is kept, spaces included: `20/999/888` is stored as
    // `20999888`. The computed key changes the one field that was typed in and leaves the other
    // three numbers alone.
    this.profileEditor.edit({ [field]: typed.replaceAll('/', '') });
  }
}
