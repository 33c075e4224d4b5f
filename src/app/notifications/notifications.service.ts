import { inject, Service } from '@angular/core';
import { Router } from '@angular/router';
import { NavController } from '@ionic/angular/nav-controller';
import { filter, firstValueFrom } from 'rxjs';
import { Connectivity } from '../device/network';
import { Notices } from '../device/notices';
import { PhonePlatform } from '../device/platform';
import { Pushes } from '../device/pushes';
import { DeviceStore } from '../device/store';
import type { PushMessage } from '../records/push-message';
import type { SessionIdentity } from '../records/session';
import { DoctorLinks } from './doctor-links.service';
import { Agenda } from '../agenda/agenda.service';
import { DoctorNotifications } from '../agenda/doctor-notifications.service';
import { Dashboard, paneOf, panes } from '../core/dashboard.service';
import { FirstDrawing } from '../core/first-drawing.service';
import { FirstScreen } from '../core/first-screen.service';
import { readJson, recordOf } from '../core/form';
import { Requests } from '../core/requests.service';
import { idOf } from './link-table';
import { Occupied } from './occupied.service';
import { MessageNotices } from '../live/message-notices.service';
import { Panels, type SupportMessage } from '../core/panels.service';
import { RemoteConfigService } from '../core/remote-config.service';
import { Session } from '../core/session.service';
import { StoreService } from '../core/store.service';

const doctorTypes = ['/agenda', '/inbox', '/questions', '/statistique', '/notifications', '/parametre'];
const patientTypes = ['/user-notification', '/user-agenda', '/user-messages'];
/** They change no screen. */
const quietTypes = ['/user-chat', '/remote-config-updated'];
/** They are meant for everybody; all others for the person who is signed in. */
const publicTypes = ['/assist-tech', '/remote-config-updated', '/poser-ma-question', '/quenna', '/doctorDetails', '/publishing', '/pharmaceuticals', '/magazine'];

interface ChatOption {
  name?: string;
  speciality?: string;
  img?: string;
}

/** Registers this phone for pushes, and turns each push into one action. */
@Service()
export class NotificationsService {
  private readonly agenda = inject(Agenda);
  private readonly auth = inject(Session);
  private readonly bus = inject(StoreService);
  private readonly config = inject(RemoteConfigService);
  private readonly connectivity = inject(Connectivity);
  private readonly dashboard = inject(Dashboard);
  private readonly device = inject(DeviceStore);
  private readonly doctors = inject(DoctorLinks);
  private readonly firstDrawing = inject(FirstDrawing);
  private readonly firstScreen = inject(FirstScreen);
  private readonly messages = inject(MessageNotices);
  private readonly navigation = inject(NavController);
  private readonly notices = inject(Notices);
  private readonly occupied = inject(Occupied);
  private readonly panels = inject(Panels);
  private readonly platform = inject(PhonePlatform);
  private readonly pushes = inject(Pushes);
  private readonly bookings = inject(DoctorNotifications);
  private readonly requests = inject(Requests);
  private readonly router = inject(Router);

  /** The stored session, if any, has been restored: from then on a push knows whom it meets. */
  private readonly ready = firstValueFrom(this.auth.ready);

  /** Pushes that wait among the phone's notices, by the id of theirs. */
  private lastNotice = 1000;
  private readonly waiting = new Map<number, PushMessage>();

  /** Starts all of it, once, on a phone. */
  async start(): Promise<void> {
    if (!this.platform.native) return;
    this.auth.ending.subscribe((identity) => void this.leave(identity));
    this.connectivity.changes.pipe(filter(Boolean)).subscribe(() => void this.register());
    this.pushes.tokenChanges.subscribe((token) => this.useToken(token));
    this.pushes.messages.subscribe((push) => this.receive(push));
    this.notices.taps.subscribe((id) => this.openNotice(id));
    const launcher = await this.pushes.launchMessage();
    if (launcher) this.receive({ ...launcher, tapped: true }, true);
    void this.firstDrawing.done.then(() => this.followTopics());
    await this.register();
  }

