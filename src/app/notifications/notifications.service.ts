import { inject, Injector, Service } from '@angular/core';
import { Router } from '@angular/router';
import { NavController } from '@ionic/angular/nav-controller';
import { firstValueFrom } from 'rxjs';
import { ThirdPartyApiService } from '../account/third-party-api.service';
import { Agenda } from '../agenda/agenda.service';
import { DoctorNotifications } from '../agenda/doctor-notifications.service';
import { Dashboard, paneOf, panes } from '../core/dashboard.service';
import { FirstScreen } from '../core/first-screen.service';
import { readJson, recordOf } from '../core/form';
import { Destination, Guide } from '../core/guide.service';
import { Occupied } from '../core/occupied.service';
import { Panels } from '../core/panels';
import { PopUps } from '../core/pop-ups.service';
import { RemoteConfigService } from '../core/remote-config.service';
import { Requests } from '../core/requests.service';
import { screenChangedByItself } from '../core/second-tap';
import { Session } from '../core/session.service';
import { UnreadCounts } from '../core/unread-counts.service';
import { Files } from '../device/files';
import { Notices } from '../device/notices';
import { PhonePlatform } from '../device/platform';
import { Pushes } from '../device/pushes';
import { DoctorProfiles } from '../doctors/doctor-profiles.service';
import { MessageNotices } from '../live/message-notices.service';
import type { SupportMessage } from '../records/notification';
import type { PushMessage } from '../records/push-message';
import { idOf } from './link-table';
import { PushAddress } from './push-address.service';

const doctorTypes = ['/agenda', '/inbox', '/questions', '/statistique', '/notifications', '/parametre'];
const patientTypes = ['/user-notification', '/user-agenda', '/user-messages'];
const readingTypes = ['/assist-tech', '/poser-ma-question', '/publishing', '/pharmaceuticals', '/magazine'];
/** Pushes whose panels lie over others, and take none away. */
const panelTypes = [...readingTypes, '/vantu-phone'];
/** Pushes that change no screen. */
const quietTypes = ['/user-chat', '/remote-config-updated'];
/** Pushes for everybody; all others are for the person who is signed in. */
const publicTypes = [...readingTypes, '/quenna', '/doctorDetails', '/remote-config-updated'];

interface ChatOption {
  name?: string;
  speciality?: string;
  img?: string;
}

/** Turns each push into one action. */
@Service()
export class NotificationsService {
  private readonly address = inject(PushAddress);
  private readonly auth = inject(Session);
  private readonly config = inject(RemoteConfigService);
  private readonly dashboard = inject(Dashboard);
  private readonly files = inject(Files);
  private readonly firstScreen = inject(FirstScreen);
  private readonly guide = inject(Guide);
  private readonly injector = inject(Injector);
  private readonly messageNotices = inject(MessageNotices);
  private readonly navigation = inject(NavController);
  private readonly notices = inject(Notices);
  private readonly occupied = inject(Occupied);
  private readonly panels = inject(Panels);
  private readonly platform = inject(PhonePlatform);
  private readonly profiles = inject(DoctorProfiles);
  private readonly popUps = inject(PopUps);
  private readonly pushes = inject(Pushes);
  private readonly requests = inject(Requests);
  private readonly router = inject(Router);
  private readonly thirdParty = inject(ThirdPartyApiService);
  private readonly unread = inject(UnreadCounts);

  /** The stored session, if any, has been restored: from then on a push knows whom it meets. */
  private readonly ready = firstValueFrom(this.auth.ready);

  /** Only a practice has an agenda: a patient's start makes none. */
  private get agenda(): Agenda {
    return this.injector.get(Agenda);
  }

  /** Starts to listen for pushes, once, on a phone. */
  async start(): Promise<void> {
    if (!this.platform.native) return;
    this.auth.ending.subscribe(() => void Promise.all([this.notices.clear(), this.files.forget()]));
    this.pushes.messages.subscribe((push) => this.receive(push));
    this.notices.taps.subscribe((data) => this.receive({ data, tapped: true }));
    const registered = this.address.start();
    const launcher = await this.pushes.launchMessage();
    if (launcher) this.receive({ ...launcher, tapped: true });
    await registered;
  }

  /** Asks the server for a push to another user; `route` is its type there. */
  sendNotification(
    id: string,
    idLogin: string,
    title: string,
    desc: string,
    route: '/user-chat' | '/vantu-phone',
    options: object | null,
  ): void {
    void this.requests.write(
      'sendnotif/',
      { i_login: idLogin, title, desc, type: route, id, option: options && JSON.stringify(options) },
      { quiet: true },
    );
  }

  private receive(push: PushMessage): void {
    this.ready
      .then(() => (push.tapped ? this.firstScreen.opened() : this.firstScreen.settled))
      .then(async () => void (await (push.tapped ? this.lead(push) : this.arrive(push))))
      // A failed request has been said already, and a push that can't be read leads nowhere.
      .catch(() => undefined);
  }

  private lead(push: PushMessage): Promise<boolean> {
    const names = push.tapped && readingTypes.includes(push.data['type'] ?? '');
    return this.guide.lead(async () => (await this.notifcationRooting(push)) ?? (names ? () => this.popUps.gone() : undefined));
  }

