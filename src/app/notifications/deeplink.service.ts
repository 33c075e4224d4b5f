import { inject, Service } from '@angular/core';
import { Router } from '@angular/router';
import { NavController } from '@ionic/angular/nav-controller';
import { take } from 'rxjs';
import { environment } from '../../environments/environment';
import { ThirdPartyApiService } from '../account/third-party-api.service';
import { FirstScreen } from '../core/first-screen.service';
import { recordOf } from '../core/form';
import { Destination, Guide } from '../core/guide.service';
import { knownLanguage, type Language, LanguageService } from '../core/language.service';
import { decodeURIs, decodeUrlSuffix, isOurs, isShortLink, readUrl } from '../core/links';
import { Panels } from '../core/panels';
import { PopUps } from '../core/pop-ups.service';
import { Requests } from '../core/requests.service';
import { Session } from '../core/session.service';
import { ShortLinks } from '../core/short-links.service';
import { StatusMessages } from '../core/status-messages';
import { SuccessAlerts } from '../core/success-alert.service';
import { Links } from '../device/links';
import { PageBrowser } from '../device/page-browser';
import { DoctorProfiles } from '../doctors/doctor-profiles.service';
import { followLink, followPaths } from '../follow/follow-link';
import { VantuLinkService } from '../follow/vantu-link.service';
import { VideoRoom } from '../live/video-room';
import type { PatientRdvRecord } from '../records/patient-rdv';
import { DoctorLinks } from './doctor-links.service';
import { idOf, LinkMatch, matchLink, readablePath } from './link-table';

const gone = ['Annulé', 'Supprimé'];

/** Follows links: finds what they name, and leads there. */
@Service()
export class DeeplinkService {
  private readonly alerts = inject(SuccessAlerts);
  private readonly auth = inject(Session);
  private readonly thirdParty = inject(ThirdPartyApiService);
  private readonly doctorLinks = inject(DoctorLinks);
  private readonly firstScreen = inject(FirstScreen);
  private readonly vantuLink = inject(VantuLinkService);
  private readonly guide = inject(Guide);
  private readonly language = inject(LanguageService);
  private readonly links = inject(Links);
  private readonly navigation = inject(NavController);
  private readonly pages = inject(PageBrowser);
  private readonly panels = inject(Panels);
  private readonly popUps = inject(PopUps);
  private readonly profiles = inject(DoctorProfiles);
  private readonly requests = inject(Requests);
  private readonly videoRoom = inject(VideoRoom);
  private readonly router = inject(Router);
  private readonly shortLinks = inject(ShortLinks);
  private readonly statusBar = inject(StatusMessages);
  private readonly previewTexts = this.language.section('rdv-preview');

  constructor() {
    this.auth.ready.pipe(take(1)).subscribe(() => this.setupDeeplinks());
  }

  /** Follows the link that launched the app, and those opened while it runs, above the first screen: the phone may hand over either during the start. */
  private setupDeeplinks(): void {
    const above = (link: string) => {
      // Who is just choosing a language keeps it, whatever the link speaks.
      const speaks = !this.auth.choosing;
      void this.firstScreen.opened().then(() => this.follow(link, speaks), console.error);
    };
    this.shortLinks.opened.subscribe(above);
    this.links.launch().then((link) => link && above(link), console.error);
  }

  /** Leads where a link says, over whatever is open, and in its language if it `speaks`. */
  follow(link: string, speaks = true): void {
    // A failed request has been said already, and a link that can't be read leads nowhere.
    this.guide.lead(() => this.find(link, speaks)).catch(() => undefined);
  }

  /** What a link names: something that was made to be shared, a web page of the platform that the app has, or any other page, for a browser. */
  private async find(link: string, speaks: boolean): Promise<Destination | undefined> {
    const url = readUrl(link);
    if (!url) return undefined;
    if (isShortLink(link)) {
      const target = await this.shortLinks.resolve(link);
      return target ? this.find(target, speaks) : () => this.statusBar.showFailure();
    }
    return (isOurs(url) && (await this.findOurs(url, speaks))) || (() => this.pages.open(url.href, { bars: false, fresh: true }));
  }

  /** The language that a link asks for. A doctor's own link is in the one of its path; a practice keeps its own. */
  private languageOf({ href, searchParams }: URL): Language | null {
    if (followLink(href) && !this.auth.isAuthenticatedMedecin()) return href.includes('profil') ? 'fr' : 'ar';
    return knownLanguage(searchParams.get('lang'));
  }

  private async findOurs(url: URL, speaks: boolean): Promise<Destination | undefined> {
    const lang = speaks && this.languageOf(url);
    if (lang) await this.language.choose(lang);
    const path = readablePath(url);
    if (url.hostname === environment.guestRoomHost)
      return path && path.lastIndexOf('/') === 0 ? () => this.OpenJitsiRoom(path.slice(1)) : undefined;
    const shared = await this.DynamicDeepRooting(url.href);
    if (shared) return shared;
    const match = matchLink(url);
    return match ? this.findPage(match) : undefined;
  }