  /** What came for him, and still comes, is not for this phone any more. */
  private async leave({ id_login }: SessionIdentity): Promise<void> {
    this.waiting.clear();
    void this.notices.clear();
    const { fcm_token } = this.bus;
    if (fcm_token) await this.device.set('former-push-owner', { id_login, fcm_token });
    await this.register();
  }

  /** Finds out where pushes reach this phone. What doesn't work now is done with the next connection, or at the next start. */
  private async register(): Promise<void> {
    await this.forgetFormer().catch(() => undefined);
    await this.pushes.token().then((token) => this.useToken(token), () => undefined);
  }

  /** Nothing reaches a former user here once his address is given up; the server needn't send it either. */
  private async forgetFormer(): Promise<void> {
    const former = await this.device.get('former-push-owner');
    if (!former) return;
    const giveUp = async () => {
      if ((await this.pushes.token()) !== former.fcm_token) return;
      await this.pushes.forgetToken();
      this.subscribe();
    };
    const [told] = await Promise.all([this.requests.write('fcmNotif/', { ...former, action: 'delete' }, { quiet: true }), giveUp()]);
    if (told) await this.device.remove('former-push-owner');
  }

  /** A phone that gets no token still follows its topics, as soon as it can. */
  private followTopics(): void {
    // The person may take long to answer, or never do.
    this.hasPermission().catch((error: unknown) => console.error(error));
    this.subscribe();
  }

  private subscribe(): void {
    const topics = ['android', 'remote-config-updated', 'banners', ...(this.config.isBeta ? ['internal-beta'] : [])];
    for (const topic of topics) this.pushes.subscribe(topic).catch((error: unknown) => console.error(error));
  }

  private async hasPermission(): Promise<void> {
    if ((await this.pushes.allowed()) || (await this.pushes.requestPermission())) await this.device.set('enableNotification', true);
  }

  /** Each request tells the server of it. Somebody signed in may have made his first ones without. */
  private useToken(token: string | null): void {
    if (token === this.bus.fcm_token) return;
    this.bus.fcm_token = token;
    const identity = this.auth.medecin()?.data;
    if (identity) void this.requests.write('fcmNotif/', { id_login: identity.id_login, action: 'refresh', fcm_token: token }, { quiet: true });
  }

  /** Asks the server for a push to another user; `route` is its type there. */
  sendNotification(id: string, idLogin: string, title: string, desc: string, route: '/user-chat' | '/vantu-phone', options: object | null): void {
    void this.requests.write('sendnotif/', { i_login: idLogin, title, desc, type: route, id, option: options && JSON.stringify(options) }, { quiet: true });
  }

  private receive(push: PushMessage, launched = false): void {
    this.ready
      .then(() => (launched ? this.firstScreen.opened() : this.firstScreen.settled))
      .then(() => (push.tapped ? this.firstScreen.lead(() => this.notifcationRooting(push)) : this.arrive(push)))
      // A failed request has been said already, and a push that can't be read leads nowhere.
      .catch(() => undefined);
  }

  /** A push that nobody tapped acts by itself only where it interrupts nothing. */
  private async arrive(push: PushMessage): Promise<void> {
    const { type } = push.data;
    // It is for somebody who was here before.
    if (type && !publicTypes.includes(type) && !this.auth.isAuthenticated()) return;
    if (!type || quietTypes.includes(type) || !this.occupied.now()) return this.notifcationRooting(push);
    // The agenda beneath must not offer the time that a patient has just taken.
    if (type === '/agenda' && this.auth.isAuthenticatedMedecin()) this.agenda.refresh();
    const id = ++this.lastNotice;
    this.waiting.set(id, push);
    await this.notices.show({ id, title: push.title || 'Vantu', text: push.body ?? '' });
  }

  private openNotice(id: number): void {
    const push = this.waiting.get(id);
    this.waiting.delete(id);
    if (push) this.receive({ ...push, tapped: true });
  }

