import { computed, effect, inject, Service, signal, untracked } from '@angular/core';
import { applyEach, email, form, required, validate } from '@angular/forms/signals';
import { DataFiles } from '../../core/data-files.service';
import { atMinute, isoDateTime, readDate, slashDate, slashDateTime } from '../../core/dates';
import { DoctorAccount } from '../../core/doctor-account.service';
import { alike, mergeFields, SharedForm } from '../../core/meanwhile';
import { StatusMessages } from '../../core/status-messages';
import { byQueue, visitTime } from '../../doctors/visit-time';
import type { AgendaEvent, PatientRecord } from '../../records/agenda';
import type { CountryRecord } from '../../records/country';
import { AgendaWorkerService } from '../agenda-worker.service';
import { historyOf } from '../day-filters';
import { isSamePerson, isSurelySame, unfiled } from '../decisions.service';
import { PatientSearch } from '../patient-search';
import { keepsTime } from '../rdv-states';
import { type AppointmentValues, createItem, personOf, SetInstruction, valuesOf } from './appointment-values';
import { EditorMode, editorMode, editorTitle, isEvent, isFreeTime, isShownEvent } from './editor-mode';
import type { ConsultKind, EditorData, EditorOpening } from './editor-opening';
import { inHoliday } from './in-holiday';
import { arrivals, Draft, madeBy } from './last-try';
import { Payment } from './payment';
import { defaultReminder } from './reminder';

/** Where colleagues have changed the same text, both versions are shown. */
const sharedTexts = ['info', 'instructions'] as const;

/** One editor's appointment as it is being worked on. The editor and all its pieces share it; a follow-up over it has its own. */
@Service({ autoProvided: false })
export class EditorState {
  private readonly doctorAccount = inject(DoctorAccount);
  private readonly statusBar = inject(StatusMessages);
  private readonly worker = inject(AgendaWorkerService);

  readonly doctor = this.doctorAccount.medecinData;
  /** A visit to a doctor who receives by queue: it has a day alone. */
  readonly allDayEvent = computed(() => byQueue(this.doctor(), this.typeConsult() === 'video'));
  readonly offersVideo = this.doctorAccount.offersVideo;
  readonly durationConsult = computed(() => Number.parseInt(String(this.doctor()?.duration), 10) || 0);
  /** When the editor was opened. */
  readonly date = this.worker.now();
  readonly countries = signal<CountryRecord[] | null>(null);

  data!: EditorData;
  readonly mode = signal<EditorMode>('new');
  /** The appointment that exists on the server, or that a follow-up repeats, as this screen has shown it. */
  readonly event = signal<AgendaEvent | undefined>(undefined);
  /** The data of an existing appointment, which colleagues change too. */
  private shared!: SharedForm<AppointmentValues>;
  /** What the agenda held when somebody chose the time. */
  private seen: readonly AgendaEvent[] = [];
  /** What the last try to make the appointment has sent. Its answer may have got lost. */
  tried: (Draft & { seen: readonly AgendaEvent[] }) | undefined;
  /** Whom the opener's record named before. */
  private formerPatient: PatientRecord | undefined;

  /** 0 search, 1 patient, 2 appointment. */
  readonly superIndex = signal(0);
  readonly typeConsult = signal<ConsultKind>('personne');
  readonly payment = new Payment(this.doctor);

  private readonly appointment = signal({
    Code: '',
    naiss: '',
    nom: '',
    Date: '',
    phones: [createItem()],
    instructions: SetInstruction(),
    info: '',
  });
  readonly eventForm = form(this.appointment, (path) => {
    required(path.nom, { when: () => this.mode() !== 'replan' });
    required(path.Date);
    validate(path.Date, () => (this.hourless() ? { kind: 'required' } : undefined));
    applyEach(path.phones, ({ phoneNum }) => required(phoneNum));
  });
  readonly telemedForm = form(signal({ email: '' }), (path) => email(path.email));

  /** Shown by the date line, and where the picker opens. */
  readonly enteredDate = signal<Date | null>(null);
  /** A day alone is a date for a visit by queue only. */
  readonly hourless = computed(() => !this.allDayEvent() && !this.Created() && !visitTime(isoDateTime(this.enteredDate())));
  /** Handed back on closing. */
  readonly dataReturned = signal<string | undefined>(undefined);
  readonly isConge = computed(() => {
    const date = this.enteredDate();
    // Without a time, noon counts.
    return inHoliday(date && (this.allDayEvent() || this.hourless()) ? atMinute(date, 720) : date, this.doctor()?.holiday);
  });

