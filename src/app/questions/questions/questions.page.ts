import { Component, computed, ElementRef, inject, input, signal, viewChild, viewChildren } from '@angular/core';
import { takeUntilDestroyed } from '@angular/core/rxjs-interop';
import type { ViewWillEnter } from '@ionic/angular/common';
import { IonContent } from '@ionic/angular/ion-content';
import { IonFooter } from '@ionic/angular/ion-footer';
import { IonLabel } from '@ionic/angular/ion-label';
import { IonRefresher } from '@ionic/angular/ion-refresher';
import { IonRefresherContent } from '@ionic/angular/ion-refresher-content';
import { arrowUp, documentsOutline, helpCircleOutline, hourglassOutline, shareOutline } from 'ionicons/icons';
import { merge } from 'rxjs';
import { comesBack } from '../../core/comes-back';
import { DoctorAccount } from '../../core/doctor-account.service';
import { Panels } from '../../core/panels';
import { Pushes } from '../../device/pushes';
import type { DoctorQuestionRecord } from '../../records/question';
import { AppBarComponent } from '../../ui/bars/app-bar/app-bar.component';
import { AppBarTabComponent } from '../../ui/bars/app-bar-tab/app-bar-tab.component';
import { PageHeaderComponent } from '../../ui/bars/page-header/page-header.component';
import { elementOf } from '../../ui/bars/scroll-area';
import { ScrollVanishDirective } from '../../ui/bars/scroll-vanish.directive';
import { EmptyStateComponent } from '../../ui/lists/empty-state/empty-state.component';
import { LoadFailedComponent } from '../../ui/lists/load-failed/load-failed.component';
import { PagedListComponent } from '../../ui/lists/paged-list/paged-list.component';
import { SkeletonListComponent } from '../../ui/lists/skeleton-list/skeleton-list.component';
import { SwipePanelsDirective } from '../../ui/panels/swipe-panels.directive';
import { IonIcon } from '../../ui/pictures/ion-icon';
import { DoctorQuestionCardComponent } from './doctor-question-card.component';
import { DoctorQuestions, ListId } from './doctor-questions';

/** The doctor's questions: those that wait for his answer, those that have one, and what he has published. */
@Component({
  selector: 'app-questions',
  imports: [
    AppBarComponent,
    AppBarTabComponent,
    DoctorQuestionCardComponent,
    EmptyStateComponent,
    IonContent,
    IonFooter,
    IonIcon,
    IonLabel,
    IonRefresher,
    IonRefresherContent,
    LoadFailedComponent,
    PagedListComponent,
    PageHeaderComponent,
    ScrollVanishDirective,
    SkeletonListComponent,
    SwipePanelsDirective,
  ],
  providers: [DoctorQuestions],
  templateUrl: './questions.page.html',
  styleUrls: ['../../ui/bars/app-bar/raised.css', '../../ui/panels/swipe-panels.css', './questions.page.css'],
  host: { dir: 'ltr', lang: 'fr' },
})
export class QuestionsPage implements ViewWillEnter {
  private readonly doctorAccount = inject(DoctorAccount);
  private readonly panels = inject(Panels);
  private readonly panes = viewChildren<ElementRef<HTMLElement>>('panel');
  private readonly content = viewChild.required(IonContent);
  /** A part of the dashboard, which has a header of its own. */
  readonly pane = input(false);
  private entered = false;
  /** Where the scrolling was last, and where it has taken its present direction. */
  private last = 0;
  private turn = 0;

  protected readonly tabs: readonly { id: ListId; name: string; icon: string }[] = [
    { id: 'encours', name: 'En cours', icon: hourglassOutline },
    { id: 'closed', name: 'Clôturées', icon: documentsOutline },
    { id: 'publish', name: 'Publiées', icon: shareOutline },
  ];
  protected readonly icons = { arrowUp, helpCircleOutline };
  protected readonly doctorQuestions = inject(DoctorQuestions);
  /** Undefined until his record is there. */
  protected readonly answers = computed(() => this.doctorAccount.medecinData() && this.doctorAccount.medecinData()?.is_mreply === '1');
  protected readonly failed = signal(false);
  protected readonly currentSlideIndex = signal(0);
  /** The list in view is scrolled away from its top. */
  protected readonly pulse = signal(false);

  constructor() {
    void this.begin();
    // A patient has asked something, or a colleague may have answered meanwhile.
    merge(inject(Pushes).of('/questions'), comesBack())
      .pipe(takeUntilDestroyed())
      .subscribe(() => void (this.answers() && this.doctorQuestions.refresh()));
  }

  /** In the dashboard no such event comes; the first one says what the constructor knows. */
  ionViewWillEnter(): void {
    if (this.entered && this.answers()) void this.doctorQuestions.refresh();
    this.entered = true;
  }

  protected async begin(): Promise<void> {
    this.failed.set(false);
    const record = await this.doctorAccount.known();
    this.failed.set(!record);
    if (!this.answers()) return;
    void this.doctorQuestions.getCount();
    // He may have gone on to another list meanwhile.
    const tab = this.tabs[this.currentSlideIndex()];
    if (tab) await this.doctorQuestions.open(tab.id);
  }

  protected SlidetoIndex(index: number): void {
    const tab = this.tabs[index];
    if (!tab) return;
    this.currentSlideIndex.set(index);
    this.last = this.turn = this.panes()[index]?.nativeElement.scrollTop ?? 0;
    this.pulse.set(this.last > 0);
    // A list that is too short to scroll could not bring the bar back.
    this.tell(0, 0);
    if (this.answers()) void this.doctorQuestions.open(tab.id);
  }

  protected scrolled(event: Event, index: number): void {
    if (index !== this.currentSlideIndex()) return;
    const { scrollTop } = event.target as HTMLElement;
    this.pulse.set(scrollTop > 0);
    if ((scrollTop - this.last) * (this.last - this.turn) < 0) this.turn = this.last;
    this.last = scrollTop;
    this.tell(scrollTop, scrollTop - this.turn);
  }

  /** The bar listens to the content, which doesn't scroll here itself. */
  private tell(scrollTop: number, deltaY: number): void {
    elementOf(this.content()).dispatchEvent(new CustomEvent('ionScroll', { detail: { scrollTop, deltaY } }));
  }

  protected scrollUp(): void {
    this.panes()[this.currentSlideIndex()]?.nativeElement.scrollTo({ top: 0, behavior: 'smooth' });
  }

  protected async doRefresh(refresher: IonRefresher): Promise<void> {
    await this.doctorQuestions.refresh();
    await refresher.complete();
  }

  protected async presentModalReponse(question: DoctorQuestionRecord, list: ListId): Promise<void> {
    await this.panels.answer(question, this.doctorQuestions.lists[list].rows()).closed;
    // Also an answer that seemed to fail may have arrived.
    await this.doctorQuestions.refresh();
  }
}
