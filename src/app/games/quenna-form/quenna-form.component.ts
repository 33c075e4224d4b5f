import { Component, inject, signal } from '@angular/core';
import { form, FormField, required } from '@angular/forms/signals';
import { IonButton } from '@ionic/angular/ion-button';
import { close } from 'ionicons/icons';
import { Panels } from '../../core/panels';
import { PopUp, PopUps } from '../../core/pop-ups.service';
import { underWay } from '../../core/under-way';
import { TextFieldComponent } from '../../ui/fields/text-field/text-field.component';
import { IonIcon } from '../../ui/pictures/ion-icon';
import { PrizeDraw } from '../prize-draw.service';

/** A winner of the slot machine enters the prize draw: a patient who is known only says yes to the charter. */
@Component({
  selector: 'app-quenna-form',
  imports: [FormField, IonButton, IonIcon, TextFieldComponent],
  templateUrl: './quenna-form.component.html',
  styleUrl: './quenna-form.component.css',
  host: { dir: 'ltr', lang: 'fr' },
})
export class QuennaFormComponent {
  private readonly draw = inject(PrizeDraw);
  private readonly panels = inject(Panels);
  private readonly popUps = inject(PopUps);
  readonly popUp = inject(PopUp);

  protected readonly icon = close;
  private readonly entry = signal(this.draw.known());
  protected readonly fields = form(this.entry, (path) => {
    for (const field of [path.name, path.address, path.phone]) required(field);
  });
  /** The player's data are known: only the yes to the charter is missing. */
  protected readonly known = this.fields().valid();
  /** The player is in the draw. */
  protected readonly entered = signal(false);
  /** The charter is accepted. */
  protected readonly check = signal(false);
  protected readonly isSubmit = signal(false);
  protected readonly sending = underWay();

  protected async save(): Promise<void> {
    if (!this.check()) return this.popUps.toast('Acceptez la charte...', 3000);
    this.isSubmit.set(true);
    if (this.fields().invalid()) return;
    if ((await this.sending.run(() => this.draw.enter(this.entry()))) === undefined) return;
    this.entered.set(true);
    await this.popUps.toast('Vous êtes inscrit au tirage au sort', 3000);
  }

  protected charte(): void {
    void this.panels.privacy();
  }
}
