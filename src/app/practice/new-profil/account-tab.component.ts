/*
 * Edits the doctor's names in two scripts and lets him choose his picture. Each change of a name
 * goes to ProfileEditor as a partial edit, and the fields show what its form then holds. The
 * pictures come from ProfilePhotos, which also takes the choice of a tile and the request for a
 * new picture. The only state kept here is whether the choice of pictures is open.
 */
import { Component, inject, signal } from '@angular/core';
import { IonButton } from '@ionic/angular/ion-button';
import { imageOutline } from 'ionicons/icons';
import { TextFieldComponent } from '../../ui/fields/text-field/text-field.component';
import { IonIcon } from '../../ui/pictures/ion-icon';
import { ProfileEditor } from './profile-editor.service';
import { ProfilePhotos } from './profile-photos.service';

/** The doctor's names, and his picture: a new one, or one of the practice. */
@Component({
  selector: 'app-account-tab',
  imports: [IonButton, IonIcon, TextFieldComponent],
  template: `
    <section class="card">
      <h2>Informations personnelles</h2>
      @for (name of names; track name.field) {
        @let value = form()[name.field];
        <app-text-field
          [label]="name.label"
          [value]="value"
          [wrong]="!value.trim()"
          [error]="!value.trim() && 'Champ obligatoire'"
          (valueChange)="setName(name.field, $event)"
        />
      }
    </section>
    <section class="card" dir="rtl" lang="ar">
      <h2>معلومات شخصية</h2>
      <app-text-field label="الأسم" [value]="form().firstName_ar" (valueChange)="profileEditor.edit({ firstName_ar: $event })" />
      <app-text-field label="اللقب" [value]="form().lastName_ar" (valueChange)="profileEditor.edit({ lastName_ar: $event })" />
    </section>
    <ion-button expand="block" fill="outline" [attr.aria-expanded]="selectImg()" (click)="selectImg.set(true)"
      >Changer photo de profil</ion-button
    >
    @if (selectImg()) {
      <section class="card" animate.enter="fadeInOut">
        <h2>Sélectionnez une photo</h2>
        <div class="tiles">
          @for (photo of pictures.photos(); track photo) {
            @let chosen = photo === profileEditor.img();
            <button
              type="button"
              class="plain"
              [class.chosen]="chosen"
              [attr.aria-pressed]="chosen"
              [attr.aria-label]="'Photo ' + ($index + 1)"
              (click)="pictures.selectImage(photo)"
            >
              <img [src]="photo" alt="" />
            </button>
          }
          <button type="button" class="plain new" aria-label="Nouvelle photo" (click)="pictures.setImage()"
            ><ion-icon [icon]="icon"
          /></button>
        </div>
      </section>
    }
  `,
  styleUrl: './fields.css',
  styles: `
    .tiles {
      display: grid;
      grid-template-columns: repeat(3, 1fr);
      gap: var(--space-2);
    }
    .tiles button {
      position: relative;
      overflow: hidden;
      block-size: 120px;
      border-radius: var(--radius-small);
    }
    .tiles img {
      inline-size: 100%;
      block-size: 100%;
      object-fit: cover;
    }
    .chosen {
      box-shadow: 0 0 0 3px var(--vantu-accent);
    }
    .chosen::after {
      position: absolute;
      inset-block-end: 0;
      inset-inline-end: 0;
      border: 14px solid var(--vantu-accent);
      border-block-start-color: transparent;
      border-inline-start-color: transparent;
      content: '';
    }
    .new {
      display: grid;
      place-items: center;
      border: 2px dashed var(--vantu-line);
      color: var(--vantu-accent);
      font-size: 36px;
    }
  `,
})
export class AccountTabComponent {
  /**
   * The page provides this service, so its tabs share one instance, and what is typed here lands
   * in the same form as the edits of the other tabs.
   */
  protected readonly profileEditor = inject(ProfileEditor);
  /**
   * A photo is known by its own value, which is also the source of its image: the tile whose value
   * equals profileEditor.img() is marked as chosen.
   */
  protected readonly pictures = inject(ProfilePhotos);
  /**
   * This is the signal and not a copy of its value, so the template sees each later edit. It must
   * be declared after profileEditor, as fields are set in order.
   */
  protected readonly form = this.profileEditor.form;
  /** The choice of pictures is open, and stays so. */
  protected readonly selectImg = signal(false);
  protected readonly icon = imageOutline;
  /**
   * The const assertion keeps the field names as literal types, so that they can index the form
   * and be passed to setName. Only these two names are marked as required: a value of blanks
   * counts as missing and shows the error, while the Arabic names have no such check.
   */
  protected readonly names = [
    { field: 'lastName', label: 'Nom' },
    { field: 'firstName', label: 'Prénom' },
  ] as const;

  /**
   * The field name becomes the key of a change with one entry: setName('lastName', 'X') edits {
   * lastName: 'X' }. The text is passed on as typed, since trimming serves only the check in the
   * template.
   */
  protected setName(field: 'lastName' | 'firstName', name: string): void {
    this.profileEditor.edit({ [field]: name });
  }
}
