import { inject, Service } from '@angular/core';
import { Router } from '@angular/router';
import { NavController } from '@ionic/angular/nav-controller';
import { firstValueFrom } from 'rxjs';
import { PhonePlatform } from '../device/platform';
import { Pushes } from '../device/pushes';
import { DeviceStore } from '../device/store';
import type { PushMessage } from '../records/push-message';
import { DoctorLinks } from './doctor-links.service';
import { Countdown } from '../core/countdown';
import { EndpointService } from '../core/endpoint.service';
import { FirstScreen } from '../core/first-screen.service';
import { readJson, recordOf } from '../core/form';
import { idOf } from './link-table';
import { Panels } from '../core/panels.service';
import { RemoteConfigService } from '../core/remote-config.service';
import { StoreService } from '../core/store.service';

const doctorTypes = ['/agenda', '/inbox', '/questions', '/statistique', '/notifications', '/parametre'];
const patientTypes = ['/user-notification', '/user-agenda', '/user-messages'];

interface ChatOption {
  name?: string;
  speciality?: string;
  img?: string;
}

/** Registers this phone for pushes, and turns each push into one action. */
@Service()
export class NotificationsService {
  private readonly auth = inject(EndpointService);
  private readonly bus = inject(StoreService);
  private readonly card = new Countdown();
  private readonly config = inject(RemoteConfigService);
  private readonly device = inject(DeviceStore);
  private readonly doctors = inject(DoctorLinks);
  private readonly firstScreen = inject(FirstScreen);
  private readonly navigation = inject(NavController);
  private readonly panels = inject(Panels);
  private readonly platform = inject(PhonePlatform);
  private readonly pushes = inject(Pushes);
  private readonly router = inject(Router);

  /** The stored session, if any, has been restored: from then on a push knows whom it meets. */
  private readonly ready = firstValueFrom(this.auth.ready);

  /** Starts all of it, once, on a phone. */
  async start(): Promise<void> {
    if (!this.platform.native) return;
    this.pushes.tokenChanges.subscribe((token) => this.refreshToken(token));
    this.pushes.messages.subscribe((push) => this.receive(push));
    const launcher = await this.pushes.launchMessage();
    if (launcher) this.receive({ ...launcher, tapped: true }, true);
    // The person may take long to answer, or never do.
    this.hasPermission().catch((error: unknown) => console.error(error));
    this.bus.fcm_token = await this.pushes.token();
    const topics = ['android', 'remote-config-updated', 'banners', ...(this.config.isBeta ? ['internal-beta'] : [])];
    for (const topic of topics) await this.pushes.subscribe(topic);
  }

  private async hasPermission(): Promise<void> {
    if ((await this.pushes.allowed()) || (await this.pushes.requestPermission())) await this.device.set('enableNotification', true);
  }

  private refreshToken(token: string): void {
    this.bus.fcm_token = token;
    const identity = this.auth.medecin()?.data;
    if (identity) this.auth.tell('fcmNotif/', { id_login: identity.id_login, action: 'refresh', fcm_token: token });
  }

  /** Asks the server for a push to another user; `route` is its type there. */
  sendNotification(id: string, idLogin: string, title: string, desc: string, route: '/user-chat' | '/vantu-phone', options: object | null): void {
    this.auth.tell('sendnotif/', { i_login: idLogin, title, desc, type: route, id, option: options && JSON.stringify(options) });
  }

  private receive(push: PushMessage, launched = false): void {
    this.ready
      .then(() => (launched ? this.firstScreen.opened() : this.firstScreen.settled))
      .then(() => (push.tapped ? this.firstScreen.lead(() => this.notifcationRooting(push)) : this.notifcationRooting(push)))
      // A failed request has been said already, and a push that can't be read leads nowhere.
      .catch(() => undefined);
  }

  /** What a push does. It comes from outside: its ids, addresses and types count only when they are what they should be. */
  async notifcationRooting({ data, body, tapped }: PushMessage): Promise<void> {
    const { type, detail: text = '' } = data;
    if (!type) return;
    const detail = recordOf<Record<string, unknown>>(readJson(text)) ?? {};
    const id = idOf(String(detail['id'] ?? ''));
    switch (type) {
      case '/assist-tech':
        await this.panels.support({ title: String(detail['title'] ?? ''), text: String(detail['text'] ?? '') });
        return;
      case '/vantu-phone':
        if (this.auth.isAuthenticatedMedecin()) await this.panels.calls();
        return;
      case '/user-chat':
        if (id) await this.openChat(id, recordOf<ChatOption>(readJson(String(detail['option']))) ?? {}, tapped ? null : (data['body'] || body || ''));
        return;
      case '/remote-config-updated':
        this.config.publish(text);
        return;
      case '/poser-ma-question':
        await this.panels.askQuestion();
        return;
      case '/quenna':
        await this.panels.game(detail['game'] === 'slot' ? 'slot' : 'wheel');
        return;
      case '/doctorDetails':
        await this.doctors.openDoctordetail(id);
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
        await this.openByRole(type, text);
    }
  }

  /** A tapped message opens the conversation; one that arrives in the open app shows a card for four seconds. */
  private async openChat(id: string, { name = '', speciality = '', img = '' }: ChatOption, arrived: string | null): Promise<void> {
    if (arrived === null) {
      await this.navigation.navigateForward('/user-chat', { queryParams: { id, nom: name, specialite: speciality, img } });
      return;
    }
    this.bus.newMsg.next({ name, txt: arrived, img });
    this.card.start(4000, () => this.bus.newMsg.next(null));
  }

  private async openByRole(type: string, data: string): Promise<void> {
    const isPage = this.router.config.some(({ path }) => `/${path}` === type);
    if (this.auth.isAuthenticatedMedecin() || doctorTypes.includes(type)) {
      this.auth.Routing.next(true);
      await this.firstScreen.openDashboard(type, data);
    } else if (patientTypes.includes(type) || (this.auth.isAuthenticatedPatient() && isPage)) {
      this.auth.Routing.next(true);
      await this.navigation.navigateForward(this.auth.isAuthenticated() ? type : '/new-login');
    }
  }
}
