/*
 * Lets the doctor pick a picture of the signed statement, look at it and hand it in. A newly
 * chosen file takes precedence over the document stored earlier, both in the preview and when it
 * is opened. The step uploads nothing: it writes the choice to the file model and emits submitted,
 * and the parent does the sending.
 */
import { Component, computed, effect, inject, input, model, output, signal } from '@angular/core';
import { IonButton } from '@ionic/angular/ion-button';
import { cloudUploadOutline, documentTextOutline, imagesOutline } from 'ionicons/icons';
import { PopUps } from '../../core/pop-ups.service';
import { isPicture } from '../../core/uploads.service';
import { chooseFile } from '../../device/file-input';
import { Files } from '../../device/files';
import { IonIcon } from '../../ui/pictures/ion-icon';

/** Takes the picture of the signed statement. */
@Component({
  selector: 'app-document-step',
  imports: [IonButton, IonIcon],
  template: `
    <ion-icon class="picture" [icon]="icons.cloudUploadOutline" />
    <h1>Veuillez envoyer le <b>document déjà signée</b></h1>
    <button type="button" class="plain card row" (click)="choose()">
      <ion-icon [icon]="icons.imagesOutline" /><span class="grow">Sélectionnez un document de la galerie</span>
    </button>
    @if (file() || stored()) {
      <button type="button" class="plain card row document" (click)="show()">
        @if (picture(); as picture) {
          <img [src]="picture" alt="" width="64" height="64" />
        } @else {
          <ion-icon [icon]="icons.documentTextOutline" />
        }
        <span class="grow">
          <b>Note de débours</b>
          @if (file(); as file) {
            <small class="soft">{{ (file.size / 1000).toFixed(3) }} KB</small> <i class="bar"></i>
          } @else {
            <small class="link">Aperçu</small>
          }
        </span>
      </button>
    }
    <ion-button expand="block" [disabled]="busy()" (click)="submitted.emit()">Envoyer</ion-button>
    <ion-button expand="block" fill="clear" (click)="statement.emit()">Note de débours</ion-button>
  `,
  styleUrls: ['./step.css', './document-step.component.css'],
})
export class DocumentStepComponent {
  private readonly files = inject(Files);
  private readonly popUps = inject(PopUps);

  /** Where the statement is that was sent before; empty without one. */
  readonly stored = input.required<string>();
  /**
   * A model, so the choice made here reaches whoever binds it both ways.
   */
  readonly file = model.required<File | null>();
  readonly busy = input(false);
  /**
   * Emitted even without a chosen file; the parent answers that case with a message.
   */
  readonly submitted = output();
  /** Back to the statement itself. */
  readonly statement = output();

  protected readonly icons = { cloudUploadOutline, documentTextOutline, imagesOutline };
  /**
   * The object URL of the chosen file, or empty without one.
   */
  private readonly chosen = signal('');
  /**
   * Empty when there is neither a chosen file nor a stored picture, as with a stored PDF; the
   * template then draws a document icon.
   */
  protected readonly picture = computed(() => this.chosen() || (isPicture(this.stored()) ? this.stored() : ''));

  constructor() {
    // An object URL keeps its file in memory until it is revoked. The cleanup runs before the next
    // file is taken and when the step is destroyed, so each URL lives as long as its preview.
    effect((onCleanup) => {
      const file = this.file();
      const address = file ? URL.createObjectURL(file) : '';
      this.chosen.set(address);
      onCleanup(() => URL.revokeObjectURL(address));
    });
  }

  protected async choose(): Promise<void> {
    const file = await chooseFile('image/*');
    // The filter passed to the chooser is only a hint to the browser, so the type is tested again.
    // Without a file, or with one of another type, the earlier choice stays.
    if (file?.type.startsWith('image/')) this.file.set(file);
  }

  protected async show(): Promise<void> {
    const picture = this.picture();
    // Without a picture to show, what remains is a stored document of another kind, which is
    // opened as a file.
    if (picture) await this.popUps.pictures([picture]);
    else await this.files.open(this.stored(), 'Note débours signée');
  }
}
