import { inject, Service, signal } from '@angular/core';
import { AnalyticsService } from '../../core/analytics.service';
import { clockTime, dateAtTime } from '../../core/dates';
import { DoctorAccount } from '../../core/doctor-account.service';
import { taskOf } from '../../core/done';
import type { Fields } from '../../core/form';
import { Guide } from '../../core/guide.service';
import { alike } from '../../core/meanwhile';
import { PopUp, PopUps } from '../../core/pop-ups.service';
import { Outdated } from '../../core/request-failed';
import { Requests } from '../../core/requests.service';
import { StatusMessages } from '../../core/status-messages';
import { underWay } from '../../core/under-way';
import { Writing } from '../../core/writing.service';
import { joinAddress, VideoInvitation } from '../../live/video-invitation.service';
import type { AgendaEvent, RdvStatus } from '../../records/agenda';
import { AgendaWorkerService } from '../agenda-worker.service';
import { Decisions, type Standing, type Step } from '../decisions.service';
import type { EditorNotice, EditorResult } from './editor-opening';
import { EditorState } from './editor-state';
import type { ButtonTask, WriteAction } from './footer-buttons';
import { appointmentFields, dateAndTime, teleconsultFields } from './write-fields';

/** The server's words for what it has done. */
const words: Readonly<Partial<Record<WriteAction, string>>> = {
  set: 'Appointment successfully created',
  change: 'Appointment Reported successfully',
  cancel: 'Appointment cancelled successfully',
};
/** What the app says for the server's words. */
const titles = new Map<unknown, string>([
  [words.set, 'Rendez-vous créé avec succès'],
  [words.change, 'Rendez-vous reporté avec succès'],
  [words.cancel, 'Rendez-vous annulé avec succès'],
]);

/** What an appointment is after each step. */
const outcomes: Readonly<Partial<Record<WriteAction, RdvStatus>>> = {
  confirm: 'Confirmé',
  cancel: 'Annulé',
  complete: 'Effectué',
  noshow: 'Noshow',
  delete: 'Supprimé',
};

/** What the server says of a write. */
interface Reply {
  id?: string;
  response?: unknown;
  telekey?: string;
}

/** All that an editor changes on the server; what succeeds closes it. */
@Service({ autoProvided: false })
export class EditorWrites {
  private readonly analytics = inject(AnalyticsService);
  private readonly doctorAccount = inject(DoctorAccount);
  private readonly decisions = inject(Decisions);
  private readonly editor = inject(EditorState);
  private readonly invitation = inject(VideoInvitation);
  private readonly requests = inject(Requests);
  private readonly statusBar = inject(StatusMessages);
  private readonly popUp = inject<PopUp<EditorResult>>(PopUp);
  private readonly guide = inject(Guide);
  private readonly popUps = inject(PopUps);
  private readonly worker = inject(AgendaWorkerService);
  private readonly writing = inject(Writing);

  /** A write is under way: no other one starts, and the editor stays open. */
  readonly loadData = underWay({ cover: true });
  readonly lastAction = signal<WriteAction | ''>('');
  /** Something has been saved. */
  private action = false;
  /** A write that seemed to fail may have been done all the same. */
  private sent = false;
  /** What the visit was last to cost as a teleconsultation. */
  private price: Fields | undefined;
  /** The new appointment, where the last try has made it just as it is to be: only the answer was missing. */
  private alreadyMade: AgendaEvent | undefined;

  /** The way back, for the arrow and the phone's key. */
  async leave(): Promise<void> {
    // Only in the search is a text nothing to lose.
    const loses = this.editor.unsaved() || (this.editor.superIndex() === 1 && this.writing.hasText());
    if (!this.loadData() && (await this.guide.agrees(loses))) this.dismiss();
  }

  /** The editor has gone, however that came. */
  left(): void {
    if (this.action) return;
    this.editor.giveBackPatient();
    if (this.sent) this.worker.renew();
    this.sent = false;
  }

  private dismiss(data: EditorNotice | null = null): void {
    this.editor.closeNotice();
    this.left();
    void this.popUp.close({ action: this.action, currentDate: this.editor.dataReturned(), data });
  }

  /** Does what a button says. The pressed button keeps the focus, under the overlay too. */
  run(task: ButtonTask): unknown {
    if (this.loadData()) return undefined;
    const id = this.editor.event()?.id_appointment ?? '';
    if (task === 'save') return this.OnSubmit();
    if (task === 'replan') return this.presentModal();
    if (task === 'cancel') return this.Annuler(id);
    if (task === 'delete') return this.Supp(id);
    return this.editor.editChange() ? this.OnSubmit(task) : this.Actions(id, task);
  }

