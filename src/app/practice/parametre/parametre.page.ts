/*
 * Gives the doctor's menu its cards and carries out what they, or a push message, ask for. Both go
 * through routing, which takes a function or a word, marks it as loading and clears the mark when
 * the screen is there. Profile actions read the public record by the session's id and don't wait
 * for the doctor's own record. The newest magazine article is fetched apart from this, as soon as
 * the page is made.
 */
import { Component, computed, DestroyRef, inject, input, OnInit, signal, viewChild } from '@angular/core';
import { IonContent } from '@ionic/angular/ion-content';
import { IonSpinner } from '@ionic/angular/ion-spinner';
import { logOutOutline, megaphoneOutline, qrCodeOutline, ribbonOutline, settingsOutline } from 'ionicons/icons';
import { AgendaStart } from '../../agenda/agenda/agenda-start';
import { Dashboard, panes } from '../../core/dashboard.service';
import { DoctorAccount } from '../../core/doctor-account.service';
import { LogOut } from '../../core/log-out.service';
import { Panels } from '../../core/panels';
import { PopUps } from '../../core/pop-ups.service';
import { RemoteConfigService } from '../../core/remote-config.service';
import { Requests } from '../../core/requests.service';
import { underWay } from '../../core/under-way';
import { installedVersion, VersionCheck } from '../../core/version-check.service';
import { DoctorProfiles } from '../../doctors/doctor-profiles.service';
import { SocketGlobalService } from '../../live/socket-global.service';
import { picturedArticles } from '../../magazine/articles';
import type { PicturedArticle } from '../../records/article';
import { PageHeaderComponent } from '../../ui/bars/page-header/page-header.component';
import { FoldSectionComponent } from '../../ui/lists/fold-section/fold-section.component';
import { FoldSections } from '../../ui/lists/fold-section/fold-sections';
import { MenuRowComponent } from '../../ui/lists/menu-row/menu-row.component';
import { FallbackPictureDirective } from '../../ui/pictures/fallback-picture.directive';
import { IonIcon } from '../../ui/pictures/ion-icon';
import { LegalTextsComponent } from '../../ui/texts/legal-texts/legal-texts.component';
import { PracticeOptionsComponent } from './practice-options.component';
import { ShortcutCardComponent } from './shortcut-card.component';

/** Opens another room's screen over this one; settles when it is there. */
type Screen = () => PromiseLike<unknown>;

/** What a card leads to: a screen, or one of the words that a push message may name too. */
interface Shortcut {
  name: string;
  icon: string;
  /**
   * A function is called as it stands; a word goes through the same comparisons in routing as one
   * from a push message.
   */
  page: Screen | 'share' | 'avis';
}

/** The doctor's menu, for his secretary too: the ways to all that is not on his dashboard. */
@Component({
  selector: 'app-parametre',
  imports: [
    FallbackPictureDirective,
    FoldSectionComponent,
    IonContent,
    IonIcon,
    IonSpinner,
    LegalTextsComponent,
    MenuRowComponent,
    PageHeaderComponent,
    PracticeOptionsComponent,
    ShortcutCardComponent,
  ],
  templateUrl: './parametre.page.html',
  styleUrl: './parametre.page.css',
  host: { dir: 'ltr', lang: 'fr' },
})
export class ParametrePage implements OnInit {
  private readonly start = inject(AgendaStart);
  private readonly dashboard = inject(Dashboard);
  private readonly popUps = inject(PopUps);
  private readonly profiles = inject(DoctorProfiles);
  protected readonly doctorAccount = inject(DoctorAccount);
  protected readonly panels = inject(Panels);
  private readonly requests = inject(Requests);
  protected readonly logOut = inject(LogOut);
  protected readonly socket = inject(SocketGlobalService);
  protected readonly versions = inject(VersionCheck);
  /**
   * The signal itself is handed to FoldSections, not its value: a required view query throws when
   * it is read before the view exists.
   */
  private readonly content = viewChild.required(IonContent);
  /**
   * Kept so that the wait after sharing can be cancelled when the page goes away.
   */
  private sharing?: ReturnType<typeof setTimeout>;

  /** The page is a pane of the dashboard, which has a header of its own. */
  readonly pane = input(false);
  /** What a push message wants opened at once. */
  readonly rootNotification = input<string | null>();

