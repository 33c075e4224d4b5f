import { computed, inject, Service, signal } from '@angular/core';
import { NavController } from '@ionic/angular/nav-controller';
import { ThirdPartyApiService } from '../../account/third-party-api.service';
import { FirstScreen } from '../../core/first-screen.service';
import { listOf, readJson } from '../../core/form';
import { LanguageService } from '../../core/language.service';
import { Latest } from '../../core/latest';
import { Loading } from '../../core/loading.service';
import { PopUps } from '../../core/pop-ups.service';
import { RequestFailed } from '../../core/request-failed';
import { Requests } from '../../core/requests.service';
import { SentCode } from '../../core/sent-code';
import { Session } from '../../core/session.service';
import { StatusMessages } from '../../core/status-messages';
import { DeviceStore } from '../../device/store';
import { TelemedService } from '../../live/telemed.service';
import type { TeleconsultRecord, TelemedSession } from '../../records/teleconsult';
import { DrawerState } from '../../ui/panels/bottom-sheet/bottom-sheet.component';
import { ConsultationLanguage } from '../consultation-language.service';
import { CurrentRecord } from '../current-record.service';
import { DeviceCheck } from '../device-check';
import { summaryOf } from '../summary';
import { WaitingRoomEntry } from '../waiting-room-entry.service';
import { isCancelled, isOwed, isSettled } from '../waiting-time';

/** The wizard's tabs, by their place. */
export enum Step {
  Key,
  Invitation,
  Identity,
  Payment,
  MedicalFile,
  Checklist,
  Permissions,
  DeviceTest,
  SmsCode,
}

type Reply = TeleconsultRecord & { response?: string; phone?: string };

/** One patient's way from the key of a teleconsultation to its waiting room: what he has given, and what the server knows. */
@Service({ autoProvided: false })
export class JoinVisit {
  private readonly auth = inject(Session);
  private readonly currentRecord = inject(CurrentRecord);
  private readonly device = inject(DeviceStore);
  private readonly firstScreen = inject(FirstScreen);
  private readonly language = inject(LanguageService);
  private readonly requests = inject(Requests);
  private readonly statusBar = inject(StatusMessages);
  private readonly latest = new Latest();
  private readonly loading = inject(Loading);
  private readonly navigation = inject(NavController);
  private readonly popUps = inject(PopUps);
  private readonly roomTexts = this.language.section('salle');
  private readonly spoken = inject(ConsultationLanguage);
  private readonly telemed = inject(TelemedService);
  private readonly thirdParty = inject(ThirdPartyApiService);
  private readonly waitingRoomEntry = inject(WaitingRoomEntry);

  readonly step = signal(Step.Key);
  /** What the key leads to is not known yet. */
  readonly loaddata = signal(false);
  readonly room = signal('');
  readonly name = signal('');
  /** "Valider" was tapped without a name. */
  readonly nameMissing = signal(false);
  /** The server knows no teleconsultation with this key. */
  private readonly unknownKey = signal('');
  readonly wrongKey = computed(() => !!this.room() && this.room() === this.unknownKey());
  /** The server knows no teleconsultation under this name. */
  readonly erreur = signal(false);
  /** The text message that proves who the patient is. */
  readonly sms = new SentCode(5);
  readonly devices = inject(DeviceCheck);
  /** Both bottom sheets. */
  readonly drawerState = signal(DrawerState.Docked);
  readonly record = signal<TeleconsultRecord | null>(null);
  readonly rdv = computed(() => {
    const record = this.record();
    return record && summaryOf(record, this.language.local);
  });

  private cameFromLink = false;
  /** What the server wants to see again with each request for the text message. */
  private ticket: { phone?: string; code?: string } = {};
  private stored: TelemedSession | null = null;
  /** The key for which the patient was asked his name. */
  private askedFor = '';
  /** Whether this visit still goes on. */
  private current = this.latest.start();
  /** The visit of which a request is under way. */
  private busy: (() => boolean) | null = null;

  constructor() {
    this.sms.SmsReciverCode.subscribe((digits) => digits && void this.join(digits));
  }