  /** Saves the form by the write that its appointment calls for; an existing one then takes the next step, if one is given. */
  async OnSubmit(step?: 'confirm' | 'complete' | 'noshow'): Promise<void> {
    const { editor } = this;
    editor.submitted.set(true);
    const wrong = this.missing();
    if (wrong) {
      editor.refusals.update((count) => count + 1);
      return this.statusBar.showNotifs(wrong, 'agenda', false, 'expire');
    }
    if (!(await this.checkLastTry())) return;
    const id = editor.event()?.id_appointment ?? '';
    const last = step ?? (editor.DateChange() ? 'change' : 'edit');
    if (!this.alreadyMade && (last === 'change' || !editor.Created()) && !(await this.mayTakeTime())) return;
    if (editor.Created()) {
      // Neither a move nor a step carries the appointment's other data.
      await (last !== 'edit' && editor.editChange() ? this.Actions(id, 'edit', last) : this.Actions(id, last));
    } else {
      await (editor.typeConsult() === 'video' ? this.addTeleconsult() : this.Actions('', 'set'));
    }
  }

  /** Before another try: if the last one has made the appointment, the editor goes on with that. False when it can't. */
  private async checkLastTry(): Promise<boolean> {
    const { editor } = this;
    if (!editor.tried) return true;
    const found = await this.loadData.run(async () => {
      const [event] = (await this.lookForMade()) ?? this.requests.refuse('appointments/', { action: 'set' });
      this.alreadyMade = editor.isAsTried() ? event : undefined;
      if (event && !this.alreadyMade && !editor.takeOver(event)) {
        this.statusBar.showOutdated('modifié');
        throw new Outdated('It is not what was to be saved.');
      }
      return true;
    });
    return !!found;
  }

  /** What the last try has made; null when the server can't be reached. */
  private async lookForMade(): Promise<AgendaEvent[] | null> {
    const date = this.editor.tried?.date;
    const day = date && (await this.worker.dayOf(date));
    return day ? this.editor.madeByLastTry(day) : null;
  }

  /** A time can be given to two patients, but only after a question. */
  private async mayTakeTime(): Promise<boolean> {
    const date = this.editor.enteredDate();
    if (!date || this.editor.allDayEvent()) return true;
    const other = await this.loadData.run(async () => this.editor.newcomer((await this.worker.dayOf(date)) ?? this.worker.eventSource()));
    if (!other) return true;
    const [name, time, isHis] = [other.name ?? 'Un patient', clockTime(other.startTime), this.editor.isHis(other)];
    const question = isHis
      ? { text: `${name} a déjà un rendez-vous à ${time}. Voulez-vous vraiment en ajouter un autre ?`, yes: 'Ajouter', no: 'Annuler' }
      : {
          text: `${name} a rendez-vous à ${time}. Voulez-vous garder cette heure ?`,
          yes: 'Garder',
          no: "Changer l'heure",
        };
    const yes = await this.popUps.ask({ title: 'Attention !', dir: 'ltr', ...question });
    if (yes === false && !isHis) this.editor.presentPopover();
    return !!yes;
  }

  private missing(): string | undefined {
    const { eventForm, telemedForm, payment, patient, typeConsult, Created, enteredDate, hourless } = this.editor;
    const required =
      enteredDate() && hourless()
        ? "Veuillez choisir l'heure de la visite"
        : 'les champs obligatoires sont indiqués par un astérisque rouge *';
    if (typeConsult() !== 'video') return eventForm().invalid() ? required : undefined;
    if (!patient()?.name) return 'Champ nom est obligatoire';
    if (!Created() && telemedForm.email().invalid()) return 'E-mail est incorrect';
    const priceless = !Created() && payment.typePaid() === 'P' && !payment.prix();
    return eventForm.Date().invalid() || priceless ? required : undefined;
  }

  /** Sends one write after the other, up to the first that fails. */
  async Actions(appid: string, ...actions: [WriteAction, ...WriteAction[]]): Promise<void> {
    this.lastAction.set(actions.at(-1) ?? '');
    await this.loadData.run(async () => {
      const steps = actions.map((action) => this.step(appid, action));
      const event = appid ? this.editor.event() : null;
      const response = await (event ? this.decide(event, steps) : this.write(appid, actions[0]));
      this.action = true;
      const title = titles.get(response);
      this.dismiss(title ? { type: 'success', title } : null);
    });
  }

  private step(appid: string, action: WriteAction): Step<AgendaEvent, unknown> {
    return {
      task: taskOf('appointments/', { action }),
      makes: this.becomes(action),
      always: action === 'edit',
      send: (now) => this.write(appid, action, now),
      done: () => words[action],
    };
  }

  /** What a write makes of the appointment. */
  private becomes(action: WriteAction | 'convertconsult'): Partial<Standing> {
    const [patient, startTime] = [this.editor.patient() ?? undefined, this.editor.enteredDate() ?? undefined];
    if (action === 'edit') return { patient };
    if (action === 'change') return { type: 'Confirmé', startTime };
    return action === 'convertconsult' ? { patient, startTime, telemed: true } : { type: outcomes[action] };
  }

  /** Does something about the appointment on show. If that fails, it is shown as it is by now: the next try is about that. */
  private async decide(event: AgendaEvent, steps: readonly Step<AgendaEvent, unknown>[]): Promise<unknown> {
    let now: AgendaEvent | null | undefined;
    const look = async () => {
      now = null;
      return (now = await this.decisions.look(event, this.editor.enteredDate() ?? event.startTime));
    };
    try {
      return await this.decisions.carryOut(event, look, steps);
    } catch (error) {
      if (now) this.editor.renew(now);
      throw error;
    }
  }

