/*
 * Loads and shows, in a bottom sheet, what one chat message refers to. Whenever the chip changes,
 * an effect starts load, which empties found and reads the documents, the question or the
 * appointment from ChipContent, depending on the chip's kind. From the sheet a document can be
 * opened, an appointment managed or looked up in the agenda. Once an appointment has been changed,
 * the parent is told and the same chip is read again.
 */
import { Component, computed, effect, inject, input, output, untracked } from '@angular/core';
import { IonButton } from '@ionic/angular/ion-button';
import { NavController } from '@ionic/angular/nav-controller';
import { calendarOutline, documentTextOutline, helpCircleOutline } from 'ionicons/icons';
import { Guide } from '../../core/guide.service';
import { Panels } from '../../core/panels';
import { Reading } from '../../core/reading';
import { Session } from '../../core/session.service';
import { StatusMessages } from '../../core/status-messages';
import { isPicture } from '../../core/uploads.service';
import { Files } from '../../device/files';
import { visitDate } from '../../doctors/visit-time';
import type { RdvRecord } from '../../records/agenda';
import type { InboxMessageRecord } from '../../records/inbox';
import type { PatientRdvRecord } from '../../records/patient-rdv';
import type { DoctorQuestionRecord, QuestionRecord } from '../../records/question';
import { LoadFailedComponent } from '../../ui/lists/load-failed/load-failed.component';
import { BottomSheetComponent } from '../../ui/panels/bottom-sheet/bottom-sheet.component';
import { IonIcon } from '../../ui/pictures/ion-icon';
import { ChipContent } from './chip-content.service';
import { MessageActions } from './message-actions';

export type ChipKind = 'quest' | 'rdv' | 'attch';

export interface Chip {
  kind: ChipKind;
  message: InboxMessageRecord;
}

/** What a chip stands for; null when it is gone. */
interface Found {
  /**
   * load sets just the field that belongs to the chip's kind; the other two stay undefined.
   */
  attachs?: string[];
  question?: DoctorQuestionRecord | QuestionRecord | null;
  rdv?: RdvRecord | PatientRdvRecord | null;
}

/** What a message is about, in a sheet: its documents, its question or its appointment. */
@Component({
  selector: 'app-chip-drawer',
  imports: [BottomSheetComponent, IonButton, IonIcon, LoadFailedComponent],
  templateUrl: './chip-drawer.component.html',
  styleUrl: './chip-drawer.component.css',
})
export class ChipDrawerComponent {
  private readonly messageActions = inject(MessageActions);
  private readonly auth = inject(Session);
  private readonly chipContent = inject(ChipContent);
  private readonly files = inject(Files);
  private readonly guide = inject(Guide);
  private readonly statusBar = inject(StatusMessages);
  private readonly navigation = inject(NavController);
  private readonly panels = inject(Panels);
  /**
   * Reading it before the parent has bound it throws, so the first load is left to an effect.
   */
  readonly chip = input.required<Chip>();
  readonly closed = output();
  /** The appointment was changed from here. */
  readonly changed = output();

  protected readonly icons = { calendarOutline, documentTextOutline, helpCircleOutline };
  protected readonly practice = computed(() => !!this.auth.isAuthenticatedMedecin());
  protected readonly found = new Reading<Found>();
  protected readonly visitDate = visitDate;
  protected readonly isPicture = isPicture;

  constructor() {
    effect(() => {
      this.chip();
      // Without untracked, whatever load reads before its first await would become a dependency of
      // the effect and could start it again.
      untracked(() => void this.load());
    });
  }

  /** Nothing of another message's chip stays meanwhile. */
  protected async load(): Promise<void> {
    const { kind, message } = this.chip();
    this.found.value.set(undefined);
    await this.found.read(
      {
        // Only the function picked by kind is called. Each wraps its result in an object, so an
        // undefined value means that nothing has been read yet, while a null field means that the
        // thing is gone.
        attch: async () => ({ attachs: await this.chipContent.documents(message) }),
        quest: async () => ({ question: await this.chipContent.question(message) }),
        rdv: async () => ({ rdv: await this.chipContent.appointment(message) }),
      }[kind](),
    );
  }

  /** Shows a picture full screen, any other document in its own app. */
  protected async open(address: string, all: string[]): Promise<void> {
    // The index must count pictures only: in a list of one PDF and two pictures, the last picture
    // has index 1 here, not 2.
    const pictures = all.filter(isPicture);
    if (isPicture(address)) this.messageActions.showImage(pictures.indexOf(address), pictures);
    else this.statusBar.showOutcome(address, await this.files.show(address));
  }

  protected async gerer(rdv: RdvRecord | PatientRdvRecord): Promise<void> {
    // A false answer ends it here: nothing is emitted and the sheet keeps what it shows.
    if (!(await this.panels.manageAppointment(rdv as RdvRecord))) return;
    // Emitted before the reload, so the parent needn't wait for it and hears of the change even if
    // it fails.
    this.changed.emit();
    await this.load();
  }

  protected async seeRdvs({ id_appointment: id }: RdvRecord | PatientRdvRecord): Promise<void> {
    await this.guide.go(() => this.navigation.navigateForward('/user-agenda', { queryParams: { id } }));
  }
}
