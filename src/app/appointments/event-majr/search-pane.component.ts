/*
 * Searches the practice's patients as the user types and puts the one picked into the appointment
 * through the editor's SetRdvPatient. Typed text reaches the editor's Searchtext at once, while
 * the search itself starts after a pause of one second. Its rows, progress and failure live in
 * editor.found, from which the template chooses between the list, a retry and an offer to add the
 * typed name. That offer and the button above the list both set superIndex, which leads to the
 * form.
 */
import { Component, computed, DestroyRef, inject, viewChild } from '@angular/core';
import { IonContent } from '@ionic/angular/ion-content';
import { IonProgressBar } from '@ionic/angular/ion-progress-bar';
import { IonSearchbar } from '@ionic/angular/ion-searchbar';
import { IonToolbar } from '@ionic/angular/ion-toolbar';
import { addOutline, callOutline, locationOutline, warningOutline } from 'ionicons/icons';
import { SearchNameDirective } from '../../ui/fields/search-name.directive';
import { focusLater } from '../../ui/focus-later';
import { LoadFailedComponent } from '../../ui/lists/load-failed/load-failed.component';
import { DrawnList } from '../../ui/lists/paged-list/paged-list';
import { PagedListComponent } from '../../ui/lists/paged-list/paged-list.component';
import { IonIcon } from '../../ui/pictures/ion-icon';
import { HighlightDirective } from '../../ui/texts/highlight.directive';
import { EditorState } from './editor-state';

/**
 * The keys are lower case and looked up as they come, so "DZ" would get the fallback of
 * GetcountyPhone.
 */
const dialCodes: Readonly<Record<string, string>> = { dz: '+ 213', ma: '+ 212' };

/** Finds the appointment's patient among those of the practice, or leads to the form for a new one. */
@Component({
  selector: 'app-search-pane',
  imports: [
    HighlightDirective,
    IonContent,
    IonIcon,
    IonProgressBar,
    IonSearchbar,
    IonToolbar,
    LoadFailedComponent,
    PagedListComponent,
    SearchNameDirective,
  ],
  template: `
    <ion-toolbar>
      <!-- What was typed or deleted counts at once, the search waits for a pause. -->
      <ion-searchbar
        #bar
        placeholder="Chercher votre patient"
        type="text"
        [debounce]="1000"
        (input)="editor.Searchtext.set(bar.value ?? '')"
        (ionClear)="editor.Searchtext.set('')"
        (ionInput)="search($event.detail.value)"
      />
    </ion-toolbar>
    @let past = editor.getValidDate();
    @if (editor.event()?.online || past) {
      <div class="notices">
        @if (editor.event()?.online) {
          <p class="online">Rendez-vous à partir du site</p>
        }
        @if (past) {
          <p><ion-icon [icon]="icons.warningOutline" />Date antérieure à la date du jour</p>
        }
      </div>
    }
    @if (editor.found.waiting()) {
      <ion-progress-bar type="indeterminate" />
    }
    <ion-content>
      @if (editor.found.rows().length || searching()) {
        <button type="button" class="plain new" (click)="presentModalAddPatient()"
          ><span class="add"><ion-icon [icon]="icons.addOutline" /></span>un nouveau patient</button
        >
        <app-paged-list [list]="list">
          @for (patient of list.rows(); track patient) {
            <button type="button" class="plain patient" (click)="editor.SetRdvPatient(patient)">
              @if (patient.name) {
                <b appTextHighlight dir="auto" [content]="patient.name" [searchTerm]="editor.Searchtext()"></b>
              }
              <span>
                <ion-icon [icon]="icons.callOutline" />{{ GetcountyPhone(patient.country) }}
                @if (patient.phone) {
                  <span appTextHighlight [content]="patient.phone" [searchTerm]="editor.Searchtext()"></span>
                }
              </span>
              @if (patient.location) {
                <span class="soft"><ion-icon [icon]="icons.locationOutline" />Ville :{{ patient.location }}</span>
              }
            </button>
          }
        </app-paged-list>
      } @else if (editor.found.failed()) {
        <app-load-failed (again)="search(editor.Searchtext())" />
      } @else {
        <button type="button" class="plain nobody" (click)="presentModalAddPatient()">
          <span class="add"><ion-icon [icon]="icons.addOutline" /></span>
          <span
            >Veuillez cliquer sur "+" pour ajouter {{ editor.Searchtext() ? '"' + editor.Searchtext() + '"' : 'un nouveau patient' }}</span
          >
        </button>
      }
    </ion-content>
  `,
  styleUrls: ['./notices.css', './search-pane.component.css'],
})
export class SearchPaneComponent {
  protected readonly editor = inject(EditorState);
  /**
   * A required view child throws when it is read before the view exists, so focus() may be called
   * only after the first rendering.
   */
  private readonly searchbar = viewChild.required(IonSearchbar);

  protected readonly icons = { addOutline, callOutline, locationOutline, warningOutline };
  protected readonly list = new DrawnList(this.editor.found.rows, this.editor.found.rows, 10);

  /** Until the answer to what is typed is there, nobody is unknown. */
  protected readonly searching = computed(() => {
    // With an answer for "Ali" on show, typing "Alia" makes this true at once, before the pause is
    // over and waiting() turns true. Without the comparison, an empty result for the old text
    // would be taken as the answer to the new one. Blanks at either end don't count as a
    // difference.
    const { keyword, waiting } = this.editor.found;
    return waiting() || this.editor.Searchtext().trim() !== keyword().trim();
  });

  constructor() {
    // The searchbar doesn't exist yet in the constructor, so focusLater gets a function to reach
    // the pane later. What it returns runs when the pane is destroyed.
    inject(DestroyRef).onDestroy(focusLater(() => this));
  }

  focus(): void {
    void this.searchbar().setFocus();
  }

  /**
   * Serves both the searchbar, whose value may be null, and the retry button, which passes the
   * present Searchtext. The old rows go first, so that they don't stand under a text they weren't
   * found for. The search isn't awaited: the template follows it through the signals of
   * editor.found.
   */
  protected search(typed: string | null | undefined): void {
    const text = typed ?? '';
    this.editor.Searchtext.set(text);
    this.editor.found.rows.set([]);
    void this.editor.found.search(text);
  }

  protected presentModalAddPatient(): void {
    this.editor.superIndex.set(1);
  }

  /**
   * A missing country and one that isn't in the table both give "+ 216". The patient card goes
   * another way and looks the dial code up in the editor's countries.
   */
  protected GetcountyPhone(country: string | null | undefined): string {
    return dialCodes[country ?? ''] ?? '+ 216';
  }
}