  private async write(appid: string, action: WriteAction, now?: AgendaEvent): Promise<unknown> {
    const id = this.doctorAccount.id;
    const fields = { id, ...appointmentFields(this.editor, this.editor.values(now), appid, action) };
    const { response } = await (appid ? this.send('appointments/', fields) : this.create('appointments/', fields));
    this.action = true;
    this.analytics.trackEventSegment('Doctor Calendar Event', { patient_id: appid || '988', doctor_id: id, event: action });
    return response;
  }

  private send(endpoint: string, fields: Fields): Promise<Reply> {
    this.sent = true;
    return this.requests.write<Reply>(endpoint, fields);
  }

  /** Sends what makes a new appointment. */
  private async create(endpoint: string, fields: Fields): Promise<Reply> {
    const replyOf = ({ id_appointment: id, telekey }: AgendaEvent): Reply => ({ id, telekey, response: words.set });
    if (this.alreadyMade) return replyOf(this.alreadyMade);
    this.sent = true;
    this.editor.noteTry();
    const arrived = async () => (await this.lookForMade())?.map(replyOf)[0];
    return (await this.requests.write(endpoint, fields, { arrived })) as Reply;
  }

  /** Creates a teleconsultation, or makes one of the appointment. */
  async addTeleconsult(): Promise<void> {
    this.lastAction.set('');
    const fields = (now?: AgendaEvent) => teleconsultFields(this.editor, this.editor.values(now));
    const price = this.editor.payment.fields();
    const send = (now?: AgendaEvent) => {
      this.price = price;
      return this.send('Teleconsult/', fields(now));
    };
    const conversion = {
      task: taskOf('Teleconsult/', { action: 'convertconsult' }),
      makes: this.becomes('convertconsult'),
      own: !alike(this.price, price),
      send,
      done: ({ telekey }: AgendaEvent): Reply => ({ telekey }),
    };
    const event = this.editor.convetedTelemed() ? this.editor.event() : null;
    const created = await this.loadData.run(async () => {
      if (!event) return this.create('Teleconsult/', fields());
      // The conversion carries no notes.
      const notes = this.editor.editChange() ? [this.step(event.id_appointment, 'edit')] : [];
      return ((await this.decide(event, [...notes, conversion])) ?? {}) as Reply;
    });
    if (!created) return;
    this.action = true;
    this.dismiss();
    const { telekey } = created;
    // A patient without a phone number gets no text message: the doctor shares the link.
    if (this.editor.patient()?.phone || !telekey) return;
    void this.popUps.popover(
      () => import('../share-url/share-url.component').then((m) => m.ShareUrlComponent),
      { url: { telekey }, date: dateAndTime(this.editor) },
      { byItself: true },
    );
  }

  async Annuler(id: string): Promise<void> {
    const yes = await this.popUps.ask({
      title: 'Attention !!',
      text: "êtes-vous sûr d'annuler ce Rendez-vous !!",
      notice: "Un SMS sera envoyé à votre patient pour l'informer du rendez-vous annulé",
      yes: 'Confirmer',
      no: 'Annuler',
      destroys: true,
      dir: 'ltr',
    });
    if (yes) await this.Actions(id, 'cancel');
  }

  async Supp(id: string): Promise<void> {
    const yes = await this.popUps.ask({
      title: 'Attention !',
      text: [{ bold: 'Êtes-vous certain de vouloir supprimer ce rdv?' }, '!!!'],
      yes: 'Confirmer',
      no: 'Annuler',
      destroys: true,
      dir: 'ltr',
    });
    if (yes) await this.Actions(id, 'delete');
  }

  /** Books a follow-up in an editor over this one, with the patient's data as they are now; once it is saved, both close. */
  async presentModal(): Promise<void> {
    const seen = this.editor.event();
    if (!seen) return;
    // A patient who was only corrected keeps his number, or has none.
    const isHis = String(this.editor.patient()?.id) === String(seen.patient.id);
    const now = await this.loadData.run(async () => {
      // The follow-up carries no notes. One for somebody else leaves this visit as it is, and takes no instructions from it.
      if (this.editor.editChange() && isHis) {
        await this.decide(seen, [this.step(seen.id_appointment, 'edit')]);
        this.editor.saved();
      }
      return (await this.worker.look(seen, { quiet: true })) ?? seen;
    });
    if (!now) return;
    this.editor.renew(now);
    const data = { ...now, patient: this.editor.patient() ?? now.patient, instructions: isHis ? now.instructions : [] };
    const result = await this.popUps.modal(
      () => import('./event-majr.component').then((m) => m.EventMAJRComponent),
      { data, type: 'planifier', superIndex: 1 },
      { cssClass: 'EventPop' },
    ).closed;
    if (result?.action) await this.popUp.close(result);
  }

  /** Sends the invitation to an existing teleconsultation. */
  share(event: AgendaEvent): Promise<void> {
    return this.invitation.share(dateAtTime(event.startTime), joinAddress(event.telekey));
  }
}
