import { Component, computed, inject, input, signal } from '@angular/core';
import { takeUntilDestroyed } from '@angular/core/rxjs-interop';
import { ActivatedRoute, ParamMap } from '@angular/router';
import type { ViewWillEnter, ViewWillLeave } from '@ionic/angular';
import { IonContent } from '@ionic/angular/ion-content';
import { personOutline } from 'ionicons/icons';
import { BookingDrafts } from '../../booking/booking-draft.service';
import { UserCalanderComponent } from '../../booking/user-calander/user-calander.component';
import { comesBackLater } from '../../core/comes-back';
import { practiceTime } from '../../core/dates';
import { FirstScreen } from '../../core/first-screen.service';
import { readJson } from '../../core/form';
import { texts } from '../../core/language.service';
import { Latest } from '../../core/latest';
import { PopUp } from '../../core/pop-ups.service';
import { Session } from '../../core/session.service';
import { ownWayBack } from '../../core/way-back';
import { DoctorProfiles } from '../../doctors/doctor-profiles.service';
import { SubstituteNoticeComponent } from '../../doctors/substitute-notice/substitute-notice.component';
import { substituteOn } from '../../doctors/substitutes';
import { VideoCardsComponent } from '../../doctors/video-cards.component';
import { TelemedService } from '../../live/telemed.service';
import { ArticleCardComponent } from '../../magazine/article-card.component';
import { TabsComponent } from '../../ui/bars/tabs/tabs.component';
import { EmptyStateComponent } from '../../ui/lists/empty-state/empty-state.component';
import { LoadFailedComponent } from '../../ui/lists/load-failed/load-failed.component';
import { PagedListComponent } from '../../ui/lists/paged-list/paged-list.component';
import { SwipePanelsDirective } from '../../ui/panels/swipe-panels.directive';
import { ActionBarComponent, ProfileAction } from './action-bar.component';
import { BookingButtonComponent } from './booking-button.component';
import { DoctorContent } from './doctor-content';
import { HiddenDoctorComponent } from './hidden-doctor.component';
import { IdentityCardComponent } from './identity-card.component';
import { PhoneLine } from './phone-line';
import { PresentationTabComponent } from './presentation-tab.component';
import { takesBookings } from './profile';
import { ProfileActions } from './profile-actions';
import { ProfileHeaderComponent } from './profile-header.component';
import { QuestionsTabComponent } from './questions-tab.component';

type TabId = 'Presentation' | 'Prenez' | 'Questions' | 'Videos' | 'Article';

/** How far a tab may be scrolled before the doctor's card gives way to the small one in the toolbar. */
const EXTENDED = 100;

/** A doctor's public profile: a screen of its own, or opened over another one. */
@Component({
  selector: 'app-user-doctor-detais',
  imports: [
    ActionBarComponent,
    ArticleCardComponent,
    BookingButtonComponent,
    EmptyStateComponent,
    HiddenDoctorComponent,
    IdentityCardComponent,
    IonContent,
    LoadFailedComponent,
    PagedListComponent,
    PresentationTabComponent,
    ProfileHeaderComponent,
    QuestionsTabComponent,
    SubstituteNoticeComponent,
    SwipePanelsDirective,
    TabsComponent,
    UserCalanderComponent,
    VideoCardsComponent,
  ],
  providers: [DoctorContent, PhoneLine, ProfileActions],
  templateUrl: './user-doctor-detais.page.html',
  styleUrls: ['../../ui/panels/swipe-panels.css', './user-doctor-detais.page.css'],
})
export class UserDoctorDetaisPage implements ViewWillEnter, ViewWillLeave {
  protected readonly profileActions = inject(ProfileActions);
  private readonly auth = inject(Session);
  private readonly telemed = inject(TelemedService);
  protected readonly doctorContent = inject(DoctorContent);
  protected readonly doctor = this.doctorContent.doctor;
  private readonly drafts = inject(BookingDrafts);
  private readonly firstScreen = inject(FirstScreen);
  private readonly latest = new Latest();
  private readonly line = inject(PhoneLine);
  private readonly popUp = inject(PopUp, { optional: true });
  private readonly profiles = inject(DoctorProfiles);

  /** The page is on show. */
  private shown = false;

  /** The inputs of a profile that is opened over another screen; an address carries the same as texts. */
  readonly idDoctor = input<string | number>();
  readonly name = input('');
  readonly index = input(0);
  readonly type = input<unknown>(false);
  /** Asks for directions as soon as the doctor is known. */
  readonly openMap = input(false);
  private readonly query = signal<ParamMap | null>(null);

  protected readonly entry = computed(() => {
    const query = this.query();
    if (!query) return { id: this.idDoctor(), name: this.name(), index: this.index(), type: this.type() };
    const { id } = readJson<{ id?: string }>(query.get('data')) ?? {};
    return { id, name: query.get('name') ?? '', index: Number(query.get('index')), type: Number(query.get('type')) };
  });

  protected readonly texts = texts('doc-detais');
  protected readonly icons = { personOutline };
  /** What the tapped card has shown of the doctor, until the record is here. */
  protected readonly introduction = computed(() => this.profiles.introduction(this.entry().id));
  protected readonly failed = signal(false);
  /** There is no such doctor. */
  protected readonly unknown = signal(false);
  /** Counts the loads: the free times belong to one of them and begin anew with the next. */
  protected readonly load = signal(0);

