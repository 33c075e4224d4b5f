import { Component, computed, effect, inject, input, signal, untracked, viewChild } from '@angular/core';
import { takeUntilDestroyed } from '@angular/core/rxjs-interop';
import { ActivatedRoute, convertToParamMap, ParamMap } from '@angular/router';
import type { ViewDidEnter, ViewWillLeave } from '@ionic/angular/common';
import { IonContent } from '@ionic/angular/ion-content';
import { IonFooter } from '@ionic/angular/ion-footer';
import { IonRefresher } from '@ionic/angular/ion-refresher';
import { IonRefresherContent } from '@ionic/angular/ion-refresher-content';
import { IonSearchbar } from '@ionic/angular/ion-searchbar';
import { MenuController } from '@ionic/angular/menu-controller';
import { createOutline, helpCircleOutline } from 'ionicons/icons';
import { readJson, recordOf } from '../../core/form';
import { LanguageService, texts } from '../../core/language.service';
import { Panels } from '../../core/panels';
import { PatientAccount } from '../../core/patient-account.service';
import { PopUp, PopUps } from '../../core/pop-ups.service';
import { Session } from '../../core/session.service';
import { AnswerRoads } from '../../doctors/answer-roads.service';
import type { QuestionCategory, QuestionRecord } from '../../records/question';
import { FloatingButtonComponent } from '../../ui/bars/floating-button/floating-button.component';
import { PageHeaderComponent } from '../../ui/bars/page-header/page-header.component';
import { TabsComponent } from '../../ui/bars/tabs/tabs.component';
import { ChipsComponent } from '../../ui/fields/chips/chips.component';
import { SearchNameDirective } from '../../ui/fields/search-name.directive';
import { EmptyStateComponent } from '../../ui/lists/empty-state/empty-state.component';
import { PagedListComponent } from '../../ui/lists/paged-list/paged-list.component';
import { SkeletonListComponent } from '../../ui/lists/skeleton-list/skeleton-list.component';
import { QuestionCardComponent } from '../question-card.component';
import { QuestionCategories } from '../question-categories.service';
import { OwnQuestionComponent } from './own-question.component';
import { OwnQuestions } from './own-questions';
import { PublicQuestions } from './public-questions';

type TabId = 'mine' | 'all';

/** The public questions, and for a patient his own; a page, and a panel over the doctor's settings. */
@Component({
  selector: 'app-user-question',
  imports: [
    ChipsComponent,
    EmptyStateComponent,
    FloatingButtonComponent,
    IonContent,
    IonFooter,
    IonRefresher,
    IonRefresherContent,
    IonSearchbar,
    OwnQuestionComponent,
    PagedListComponent,
    PageHeaderComponent,
    QuestionCardComponent,
    SearchNameDirective,
    SkeletonListComponent,
    TabsComponent,
  ],
  providers: [OwnQuestions, PublicQuestions],
  templateUrl: './user-question.page.html',
  styleUrl: './user-question.page.css',
})
export class UserQuestionPage implements ViewDidEnter, ViewWillLeave {
  private readonly patientAccount = inject(PatientAccount);
  private readonly auth = inject(Session);
  private readonly panels = inject(Panels);
  private readonly popUp = inject(PopUp, { optional: true });
  private readonly popUps = inject(PopUps);
  private readonly roads = inject(AnswerRoads);
  private readonly content = viewChild.required(IonContent);

  /** Given where the page is opened as a panel: the address is then that of the screen beneath. */
  readonly path = input<string>();
  private readonly query = signal<ParamMap>(convertToParamMap({}));
  /** The id of the patient's own question that the address names, until that has been opened. */
  private asked: string | null = null;
  private inView = false;

  protected readonly texts = texts('Question');
  protected readonly profile = texts('user-profil');
  protected readonly search = texts('searching');
  private readonly local = inject(LanguageService).local;
  protected readonly icons = { createOutline, helpCircleOutline };
  protected readonly String = String;
  protected readonly patient = computed(() => this.auth.isAuthenticatedPatient());
  protected readonly visitor = computed(() => !this.auth.isAuthenticated());
  protected readonly name = computed(() => {
    const { name, lname } = this.patientAccount.medecinData() ?? {};
    return [name, lname].filter(Boolean).join(' ');
  });

