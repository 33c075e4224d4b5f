import { inject, Service } from '@angular/core';
import { NavController } from '@ionic/angular/nav-controller';
import { Router } from '@angular/router';
import { take } from 'rxjs';
import { environment } from '../../environments/environment';
import { Links } from '../device/links';
import { PageBrowser } from '../device/page-browser';
import { StatusBar } from '../device/status-bar';
import type { PatientRdvRecord } from '../records/patient-rdv';
import { decodeURIs, decodeUrlSuffix, isOurs, readUrl } from '../core/links';
import { DoctorLinks } from './doctor-links.service';
import { DoctorProfiles } from '../core/doctor-profiles.service';
import { FirstScreen } from '../core/first-screen.service';
import { recordOf } from '../core/form';
import { knownLanguage, LanguageService } from '../core/language.service';
import { Requests } from '../core/requests.service';
import { Session } from '../core/session.service';
import { StatusMessages } from '../core/status-messages';
import { askQuestion, idOf, LinkMatch, matchLink } from './link-table';
import { Panels } from '../core/panels.service';
import { PopUps } from '../core/pop-ups.service';
import { StoreService } from '../core/store.service';
import { SuccessAlerts } from '../core/success-alert.service';
import { VideoRoom } from '../live/video-room';
import type { FollowLinkHost } from '../account/vantulink-login/vantulink-login.component';
import { FollowLink, followLink, followPaths } from '../follow/follow-link';
import { VantuLinkService } from '../follow/vantu-link.service';

const gone = ['Annulé', 'Supprimé'];

/** Opens what the links of the platform's web pages name. */
@Service()
export class DeeplinkService implements FollowLinkHost {
  private readonly alerts = inject(SuccessAlerts);
  private readonly auth = inject(Session);
  private readonly bus = inject(StoreService);
  private readonly doctors = inject(DoctorLinks);
  private readonly firstScreen = inject(FirstScreen);
  private readonly follows = inject(VantuLinkService);
  private readonly language = inject(LanguageService);
  private readonly links = inject(Links);
  private readonly navigation = inject(NavController);
  private readonly pages = inject(PageBrowser);
  private readonly panels = inject(Panels);
  private readonly popUps = inject(PopUps);
  private readonly profiles = inject(DoctorProfiles);
  private readonly requests = inject(Requests);
  private readonly rooms = inject(VideoRoom);
  private readonly router = inject(Router);
  private readonly status = inject(StatusMessages);
  private readonly statusBar = inject(StatusBar);
  private readonly previewTexts = this.language.section('rdv-preview');

  constructor() {
    this.auth.ready.pipe(take(1)).subscribe(() => this.setupDeeplinks());
  }

  /** Follows the link that launched the app, above the first screen, and those opened while it runs. */
  private setupDeeplinks(): void {
    this.links.opened.subscribe((link) => this.follow(link));
    this.links.launch().then(async (link) => {
      if (!link) return;
      await this.firstScreen.opened();
      this.follow(link);
    }, (error: unknown) => console.error(error));
  }

  /** Leads where a link says, over whatever is open. */
  follow(link: string): void {
    // A failed request has been said already, and a link that can't be read leads nowhere.
    this.firstScreen.lead(() => this.open(link)).catch(() => undefined);
  }

  /** Opens a link: a short link of the platform, a web page that the app knows, or any other page in a browser. */
  async open(link: string): Promise<void> {
    const url = readUrl(link);
    if (!url) return;
    if (!isOurs(url)) {
      this.browse(url);
      return;
    }
    if (await this.DynamicDeepRooting(link)) return;
    const match = matchLink(url);
    if (match) await this.openMatch(match);
    else this.browse(url);
  }

  private browse({ href }: URL): void {
    this.pages.open(href, { bars: false, fresh: true });
  }

  // ── Short links ───────────────────────────────────────────────────────────