  protected readonly isNotDoctor = computed(() => !this.auth.isAuthenticatedMedecin());
  protected readonly hidden = computed(() => this.doctor()?.is_hide_plus !== 0);
  protected readonly substitute = computed(() => substituteOn(this.doctor()?.substitutes, practiceTime(this.doctor()?.pays_doc)));
  protected readonly hasCalander = computed(() => {
    const doctor = this.doctor();
    return !!doctor && takesBookings(doctor) && this.isNotDoctor();
  });

  protected readonly tabs = computed(() => {
    const present: [TabId, boolean][] = [
      ['Presentation', true],
      ['Prenez', this.hasCalander()],
      ['Questions', !!this.doctorContent.questions.rows().length],
      ['Videos', !!this.doctorContent.videos.rows().length],
      ['Article', !!this.doctorContent.articles.rows().length],
    ];
    return present.filter(([, exists]) => exists).map(([id]) => id);
  });
  protected readonly tabNames = computed(() => this.tabs().map((id) => ({ id, name: this.texts()[id] })));
  protected readonly chosen = signal<TabId>('Presentation');
  /** Tabs come and go: the chosen one keeps its place in view. */
  protected readonly selectedtab = computed(() => Math.max(0, this.tabs().indexOf(this.chosen())));
  protected readonly extended = signal(true);
  protected readonly expanded = computed(() => (this.doctor() ? this.selectedtab() === 0 && this.extended() : !(this.entry().index > 0)));

  constructor() {
    ownWayBack(() => this.back());
    // The server counts each reading as a view.
    comesBackLater().subscribe(() => this.shown && void this.renew());
    if (this.popUp) return;
    inject(ActivatedRoute)
      .queryParamMap.pipe(takeUntilDestroyed())
      .subscribe((query) => {
        this.query.set(query);
        // A navigation to this page while it is on show brings no entry event.
        if (this.shown) void this.getInfo();
      });
  }

  ionViewWillEnter(): void {
    this.line.join();
    this.shown = true;
    void this.getInfo();
  }

  ionViewWillLeave(): void {
    this.shown = false;
    this.latest.drop();
    this.doctorContent.drop();
    this.line.leave();
    this.profiles.ChatLogin.set(false);
  }

  protected async getInfo(): Promise<void> {
    const current = this.latest.start();
    const { id, index } = this.entry();
    this.failed.set(false);
    this.unknown.set(false);
    this.telemed.isOnline.set(undefined);
    // Nobody must take the doctor who was shown before for the one who was asked for.
    if (String(id) !== this.doctor()?.id) this.doctor.set(null);
    const doctor = id ? await this.profiles.read(id).catch(() => undefined) : null;
    if (!current()) return;
    if (!doctor) {
      (doctor === null ? this.unknown : this.failed).set(true);
      this.profiles.ChatLogin.set(false);
      return;
    }
    if (!this.doctor()) this.chosen.set('Presentation');
    this.doctor.set(doctor);
    this.load.update((load) => load + 1);
    this.doctorContent.begin(doctor.id);
    if (index > 0) this.toRdv();
    if (this.openMap()) this.profileActions.guide();
    void this.line.check(doctor.id, current);
    // A visitor had asked for this chat before the log-in.
    if (this.profiles.ChatLogin()) void this.profileActions.chating();
    this.profiles.ChatLogin.set(false);
  }

  /** Meanwhile the practice has opened or closed, or its hours have changed. All else stays as it is. */
  private async renew(): Promise<void> {
    const id = this.doctor()?.id;
    const doctor = id && (await this.profiles.read(id, { quiet: true }).catch(() => null));
    if (doctor && doctor.id === this.doctor()?.id) this.doctor.set(doctor);
  }

  protected setTabs(index: number): void {
    const tab = this.tabs()[index];
    if (tab) this.chosen.set(tab);
  }

  protected Scroll(event: Event, tab: TabId): void {
    if (this.tabs()[this.selectedtab()] === tab) this.extended.set((event.target as HTMLElement).scrollTop <= EXTENDED);
  }

  protected run(action: ProfileAction): void {
    if (action === 'follow') void this.profileActions.followIt();
    else if (action === 'phone') void this.showTel();
    else if (action === 'chat') void this.profileActions.chating();
    else this.profileActions.guide();
  }

  protected toRdv(): void {
    this.chosen.set('Prenez');
  }

  protected async terminerProcess(): Promise<void> {
    // Opened over another screen, the profile itself lies under the form.
    if (await this.drafts.resume(!this.popUp)) await this.popUp?.close();
  }

  protected async showTel(): Promise<void> {
    if (await this.profileActions.showTel()) this.toRdv();
  }

  protected async back(): Promise<void> {
    if (this.selectedtab() > 0) this.chosen.set('Presentation');
    else if (this.popUp) await this.popUp.close();
    else if (this.query()?.has('routing')) await this.firstScreen.backHome();
    else await this.firstScreen.back();
  }
}