  readonly DateChange = signal(false);
  readonly ChampChange = signal(false);
  readonly unsaved = computed(() => this.DateChange() || this.ChampChange());
  /** Of the changes, those that a mere move to another date doesn't carry. */
  readonly editChange = signal(false);
  readonly convetedTelemed = signal(false);
  /** The appointment exists, and isn't being made into a teleconsultation. */
  readonly Created = computed(() => this.mode() === 'manage' && !this.convetedTelemed());
  readonly submitted = signal(false);
  /** How often something was missing. */
  readonly refusals = signal(0);

  readonly SetDur = signal(1);
  readonly pikerValue = signal(defaultReminder);
  readonly langSMS = signal<'fr' | 'ar'>('fr');
  readonly NotifPatient = signal<0 | 1>(1);
  readonly selectedMotif = signal<string | number | null>(null);

  /** The appointment's patient. */
  readonly patient = signal<PatientRecord | null>(null);
  /** Whom the patient's form edits; null for a new one. */
  readonly SelectedPatient = signal<PatientRecord | null>(null);
  readonly dataHisPatient = computed(() => historyOf(this.worker.eventBydateInit(), this.patient()?.phone));
  /** What was last typed into the search, and whom it found: both outlast the pane. */
  readonly Searchtext = signal('');
  readonly found = inject(PatientSearch);

  /** The sheets with the slot picker and with the price's keys. */
  readonly datePane = signal(false);
  readonly pricePane = signal(false);
  /** The picker has been asked for once. */
  readonly showDatepicker = signal(false);

  readonly title = computed(() => editorTitle(this.mode(), this.typeConsult(), this.superIndex(), !!this.SelectedPatient()));

  constructor() {
    // What was missing is there: its notice goes.
    effect(() => {
      if (this.eventForm().valid() && untracked(this.statusBar.dialogServiceData).status === 'agenda') untracked(() => this.closeNotice());
    });
    inject(DataFiles)
      .getAllCountry()
      .then(
        (countries) => this.countries.set(countries),
        () => console.error('failed loading json data'),
      );
  }

  /** Takes up what the editor was opened with. */
  loadPage({ data, typeConsult = 'personne', btaction, type, superIndex = 0 }: EditorOpening): void {
    const mode = editorMode({ data, btaction, type });
    this.data = data;
    this.mode.set(mode);
    this.formerPatient = data.patient;
    this.typeConsult.set(typeConsult);
    this.superIndex.set(mode === 'replan' || mode === 'manage' ? 2 : superIndex === 1 ? 1 : 0);
    if (isFreeTime(data)) this.setDate(data.selectedTime ?? null, data.proposed ? [] : undefined);
    else if (isShownEvent(data)) this.setDate(data.event.startTime);
    else if (isEvent(data)) this.loadEvent(data);
  }

  private loadEvent(data: AgendaEvent): void {
    // A copy, since `data` takes another patient while the editor is open.
    const event = { ...data };
    this.event.set(event);
    this.shared = new SharedForm(valuesOf(event), sharedTexts);
    this.show(event.patient);
    if (this.mode() !== 'replan') {
      this.fill(valuesOf(event));
      this.showTerms(event);
      return this.setDate(event.startTime);
    }
    const { nom, phones, email, instructions } = valuesOf(event);
    this.fill({ ...this.values(), nom, phones, email, instructions });
    // Today at the same time is where the picker opens; the date itself must be chosen.
    const today = new Date(this.date);
    today.setHours(event.startTime.getHours(), event.startTime.getMinutes(), 0, 0);
    this.setDate(today);
    this.appointment.update((old) => ({ ...old, Date: '' }));
  }

