import { Component, computed, inject } from '@angular/core';
import { FormField } from '@angular/forms/signals';
import { IonButton } from '@ionic/angular/ion-button';
import { IonSelect } from '@ionic/angular/ion-select';
import { IonSelectOption } from '@ionic/angular/ion-select-option';
import { addCircle, calendarOutline, removeCircle, shareSocialOutline } from 'ionicons/icons';
import { IonIcon } from '../../ui/pictures/ion-icon';
import { isoDate, slashDate } from '../../core/dates';
import { PopUps } from '../../core/pop-ups.service';
import { ExpandableComponent } from '../../ui/lists/expandable/expandable.component';
import { MultidatesComponent } from '../multidates/multidates.component';
import { durationChoices } from './durations';
import { EditorState } from './editor-state';
import { EditorWrites } from './editor-writes.service';

/** The rest of an appointment; for a teleconsultation, how its patient is reached. */
@Component({
  selector: 'app-details-form',
  imports: [ExpandableComponent, FormField, IonButton, IonIcon, IonSelect, IonSelectOption, MultidatesComponent],
  templateUrl: './details-form.component.html',
  styleUrls: ['../../ui/fields/phone-field/field.css', './details-form.component.css'],
})
export class DetailsFormComponent {
  protected readonly editor = inject(EditorState);
  protected readonly writes = inject(EditorWrites);
  private readonly popUps = inject(PopUps);
  protected readonly form = this.editor.eventForm;
  protected readonly icons = { addCircle, calendarOutline, removeCircle, shareSocialOutline };
  protected readonly durations = computed(() => durationChoices(this.editor.durationConsult()));
  protected readonly birthDate = computed(() => slashDate(this.form.naiss().value()));
  /** Nothing opens the recurrence yet. */
  protected readonly expanded = false;

  protected set(length: number): void {
    this.editor.SetDur.set(length);
    this.editor.changed(true);
  }

  protected async chooseBirthDate(): Promise<void> {
    const day = await this.popUps.popover(
      () => import('../../ui/dates/date-choice/date-choice.component').then((m) => m.DateChoiceComponent),
      { start: isoDate(this.form.naiss().value()) || '1980-01-01', latest: isoDate(this.editor.date), labels: { annuler: 'Annuler', valider: 'Confirmer' } }, undefined, 'wide',
    ).closed;
    if (day) this.editor.setBirthDate(day);
  }
}
