import { HttpClient, HttpErrorResponse } from '@angular/common/http';
import { inject, Service, signal } from '@angular/core';
import { Router } from '@angular/router';
import { NavController } from '@ionic/angular/nav-controller';
import { catchError, defer, firstValueFrom, from, mergeMap, Observable, Subject, tap, throwError, timeout } from 'rxjs';
import { environment } from '../../environments/environment';
import { PhonePlatform } from '../device/platform';
import { DeviceStore } from '../device/store';
import type { AccountRecord, SessionIdentity, SessionToken } from '../records/session';
import { CurrentValue } from './current-value';
import { Fields, holdsFile, namesError, recordOf, toForm } from './form';
import { LanguageService } from './language.service';
import { PopUps } from './pop-ups.service';
import { RemoteConfigService } from './remote-config.service';
import { RequestFailed } from './request-failed';
import { readToken } from '../device/session-token';
import { StatusMessages } from './status-messages';
import { StoreService } from './store.service';

/** No screen has taken the place of the loading page yet. */
export function atStart(url: string): boolean {
  return url === '/' || url === '/config-loading';
}

/** The server has understood the request and refused it: sending it again changes nothing. */
export class Refused extends RequestFailed {}

/** The same thing asked for again is the same task: once it works, the message of its failure goes. */
function taskOf(endpoint: string, action: unknown): string {
  return `${endpoint} ${String(action ?? '')}`;
}

/**
 * The REST client and session holder. Screens name an endpoint and their own fields; a failure is shown once, in the
 * global status bar, before it reaches them.
 */
@Service()
export class EndpointService extends StatusMessages {
  private readonly http = inject(HttpClient);
  private readonly device = inject(DeviceStore);
  private readonly platform = inject(PhonePlatform);
  private readonly config = inject(RemoteConfigService);
  private readonly language = inject(LanguageService);
  private readonly bus = inject(StoreService);
  private readonly popUps = inject(PopUps);
  private readonly navigation = inject(NavController);
  private readonly router = inject(Router);

  // Read once: a configuration replaced while the app runs counts from the next start.
  private readonly start = this.config.getCurrentAppRemoteConfigStatus();
  readonly url = this.config.isBeta ? this.start.TARGET_URL_beta : this.start.TARGET_URL;
  readonly apiKey = this.start.API_KEY;
  readonly YTapiKey = this.start.youtube_key;

  /** A push message or a link is already choosing the screen; never taken back. */
  readonly Routing = new CurrentValue(false);
  /** The key of the teleconsultation whose link is being followed. */
  telekey: string | null = null;
  /** An unfinished booking waits (true) or is done (false). */
  readonly NotifDetect = new CurrentValue<boolean | null>(null);
  readonly pubDetect = new CurrentValue<unknown>(null);
  readonly SmsReciverCode = new CurrentValue<string | null>(null);

  readonly medecin = signal<SessionToken | null>(null);
  /** The user's own account record; for a secretary, her doctor's. Loaded by the screens that need it. */
  readonly medecinData = signal<AccountRecord | null>(null);
  readonly authenticationState = new CurrentValue(false);
  readonly nbNotif = signal(0);
  readonly nbMsg = signal(0);

  /** A session found in the store was restored. */
  readonly restored = new Subject<SessionIdentity>();
  /** A restore or a log-in is through: links may be followed from now on. */
  readonly ready = new Subject<void>();
  /** The session is about to end; the identity is that of the user who leaves. */
  readonly ending = new Subject<SessionIdentity>();

  // ── Requests ──────────────────────────────────────────────────────────────

  /** Posts a form when listened to. A failure is shown in the status bar and then passed on without its status. */
  post(endpoint: string, form: FormData | Fields): Observable<unknown> {
    return defer(() => {
      const current = this.thisSession();
      const body = this.withKey(form);
      const task = taskOf(endpoint, body.get('action'));
      return this.http.post<unknown>(`${this.url}/${endpoint}`, body).pipe(
        timeout(holdsFile(body) ? 120_000 : 20_000),
        tap(() => this.forgive(task)),
        catchError((error: unknown) => this.report(error, current(), task)),
      );
    });
  }

  /** Posts the fields and gives the reply. */
  send(endpoint: string, fields: Fields): Promise<unknown> {
    return firstValueFrom(this.post(endpoint, fields));
  }