  protected readonly publicQuestions = inject(PublicQuestions);
  protected readonly own = inject(OwnQuestions);
  protected readonly questionCategories = inject(QuestionCategories);
  protected readonly categories = computed(() => {
    const all = this.questionCategories.all();
    const shown: QuestionCategory[] = all.length ? [{ id_category: -1, name: 'Tous', name_ar: 'الكل' }, ...all] : [];
    return shown.map((category) => ({ id: String(category.id_category), name: this.local(category, 'name') }));
  });

  /** The page was opened to read what everybody asks. */
  private readonly forAll = computed(() => Number(this.query().get('from')) === 5);
  private readonly chosen = signal<TabId | null>(null);
  /** Until the patient has chosen a tab, his own questions show as soon as he has any. */
  protected readonly tab = computed(() => this.chosen() ?? (this.own.any() && !this.forAll() ? 'mine' : 'all'));
  /** Where a patient begins shows once it is known: nothing changes places under his finger. */
  protected readonly undecided = computed(() => this.patient() && !this.own.settled());
  /** The patient's own questions come first as soon as he has any. */
  protected readonly tabs = computed(() => {
    const tabs = [
      { id: 'mine' as const, name: this.profile().Questions, icon: 'assets/telemed/mes-questions.svg' },
      { id: 'all' as const, name: this.texts().Tout, icon: 'assets/telemed/medecin-questions.svg' },
    ];
    return this.own.any() ? tabs : tabs.reverse();
  });

  constructor() {
    if (!this.popUp) {
      // The side menu is off until the patients' home turns it on again: a doctor doesn't come by there.
      if (!this.auth.isAuthenticatedMedecin()) void inject(MenuController).enable(false, 'principal');
      inject(ActivatedRoute)
        .queryParamMap.pipe(takeUntilDestroyed())
        .subscribe((query) => {
          this.query.set(query);
          this.asked = query.get('id');
          // A navigation to this page while it is on show brings no entry event.
          if (this.inView) void this.openCarried();
        });
    }
    void this.publicQuestions.begin();
    void this.questionCategories.load();
    effect(() => {
      const patient = this.patient();
      untracked(() => {
        if (patient) {
          void this.patientAccount.known();
          // A question that the address names is looked for once the page has come in.
          if (!this.asked) void this.getMesQuestions();
        } else {
          this.own.forget();
          this.chosen.set(null);
        }
      });
    });
  }

  ionViewDidEnter(): void {
    this.inView = true;
    void this.openCarried();
  }

  ionViewWillLeave(): void {
    this.inView = false;
  }

  /** The question that the address holds, or names. */
  private async openCarried(): Promise<void> {
    if (this.asked && this.patient()) await this.getMesQuestions();
    const question = Number(this.query().get('from')) === 2 && recordOf<QuestionRecord>(readJson(this.query().get('quest')));
    if (question) await this.panels.question(question);
  }

  protected async getMesQuestions(): Promise<void> {
    const loaded = await this.own.load();
    const { asked } = this;
    if (!loaded || !asked) return;
    this.asked = null;
    const question = this.own.all().find(({ id }) => String(id) === asked);
    await (question ? this.mesQuestions(question) : this.popUps.gone());
  }

  protected async doRefresh(refresher: IonRefresher): Promise<void> {
    await this.getMesQuestions();
    await refresher.complete();
  }

  protected choose(tab: TabId): void {
    if (tab !== this.tab()) void this.content().scrollToTop();
    this.chosen.set(tab);
  }

  protected goToDetais(question: QuestionRecord): void {
    void this.panels.question(question);
  }

  protected async mesQuestions(quest: QuestionRecord): Promise<void> {
    const deleted = await this.popUps.modal(() => import('../mesquestions/mesquestions.component').then((m) => m.MesquestionsComponent), {
      quest,
    }).closed;
    if (deleted) this.own.remove(quest);
    // The question may have been answered while it was open.
    await this.getMesQuestions();
  }

  protected async poserQuestion(): Promise<void> {
    if (!this.patient()) return this.roads.logInToAsk();
    const result = await this.panels.askQuestion()?.closed;
    if (!result?.posed) return;
    if (!this.forAll()) this.choose('mine');
    await this.getMesQuestions();
  }
}