  protected readonly icons = { logOutOutline, megaphoneOutline, qrCodeOutline, ribbonOutline, settingsOutline };
  protected readonly legal = [
    'Conditions de service',
    "Politique d'utilisation des données",
    "Politique d'utilisation des cookies",
    'Standards de la communauté',
  ] as const;
  /**
   * Each function is made once with the page, so the same reference can mark its card as loading
   * and be recognised when the work is done.
   */
  protected readonly raccourci1: readonly Shortcut[] = [
    { name: 'Configurer profil', icon: 'assets/img/settings.svg', page: () => this.editProfile() },
    { name: 'Vantu link', icon: 'assets/svgIcon/vantulink.svg', page: () => this.panels.followService() },
    { name: 'Médicaments', icon: 'assets/accueil/medicament.svg', page: () => this.panels.medicineList() },
    { name: 'Pharmacies', icon: 'assets/accueil/pharmacie.svg', page: () => this.panels.pharmacies() },
    { name: 'Questions', icon: 'assets/accueil/question.svg', page: () => this.panels.questionList() },
    { name: 'Partager mon profil', icon: 'assets/accueil/share.svg', page: 'share' },
  ];
  protected readonly raccourci: readonly Shortcut[] = [
    { name: 'Vidéos', icon: 'assets/accueil/video.svg', page: () => this.panels.videos() },
    { name: 'Avis patients', icon: 'assets/img/opinion.svg', page: 'avis' },
  ];
  private readonly config = inject(RemoteConfigService);
  /**
   * Compared with true, so a setting that is missing or holds something else counts as off.
   */
  protected readonly calls = computed(() => this.config.getCurrentAppRemoteConfigStatus().call === true);
  protected readonly doctor = this.doctorAccount.medecinData;
  /** The newest article; null when there is none. */
  protected readonly magazine = signal<PicturedArticle | null | undefined>(undefined);
  protected readonly version = installedVersion();
  /** What is on its way to the screen. */
  protected readonly loading = signal<Screen | string | null>(null);
  /**
   * Separate from loading: viewing the profile isn't a card's route, and neither state hides the
   * other.
   */
  protected readonly opening = underWay();
  protected readonly sections = new FoldSections<'isParam' | 'mentionAct'>(this.content);

  constructor() {
    inject(DestroyRef).onDestroy(() => clearTimeout(this.sharing));
    // Runs after the field initialisers, so the services that it uses are already there. It isn't
    // awaited, and the page shows without the article.
    void this.getMagazine();
  }

  ngOnInit(): void {
    // Inputs have no value yet in the constructor, so the push word is read here. Null, undefined
    // and an empty word all open nothing.
    const wanted = this.rootNotification();
    if (wanted) void this.routing(wanted);
  }

  /** Opens what a card, or a push message, leads to. A word that isn't known opens nothing. */
  protected async routing(page: Screen | string): Promise<void> {
    // A second tap on the item that is loading is dropped. Another item may start meanwhile and
    // takes over the mark.
    if (this.loading() === page) return;
    this.loading.set(page);
    try {
      if (typeof page === 'function') await page();
      else if (page === 'share') await this.shareProfil();
      else if (page === 'magazine') await this.panels.magazine();
      else if (page === 'avis') await this.popUps.modal(() => import('../avis/avis.component').then((m) => m.AvisComponent));
      else if (page === 'vantulink') await this.panels.followService();
    } finally {
      // Clears the mark just when it is still this call's own. If 'avis' is loading and 'share' is
      // tapped, loading becomes 'share'; when 'avis' finishes it finds 'share' there and leaves
      // it, so the second spinner stays.
      this.loading.update((now) => (now === page ? null : now));
    }
  }

  /** After a change the agenda opens, and reads the doctor's record anew. */
  private async editProfile(): Promise<void> {
    // Waits for the panel to be there, not for its closing. The closed promise is followed apart,
    // so the card's spinner ends while the doctor is still editing.
    const { closed } = await this.panels.profileEditor();
    void closed.then((result) => {
      if (!result?.change) return;
      void this.start.getDetailsMedecin();
      void this.dashboard.open(panes.agenda);
    });
  }

  /** The session names the doctor before his record has come, for his secretary too. */
  private async publicRecord() {
    // Without an id there is nobody to read, and the result is null instead of a request. A failed
    // read rejects, and each caller deals with that in its own way.
    const id = this.doctorAccount.id;
    return id ? this.profiles.read(id) : null;
  }

  private async shareProfil(): Promise<void> {
    // A failure and a missing id both become null here, so sharing ends quietly and routing takes
    // the spinner away at once.
    const doctor = await this.publicRecord().catch(() => null);
    if (!doctor) return;
    // Not awaited: the spinner lasts for the fixed two seconds below, however long the doctor
    // leaves the sheet open.
    void this.profiles.share(doctor);
    // The phone takes a moment to show its sheet.
    await new Promise((resolve) => (this.sharing = setTimeout(resolve, 2000)));
  }

  protected async seeProfil(): Promise<void> {
    // The read and the opening both run inside opening, so that state covers the whole way to the
    // profile. Unlike in sharing, a failed read isn't turned into null here but rejects into run.
    await this.opening.run(async () => {
      const doctor = await this.publicRecord();
      if (doctor) await this.profiles.open(doctor.id);
    });
  }

  private async getMagazine(): Promise<void> {
    // The doctor has to be known first, because his speciality goes with the request. Where he has
    // none, the field is undefined and the request is still made.
    const doctor = await this.doctorAccount.known();
    const found = await this.requests.list('magazine/', { page: '0', speciality: doctor?.speciality?.id_speciality }).catch(() => []);
    // A failed request gives an empty list and so ends as null too. The signal is undefined until
    // this line, which keeps "not answered yet" apart from "no article".
    this.magazine.set(picturedArticles(found)[0] ?? null);
  }
}