  /** What a push does. It comes from outside: its ids, addresses and types count only when they are what they should be. */
  async notifcationRooting({ data, body, tapped }: PushMessage): Promise<void> {
    const { type, detail: text = '' } = data;
    if (!type) return;
    const readable = recordOf<Record<string, unknown>>(readJson(text));
    const detail = readable ?? {};
    const id = idOf(String(detail['id'] ?? ''));
    switch (type) {
      case '/assist-tech':
        await this.panels.support(supportMessage(detail));
        return;
      case '/vantu-phone':
        if (this.auth.isAuthenticatedMedecin()) await this.panels.calls();
        return;
      case '/user-chat':
        if (id) await this.openChat(id, recordOf<ChatOption>(readJson(String(detail['option']))), tapped ? null : (data['body'] || body || ''));
        return;
      case '/remote-config-updated':
        await this.config.renew(text);
        return;
      case '/poser-ma-question':
        await this.panels.askQuestion();
        return;
      case '/quenna':
        if (readable) await this.panels.game(readable['game'] === 'slot' ? 'slot' : 'wheel');
        return;
      case '/doctorDetails':
        await this.doctors.openDoctor(id);
        return;
      case '/publishing':
        await this.panels.openQuestiondetail(id);
        return;
      case '/pharmaceuticals':
        await this.panels.openMedicdetail(id);
        return;
      case '/magazine':
        await this.panels.openMagaeindetail(id, detail['categorie'] == null ? null : String(detail['categorie']));
        return;
      default:
        await this.openByRole(type, readable, tapped);
    }
  }

  /** A tapped message opens the conversation; one that arrives in the open app is announced there. */
  private async openChat(id: string, sender: ChatOption | null, arrived: string | null): Promise<void> {
    if (!sender) return;
    if (arrived === null) {
      // The conversation would put the log-in in place of all pages, from where the back key only leaves the app.
      if (!this.auth.isAuthenticated()) await this.navigation.navigateForward('/new-login');
      else await this.navigation.navigateForward('/user-chat', { queryParams: { id } });
      return;
    }
    const { name = '', speciality = '', img = '' } = sender;
    this.messages.pushed({ id, name, txt: arrived, img, speciality });
  }

  private async openByRole(type: string, detail: Readonly<Record<string, unknown>> | null, tapped: boolean): Promise<void> {
    const isPage = this.router.config.some(({ path }) => `/${path}` === type);
    if (this.auth.isAuthenticatedMedecin() || doctorTypes.includes(type)) {
      this.bus.Routing.next(true);
      await this.openDashboard(type, detail, tapped);
    } else if (patientTypes.includes(type) || (this.auth.isAuthenticatedPatient() && isPage)) {
      this.bus.Routing.next(true);
      if (this.router.url.split('?')[0] === type) this.firstScreen.shownAgain.next(type);
      else await this.navigation.navigateForward(this.auth.isAuthenticated() ? type : '/new-login');
    }
  }

  /** What names no part of the dashboard is about an appointment. */
  private async openDashboard(type: string, detail: Readonly<Record<string, unknown>> | null, tapped: boolean): Promise<void> {
    const part = paneOf(type);
    if (part === undefined && type !== '/notifications' && detail && this.auth.isAuthenticatedMedecin()) return this.agenda.announce(detail, tapped);
    const wanted = detail?.['rooting'];
    const there = await this.dashboard.open(part ?? panes.agenda, typeof wanted === 'string' ? wanted : undefined);
    if (there && type === '/notifications') void this.bookings.open();
  }
}

/** Only texts count as texts, whatever else may have come. */
function supportMessage(detail: Readonly<Record<string, unknown>>): SupportMessage {
  const text = (name: string) => (typeof detail[name] === 'string' ? detail[name] : '');
  return {
    title: text('title'), text: text('text'), image: text('image'), link: text('link'), link_button: text('link_button'),
    video: ['true', '1'].includes(String(detail['video'])),
  };
}