  // ── Short links ───────────────────────────────────────────────────────────

  /** What a link names that was made to be shared. */
  private async DynamicDeepRooting(link: string): Promise<Destination | undefined> {
    const text = decodeURIs(link);
    const [, , , first = '', second = '', third = ''] = text.replace(/[?#].*/, '').split('/');
    if (text.includes('teleconsult:'))
      return this.teleconsultation(
        text
          .slice(text.lastIndexOf(':') + 1)
          .replace(/&.*/, '')
          .slice(0, 10),
      );
    if (followPaths.includes(first) && second) return this.findFollow(link);
    if (first === 'app' && third) return this.findUserRdv(String(decodeUrlSuffix(third, 'beta')));
    if (first === 'quenna') return () => this.panels.game(third === 'slot' ? 'slot' : 'wheel');
    if (first !== 'praticien' || second !== 'agenda') return undefined;
    return () => this.navigation.navigateRoot(this.auth.isAuthenticatedMedecin() ? '/doctor-dash' : '/new-login');
  }

  /** A doctor's own link: patients follow him, visitors are asked to sign in first. */
  private async findFollow(address: string): Promise<Destination | undefined> {
    const link = followLink(address);
    if (!link) return undefined;
    if (this.auth.isAuthenticated()) return () => this.vantuLink.followLink(link);
    const doctor = await this.profiles.read(link.doctor);
    const load = () => import('../account/vantulink-login/vantulink-login.component').then((m) => m.VantulinkLoginComponent);
    return doctor ? () => this.popUps.modal(load, { doctor, link }) : undefined;
  }

  /** The appointment of a text message, without a log-in. */
  private async findUserRdv(appointement_id: string): Promise<Destination> {
    const appointment = recordOf<PatientRdvRecord>(await this.requests.read('patient/rdv/', { action: 'get', appointement_id }));
    // The server answers with a record of another kind when there is none.
    if (appointment?.status && !gone.includes(appointment.status)) return () => this.panels.appointment(appointment);
    return async () => {
      await this.navigation.navigateRoot('/user-dashbord');
      await this.alerts.showSuccessAlert('expired', this.previewTexts().popover_expired, this.language.direction());
    };
  }

  // ── Web pages ─────────────────────────────────────────────────────────────

  /** What a web page shows, or the app's own page on its subject. */
  private async findPage(match: LinkMatch): Promise<Destination | undefined> {
    const { keyquestion, keymedic, keymagazin, telekey = '', mode, cat = null } = match.args;
    const page = (path: string) => () => this.navigation.navigateForward(path);
    switch (match.subject) {
      case 'app':
        return mode ? this.findMode(mode, cat) : () => undefined;
      case 'teleconsultation':
        return this.teleconsultation(telekey);
      case 'doctors':
        return this.doctorLinks.find(match);
      case 'questions':
        return keyquestion ? this.panels.findQuestion(idOf(keyquestion)) : page('/user-question');
      case 'ownQuestion':
        return () => this.panels.askQuestion();
      case 'medicines':
        return keymedic ? this.panels.findMedicine(idOf(keymedic)) : page('/user-medicament');
      case 'magazine':
        return keymagazin ? this.panels.findArticle(idOf(keymagazin), null) : page('/user-magasin');
      case 'pharmacies':
        return page('/pharmacie');
    }
  }

  private async findMode(mode: string, category: string | null): Promise<Destination | undefined> {
    const [kind, key = ''] = mode.split(':');
    if (kind === 'pharmacie') return () => this.navigation.navigateForward('/pharmacie');
    if (kind === 'question') return this.panels.findQuestion(idOf(key));
    if (kind === 'medicament') return this.panels.findMedicine(idOf(key));
    if (kind === 'magazine') return this.panels.findArticle(idOf(key), category);
    if (kind === 'doctor') return this.doctorLinks.findDoctor(idOf(key));
    return undefined;
  }

  // ── What both lead to ─────────────────────────────────────────────────────

  /** Leads a patient or a visitor to a teleconsultation. */
  private teleconsultation(room: string): Destination | undefined {
    if (!/^[\w-]{1,64}$/.test(room)) return undefined;
    return () => {
      this.thirdParty.telekey.set(room);
      if (this.auth.isAuthenticatedMedecin()) return this.statusBar.showPatientsOnly();
      // On the page a patient whose session has ended signs in again: until it is there, nothing leads away.
      return this.navigation.navigateForward('/user-telemedcine', { queryParams: { room, route: 'start' } }).finally(this.auth.hold());
    };
  }

  /** Enters a video room without an account: microphone on, camera off. */
  private OpenJitsiRoom(room: string): void {
    this.videoRoom.open(
      { room, subject: 'téléconsultation Vantu', name: 'invité', pipmode: true, audio: true, video: false },
      {
        onConferenceWillJoin: () => {
          if (this.router.url !== '/user-dashbord') void this.navigation.navigateRoot('/user-dashbord');
        },
      },
    );
  }
}
