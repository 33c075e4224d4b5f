import { HttpErrorResponse } from '@angular/common/http';
import { computed, inject, Injector, Service, signal } from '@angular/core';
import { Router } from '@angular/router';
import { NavController } from '@ionic/angular/nav-controller';
import { firstValueFrom, Subject } from 'rxjs';
import { environment } from '../../environments/environment';
import { Connectivity } from '../device/network';
import { readToken } from '../device/session-token';
import { DeviceStore } from '../device/store';
import type { SessionIdentity, SessionToken } from '../records/session';
import { CountryService } from './country.service';
import { CurrentValue } from './current-value';
import { type Fields, recordOf } from './form';
import { LanguageService } from './language.service';
import { Panels } from './panels';
import { endStay, stillHere } from './personal';
import { PopUps } from './pop-ups.service';
import { RequestFailed } from './request-failed';
import { Requests } from './requests.service';
import { StatusMessages } from './status-messages';
import { Writing } from './writing.service';

/** No screen has taken the place of the loading page yet. */
export function atStart(url: string): boolean {
  return url === '/' || url === '/config-loading';
}

/** Who is signed in, from log-in or start until log-out. Screens know it as `auth`. */
@Service()
export class Session {
  private readonly connectivity = inject(Connectivity);
  private readonly countries = inject(CountryService);
  private readonly device = inject(DeviceStore);
  private readonly injector = inject(Injector);
  private readonly language = inject(LanguageService);
  private readonly navigation = inject(NavController);
  private readonly popUps = inject(PopUps);
  private readonly requests = inject(Requests);
  private readonly router = inject(Router);
  private readonly statusBar = inject(StatusMessages);
  private readonly writing = inject(Writing);

  readonly medecin = signal<SessionToken | null>(null);
  readonly isSecretary = computed(() => !!this.medecin()?.data.id_secretary);
  readonly authenticationState = new CurrentValue(false);

  /** What an expired session doesn't cut off. */
  private readonly held = new Set<object>();
  readonly isHeld = () => !!this.medecin() && this.held.size > 0;
  expired = false;
  /** On the very first start, while a visitor chooses language and country: whatever leads somewhere waits for it. */
  choosing: Promise<void> | null = null;
  /** Settles when the log-in over the open page has closed: what comes meanwhile would hide it. */
  signingIn: Promise<unknown> | null = null;

  /** Somebody has signed in, now or when the app ran last. */
  readonly opening = new Subject<SessionIdentity>();
  /** A restore or a log-in is through: links may be followed from now on. */
  readonly ready = new Subject<void>();
  /** The session is about to end: what is open closes, and services that must know who leaves are told. What is `personal` goes by itself. */
  readonly ending = new Subject<SessionIdentity>();

  constructor() {
    this.requests.expired.subscribe((asked) => {
      this.expired = true;
      // During a call or a wait, a request that nobody has asked for disturbs nobody.
      if (asked || !this.isHeld()) void this.endExpired();
    });
  }

  /** Nobody is torn out of a call, nor out of a waiting room: until the returned function is called, an expired session goes on. */
  hold(): () => void {
    const reason = {};
    this.held.add(reason);
    return () => {
      this.held.delete(reason);
      // Another reason may follow at once.
      queueMicrotask(() => this.isHeld() || this.endExpired());
    };
  }

  /** Somebody who talks, waits or writes signs in again over the open page; everybody else on the log-in page. */
  private async endExpired(): Promise<void> {
    if (!this.expired || this.signingIn) return;
    if (this.isHeld() || (this.medecin() && (this.writing.now() || this.writing.isSending()))) {
      try {
        await (this.signingIn = this.injector.get(Panels).signInAgain().closed);
      } finally {
        // A panel that could not be fetched comes with the next refusal.
        this.signingIn = null;
      }
    } else {
      this.statusBar.showExpired();
    }
    if (this.expired && !this.isHeld()) await this.logout();
  }

  /** Signs in by `login/` or `sociallogin/`. The session is open before the caller goes on; a failure has then been said. */
  async login(fields: Fields, endpoint: 'login/' | 'sociallogin/' = 'login/'): Promise<void> {
    try {
      await this.successLogin(await firstValueFrom(this.requests.post(endpoint, fields, 10_000)));
    } catch (error) {
      if (error instanceof HttpErrorResponse && error.status === 401) this.statusBar.showWrongLogin();
      else this.statusBar.showFailure();
      throw new RequestFailed('The log-in failed.');
    }
  }

  private async successLogin(reply: unknown): Promise<void> {
    const jwt = recordOf<{ jwt?: string }>(recordOf<{ response?: unknown }>(reply)?.response)?.jwt;
    const session = readToken(jwt);
    if (!jwt || !session) throw new Error('The log-in reply holds no usable token.');
    const former = this.medecin()?.data;
    const isBack = former?.id_login === session.data.id_login;
    if (isBack) {
      await this.device.renewToken(jwt);
    } else {
      if (former) await this.logout();
      await this.device.remove('reset-request');
      await this.device.set('access_token', jwt);
      await this.device.set('Notifications', '[]');
      await this.device.set('Auth', true);
    }
    this.open(jwt, session);
    void this.tellAddress(session);
    this.ready.next();
  }

  private open(jwt: string, session: SessionToken): void {
    // A log-in over the open page goes on there; any other one leads to the role's first screen.
    const goesOn = this.expired && this.isAuthenticated();
    this.expired = false;
    this.requests.caller = { ...session.data, jwt };
    this.medecin.set(session);
    if (!goesOn) this.authenticationState.next(true);
    else this.connectivity.regained.next(true);
    this.opening.next(session.data);
  }

  private async tellAddress(session: SessionToken): Promise<void> {
    const here = stillHere();
    try {
      const { ip } = await this.requests.getExt<{ ip: string }>(environment.ipEcho, { format: 'json' });
      if (here()) await this.requests.write('updateUserInfo/', { tokenid: session.data.id_token, ip, device: 'Android' }, { quiet: true });
    } catch {
      // The address is only a help for the account's owner: without it the log-in stands.
    }
  }

  /** The check at start; links and pushes wait for it. */
  async firstCheck(): Promise<void> {
    if (!(await this.device.get('firstOpen'))) await this.device.set('firstOpen', true);
    await this.checkToken();
  }

  /** Restores the stored session; without one, applies the stored language or lets the visitor choose it. */
  async checkToken(): Promise<void> {
    const jwt = await this.device.get('access_token');
    const session = readToken(jwt);
    if (jwt && session) {
      this.open(jwt, session);
    } else {
      await this.device.remove('access_token');
      const lang = await this.language.stored();
      if (lang) {
        await this.language.use(lang);
        void this.navigation.navigateRoot('/user-dashbord', { animated: false });
      } else {
        this.choosing = this.chooseLanguage().finally(() => (this.choosing = null));
      }
    }
    this.ready.next();
  }

  private async chooseLanguage(): Promise<void> {
    await this.countries.choose(0, true).closed;
    // A link may have opened its page underneath.
    if (atStart(this.router.url)) await this.navigation.navigateRoot('/user-dashbord');
  }

  /** Ends the session and opens the log-in screen as the first page, so that nothing of the former user is left behind or above it. */
  async logout(): Promise<void> {
    const identity = this.medecin()?.data;
    this.expired = false;
    // What is put away now still lies under the login of the person who leaves.
    if (identity) {
      this.ending.next(identity);
      endStay();
    }
    this.requests.caller = null;
    this.medecin.set(null);
    this.authenticationState.next(false);
    await this.device.remove('access_token');
    await this.device.set('Auth', false);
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
}
