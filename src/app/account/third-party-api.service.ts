import { inject, Service } from '@angular/core';
import { NavController } from '@ionic/angular/nav-controller';
import { FirstScreen } from '../core/first-screen.service';
import { type Fields, readJson } from '../core/form';
import { Loading } from '../core/loading.service';
import { Panels } from '../core/panels';
import { personal } from '../core/personal';
import { Session } from '../core/session.service';
import { StatusMessages } from '../core/status-messages';
import { SocialSignIn } from '../device/social-sign-in';
import { DeviceStore } from '../device/store';
import { DoctorProfiles } from '../doctors/doctor-profiles.service';
import { VantuLinkService } from '../follow/vantu-link.service';
import type { LoginReturn } from '../records/session';

/** Social sign-in, and the way back to the screen that asked for a log-in. */
@Service()
export class ThirdPartyApiService {
  private readonly auth = inject(Session);
  private readonly device = inject(DeviceStore);
  private readonly firstScreen = inject(FirstScreen);
  private readonly vantuLink = inject(VantuLinkService);
  private readonly loading = inject(Loading);
  private readonly navigation = inject(NavController);
  private readonly panels = inject(Panels);
  private readonly profiles = inject(DoctorProfiles);
  private readonly socialSignIn = inject(SocialSignIn);
  private readonly statusBar = inject(StatusMessages);

  /** Where the next log-in leads. */
  readonly loginFromRequired = personal<LoginReturn | null>(() => null);
  /** The key of the teleconsultation whose link is being followed: a log-in on the way leads there, too. */
  readonly telekey = personal<string | null>(() => null);

  constructor() {
    // A doctor's appointments are copied to his Google account, which stays; a patient has only signed in with his.
    this.auth.ending.subscribe(({ id_patient }) => void (id_patient && this.device.remove('googleUser')));
  }

  /** Signs in with a Facebook account; false when it did not work or was cancelled, which has then been said. */
  facebookLogin(): Promise<boolean> {
    return this.signIn(
      'Erreur lors de la connexion avec Facebook account.',
      'Erreur lors de la connexion avec facebook account.',
      async () => {
        const { id, name, email, first_name, token } = await this.socialSignIn.facebook();
        return {
          email: email ?? '',
          userId: id,
          displayName: first_name,
          familyName: name,
          givenName: name,
          client: 'facebook',
          provider_token: token,
        };
      },
    );
  }

  /** Signs in with a Google account; false when it did not work or was cancelled, which has then been said. */
  GoogleLogin(): Promise<boolean> {
    return this.signIn('Erreur lors de la connexion avec google account.', 'Erreur lors de la connexion avec google account.', async () => {
      const { email, userId, displayName, familyName, givenName, token } = await this.socialSignIn.google();
      return { email, userId, displayName, familyName, givenName, client: 'google', provider_token: token };
    });
  }

  private showErrAccount(message: string): void {
    this.statusBar.showNotifs(message, 'google', false, 'danger');
  }

  /** Takes the patient back to what asked for the log-in, on top of his home. */
  async rediraction(): Promise<void> {
    await this.firstScreen.settled;
    // A link that is choosing the screen has kept the home from opening: the way back must not end at the log-in.
    await this.firstScreen.home();
    const record = this.loginFromRequired();
    const telekey = this.telekey();
    if (!record) return telekey === null ? undefined : this.go('/user-telemedcine', { room: telekey });
    if (record.lead) return void (await record.lead());
    if (record.from === 'user-telemed-menu' && record.route === 'start')
      return this.go('/user-telemedcine', { room: record.room, route: record.route });
    if (record.from === 'vantulink') return void (await this.vantuLink.scan());
    if (record.from === 'deep-vantulink' && record.doctor) {
      return void this.vantuLink.followLink({ doctor: record.doctor, src: record.source, id: record.appointment });
    }
    if (record.from === 'user-question') return this.backToQuestion(record);
    if (record.from === 'user-doctor-detais') return this.backToDoctor(record);
    return record.room ? this.go('/user-telemedcine', { room: record.room }) : this.go('/user-telemed-menu');
  }

  private async backToQuestion({ room, quest }: LoginReturn): Promise<void> {
    // An opener within the app may give `room` as a number.
    if (Number(room) !== 1) return this.go('/user-question', { from: room || 'new-login', quest });
    await this.panels.askQuestion();
  }

  private async backToDoctor({ room }: LoginReturn): Promise<void> {
    const doctor = readJson<{ id: string }>(room);
    if (!doctor) return;
    this.profiles.ChatLogin.set(true);
    return this.profiles.open(doctor.id);
  }

  private async go(path: string, queryParams: Record<string, string | undefined> = {}): Promise<void> {
    await this.navigation.navigateForward(path, { queryParams });
  }

  private async signIn(failed: string, refused: string, account: () => Promise<Fields>): Promise<boolean> {
    let fields: Fields;
    try {
      fields = await account();
    } catch {
      this.showErrAccount(failed);
      return false;
    }
    try {
      await this.loading.during(() => this.auth.login(fields, 'sociallogin/'));
    } catch {
      this.showErrAccount(refused);
      return false;
    }
    // Only an account that the server has accepted is remembered.
    if (fields['client'] === 'google') await this.device.set('googleUser', String(fields['email']));
    else await this.device.set('FacebookUser', { id: String(fields['userId']), img: '' });
    return true;
  }
}
