/*
 * Gathers a secretary's page from two sources: the session gives the id of her doctor, and the
 * doctor account gives his name and picture. On creation it starts loading the followers, the
 * notifications and the calls side by side without waiting for any of them, so a slow answer
 * doesn't hold up the rest. A count whose request fails stays undefined rather than becoming zero.
 * Opening the chat and logging out happen only on request.
 */
import { Component, computed, inject, signal } from '@angular/core';
import { IonContent } from '@ionic/angular/ion-content';
import {
  callOutline,
  chatbubblesOutline,
  informationCircleOutline,
  notificationsOutline,
  peopleOutline,
  powerOutline,
  storefrontOutline,
} from 'ionicons/icons';
import { DoctorNotifications } from '../../agenda/doctor-notifications.service';
import { DoctorAccount } from '../../core/doctor-account.service';
import { LogOut } from '../../core/log-out.service';
import { Panels } from '../../core/panels';
import { PopUp } from '../../core/pop-ups.service';
import { Requests } from '../../core/requests.service';
import { Session } from '../../core/session.service';
import { underWay } from '../../core/under-way';
import { installedVersion, VersionCheck } from '../../core/version-check.service';
import { doctorPicture } from '../../doctors/doctor-picture';
import { DoctorProfiles } from '../../doctors/doctor-profiles.service';
import { Followers } from '../../follow/followers.service';
import { PageHeaderComponent } from '../../ui/bars/page-header/page-header.component';
import { FallbackPictureDirective } from '../../ui/pictures/fallback-picture.directive';
import { IonIcon } from '../../ui/pictures/ion-icon';
import type { AnsweringCallRecord } from '../repondeur/answering-calls';

/** A secretary's own page: her doctor, whom she can write to, and what the practice has her do. */
@Component({
  selector: 'app-secretary-setting',
  imports: [FallbackPictureDirective, IonContent, IonIcon, PageHeaderComponent],
  templateUrl: './secretary-setting.component.html',
  styleUrl: './secretary-setting.component.css',
  host: { dir: 'ltr', lang: 'fr' },
})
export class SecretarySettingComponent {
  private readonly doctorAccount = inject(DoctorAccount);
  private readonly auth = inject(Session);
  private readonly logOut = inject(LogOut);
  private readonly profiles = inject(DoctorProfiles);
  protected readonly doctorNotifications = inject(DoctorNotifications);
  protected readonly panels = inject(Panels);
  private readonly requests = inject(Requests);
  protected readonly versions = inject(VersionCheck);
  readonly popUp = inject<PopUp<undefined>>(PopUp);

  protected readonly icons = {
    callOutline,
    chatbubblesOutline,
    informationCircleOutline,
    notificationsOutline,
    peopleOutline,
    powerOutline,
    storefrontOutline,
  };
  /**
   * Read once, when the component is created, so a later change of session isn't followed here. It
   * is undefined without a session, and chating() then ends without opening anything.
   */
  private readonly identity = this.auth.medecin()?.data;
  protected readonly docName = computed(() => {
    // Missing or empty parts are dropped before joining, so no double spaces appear: type "Dr"
    // with no firstname and lastname "Martin" gives "Dr Martin". An account that hasn't loaded
    // gives an empty text.
    const { type, firstname, lastname } = this.doctorAccount.medecinData() ?? {};
    return [type, firstname, lastname].filter(Boolean).join(' ');
  });
  protected readonly img = computed(() => doctorPicture(this.doctorAccount.medecinData()?.image));
  /** How many patients follow the doctor; undefined until the server has told. */
  protected readonly followers = signal<number | undefined>(undefined);
  /** How many calls of the list's first page nobody has called back. */
  protected readonly calls = signal<number | undefined>(undefined);
  protected readonly version = installedVersion();
  protected readonly chatOpening = underWay();

  constructor() {
    // inject() works only while the component is being constructed, so the service has to be
    // fetched here and not in a later callback.
    void inject(Followers)
      .getFollows()
      .then(
        (list) => this.followers.set(list.length),
        () => undefined,
      );
    void this.doctorNotifications.load();
    void this.getCalls();
  }

  private async getCalls(): Promise<void> {
    const calls = await this.requests
      .list<AnsweringCallRecord>('repondeur/', { action: 'get', page: 0, id_doctor: this.identity?.id_doctor })
      .catch(() => null);
    // The optional chain covers the length too, so a failed request gives undefined, while an
    // empty page gives 0. Three calls with recalled "0", "1" and "0" give 2. The comparison is
    // with text, so a numeric 0 wouldn't be counted.
    this.calls.set(calls?.filter(({ recalled }) => recalled === '0').length);
  }

  /** Opens the secretary's conversation with her doctor. */
  protected async chating(): Promise<void> {
    await this.chatOpening.run(async () => {
      // The profile is read for the doctor's loginid, which addresses the conversation; the name
      // shown comes from the doctor account instead. No session or no profile means no chat.
      const doctor = this.identity && (await this.profiles.read(this.identity.id_doctor));
      if (!doctor) return;
      const { firstname = '', lastname = '' } = this.doctorAccount.medecinData() ?? {};
      await this.panels.chat({
        id: doctor.loginid ?? '',
        nom: `${firstname} ${lastname}`,
        specialite: '',
        img: 'assets/telemed/nurse.svg',
      });
    });
  }

  protected async logoutSec(): Promise<void> {
    // The page is closed before the session ends, so it isn't left open over whatever logging out
    // shows next. Logging out waits for the close to finish.
    await this.popUp.close();
    await this.logOut.run();
  }
}