  /** The same for what nobody has asked for: a failure is nothing to tell. */
  ask(endpoint: string, fields: Fields): Promise<unknown> {
    return firstValueFrom(this.http.post<unknown>(`${this.url}/${endpoint}`, this.withKey(fields)).pipe(timeout(20_000)));
  }

  /** The same for personal data, with the identity and the token; without a stored token nothing is sent. */
  async sendPersonal(endpoint: string, fields: Fields): Promise<unknown> {
    const jwt = await this.device.get('access_token');
    if (!jwt) throw new RequestFailed('Nobody is signed in.');
    const current = this.thisSession();
    const reply = await this.send(endpoint, { ...fields, id_token: this.medecin()?.data.id_token, jwt });
    // Nothing of somebody who has left shows to whoever signs in next.
    if (!current()) throw new RequestFailed('The session has ended.');
    return reply;
  }

  /** Changes personal data, and gives the server's word on it. Any other reply is a failure: it is said, and passed on like one. */
  async change(endpoint: string, fields: Fields): Promise<unknown> {
    const reply = recordOf<{ response?: unknown }>(await this.sendPersonal(endpoint, fields));
    return reply && 'response' in reply ? reply.response : this.refuse(endpoint, fields);
  }

  /** The same where the server has no agreed word for what it has done: nothing, or an error, is a failure all the same. */
  async write(endpoint: string, fields: Fields): Promise<void> {
    const reply = await this.sendPersonal(endpoint, fields);
    if (reply == null || reply === '' || namesError(reply)) this.refuse(endpoint, fields);
  }

  /** Says that the server has not done what these fields asked for, and passes it on like a failed request. */
  refuse(endpoint: string, { action }: Fields): never {
    this.showFailure(taskOf(endpoint, action));
    throw new RequestFailed('The server did not do it.');
  }

  /** Posts something nobody waits for; a failure has already been shown. */
  tell(endpoint: string, fields: Fields): void {
    this.post(endpoint, fields).subscribe({ error: () => undefined });
  }

  /** GET of an address outside the API, or of a file of the app; a failure goes to the caller alone. */
  getExt<T = unknown>(address: string, params: Record<string, string> = {}): Promise<T> {
    return firstValueFrom(this.http.get<T>(address, { params }).pipe(timeout(20_000)));
  }

  /** Says that an earlier request still waits for the doctor's answer, or to a doctor that he is on leave. */
  private showRefusal(): void {
    const { noDispo, blocked } = this.errorTexts();
    this.showNotifs(this.isAuthenticatedMedecin() ? noDispo : blocked, 'session', false, 'danger');
  }

  private withKey(form: FormData | Fields): FormData {
    const body = form instanceof FormData ? form : toForm(form);
    if (!body.has('api_key')) body.append('api_key', this.apiKey);
    return body;
  }

  private report(error: unknown, current: boolean, task: string): Observable<never> {
    const status = error instanceof HttpErrorResponse ? error.status : 0;
    const texts = this.errorTexts();
    if (status === 401) {
      // The end of an earlier session says nothing about the one that has begun since.
      if (current) {
        this.showNotifs(texts.session, 'session', false, 'warning');
        void this.logout({ expired: true });
      }
    } else if (status === 400 || status === 402) {
      this.showRefusal();
      return throwError(() => new Refused('The request was refused.'));
    } else {
      this.showFailure(task);
    }
    return throwError(() => new RequestFailed('The request failed.'));
  }

  // ── Session ───────────────────────────────────────────────────────────────

  /** Signs in by `login/` or `sociallogin/`. The session is open before the caller sees the reply. */
  login(form: FormData | Fields, endpoint: 'login/' | 'sociallogin/' = 'login/'): Observable<unknown> {
    return defer(() => this.http.post<unknown>(`${this.url}/${endpoint}`, this.withKey(form))).pipe(
      timeout(10_000),
      mergeMap((reply) => from(this.successLogin(reply).then(() => reply))),
      catchError((error: unknown) => {
        if (error instanceof HttpErrorResponse && error.status === 401) {
          this.showNotifs(this.errorTexts().login, 'login', false, 'expire');
        } else {
          this.showFailure();
        }
        return throwError(() => new RequestFailed('The log-in failed.'));
      }),
    );
  }