  /** A colleague or the patient has changed the appointment: it is shown as it is now, with what was changed in this editor. */
  renew(now: AgendaEvent): void {
    const [event, patient] = [this.event(), this.patient()];
    if (!event || !patient) return;
    const chosen = !isSamePerson(event.patient, patient);
    // A patient whose name and number were corrected here may have been filed anew, and is the same person.
    const replaced = !chosen && ![event.patient, patient].some((one) => isSamePerson(one, now.patient));
    // What was corrected of the former patient isn't the new one's.
    if (replaced) this.fill({ ...this.values(), ...personOf(event.patient) });
    this.mergeWith(now, (theirs) => this.shared.renew(theirs));
    if (!chosen) this.show(replaced ? now.patient : mergeFields(event.patient, patient, now.patient).fields);
    this.event.set(now);
    if (!this.DateChange()) this.setDate(now.startTime);
    if (this.convetedTelemed() && now.type === 'Confirmé' && !now.telemed) return;
    this.convetedTelemed.set(false);
    this.showTerms(now);
  }

  private show(patient: PatientRecord): void {
    this.patient.set(patient);
    this.SelectedPatient.set({ ...patient, country: patient.country?.toLowerCase() || 'tn' });
  }

  private showTerms(event: AgendaEvent): void {
    this.typeConsult.set(event.telemed ? 'video' : 'personne');
    this.payment.record(event);
  }

  private fill({ email, duration, reminder, language, motif, instructions, ...fields }: AppointmentValues): void {
    this.appointment.update((old) => ({ ...old, ...fields, instructions: SetInstruction(instructions) }));
    this.telemedForm.email().value.set(email);
    this.SetDur.set(duration);
    this.pikerValue.set(reminder);
    this.langSMS.set(language);
    this.selectedMotif.set(motif);
  }

  /** The form as it is to be saved; an existing appointment first takes in what colleagues have made of it by `now`. */
  values(now?: AgendaEvent): AppointmentValues {
    if (now) this.mergeWith(now, (theirs) => this.shared.toSend(theirs));
    const { nom, phones, Code, naiss, instructions, info } = this.eventForm().value();
    return {
      nom,
      phones,
      Code,
      naiss,
      email: this.telemedForm.email().value(),
      instructions: instructions.map(({ Instruction }) => Instruction),
      info,
      duration: this.SetDur(),
      reminder: this.pikerValue(),
      language: this.langSMS(),
      motif: this.selectedMotif(),
    };
  }

  private mergeWith(now: AgendaEvent, merge: (theirs: AppointmentValues) => unknown): void {
    const [event, patient, mine] = [this.event(), this.patient(), this.values()];
    const { nom, phones, Code, naiss, email } = mine;
    // What a colleague has corrected of the former patient is not the new one's.
    const isOther = event && patient && !isSamePerson(event.patient, patient);
    this.shared.edit(mine);
    try {
      merge({ ...valuesOf(now), ...(isOther && { nom, phones, Code, naiss, email }) });
    } finally {
      this.fill(this.shared.fields());
    }
  }

  private setDate(date: Date | null, seen: readonly AgendaEvent[] = this.worker.eventSource()): void {
    this.seen = seen;
    this.enteredDate.set(date);
    this.dataReturned.set(isoDateTime(date) || undefined);
    this.appointment.update((old) => ({ ...old, Date: slashDateTime(date) }));
  }

  /** The other appointments that stand on a day. */
  private others(day: readonly AgendaEvent[]): AgendaEvent[] {
    return day.filter((event) => keepsTime(event.type) && event.id_appointment !== this.event()?.id_appointment);
  }

  /** Another appointment of the same patient. */
  isHis({ patient }: AgendaEvent): boolean {
    const own = this.patient();
    return !!own && isSurelySame(patient, own);
  }

  /** The appointment, among those of its day, that has come to the chosen time since somebody chose it, or that the patient has just then anyway. */
  newcomer(day: readonly AgendaEvent[]): AgendaEvent | undefined {
    const start = this.enteredDate()?.getTime() ?? 0;
    const end = start + this.SetDur() * this.durationConsult() * 60_000;
    const others = this.others(day);
    const since = arrivals(others, this.seen);
    const isThen = ({ startTime }: AgendaEvent) => startTime.getTime() === start;
    return others.find(
      (event) =>
        !event.allDay
        // Once a colleague has made a teleconsultation of this visit, it bears another number.
        && !(this.convetedTelemed() && event.telemed && this.isHis(event))
        && (isThen(event)
          ? since.includes(event) || this.isHis(event)
          : since.includes(event) && event.startTime.getTime() < end && event.endTime.getTime() > start),
    );
  }

  private toMake(): Draft {
    return { patient: this.patient(), date: this.enteredDate(), terms: this.terms(), values: this.values() };
  }

