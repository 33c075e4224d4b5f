import { Component, input } from '@angular/core';
import { imageOutline, trashOutline } from 'ionicons/icons';
import { texts } from '../../core/language.service';
import { IonIcon } from '../../ui/pictures/ion-icon';
import type { ChosenFiles } from './chosen-files';

/** Adds files of any kind, and lists them until they are sent. */
@Component({
  selector: 'app-chosen-files',
  imports: [IonIcon],
  template: `
    <button type="button" class="plain add" (click)="files().choose()"
      ><ion-icon [icon]="icons.imageOutline" />{{ texts().joindre }}</button
    >
    @if (files().list().length) {
      <p class="soft">{{ texts().files }}</p>
      @for (one of files().list(); track one) {
        <div class="row">
          <button type="button" class="plain" [attr.aria-label]="one.file.name" (click)="files().show(one)"
            ><img [src]="one.view" alt="" width="48" height="48"
          /></button>
          <bdi class="grow">{{ one.file.name }}</bdi>
          @if (one.state() === 'failed') {
            <span class="field-error">{{ controls().nonEnvoye }}</span>
          }
          <button
            type="button"
            class="plain delete"
            [attr.aria-label]="controls().supprimer + ' ' + one.file.name"
            (click)="files().remove(one)"
            ><ion-icon [icon]="icons.trashOutline"
          /></button>
        </div>
      }
    }
  `,
  styles: `
    :host {
      display: flex;
      flex-direction: column;
      gap: var(--space-2);
    }
    .add {
      display: flex;
      align-items: center;
      justify-content: center;
      gap: var(--space-3);
      min-block-size: 72px;
      border: 2px dashed #b8c6d0;
      border-radius: var(--radius);
      color: var(--vantu-accent);
      font-weight: 600;
    }
    ion-icon {
      font-size: 26px;
    }
    img {
      border-radius: var(--radius-small);
      object-fit: cover;
    }
    .grow {
      overflow: hidden;
      text-overflow: ellipsis;
      white-space: nowrap;
    }
    .delete {
      inline-size: var(--touch);
      color: var(--vantu-danger);
      text-align: center;
    }
  `,
})
export class ChosenFilesComponent {
  readonly files = input.required<ChosenFiles>();
  protected readonly texts = texts('user-telemed');
  protected readonly controls = texts('controls');
  protected readonly icons = { imageOutline, trashOutline };
}
