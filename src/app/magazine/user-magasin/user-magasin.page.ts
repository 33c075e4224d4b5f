/*
 * Lists magazine articles page by page, narrowed by a category or by a search word. The two
 * choices live in idcat and txt, and the list's loader reads both whenever it asks for a page.
 * Chips, search field and address all end in show, which sets the pair and restarts the list.
 * Opened as a panel, the component starts with all articles and leaves the route and the side menu
 * alone; as a page, it takes its category from the query.
 */
import { Component, computed, inject, signal, viewChild } from '@angular/core';
import { takeUntilDestroyed } from '@angular/core/rxjs-interop';
import { ActivatedRoute } from '@angular/router';
import { IonContent } from '@ionic/angular/ion-content';
import { IonSearchbar } from '@ionic/angular/ion-searchbar';
import { MenuController } from '@ionic/angular/menu-controller';
import { newspaperOutline } from 'ionicons/icons';
import { readJson, recordOf } from '../../core/form';
import { texts } from '../../core/language.service';
import { PopUp } from '../../core/pop-ups.service';
import { Requests } from '../../core/requests.service';
import { Session } from '../../core/session.service';
import type { PicturedArticle } from '../../records/article';
import { PageHeaderComponent } from '../../ui/bars/page-header/page-header.component';
import { ChipsComponent } from '../../ui/fields/chips/chips.component';
import { SearchNameDirective } from '../../ui/fields/search-name.directive';
import { EmptyStateComponent } from '../../ui/lists/empty-state/empty-state.component';
import { PagedList } from '../../ui/lists/paged-list/paged-list';
import { PagedListComponent } from '../../ui/lists/paged-list/paged-list.component';
import { SkeletonListComponent } from '../../ui/lists/skeleton-list/skeleton-list.component';
import { UpButtonComponent } from '../../ui/lists/up-button/up-button.component';
import { ArticleCardComponent } from '../article-card.component';
import { picturedArticles } from '../articles';
import { MagazineCategories } from '../magazine-categories.service';

/** The health magazine: all articles, those of a category, or what a word finds. A page, and a panel over the doctor's settings. */
@Component({
  selector: 'app-user-magasin',
  imports: [
    ArticleCardComponent,
    ChipsComponent,
    EmptyStateComponent,
    IonContent,
    IonSearchbar,
    PagedListComponent,
    PageHeaderComponent,
    SearchNameDirective,
    SkeletonListComponent,
    UpButtonComponent,
  ],
  templateUrl: './user-magasin.page.html',
  styleUrl: './user-magasin.page.css',
})
export class UserMagasinPage {
  private readonly auth = inject(Session);
  private readonly requests = inject(Requests);
  private readonly content = viewChild.required(IonContent);

  protected readonly texts = texts('magasin');
  protected readonly menu = texts('menu');
  protected readonly controls = texts('controls');
  protected readonly icon = newspaperOutline;
  /**
   * The ids are what the loader sends as category, apart from "0". Being computed, the names
   * follow the texts when these change.
   */
  protected readonly categories = computed(() => {
    const { Nutrition, Grossesse, Sexualite, Beaute, Sante, Actualite, Couverture } = this.texts();
    return [
      { id: '0', name: this.controls().tous },
      { id: '1', name: Nutrition },
      { id: '5', name: Grossesse },
      { id: '2', name: Sexualite },
      { id: '8', name: Beaute },
      { id: '7', name: Sante },
      { id: '28', name: Actualite },
      { id: '32', name: Couverture },
    ];
  });

  /** The category on show; "0" stands for all. */
  protected readonly idcat = signal('0');
  /**
   * The word being searched, "" for none. It is a plain field, as it matters to the loader alone
   * and not to a computed value.
   */
  private txt = '';
  private pause?: ReturnType<typeof setTimeout>;
  /** The list is scrolled away from its top. */
  protected readonly pulse = signal(false);
  /**
   * Category "0" and an empty word are sent as undefined. After show('5') the first request
   * carries category "5" and no keyword; after show('0', 'sommeil') it carries the keyword and no
   * category.
   */
  protected readonly magazines = new PagedList<PicturedArticle>(async (page) => {
    const category = this.idcat();
    return picturedArticles(
      await this.requests.list('magazine/', { page, category: category === '0' ? undefined : category, keyword: this.txt || undefined }),
    );
  });

  /**
   * The calls to inject, and takeUntilDestroyed without an argument, need the injection context,
   * so they run here directly and not in a later callback.
   */
  constructor() {
    void inject(MagazineCategories).load();
    if (inject(PopUp, { optional: true })) {
      this.show('0');
      return;
    }
    // The side menu is off until the patients' home turns it on again: a doctor doesn't come by there.
    if (!this.auth.isAuthenticatedMedecin()) void inject(MenuController).enable(false, 'principal');
    // The query is also delivered on subscribing, so this loads the first list too, and a later
    // change of the query loads another.
    inject(ActivatedRoute)
      .queryParamMap.pipe(takeUntilDestroyed())
      .subscribe((query) => {
        // A link with data {"id":"28"} gives "28", and so does the number 28. A missing id turns
        // into the text "undefined", which fails the test for digits below and leads to all
        // articles.
        const id = String(recordOf<{ id?: unknown }>(readJson(query.get('data')))?.id);
        this.show(/^\d+$/.test(id) ? id : '0');
      });
  }

  /** Searches once the typing rests; a category that was tapped meanwhile counts instead. */
  protected search(keyword: string): void {
    // Each new input drops the timer before it, so a word typed without a pause of one second
    // leads to a single search.
    clearTimeout(this.pause);
    this.pause = setTimeout(() => this.show('0', keyword), 1000);
  }

  /**
   * Clearing the timer keeps a waiting search from replacing a category tapped within that second.
   * Both values are set before the restart, because the loader reads them for its request; leaving
   * out the keyword empties the word of the search before.
   */
  protected show(category: string, keyword = ''): void {
    clearTimeout(this.pause);
    this.idcat.set(category);
    this.txt = keyword;
    void this.magazines.restart();
  }

  protected scrollUp(): void {
    void this.content().scrollToTop(500);
  }
}