  private readonly terms = () => ({ kind: this.typeConsult(), price: this.payment.fields() });

  /** Notes what goes out to make a new appointment. */
  noteTry(): void {
    this.tried = { ...this.toMake(), seen: this.worker.eventSource() };
  }

  /** Appointments that the last try has made, though it seemed to fail. */
  madeByLastTry(day: readonly AgendaEvent[]): AgendaEvent[] {
    return this.tried ? madeBy(this.tried, arrivals(this.others(day), this.tried.seen)) : [];
  }

  /** Since the last try nothing was changed. */
  isAsTried(): boolean {
    return alike(this.toMake(), { ...this.tried, seen: undefined });
  }

  /**
   * The last try has made this appointment: what was changed since is now a change of it. False when a teleconsultation was to become
   * something that it can't be any more, a visit or one at another price: it is shown as it is.
   */
  takeOver(event: AgendaEvent): boolean {
    const { tried } = this;
    if (!tried) return true;
    const time = event.allDay ? slashDate : slashDateTime;
    const converts = !event.telemed && this.typeConsult() === 'video';
    const possible = !event.telemed || alike(this.terms(), tried.terms);
    this.tried = undefined;
    this.event.set(event);
    this.shared = new SharedForm(tried.values, sharedTexts);
    this.mode.set('manage');
    this.DateChange.set(time(this.enteredDate()) !== time(event.startTime));
    this.changed(true);
    this.convetedTelemed.set(converts);
    if (!converts) this.showTerms(event);
    return possible;
  }

  presentPopover(): void {
    // The picker marks the times that are taken at this moment.
    void this.worker.getAllEventInit({ quiet: true });
    this.showDatepicker.set(true);
    this.datePane.set(true);
  }

  setType(kind: ConsultKind): void {
    this.typeConsult.set(kind);
    this.closeNotice();
  }

  closeNotice(): void {
    this.statusBar.PopUpShow.next(false);
  }

  /** A time was picked; even the former one counts as a move. */
  setPickedDate(date: Date): void {
    this.setDate(date);
    this.dataReturned.set(date.toISOString());
    this.DateChange.set(true);
  }

  /** The chosen time lies in the past. */
  getValidDate(): boolean {
    const date = this.allDayEvent() || this.hourless() ? null : readDate(this.eventForm.Date().value());
    return !!date && date.isBefore(this.worker.now());
  }

  /** Sets the appointment's patient; `edited`: the same person as before, with a corrected name or number. */
  SetRdvPatient(patient: PatientRecord, edited = false): void {
    const former = this.patient();
    const replaces = former && !edited && (!former.id || former.id === unfiled || former.id !== patient.id);
    // For somebody else it is another appointment.
    if (replaces) this.tried = undefined;
    this.changed(true);
    this.SelectedPatient.set(patient);
    this.patient.set(patient);
    this.data.patient = patient;
    this.appointment.update((old) => ({
      ...old,
      nom: patient.name ?? '',
      phones: [createItem(patient)],
      // A new patient doesn't take over the former one's file number and birth date.
      ...(replaces && { Code: patient.code ?? '', naiss: patient.naiss ?? '' }),
    }));
    this.telemedForm.email().value.set(patient.email ?? '');
    this.superIndex.set(2);
  }

  /** Nothing was saved: the opener's record names its patient again. */
  giveBackPatient(): void {
    if (this.data.patient !== this.formerPatient) Object.assign(this.data, { patient: this.formerPatient });
  }

  /** Something was changed that can be saved; `edit`: with the appointment's own data, not with its move. */
  changed(edit = false): void {
    this.ChampChange.set(true);
    if (edit) this.editChange.set(true);
  }

  /** The appointment's own data are on the server. */
  saved(): void {
    for (const flag of [this.ChampChange, this.editChange]) flag.set(false);
  }

  addItem(): void {
    this.appointment.update((old) => ({ ...old, instructions: [...old.instructions, { Instruction: '' }] }));
  }

  deleteRow(index: number): void {
    this.appointment.update((old) => ({ ...old, instructions: old.instructions.filter((_row, row) => row !== index || !row) }));
    this.changed(true);
  }

  setBirthDate(naiss: string): void {
    this.appointment.update((old) => ({ ...old, naiss }));
    this.changed(true);
  }
}