  /** Opens a link that was made to be shared; false when it is none. */
  async DynamicDeepRooting(link: string): Promise<boolean> {
    const text = decodeURIs(link);
    const [, , , first = '', second = '', third = ''] = text.replace(/[?#].*/, '').split('/');
    if (text.includes('teleconsult:')) {
      await this.speak(readUrl(link)?.searchParams.get('lang'));
      await this.openLink(text.slice(text.lastIndexOf(':') + 1).replace(/&.*/, '').slice(0, 10));
    } else if (followPaths.includes(first) && second) await this.handleVantulinkBehavior(link);
    else if (first === 'app' && third) await this.openUserRdv(String(decodeUrlSuffix(third, 'beta')));
    else if (first === 'quenna') await this.panels.game(third === 'slot' ? 'slot' : 'wheel');
    else if (first === 'praticien' && second === 'agenda') await this.openAgenda();
    else return false;
    return true;
  }

  private async openAgenda(): Promise<void> {
    await this.takeOver();
    await this.navigation.navigateRoot(this.auth.isAuthenticatedMedecin() ? '/doctor-dash' : '/new-login');
  }

  /** A doctor's own link: patients follow him, visitors are asked to sign in first. */
  private async handleVantulinkBehavior(link: string): Promise<void> {
    const named = followLink(link);
    if (!named) return;
    await this.takeOver();
    if (!this.auth.isAuthenticatedMedecin()) await this.language.choose(link.includes('profil') ? 'fr' : 'ar');
    if (this.auth.isAuthenticated()) await this.followLink(named.doctor, named.src, named.id);
    else await this.offerLogin(named);
  }

  /** A patient follows the doctor of a link; a doctor is shown how that works. */
  async followLink(doctor: string, src?: string, id?: string): Promise<boolean> {
    if (!this.auth.isAuthenticatedMedecin()) return this.addFollowVantulink(doctor, src, id);
    await this.navigation.navigateRoot('/doctor-dash');
    void this.follows.ShowVantulinkInfo(doctor, true);
    return true;
  }

  /** Follows the doctor, ties the link's appointment to the patient and leads home; false when the request did not get through. */
  private async addFollowVantulink(doctor: string, source?: string, appointment?: string): Promise<boolean> {
    const outcome = await this.follows.follow(doctor, source, appointment);
    if (outcome === 'failed') return false;
    await this.navigation.navigateRoot('/user-dashbord');
    if (outcome === 'error') return true;
    void this.follows.congratulate(doctor, outcome === 'added');
    this.bus.favoris.next({ doctor });
    return true;
  }

  private async offerLogin({ doctor: key, src, id }: FollowLink): Promise<void> {
    const doctor = await this.profiles.read(key);
    if (!doctor) return;
    await this.popUps.modal(() => import('../account/vantulink-login/vantulink-login.component').then((m) => m.VantulinkLoginComponent), { doctor, src, id, deeplink: this });
  }

  /** Shows the appointment of a text message, without a log-in. */
  private async openUserRdv(appointement_id: string): Promise<void> {
    await this.takeOver();
    const appointment = recordOf<PatientRdvRecord>(await this.requests.read('patient/rdv/', { action: 'get', appointement_id }));
    // The server answers with a record of another kind when there is none.
    if (appointment?.status && !gone.includes(appointment.status)) {
      await this.panels.appointment(appointment);
      return;
    }
    await this.navigation.navigateRoot('/user-dashbord');
    await this.alerts.showSuccessAlert('expired', this.previewTexts().popover_expired, this.language.direction());
  }

  // ── Web pages ─────────────────────────────────────────────────────────────

  private async openMatch(match: LinkMatch): Promise<void> {
    const { path, host, args } = match;
    await this.speak(args['lang']);
    if (askQuestion.includes(path)) await this.panels.askQuestion();
    else if (args['keydoctor']) await this.doctors.openKey(args['keydoctor'], match);
    else if (args['specialite']) await this.doctors.openPlace(match);
    else if (args['keyquestion']) await this.panels.openQuestiondetail(idOf(args['keyquestion']));
    else if (args['keymedic']) await this.panels.openMedicdetail(idOf(args['keymedic']));
    else if (args['keymagazin']) await this.panels.openMagaeindetail(idOf(args['keymagazin']), null);
    else if (args['keyavis'] || args['StatusPhar']) return;
    else if (args['mode']) await this.openMode(args['mode'], args['cat'] ?? null);
    else if (args['telekey']) await (args['telekey'] === 'tobR' ? undefined : this.openLink(args['telekey']));
    else if (args['JitsiMeetRoom'] && host === environment.guestRoomHost) this.OpenJitsiRoom(args['JitsiMeetRoom']);
    else if (path.includes('/question-medicale')) await this.navigation.navigateForward('/user-question');
    else if (path.includes('/magazine-medical')) await this.navigation.navigateForward('/user-magasin');
    else if (path.includes('/medicament')) await this.navigation.navigateForward('/user-medicament');
  }

  /** Takes the language that a link asks for, if the app has it. */
  private async speak(code: unknown): Promise<void> {
    const lang = knownLanguage(code);
    if (lang) await this.language.choose(lang);
  }

  private async openMode(mode: string, category: string | null): Promise<void> {
    const [kind, key = ''] = mode.split(':');
    if (kind === 'pharmacie') await this.navigation.navigateForward('/pharmacie');
    else if (kind === 'question') await this.panels.openQuestiondetail(idOf(key));
    else if (kind === 'medicament') await this.panels.openMedicdetail(idOf(key));
    else if (kind === 'magazine') await this.panels.openMagaeindetail(idOf(key), category);
    else if (kind === 'doctor') await this.doctors.openDoctordetail(idOf(key));
  }

  // ── What both lead to ─────────────────────────────────────────────────────

  /** Leads a patient or a visitor to a teleconsultation. */
  private async openLink(telekey: string): Promise<void> {
    if (!/^[\w-]{1,64}$/.test(telekey)) return;
    this.bus.Routing.next(true);
    this.bus.telekey = telekey;
    void this.statusBar.background('#ffffff');
    if (this.auth.isAuthenticatedMedecin()) {
      this.status.showPatientsOnly();
      return;
    }
    await this.navigation.navigateForward('/user-telemedcine', { queryParams: { room: telekey, route: 'start' } });
  }

  /** Enters a video room without an account: microphone on, camera off. */
  private OpenJitsiRoom(room: string): void {
    this.bus.Routing.next(true);
    this.rooms.open({ room, subject: 'téléconsultation Vantu', name: 'invité', pipmode: true, audio: true, video: false }, {
      onConferenceWillJoin: () => {
        if (this.router.url !== '/user-dashbord') void this.navigation.navigateRoot('/user-dashbord');
      },
    });
  }

  /** The link chooses the screen from now on, and the stored session counts. */
  private async takeOver(): Promise<void> {
    this.bus.Routing.next(true);
    if (!this.auth.isAuthenticated()) await this.auth.checkToken(true);
  }
}
