import { Component, computed, DestroyRef, inject, input, signal } from '@angular/core';
import { IonButton } from '@ionic/angular/ion-button';
import { IonContent } from '@ionic/angular/ion-content';
import { IonSelect } from '@ionic/angular/ion-select';
import { IonSelectOption } from '@ionic/angular/ion-select-option';
import { IonSpinner } from '@ionic/angular/ion-spinner';
import { arrowForward, closeCircle } from 'ionicons/icons';
import { Guide } from '../../core/guide.service';
import { PopUp } from '../../core/pop-ups.service';
import { underWay } from '../../core/under-way';
import { Writing } from '../../core/writing.service';
import type { RecordId, TeleconsultDocumentEntry, TeleconsultPatient } from '../../records/teleconsult';
import { ChosenFiles } from '../../teleconsultation/chosen-files/chosen-files';
import { PageHeaderComponent } from '../../ui/bars/page-header/page-header.component';
import { TextFieldComponent } from '../../ui/fields/text-field/text-field.component';
import { IonIcon } from '../../ui/pictures/ion-icon';
import { DocumentPost } from '../document-post.service';

/** The doctor sends documents with a teleconsultation. The panel closes with the documents that were sent. */
@Component({
  selector: 'app-doctor-send-ordonnance',
  imports: [IonButton, IonContent, IonIcon, IonSelect, IonSelectOption, IonSpinner, PageHeaderComponent, TextFieldComponent],
  templateUrl: './doctor-send-ordonnance.component.html',
  styleUrls: ['../../ui/bars/page-header/brand.css', './doctor-send-ordonnance.component.css'],
  host: { dir: 'ltr', lang: 'fr', '[id]': '`documents-${id()}`' },
})
export class DoctorSendOrdonnanceComponent {
  private readonly post = inject(DocumentPost);
  readonly popUp = inject<PopUp<readonly TeleconsultDocumentEntry[]>>(PopUp);
  private readonly guide = inject(Guide);

  readonly id = input.required<RecordId>();
  readonly patient = input.required<Pick<TeleconsultPatient, 'id_login' | 'name'>>();

  /** The kind of the next document; "other" has a name of its own. */
  protected readonly nom = signal('');
  protected readonly other = signal('');
  protected readonly files = new ChosenFiles('telemed');
  /** The upload of at least one document has ended. */
  protected readonly active = computed(() => this.files.list().some(({ state }) => state() !== 'coming'));
  protected readonly sending = underWay({ goesOut: true });
  /** A document that was uploaded but not sent looks as if the patient had it: nobody leaves it unasked. */
  private readonly unsent = computed(() => this.files.list().length > 0 && !this.sending());
  private tried = false;
  protected readonly icons = { arrowForward, closeCircle };

  constructor() {
    inject(Writing).alsoIn(this.unsent);
    inject(DestroyRef).onDestroy(() => {
      // What is on its way goes on without the panel.
      if (this.tried && !this.sending()) void this.post.giveUp(this.id());
    });
  }

  /** The kind belongs to one file: the next one begins without any. */
  protected async change(): Promise<void> {
    const chosen = await this.files.choose(this.nom() === 'other' ? this.other() : this.nom());
    if (!chosen) return;
    this.nom.set('');
    this.other.set('');
    this.files.upload([chosen]).catch(() => undefined);
  }

  protected async sendOrdonnance(): Promise<void> {
    await this.sending.run(() => this.send());
  }

  /** Sends all documents that the strip shows, or none. */
  private async send(): Promise<void> {
    const chosen = this.files.list();
    const names = await this.files.upload(chosen);
    const documents = names.map((src, place) => ({ name: chosen[place]?.name ?? '', src }));
    this.tried = true;
    await this.post.send(this.id(), String(this.patient().id_login ?? ''), documents);
    await this.popUp.close(documents);
    this.post.confirm();
  }

  protected async next(): Promise<void> {
    if (await this.guide.agrees(this.unsent())) await this.popUp.close();
  }
}