  /** Begins anew with the key of a link, or with none. */
  async begin(key: string): Promise<void> {
    this.stop();
    const { current } = this;
    this.room.set(key);
    this.step.set(Step.Key);
    this.loaddata.set(!!key);
    this.record.set(null);
    this.cameFromLink = false;
    this.askedFor = '';
    this.unknownKey.set('');
    this.erreur.set(false);
    this.nameMissing.set(false);
    this.drawerState.set(DrawerState.Docked);
    this.stored = await this.device.get('User_telemed');
    if (!current()) return;
    this.name.set(this.stored?.name ?? '');
    if (!key) return;
    void this.spoken.speak(this, key);
    if (this.auth.isAuthenticatedPatient()) await this.Verif();
    else if (!this.auth.isAuthenticated()) {
      // Who has signed in on this phone before may have a password, which the invitation doesn't take.
      if ((await this.device.get('Auth')) === null) await this.invite(current);
      else if (current()) await this.askLogin({ replaceUrl: true });
    }
    // Without an answer the key waits in its field for another try.
    if (current()) this.loaddata.set(false);
  }

  leave(): void {
    this.stop();
    void this.spoken.leave(this);
  }

  /** What is still on its way counts no more. */
  private stop(): void {
    this.sms.stop();
    this.current = this.latest.start();
  }

  /** Asks the server whether this is the patient, and first for a name where none is known. */
  async Verif(): Promise<void> {
    const id_patient = this.auth.isAuthenticatedPatient();
    if (!id_patient) return this.askLogin();
    const [telekey, name, { current }] = [this.room(), this.name().trim(), this];
    const asked = this.askedFor === telekey;
    this.nameMissing.set(asked && !name);
    if (this.nameMissing() || (!asked && !this.isKnown(telekey))) return this.askName();
    this.erreur.set(false);
    let sent = false;
    await this.alone(async () => {
      // It may send a text message.
      const reply = await this.requests.write<Reply>('Teleconsult/', { action: 'verif', id_patient, telekey, name });
      if (!current() || !reply.response) return;
      if (reply.response === 'confirm') return this.enter(reply, '');
      sent = reply.response === 'sent';
      // Any other word may mean the key as well as the name.
      const unknown = !sent && (await this.currentRecord.isUnknown(telekey));
      if (!current()) return;
      if (unknown) {
        this.unknownKey.set(telekey);
        return this.step.set(Step.Key);
      }
      this.askName();
      if (sent) this.ticket = reply;
      else this.erreur.set(true);
    });
    // The code can be there at once, and is checked by a request of its own.
    if (sent && current()) await this.sendCode();
  }

  /** Has the text message sent that the phone reads. A phone that reads none has got its message already: there the patient types the code, and everywhere when the message comes once more. */
  async sendCode(again = false): Promise<void> {
    const { phone, code } = this.ticket;
    this.cameFromLink ||= again;
    this.sms.wait();
    await this.sms
      .send(async (sms_code) => {
        if (again || sms_code === null) this.step.set(Step.SmsCode);
        if (again || sms_code !== null)
          await this.requests.write('Teleconsult/', { action: 'code', sms_code: sms_code ?? '', code, phone });
      })
      .catch(() => undefined); // The status bar has said why.
  }

  /** Sends the code of the text message, whether it was typed or read. */
  async join(digits = this.sms.digits()): Promise<void> {
    this.sms.digits.set(digits);
    const telecode = this.sms.code();
    const id_patient = this.auth.isAuthenticatedPatient();
    if (!id_patient || !this.sms.complete()) return;
    const [telekey, { current }] = [this.room(), this];
    await this.alone(async () => {
      const [reply] = listOf<Reply>(await this.requests.read('Teleconsult/', { action: 'check', id_patient, telekey, telecode }));
      if (!current()) return;
      this.sms.CodeLister.set(false);
      if (reply && !reply.response) await this.enter(reply, telecode);
      else await this.popUps.toast('Code invalide');
    });
  }

