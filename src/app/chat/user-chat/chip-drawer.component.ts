import { Component, computed, effect, inject, input, output, signal, untracked } from '@angular/core';
import { IonButton } from '@ionic/angular/ion-button';
import { IonSkeletonText } from '@ionic/angular/ion-skeleton-text';
import { NavController } from '@ionic/angular/nav-controller';
import { calendarOutline, documentTextOutline, helpCircleOutline } from 'ionicons/icons';
import { IonIcon } from '../../ui/pictures/ion-icon';
import { Guide } from '../../core/guide.service';
import { Latest } from '../../core/latest';
import { Panels } from '../../core/panels';
import { Session } from '../../core/session.service';
import { isPicture } from '../../core/uploads.service';
import { Files } from '../../device/files';
import { visitDate } from '../../doctors/visit-time';
import type { RdvRecord } from '../../records/agenda';
import type { InboxMessageRecord } from '../../records/inbox';
import type { PatientRdvRecord } from '../../records/patient-rdv';
import { StatusMessages } from '../../core/status-messages';
import type { DoctorQuestionRecord, QuestionRecord } from '../../records/question';
import { BottomSheetComponent } from '../../ui/panels/bottom-sheet/bottom-sheet.component';
import { LoadFailedComponent } from '../../ui/lists/load-failed/load-failed.component';
import { ChipContent } from './chip-content.service';
import { MessageActions } from './message-actions';

export type ChipKind = 'quest' | 'rdv' | 'attch';

export interface Chip {
  kind: ChipKind;
  message: InboxMessageRecord;
}

/** What a message is about, in a sheet: its documents, its question or its appointment. */
@Component({
  selector: 'app-chip-drawer',
  imports: [BottomSheetComponent, IonButton, IonIcon, IonSkeletonText, LoadFailedComponent],
  templateUrl: './chip-drawer.component.html',
  styleUrl: './chip-drawer.component.css',
})
export class ChipDrawerComponent {
  private readonly actions = inject(MessageActions);
  private readonly auth = inject(Session);
  private readonly content = inject(ChipContent);
  private readonly files = inject(Files);
  private readonly guide = inject(Guide);
  private readonly status = inject(StatusMessages);
  private readonly latest = new Latest();
  private readonly navigation = inject(NavController);
  private readonly panels = inject(Panels);
  readonly chip = input.required<Chip>();
  readonly closed = output();
  /** The appointment was changed from here. */
  readonly changed = output();

  protected readonly icons = { calendarOutline, documentTextOutline, helpCircleOutline };
  protected readonly practice = computed(() => !!this.auth.isAuthenticatedMedecin());
  protected readonly state = signal<'loading' | 'failed' | 'ready'>('loading');
  protected readonly attachs = signal<string[]>([]);
  protected readonly question = signal<DoctorQuestionRecord | QuestionRecord | null>(null);
  protected readonly appointementInfo = signal<RdvRecord | PatientRdvRecord | null>(null);
  protected readonly when = computed(() => visitDate(this.appointementInfo()?.date_time ?? ''));
  protected readonly isPicture = isPicture;

  constructor() {
    effect(() => {
      this.chip();
      untracked(() => void this.load());
    });
  }

  /** Only the chip that was tapped last counts: its drawer never shows another message's appointment. */
  protected async load(): Promise<void> {
    const current = this.latest.start();
    const { kind, message } = this.chip();
    this.state.set('loading');
    this.attachs.set([]);
    this.question.set(null);
    this.appointementInfo.set(null);
    try {
      const show = await {
        attch: () => this.content.documents(message).then((found) => () => this.attachs.set(found)),
        quest: () => this.content.question(message).then((found) => () => this.question.set(found)),
        rdv: () => this.content.appointment(message).then((found) => () => this.appointementInfo.set(found)),
      }[kind]();
      if (!current()) return;
      show();
      this.state.set('ready');
    } catch {
      if (current()) this.state.set('failed');
    }
  }

  /** Shows a picture full screen, any other document in its own app. */
  protected async open(address: string): Promise<void> {
    const pictures = this.attachs().filter(isPicture);
    if (isPicture(address)) this.actions.showImage(pictures.indexOf(address), pictures);
    else if (!(await this.files.show(address))) this.status.showFailure();
  }

  protected async gerer(): Promise<void> {
    const rdv = this.appointementInfo();
    if (!rdv || !(await this.panels.manageAppointment(rdv as RdvRecord))) return;
    this.changed.emit();
    await this.load();
  }

  protected async seeRdvs(): Promise<void> {
    const id = this.appointementInfo()?.id_appointment;
    await this.guide.go(() => this.navigation.navigateForward('/user-agenda', { queryParams: { id } }));
  }
}
