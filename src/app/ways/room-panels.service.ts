import { inject, Injector, Service, WritableSignal } from '@angular/core';
import type { Observable } from 'rxjs';
import type { Destination } from '../core/guide.service';
import { PopUps, ShownPanel } from '../core/pop-ups.service';
import { Requests } from '../core/requests.service';
import { Session } from '../core/session.service';
import { StatusMessages } from '../core/status-messages';
import type { ProfileEntry } from '../doctors/doctor-profiles.service';
import type { CallAnswer } from '../live/phone-calls.service';
import type { PhoneLineCall } from '../live/telemed.service';
import { picturedArticles } from '../magazine/articles';
import { MagazineCategories } from '../magazine/magazine-categories.service';
import { Medicines } from '../medicines/medicines.service';
import type { RdvRecord } from '../records/agenda';
import type { PicturedArticle } from '../records/article';
import type { ChatPartner } from '../records/inbox';
import type { DoctorNotificationRecord, SupportMessage } from '../records/notification';
import type { PatientRdvRecord } from '../records/patient-rdv';
import type { PharmaceuticalRecord } from '../records/pharmaceutical';
import type { PharmacyHost } from '../records/pharmacy';
import type { DoctorQuestionRecord, QuestionRecord } from '../records/question';
import type { RecordId, TeleconsultListItem, TeleconsultPatient } from '../records/teleconsult';
import type { BalanceRecord, TransactionRecord } from '../records/wallet';

/** The panels that other rooms open: they know them as `Panels` only, so that no room hangs on another one's screens. */
@Service()
export class RoomPanels {
  private readonly auth = inject(Session);
  private readonly magazineCategories = inject(MagazineCategories);
  private readonly injector = inject(Injector);
  private readonly medicines = inject(Medicines);
  private readonly popUps = inject(PopUps);
  private readonly requests = inject(Requests);
  private readonly statusBar = inject(StatusMessages);
  /** The open game, or the one on its way, with the panels over it. */
  private playing?: { kind: 'slot' | 'wheel'; there: Promise<unknown>; panels: () => ShownPanel[] };

  /** A doctor's public profile. `name` is the speciality's, `openMap` asks for directions as well. */
  doctor(idDoctor: RecordId, { index = 0, ...more }: ProfileEntry & { name?: string; openMap?: boolean } = {}) {
    return this.popUps.modal(() => import('../profile/user-doctor-detais/user-doctor-detais.page').then((m) => m.UserDoctorDetaisPage), {
      idDoctor,
      index,
      ...more,
    });
  }

  /** A log-in over the open page, for somebody whose session ended while he was writing, waiting or talking. */
  signInAgain() {
    return this.popUps.modal(
      () => import('../account/sign-in-again/sign-in-again.component').then((m) => m.SignInAgainComponent),
      {},
      { blocker: true },
    );
  }

  /** A patient's question to the doctors; doctors and secretaries are told that they have none to ask. */
  askQuestion() {
    if (this.auth.isAuthenticatedMedecin()) return void this.statusBar.showPatientsOnly();
    return this.popUps.modal(() =>
      import('../questions/user-pose-question/user-pose-question.component').then((m) => m.UserPoseQuestionComponent),
    );
  }

  /** Looks for a published question by its id. What is found is opened by the function that comes back; so are medications and articles. */
  async findQuestion(id_publish: string | null): Promise<Destination | undefined> {
    const [question] = id_publish ? await this.requests.list<QuestionRecord>('publishing/', { id_publish }) : [];
    return question && (() => this.question(question));
  }

  async findMedicine(id: string | null): Promise<Destination | undefined> {
    const [medicine] = id ? await this.medicines.find({ id }) : [];
    return medicine && (() => this.medicine(medicine));
  }

  async findArticle(id: string | null, category: string | null): Promise<Destination | undefined> {
    const [article] = id ? picturedArticles(await this.requests.list('magazine/', { id })) : [];
    return article && (() => this.article(article, category));
  }

  question(id: QuestionRecord) {
    return this.popUps.modal(
      () => import('../questions/user-detais-question/user-detais-question.component').then((m) => m.UserDetaisQuestionComponent),
      { id },
      { about: `question ${id.id}` },
    );
  }

  /** A doctor answers a question; the rest of its list is a swipe away. `action` tells whether he has sent something. */
  answer(question: DoctorQuestionRecord, data: readonly DoctorQuestionRecord[] | null = null) {
    return this.popUps.modal(
      () => import('../questions/reponse-question/reponse-question.component').then((m) => m.ReponseQuestionComponent),
      { question, data },
    );
  }