  private async successLogin(reply: unknown): Promise<void> {
    const jwt = recordOf<{ jwt?: string }>(recordOf<{ response?: unknown }>(reply)?.response)?.jwt;
    const session = readToken(jwt);
    if (!jwt || !session) throw new Error('The log-in reply holds no usable token.');
    await this.device.set('access_token', jwt);
    await this.device.set('Notifications', '[]');
    await this.device.set('Auth', true);
    this.medecin.set(session);
    void this.tellAddress(session);
    this.authenticationState.next(true);
    this.ready.next();
  }

  /** Whether the session of this moment still goes on, for what takes its time. */
  thisSession(): () => boolean {
    const id = this.medecin()?.data.id_token;
    return () => this.medecin()?.data.id_token === id;
  }

  private async tellAddress(session: SessionToken): Promise<void> {
    const current = this.thisSession();
    try {
      const { ip } = await this.getExt<{ ip: string }>(environment.ipEcho, { format: 'json' });
      if (current()) this.tell('updateUserInfo/', { tokenid: session.data.id_token, ip, device: 'Android' });
    } catch {
      // The address is only a help for the account's owner: without it the log-in stands.
    }
  }

  /** The check at start: restores the session unless a push or a link does so itself. */
  async firstCheck(): Promise<void> {
    if (!(await this.device.get('firstOpen'))) await this.device.set('firstOpen', true);
    if (!this.Routing.value) await this.checkToken(false);
  }

  /** Restores the stored session; without one, applies the stored language or lets the visitor choose it. */
  async checkToken(skipLang: boolean): Promise<true> {
    const session = readToken(await this.device.get('access_token'));
    if (session) {
      this.medecin.set(session);
      this.authenticationState.next(true);
      this.restored.next(session.data);
    } else {
      await this.device.remove('access_token');
      const lang = await this.language.stored();
      if (lang) {
        await this.language.use(lang);
        if (!this.Routing.value) void this.navigation.navigateRoot('/user-dashbord', { animated: false });
      } else if (!skipLang) {
        void this.chooseLanguage();
      }
    }
    this.ready.next();
    return true;
  }

  private async chooseLanguage(): Promise<void> {
    await this.popUps.modal(() => import('../shell/select-pays/select-pays.component').then((m) => m.SelectPaysComponent), {}, { blocker: true }).closed;
    // A link may have opened its page underneath.
    if (atStart(this.router.url)) await this.navigation.navigateRoot('/user-dashbord');
  }

  /** Ends the session and opens the log-in screen as the first page, so that nothing of the former user is left behind or above it. */
  async logout({ expired = false } = {}): Promise<void> {
    await this.device.remove('access_token');
    const identity = this.medecin()?.data;
    if (identity) this.ending.next(identity);
    this.bus.forget();
    this.medecin.set(null);
    this.medecinData.set(null);
    this.nbNotif.set(0);
    this.nbMsg.set(0);
    this.authenticationState.next(false);
    await this.device.set('Auth', false);
    // After an expired session the same person comes back, to the link that he followed.
    if (!expired) this.telekey = null;
    await this.navigation.navigateRoot('/new-login');
    await this.popUps.closeAll();
  }

  isAuthenticated(): boolean {
    return this.authenticationState.value;
  }

  /** The patient's id in a session ("" for other roles), false without one. */
  isAuthenticatedPatient(): string | false {
    return this.isAuthenticated() && (this.medecin()?.data.id_patient ?? '');
  }

  /** The doctor's id in a doctor's or secretary's session ("" for patients), false without one. */
  isAuthenticatedMedecin(): string | false {
    return this.isAuthenticated() && (this.medecin()?.data.id_doctor ?? '');
  }

  // ── Small calls that several screens share ────────────────────────────────

  /** Counts a click on a doctor's profile. */
  detectclick(id: string, todo: 'map' | 'call'): void {
    this.tell('doctorDetails/', { id, action: 'click', todo });
  }

  /** Reads the unread counters of the signed-in patient. */
  async getPatientNotifaction(): Promise<void> {
    const login = this.medecin()?.data.id_login;
    if (!login) return;
    const current = this.thisSession();
    const counts = recordOf<{ notif?: number; msg?: number }>(await this.send('getpatientnotif/', { action: 'count', i_login: login }).catch(() => null));
    if (!counts || !current()) return;
    this.nbNotif.set(Number(counts.notif ?? 0));
    this.nbMsg.set(Number(counts.msg ?? 0));
  }
}
