/*
 * Hosts the appointment editor in a pop-up and joins the template's pieces to the state and the
 * writes behind it. Both are provided here, so an editor opened over another one has its own pair.
 * What the opener passes comes in as inputs and goes to `loadPage` once, on init; after that the
 * panes report back through the small handlers below, which close their pane or page and pass the
 * value on to `EditorState`. Saving and closing belong to `EditorWrites`: the cross asks it, and
 * the destroy hook tells it when the editor is gone.
 */
import { afterRenderEffect, Component, ElementRef, inject, input, OnDestroy, OnInit, viewChild } from '@angular/core';
import type { ViewDidEnter } from '@ionic/angular/common';
import { IonContent } from '@ionic/angular/ion-content';
import { IonModal } from '@ionic/angular/ion-modal';
import { warningOutline } from 'ionicons/icons';
import { readJson } from '../../core/form';
import { PopUp } from '../../core/pop-ups.service';
import { Writing } from '../../core/writing.service';
import type { PatientRecord } from '../../records/agenda';
import { PageHeaderComponent } from '../../ui/bars/page-header/page-header.component';
import { IonIcon } from '../../ui/pictures/ion-icon';
import { AddpatientComponent } from '../addpatient/addpatient.component';
import { DatepikerComponent } from '../datepicker/datepicker.component';
import { PatientSearch } from '../patient-search';
import { TelemedPriceComponent } from '../telemed-price/telemed-price.component';
import { DetailsFormComponent } from './details-form.component';
import { EditorFooterComponent } from './editor-footer.component';
import type { ConsultKind, EditorData, EditorOpening, EditorResult } from './editor-opening';
import { EditorState } from './editor-state';
import { EditorWrites } from './editor-writes.service';
import { KindCardComponent } from './kind-card.component';
import { PatientCardComponent } from './patient-card.component';
import { ReminderLinesComponent } from './reminder-lines.component';
import { SearchPaneComponent } from './search-pane.component';

/**
 * Creates, moves and changes the practice's appointments: first the patient, then the rest. Its pieces share one
 * `EditorState`; a follow-up opens a second editor over the first.
 */
@Component({
  selector: 'app-event-majr',
  imports: [
    AddpatientComponent,
    KindCardComponent,
    DatepikerComponent,
    DetailsFormComponent,
    EditorFooterComponent,
    IonContent,
    IonIcon,
    IonModal,
    PageHeaderComponent,
    PatientCardComponent,
    ReminderLinesComponent,
    SearchPaneComponent,
    TelemedPriceComponent,
  ],
  providers: [EditorState, EditorWrites, PatientSearch],
  templateUrl: './event-majr.component.html',
  styleUrls: ['./notices.css', './event-majr.component.css'],
  host: { dir: 'ltr', lang: 'fr', class: 'ion-page' },
})
export class EventMAJRComponent implements OnInit, OnDestroy, ViewDidEnter, EditorOpeningInputs {
  readonly popUp = inject<PopUp<EditorResult>>(PopUp);
  protected readonly editor = inject(EditorState);
  protected readonly writes = inject(EditorWrites);

  readonly data = input.required<EditorData>();
  readonly type = input<EditorOpening['type']>();
  readonly superIndex = input<number>();
  readonly btaction = input<boolean>();
  readonly typeConsult = input<ConsultKind>();

  private readonly searchPane = viewChild(SearchPaneComponent);
  protected readonly icon = warningOutline;

  /**
   * The cross is led to `leave`, which asks before anything typed is lost and does nothing while a
   * write is under way. Without that the pop-up could go in the middle of a save.
   */
  constructor() {
    const host = inject<ElementRef<HTMLElement>>(ElementRef).nativeElement;
    this.popUp.cross = () => this.writes.leave();
    inject(Writing).alsoIn(this.editor.unsaved);
    // What is missing comes into view.
    afterRenderEffect(() => {
      // `refusals` is a count and not a flag, so a second refusal of the same form changes the
      // signal and scrolls again. At zero nothing moves.
      if (this.editor.refusals()) host.querySelector('.missing, .needed, .wrong')?.scrollIntoView({ block: 'center', behavior: 'smooth' });
    });
  }

  /**
   * Inputs have no value yet in the constructor, and reading the required `data` there would
   * throw.
   */
  ngOnInit(): void {
    this.editor.loadPage({
      data: this.data(),
      type: this.type(),
      superIndex: this.superIndex(),
      btaction: this.btaction(),
      typeConsult: this.typeConsult(),
    });
  }

  /** What isn't on the screen yet can't take the cursor. */
  ionViewDidEnter(): void {
    this.searchPane()?.focus();
  }

  /**
   * Covers an editor that goes without `dismiss`. After a `dismiss` it is the second call, and the
   * agenda isn't renewed twice, because `left` has cleared its mark.
   */
  ngOnDestroy(): void {
    this.writes.left();
  }

  /**
   * A message without a date closes the pane and leaves the date as it was.
   */
  protected SetSelectedate(message: string): void {
    this.editor.datePane.set(false);
    const { data } = readJson<{ data?: string | null }>(message) ?? {};
    if (data) this.editor.setPickedDate(new Date(data));
  }

  protected SetSelectePrice(message: string): void {
    this.editor.pricePane.set(false);
    this.editor.payment.setPrice(Number.parseInt(String(readJson<{ price: string }>(message)?.price), 10));
  }

  /**
   * The second argument says that somebody was chosen already, so that this is a correction and no
   * new choice.
   */
  protected setPatient(patient: PatientRecord): void {
    this.editor.SetRdvPatient(patient, !!this.editor.SelectedPatient());
  }

  /** Back to the search; `action` false: somebody else is wanted in place of the one chosen. */
  protected DissmisChange(action: boolean): void {
    // With nobody selected, the next `setPatient` counts as a new choice.
    if (!action) this.editor.SelectedPatient.set(null);
    this.editor.superIndex.set(0);
  }
}

/**
 * As `EventMAJRComponent` implements this, a key added to `EditorOpening` without an input of that
 * name fails to compile, even an optional one. The values are `unknown` because the fields hold
 * signals.
 */
type EditorOpeningInputs = Record<keyof EditorOpening, unknown>;