  /** The public questions, over the doctor's settings. */
  questionList() {
    return this.popUps.modal(() => import('../questions/user-question/user-question.page').then((m) => m.UserQuestionPage), {
      path: '/parametre',
    });
  }

  /** A medication's sheet; closes with what the list of medications shall be narrowed to. */
  medicine(id: PharmaceuticalRecord) {
    return this.popUps.modal(
      () => import('../medicines/user-fiche-medicament/user-fiche-medicament.component').then((m) => m.UserFicheMedicamentComponent),
      { id },
      { about: `medicine ${id.id}` },
    );
  }

  /** The catalogue of medications, over the screen. */
  medicineList() {
    return this.popUps.modal(() => import('../medicines/user-medicament/user-medicament.page').then((m) => m.UserMedicamentPage));
  }

  /** The pharmacy finder, over the screen. */
  pharmacies() {
    return this.popUps.modal(() => import('../medicines/pharmacie/pharmacie.page').then((m) => m.PharmaciePage));
  }

  /** The search; for pharmacies their finder does what is tapped. */
  search(from: 'doctor' | 'medicament' | 'pharmacie', parent?: PharmacyHost) {
    return this.popUps.modal(() => import('../search/searching/searching.component').then((m) => m.SearchingComponent), { from, parent });
  }

  /** An article of the health magazine, under the name of its category; null is none. */
  article(id: PicturedArticle, cat: string | null = this.magazineCategories.nameOf(id)) {
    return this.popUps.modal(
      () => import('../magazine/user-article/user-article.component').then((m) => m.UserArticleComponent),
      { id, cat: cat ?? '' },
      { about: `article ${id.id_mag}` },
    );
  }

  /** The health magazine, over the screen. */
  magazine() {
    return this.popUps.modal(() => import('../magazine/user-magasin/user-magasin.page').then((m) => m.UserMagasinPage));
  }

  /** The doctors' videos, over the screen. */
  videos() {
    return this.popUps.modal(() => import('../magazine/user-videos/user-videos.page').then((m) => m.UserVideosPage));
  }

  /** The conversation with somebody; closes with true when something was sent. */
  chat(partner: ChatPartner) {
    return this.popUps.modal(() => import('../chat/user-chat/user-chat.page').then((m) => m.UserChatPage), {
      ...partner,
      modalStatus: true,
    });
  }

  /** The editor of an appointment; true when it was changed there. */
  async manageAppointment(rdv: RdvRecord): Promise<boolean> {
    const { AppointmentEditor } = await import('../appointments/appointment-editor.service');
    return this.injector.get(AppointmentEditor).manage(rdv);
  }

  /** The appointment of a text message. */
  appointment(rdv: PatientRdvRecord) {
    return this.popUps.modal(
      () => import('../patient/rdv-preview/rdv-preview.component').then((m) => m.RdvPreviewComponent),
      { rdv },
      { about: `appointment ${rdv.id_appointment}` },
    );
  }

  /** The doctor's payouts, and the next one. */
  payouts({ sold: solde, rs }: BalanceRecord) {
    return this.popUps.modal(
      () => import('../wallet/list-transaction/list-transaction.component').then((m) => m.ListTransactionComponent),
      { solde, rs },
    );
  }

  /** A payment that the doctor received. */
  payment(transaction: TransactionRecord) {
    return this.popUps.modal(
      () => import('../wallet/doctor-wallet-detail/doctor-wallet-detail.component').then((m) => m.DoctorWalletDetailComponent),
      { transaction },
    );
  }

  /** A teleconsultation with its medical file. */
  teleconsultation(rdv: TeleconsultListItem) {
    return this.popUps.modal(
      () =>
        import('../teleconsultation/user-telemed-detail-rdv/user-telemed-detail-rdv.component').then(
          (m) => m.UserTelemedDetailRdvComponent,
        ),
      { rdv },
    );
  }

  /** The doctor's file of a teleconsultation: the patient's answers, both sides' documents and private notes. */
  patientFile(id: RecordId) {
    return this.popUps.modal(
      () => import('../consultation/telemed-fiche-patient/telemed-fiche-patient.component').then((m) => m.TelemedFichePatientComponent),
      { id },
    );
  }

  /** The doctor sends documents with a teleconsultation; closes with those that were sent. */
  sendDocuments(id: RecordId, patient: Pick<TeleconsultPatient, 'id_login' | 'name'>) {
    return this.popUps.modal(
      () => import('../consultation/doctor-send-ordonnance/doctor-send-ordonnance.component').then((m) => m.DoctorSendOrdonnanceComponent),
      { id, patient },
    );
  }