  /** A push that nobody tapped acts by itself only where it interrupts nothing. */
  private async arrive(push: PushMessage): Promise<void> {
    const { type } = push.data;
    // The push is for somebody who was signed in here before.
    if (!type || (!publicTypes.includes(type) && !this.auth.isAuthenticated())) return;
    if (quietTypes.includes(type)) return void (await this.notifcationRooting(push))?.();
    if (this.auth.isAuthenticatedPatient()) void this.unread.getPatientNotifaction();
    const onShow = () => [this.router.url, this.dashboard.index(), this.popUps.shown.size].join();
    const before = onShow();
    if (!this.occupied.now({ panels: !panelTypes.includes(type) }) && (await this.lead(push))) {
      if (onShow() !== before) screenChangedByItself();
      return;
    }
    // The agenda beneath must not offer the time that a patient has just taken.
    if (type === '/agenda' && this.auth.isAuthenticatedMedecin()) this.agenda.refresh();
    await this.notices.show({ title: push.title || 'Vantu', text: push.body ?? '', about: push.data });
  }

  /** What a push leads to. It comes from outside: its ids, addresses and types count only when they are what they should be. */
  private async notifcationRooting(push: PushMessage): Promise<Destination | undefined> {
    const {
      data: { type, detail: text = '' },
      tapped,
    } = push;
    if (!type) return undefined;
    const readable = recordOf<Record<string, unknown>>(readJson(text));
    const detail = readable ?? {};
    const id = idOf(String(detail['id'] ?? ''));
    const practice = !!this.auth.isAuthenticatedMedecin();
    switch (type) {
      case '/assist-tech':
        return () => this.panels.support(supportMessage(detail));
      case '/vantu-phone':
        return practice ? () => this.panels.calls() : undefined;
      case '/user-chat':
        return id ? this.chat(id, recordOf<ChatOption>(readJson(String(detail['option']))) ?? {}, push) : undefined;
      case '/remote-config-updated':
        return () => this.config.renew(text);
      case '/poser-ma-question':
        return tapped || !practice ? () => this.panels.askQuestion() : undefined;
      case '/quenna':
        return readable ? () => this.panels.game(readable['game'] === 'slot' ? 'slot' : 'wheel') : undefined;
      case '/doctorDetails':
        return id ? () => this.profiles.open(id, { routing: true }) : undefined;
      case '/publishing':
        return this.panels.findQuestion(id);
      case '/pharmaceuticals':
        return this.panels.findMedicine(id);
      case '/magazine':
        return this.panels.findArticle(id, detail['categorie'] == null ? null : String(detail['categorie']));
      default:
        return this.byRole(type, readable, push);
    }
  }

  /** A tapped message opens the conversation; one that arrives in the open app is announced there. */
  private chat(id: string, { name = '', speciality = '', img = '' }: ChatOption, push: PushMessage): Destination {
    if (push.tapped) return this.forAccount(push, () => this.navigation.navigateForward('/user-chat', { queryParams: { id } }));
    return () => this.messageNotices.pushed({ id, name: name || push.title || '', txt: push.body ?? '', img, speciality });
  }

  private byRole(type: string, detail: Readonly<Record<string, unknown>> | null, push: PushMessage): Destination | undefined {
    if (this.auth.isAuthenticatedMedecin()) return () => this.openDashboard(type, detail, push.tapped);
    const known = this.auth.isAuthenticatedPatient()
      ? this.router.config.some(({ path }) => `/${path}` === type)
      : [...doctorTypes, ...patientTypes].includes(type);
    if (!known) return undefined;
    return this.forAccount(push, async () => {
      // A teleconsultation's number begins with letters.
      const id = type === '/user-agenda' ? /^(TC)?\d+$/.exec(String(detail?.['id'] ?? ''))?.[0] : undefined;
      const shown = this.router.url.split('?')[0] === type;
      if (id || !shown) await this.navigation.navigateForward(type, { queryParams: id ? { id } : {} });
      if (shown) this.firstScreen.shownAgain.next(type);
    });
  }

  /** A visitor is asked to sign in, and then led on. */
  private forAccount(push: PushMessage, open: Destination): Destination {
    if (this.auth.isAuthenticated()) return open;
    return async () => {
      await this.navigation.navigateForward('/new-login');
      const lead = () => {
        this.thirdParty.loginFromRequired.set(null);
        return this.lead(push);
      };
      this.thirdParty.loginFromRequired.set({ lead });
    };
  }

  /** Leads to a pane of the dashboard; a push that names none is about an appointment. */
  private async openDashboard(type: string, detail: Readonly<Record<string, unknown>> | null, tapped: boolean): Promise<void> {
    const part = paneOf(type);
    if (part === undefined && type !== '/notifications' && detail) return this.agenda.announce(detail, tapped);
    const wanted = detail?.['rooting'];
    const there = await this.dashboard.open(part ?? panes.agenda, typeof wanted === 'string' ? wanted : undefined);
    if (there && type === '/notifications') void this.injector.get(DoctorNotifications).open();
  }
}

/** Only texts count as texts, whatever else may have come. */
function supportMessage(detail: Readonly<Record<string, unknown>>): SupportMessage {
  const text = (name: string) => (typeof detail[name] === 'string' ? detail[name] : '');
  return {
    title: text('title'),
    text: text('text'),
    image: text('image'),
    link: text('link'),
    link_button: text('link_button'),
    video: ['true', '1'].includes(String(detail['video'])),
  };
}
