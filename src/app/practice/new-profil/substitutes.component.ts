/*
 * Shows the substitutes of the doctor's record, with a form to add one and a way to remove one.
 * The form's entries live in the profile editor, so that they count as unsaved there, while the
 * error message is kept here. Adding checks the entries first; adding and removing then both read
 * the server's list anew, change it, save it whole and put it into the shared record, from which
 * the screen's list is derived.
 */
import { Component, computed, inject, signal } from '@angular/core';
import { IonButton } from '@ionic/angular/ion-button';
import { add, calendarOutline, close } from 'ionicons/icons';
import { dashDate, isoDate, practiceTime } from '../../core/dates';
import { DoctorAccount } from '../../core/doctor-account.service';
import { PopUps } from '../../core/pop-ups.service';
import { underWay } from '../../core/under-way';
import type { SubstituteRecord } from '../../records/doctor-details';
import { DateFieldComponent } from '../../ui/dates/date-field/date-field.component';
import { TextFieldComponent } from '../../ui/fields/text-field/text-field.component';
import { IonIcon } from '../../ui/pictures/ion-icon';
import { ProfileEditor } from './profile-editor.service';
import { errorOf, isSame, NewSubstitute, past, turned } from './substitute';

/** Who stands in for the doctor, and when. Each change is saved at once. */
@Component({
  selector: 'app-substitutes',
  imports: [DateFieldComponent, IonButton, IonIcon, TextFieldComponent],
  templateUrl: './substitutes.component.html',
  styleUrl: './fields.css',
  styles: `
    .head {
      display: flex;
      align-items: center;
      justify-content: space-between;
    }
    .error {
      padding: var(--space-3);
      border-radius: var(--radius-small);
      background: var(--vantu-danger);
      color: #fff;
      font-weight: 600;
    }
    .days ion-icon {
      margin-inline-end: var(--space-2);
      color: var(--vantu-accent);
      font-size: 20px;
      vertical-align: -4px;
    }
  `,
})
export class SubstitutesComponent {
  private readonly doctorAccount = inject(DoctorAccount);
  private readonly profileEditor = inject(ProfileEditor);
  private readonly popUps = inject(PopUps);

  protected readonly icons = { add, calendarOutline, close };
  protected readonly dates = [
    { field: 'date_deb', label: 'Date debut' },
    { field: 'date_fin', label: 'Date fin' },
  ] as const;
  protected readonly remplacents = computed(() => this.profileEditor.record()?.substitutes ?? []);
  protected readonly newRemplacant = this.profileEditor.newRemplacant;
  protected readonly rempErr = signal('');
  /** Each request holds the whole list, as it is on the server by then: one at a time. */
  protected readonly sending = underWay({ goesOut: true });
  protected readonly shownDate = dashDate;
  protected readonly today = computed(() => isoDate(practiceTime(this.profileEditor.pays())));

  protected createRemp(): void {
    // A form that is already open keeps what was typed.
    this.newRemplacant.update((open) => open ?? { nom: '', nom_ar: '', date_deb: '', date_fin: '' });
  }

  protected set(changes: Partial<NewSubstitute>): void {
    // A closed form stays closed: null is passed on, and the change is dropped.
    this.newRemplacant.update((form) => form && { ...form, ...changes });
  }

  protected setDate(field: 'date_deb' | 'date_fin', chosen: string): void {
    this.set({ [field]: isoDate(chosen) });
  }

  protected wrong(form: NewSubstitute, field: keyof NewSubstitute): boolean {
    const error = this.rempErr();
    // An empty field is marked whatever the error. Beyond that, `past` marks the start alone and
    // `turned` both days. The message stays until the next try or until the form closes, but a
    // field that was merely empty loses its mark once it is filled.
    return !!error && (!form[field] || (error === past && field === 'date_deb') || (error === turned && field.startsWith('date')));
  }

  protected closeForm(): void {
    this.newRemplacant.set(null);
    this.rempErr.set('');
  }

  protected async updateRemplacant(form: NewSubstitute): Promise<void> {
    // The day is taken at the moment of adding, in the time of the practice's country.
    const error = errorOf(form, practiceTime(this.profileEditor.pays()));
    this.rempErr.set(error);
    if (error) return;
    const { nom: name, nom_ar: name_ar, date_deb: start_date, date_fin: end_date } = form;
    const added = { name, name_ar, start_date, end_date };
    // The form closes only after the list was saved. If sending throws, the entries stay for
    // another try.
    await this.sending.run(async () => {
      // An earlier try may have arrived, and only its answer got lost.
      await this.send((now) => [...now.filter((other) => !isSame(other, added)), added].reverse());
      this.closeForm();
      void this.popUps.toast('Remplaçant ajouté avec succès');
    });
  }

  protected async rmRemplacant(one: SubstituteRecord): Promise<void> {
    await this.sending.run(async () => {
      // Entries are matched by name and both days, so doubles of this one go with it. If it is
      // already gone from the server, the rest is saved unchanged.
      await this.send((now) => now.filter((other) => !isSame(other, one)));
      void this.popUps.toast('Remplaçant supprimé avec succès');
    });
  }

  /** The list on the screen is the one that the server has taken. */
  private async send(change: (now: readonly SubstituteRecord[]) => readonly SubstituteRecord[]): Promise<void> {
    // The server's present list is the base, not the one on the screen: since the whole list is
    // sent, an older one would undo what was saved elsewhere meanwhile.
    const substitutes = change((await this.doctorAccount.latest()).substitutes ?? []);
    await this.doctorAccount.save({ substitutes: JSON.stringify(substitutes) });
    // Reached only once the save has succeeded; after a failure the screen keeps its former list.
    this.doctorAccount.edit({ substitutes });
  }
}