  /** Back from typing the code to waiting for its message. */
  noSMS(): void {
    this.cameFromLink = true;
    this.step.set(Step.Identity);
  }

  /** One step back to the key, where there is one; else the wizard is left. */
  back(): boolean {
    if (!this.cameFromLink || this.step() === Step.Key) return false;
    this.step.set(Step.Key);
    return true;
  }

  /** The patient has paid: the checks come next. */
  paid(): void {
    this.record.update((record) => record && { ...record, payed: 1 });
    this.step.set(Step.Checklist);
  }

  /** The practice has changed something. */
  async renew(): Promise<void> {
    const [record, { current }] = [this.record(), this];
    const now = record && (await this.currentRecord.of(record));
    if (!now || !current()) return;
    if (isCancelled(now)) return this.tellCancelled();
    this.record.set(now);
    // Paid on another phone, or free of charge by now.
    if (this.step() === Step.Payment && isSettled(now)) this.step.set(Step.Checklist);
  }

  private isKnown(telekey: string): boolean {
    return this.stored ? this.stored.telekey === telekey : !!this.name().trim();
  }

  private askName(): void {
    this.askedFor = this.room();
    if (this.askedFor) this.step.set(Step.Identity);
  }

  /** The server has accepted the patient: he pays what he owes, or goes on to the checks. */
  private async enter(record: Reply, code: string): Promise<void> {
    this.sms.stop();
    await this.SetTelemedStorage(record, code);
    // The link has led where it should.
    this.thirdParty.telekey.set(null);
    this.take(record);
    this.step.set(isOwed(record) ? Step.Payment : Step.Checklist);
  }

  /** The way back into the waiting room is read there: a patient who waits in another one keeps that until this one opens. */
  private async SetTelemedStorage(record: Reply, code: string): Promise<void> {
    this.stored = { telekey: this.room(), name: this.name().trim(), code, data: JSON.stringify(record) };
    if (!this.telemed.current_user()) await this.device.set('User_telemed', this.stored);
  }

  /** All is ready: the patient goes into the waiting room with the record that came with the admission. What is read since may not name the patient. */
  async openWaitingRoom(): Promise<void> {
    if (!this.stored) return;
    const admitted = readJson<TeleconsultRecord>(this.stored.data);
    await this.waitingRoomEntry.enter({ ...this.stored, data: JSON.stringify({ ...admitted, payed: this.record()?.payed }) });
  }

  /** One request at a time for each visit, with the app covered. A failed one has been told. */
  private async alone(task: () => Promise<void>): Promise<void> {
    const { current } = this;
    if (this.busy === current) return;
    this.busy = current;
    try {
      await this.loading.during(task);
    } catch (error) {
      if (!(error instanceof RequestFailed)) throw error;
    } finally {
      if (this.busy === current) this.busy = null;
    }
  }

  /** Shows a visitor what he is invited to, and lets him sign in. */
  private async invite(current: () => boolean): Promise<void> {
    const [record] = listOf<Reply>(await this.requests.read('Teleconsult/', { action: 'detail', telekey: this.room() }).catch(() => null));
    if (!current() || !record || record.response) return;
    this.take(record);
    this.step.set(Step.Invitation);
  }

  /** A server needn't repeat the key that it was asked with. */
  private take(record: TeleconsultRecord): void {
    this.record.set({ ...record, key: this.room() });
  }

  /** The log-in leads back here. With `replaceUrl` the way back from it doesn't: it would lead to the log-in again. */
  private async askLogin(options: { replaceUrl?: boolean } = {}): Promise<void> {
    if (this.auth.isAuthenticated()) return this.statusBar.showPatientsOnly();
    const queryParams = { from: 'user-telemed-menu', route: 'start', room: this.room() };
    await this.navigation.navigateForward('/new-login', { ...options, queryParams });
  }

  private async tellCancelled(): Promise<void> {
    this.thirdParty.telekey.set(null);
    await this.firstScreen.home();
    await this.popUps.toast(this.roomTexts().annulee, 4000);
  }
}
