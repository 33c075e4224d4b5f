/*
 * Turns typed text into a patient search and, alongside it, into a draft of a new patient. Each
 * change updates the text, fills either the name or the phone, and starts a search. The pop-up
 * then closes with a found patient, with the draft, or with none, and action tells the opener
 * whether there is a choice.
 */
import { Component, inject, input, signal, viewChild } from '@angular/core';
import type { ViewDidEnter } from '@ionic/angular/common';
import { IonButton } from '@ionic/angular/ion-button';
import { IonProgressBar } from '@ionic/angular/ion-progress-bar';
import { IonSearchbar } from '@ionic/angular/ion-searchbar';
import { searchOutline } from 'ionicons/icons';
import { PopUp } from '../../core/pop-ups.service';
import type { PatientChoice, PatientRecord } from '../../records/agenda';
import { SearchNameDirective } from '../../ui/fields/search-name.directive';
import { TextFieldComponent } from '../../ui/fields/text-field/text-field.component';
import { EmptyStateComponent } from '../../ui/lists/empty-state/empty-state.component';
import { LoadFailedComponent } from '../../ui/lists/load-failed/load-failed.component';
import { HighlightDirective } from '../../ui/texts/highlight.directive';
import { isPhone, PatientSearch } from '../patient-search';

/** Finds one of the practice's patients by name or phone number; for an appointment ("Event") also takes down a new one. */
@Component({
  selector: 'app-searchpage',
  imports: [
    EmptyStateComponent,
    HighlightDirective,
    IonButton,
    IonProgressBar,
    IonSearchbar,
    LoadFailedComponent,
    SearchNameDirective,
    TextFieldComponent,
  ],
  providers: [PatientSearch],
  templateUrl: './searchpage.component.html',
  styleUrls: ['../picker.css', './searchpage.component.css'],
  host: { dir: 'ltr', lang: 'fr' },
})
export class SearchpageComponent implements ViewDidEnter {
  readonly popUp = inject<PopUp<PatientChoice>>(PopUp);
  private readonly searchbar = viewChild.required(IonSearchbar);

  readonly mode = input<'Agenda' | 'Event'>('Agenda');

  protected readonly icon = searchOutline;
  /**
   * Provided by this component itself, so each opened page has its own rows and keyword, starting
   * empty.
   */
  protected readonly found = inject(PatientSearch);
  protected readonly text = signal('');
  /** The new patient. */
  protected readonly name = signal('');
  protected readonly phone = signal('');

  ionViewDidEnter(): void {
    // Focus waits until the page has entered, when the required searchbar query can be read.
    void this.searchbar().setFocus();
  }

  protected onSearchInputChanged(typed: string | null | undefined): void {
    const text = (typed ?? '').trim();
    this.text.set(text);
    if (text) {
      // Only one field is written and the other keeps its value: "0612" goes to phone, "Durand" to
      // name. Emptying the text clears both.
      (isPhone(text) ? this.phone : this.name).set(text);
    } else {
      this.name.set('');
      this.phone.set('');
    }
    // Also called with empty text, which clears the rows and makes a search still running
    // outdated, so its late answer is dropped.
    void this.found.search(text);
  }

  protected SelectPatient(patient: PatientRecord): void {
    void this.popUp.close({ action: true, patient });
  }

  protected OnSubmit(event: Event): void {
    // Keeps the browser from submitting the form itself, which would reload the page.
    event.preventDefault();
    // Needs both fields; the record handed back holds just these two.
    if (this.name() && this.phone()) this.SelectPatient({ name: this.name(), phone: this.phone() });
  }

  protected close(): void {
    void this.popUp.close({ action: false, patient: null });
  }
}