  /** The doctor's profile editor, on its first tab or another one, counted from 0: 4 his hours, 5 his teleconsultations. `change`: something was saved. */
  profileEditor(configRoute = 0) {
    return this.popUps.modal(() => import('../practice/new-profil/new-profil.page').then((m) => m.NewProfilPage), { configRoute });
  }

  /** A secretary's own page. */
  secretarySpace() {
    return this.popUps.modal(() =>
      import('../phone-line/secretary-setting/secretary-setting.component').then((m) => m.SecretarySettingComponent),
    );
  }

  /** The doctor changes his password. */
  changePassword() {
    return this.popUps.modal(() => import('../account/setpwd/setpwd.component').then((m) => m.SetpwdComponent));
  }

  /** Puts a lock with a code over the doctor's dashboard (true), or takes it away. */
  accessCode(activate: boolean) {
    return this.popUps.modal(() => import('../account/security-code/security-code.component').then((m) => m.SecurityCodeComponent), {
      activate,
    });
  }

  /** A report to the platform's technical support. */
  technicalHelp() {
    return this.popUps.modal(() => import('../practice/staff-technique/staff-technique.page').then((m) => m.StaffTechniquePage));
  }

  /** What the doctor can do for those who follow him. */
  followService() {
    return this.popUps.modal(() => import('../follow/vantulink-config/vantulink-config.component').then((m) => m.VantulinkConfigComponent));
  }

  /** The code by which patients follow the doctor. */
  followCode() {
    return this.popUps.modal(() =>
      import('../follow/vantulink-preview/vantulink-preview.component').then((m) => m.VantulinkPreviewComponent),
    );
  }

  /** Calls that the practice's answering feature took. */
  answeringCalls() {
    return this.popUps.modal(() => import('../phone-line/repondeur/repondeur.component').then((m) => m.RepondeurComponent));
  }

  /** Whether the doctor takes calls inside the app, and who answers them. */
  phoneLineSettings() {
    return this.popUps.modal(() => import('../phone-line/call-settings/call-settings.component').then((m) => m.CallSettingsComponent));
  }

  /** The policy on personal data. */
  privacy() {
    return this.popUps.modal(() => import('../practice/politique/politique.component').then((m) => m.PolitiqueComponent));
  }

  /** A game. One at a time: the other one gives way, and the same one goes on. */
  async game(kind: 'slot' | 'wheel'): Promise<void> {
    const former = this.playing;
    if (former?.kind === kind) return;
    const panels = this.panelsFromNow();
    const opening = (async () => {
      await former?.there.catch(() => undefined);
      await this.popUps.closeAll(former?.panels() ?? []);
      return this.popUps.modal<object>(() =>
        kind === 'slot'
          ? import('../games/slot-machine/slot.component').then((m) => m.SlotComponent)
          : import('../games/spin-wheel/spin-wheel.component').then((m) => m.SpinWheelComponent),
      );
    })();
    const game = { kind, there: opening, panels };
    this.playing = game;
    const end = () => {
      if (this.playing === game) this.playing = undefined;
    };
    void opening.then(({ closed }) => closed).then(end, end);
    await opening;
  }

  /** A call of the phone line, incoming or placed. */
  phoneCall(call: Omit<PhoneLineCall, 'telemed'> & { answer: Observable<CallAnswer> }) {
    return this.popUps.modal(
      () => import('../phone-line/user-call-doctor/user-call-doctor.component').then((m) => m.UserCallDoctorComponent),
      call,
      { lock: true, cssClass: 'ringing' },
    );
  }

  /** What has happened in the practice, newest first. */
  notifications(data: WritableSignal<readonly DoctorNotificationRecord[]>) {
    return this.popUps.modal(() => import('../notifications/notification/notification.component').then((m) => m.NotificationComponent), {
      data,
    });
  }

  /** Whom the practice has missed on the phone line. */
  calls() {
    return this.popUps.modal(
      () => import('../phone-line/vantu-phone/vantu-phone.component').then((m) => m.VantuPhoneComponent),
      {},
      { about: 'calls' },
    );
  }

  /** The panels that open from now on, but for those that wait for an answer. */
  private panelsFromNow(): () => ShownPanel[] {
    const under = new Set(this.popUps.shown);
    return () => [...this.popUps.shown].filter((panel) => !under.has(panel) && !panel.blocker);
  }

  /** A message of the platform's technical support. */
  support(data: SupportMessage) {
    return this.popUps.modal(
      () => import('../notifications/notification-popup/notification-popup.component').then((m) => m.NotificationPopupComponent),
      { data },
      { about: `support ${data.title}` },
    );
  }
}
