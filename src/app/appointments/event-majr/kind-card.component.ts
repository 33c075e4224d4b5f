import { Component, computed, inject } from '@angular/core';
import { IonSelect } from '@ionic/angular/ion-select';
import { IonSelectOption } from '@ionic/angular/ion-select-option';
import { IonToggle } from '@ionic/angular/ion-toggle';
import { businessOutline, checkmarkCircle, createOutline, ellipseOutline, swapHorizontalOutline, videocamOutline } from 'ionicons/icons';
import { IonIcon } from '../../ui/pictures/ion-icon';
import { isToCome } from '../agenda-events';
import type { ConsultKind } from './editor-opening';
import { EditorState } from './editor-state';
import { currencies, PaymentChoice } from './payment';

const kinds: readonly { name: string; value: ConsultKind; icon: string }[] = [
  { name: 'Téleconsultation', value: 'video', icon: videocamOutline },
  { name: 'Au cabinet', value: 'personne', icon: businessOutline },
];

/** Where the consultation takes place, what it costs, and why the patient comes. */
@Component({
  selector: 'app-kind-card',
  imports: [IonIcon, IonSelect, IonSelectOption, IonToggle],
  templateUrl: './kind-card.component.html',
  styleUrl: './kind-card.component.css',
})
export class KindCardComponent {
  protected readonly editor = inject(EditorState);
  protected readonly payment = this.editor.payment;
  protected readonly currencies = currencies;
  protected readonly icons = { checkmarkCircle, createOutline, ellipseOutline, swapHorizontalOutline };

  /** An existing appointment keeps its kind, unless it is being made into a teleconsultation. */
  protected readonly type_consult = computed(() =>
    kinds.filter(({ value }) =>
      this.editor.mode() === 'manage' ? value === this.editor.typeConsult() : value === 'personne' || this.editor.offersVideo(),
    ),
  );
  protected readonly type_payment = computed(() =>
    this.payment.type_payment().filter(({ value }) => !this.editor.Created() || value === this.payment.typePaid()),
  );
  protected readonly converts = computed(() => {
    const { mode, date, offersVideo, typeConsult, convetedTelemed } = this.editor;
    const event = this.editor.event();
    const coming = event?.type === 'Confirmé' && isToCome(event, date) && mode() === 'manage';
    return offersVideo() && (convetedTelemed() || (coming && typeConsult() === 'personne'));
  });

  protected readonly badge = computed(() => ({ 0: 'Impayée', 2: 'Gratuite' })[this.editor.event()?.payed ?? 0] ?? 'Payé');

  protected look({ value }: PaymentChoice): string {
    if (value !== this.payment.typePaid()) return 'notselected';
    if (!this.editor.Created()) return 'selected';
    return this.editor.event()?.payed === 0 ? 'selectedImpayed' : 'selectedPayed';
  }

  /** Only a confirmed appointment that is still to come can become a teleconsultation; back again it is what it was. */
  protected convertTelemed(on: boolean): void {
    this.editor.convetedTelemed.set(on);
    this.editor.typeConsult.set(on ? 'video' : 'personne');
  }

  /** The appointment and the doctor's list may give a motive's number as different kinds of values. */
  protected readonly isSame = (one: unknown, other: unknown) => String(one) === String(other);

  protected setMotif(motif: string | number | null): void {
    this.editor.selectedMotif.set(motif);
    this.editor.changed();
  }

  /** A motive in somebody's own words, that no entry of the list stands for. */
  protected parseIntValue(value: string | number | null): boolean {
    return value !== null && !Number.parseInt(String(value), 10);
  }
}
