/*
 * Gives the details form its fields, icons, date formats and the choice of lengths. It keeps no
 * copy of the appointment: what is entered goes into the `EditorState` that the editor's pieces
 * share, and saving reads it from there. Hence a change made here must also be reported to that
 * state, or the editor takes the appointment for unchanged.
 */
import { Component, computed, inject } from '@angular/core';
import { FormField } from '@angular/forms/signals';
import { IonButton } from '@ionic/angular/ion-button';
import { IonSelect } from '@ionic/angular/ion-select';
import { IonSelectOption } from '@ionic/angular/ion-select-option';
import { addCircle, removeCircle, shareSocialOutline } from 'ionicons/icons';
import { isoDate, slashDate } from '../../core/dates';
import { DateFieldComponent } from '../../ui/dates/date-field/date-field.component';
import { TextFieldComponent } from '../../ui/fields/text-field/text-field.component';
import { ExpandableComponent } from '../../ui/lists/expandable/expandable.component';
import { IonIcon } from '../../ui/pictures/ion-icon';
import { MultidatesComponent } from '../multidates/multidates.component';
import { durationChoices } from './durations';
import { EditorState } from './editor-state';
import { EditorWrites } from './editor-writes.service';

/** The rest of an appointment; for a teleconsultation, how its patient is reached. */
@Component({
  selector: 'app-details-form',
  imports: [
    DateFieldComponent,
    ExpandableComponent,
    FormField,
    IonButton,
    IonIcon,
    IonSelect,
    IonSelectOption,
    MultidatesComponent,
    TextFieldComponent,
  ],
  templateUrl: './details-form.component.html',
  styleUrls: ['../../ui/fields/phone-field/field.css', './details-form.component.css'],
})
export class DetailsFormComponent {
  protected readonly editor = inject(EditorState);
  protected readonly writes = inject(EditorWrites);
  protected readonly form = this.editor.eventForm;
  protected readonly icons = { addCircle, removeCircle, shareSocialOutline };
  /**
   * With consultations of 20 minutes the choices run from "20 minutes" to "1 heure 20 minutes"; a
   * missing length counts as 0 and gives "1 consultation" to "4 consultations".
   */
  protected readonly durations = computed(() => durationChoices(this.editor.durationConsult()));
  protected readonly slashDate = slashDate;
  protected readonly isoDate = isoDate;
  /** Nothing opens the recurrence yet. */
  protected readonly expanded = false;

  /**
   * `length` is a number of consultations, not minutes: 2 at 20 minutes each blocks 40 when the
   * state looks for overlaps.
   */
  protected set(length: number): void {
    this.editor.SetDur.set(length);
    // `true` marks this as a change of the appointment's own data, which a mere move to another
    // date doesn't carry.
    this.editor.changed(true);
  }
}
