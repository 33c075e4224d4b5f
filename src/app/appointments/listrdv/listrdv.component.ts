import { Component, computed, ElementRef, inject, input, output, signal, viewChild } from '@angular/core';
import { IonContent } from '@ionic/angular/ion-content';
import { IonRefresher } from '@ionic/angular/ion-refresher';
import { IonRefresherContent } from '@ionic/angular/ion-refresher-content';
import { IonSearchbar } from '@ionic/angular/ion-searchbar';
import { IonSelect } from '@ionic/angular/ion-select';
import { IonSelectOption } from '@ionic/angular/ion-select-option';
import { calendarOutline } from 'ionicons/icons';
import { DoctorAccount } from '../../core/doctor-account.service';
import type { AgendaDay, AgendaEvent } from '../../records/agenda';
import { SearchNameDirective } from '../../ui/fields/search-name.directive';
import { EmptyStateComponent } from '../../ui/lists/empty-state/empty-state.component';
import { PagedListComponent } from '../../ui/lists/paged-list/paged-list.component';
import { UpButtonComponent } from '../../ui/lists/up-button/up-button.component';
import { HighlightDirective } from '../../ui/texts/highlight.directive';
import { planningFilters, videoFilters } from '../day-filters';
import type { CardsHost } from '../listevent/cards-host';
import { ListeventComponent } from '../listevent/listevent.component';
import { PlanningDays } from './planning-days';

export interface PlanningHost extends CardsHost {
  /** Reads the appointments again. */
  doRefreshDiv(): Promise<unknown>;
}

/** The agenda as one list of days, the newest first, with the requests that wait for an answer on top. */
@Component({
  selector: 'app-listrdv',
  imports: [
    EmptyStateComponent,
    HighlightDirective,
    IonContent,
    IonRefresher,
    IonRefresherContent,
    IonSearchbar,
    IonSelect,
    IonSelectOption,
    ListeventComponent,
    PagedListComponent,
    SearchNameDirective,
    UpButtonComponent,
  ],
  templateUrl: './listrdv.component.html',
  styleUrls: ['../days.css', './listrdv.component.css'],
  host: { dir: 'ltr', lang: 'fr' },
})
export class ListrdvComponent {
  private readonly doctorAccount = inject(DoctorAccount);
  private readonly host = inject<ElementRef<HTMLElement>>(ElementRef).nativeElement;
  private readonly content = viewChild.required(IonContent);

  /** The days of the last full load. */
  readonly eventBydate = input<readonly AgendaDay[]>([]);
  readonly EventsDataEnCours = input<readonly AgendaEvent[]>([]);
  /** One patient's days in place of everybody's, also when there are none; null without such a search. */
  readonly data = input<readonly AgendaDay[] | null>(null);
  readonly defaultmode = input('Tous');
  readonly parent = input.required<PlanningHost>();
  /** The doctor has left the search for one patient. */
  readonly left = output();
  /** Whether the list is scrolled away from its top. */
  readonly Scrolling = output<boolean>();

  protected readonly icons = { calendarOutline };
  protected readonly list = new PlanningDays(
    this.eventBydate,
    this.data,
    this.defaultmode,
    () => this.data() && this.left.emit(),
    () => this.firstInView(),
  );
  protected readonly filters = computed(() => [...planningFilters, ...(this.doctorAccount.offersVideo() ? videoFilters : [])]);
  /** The requests that wait for an answer, the soonest first. */
  protected readonly pending = computed(() => [...this.list.among(this.EventsDataEnCours())].reverse());
  protected readonly pulse = signal(false);

  protected async doRefreshDiv(refresher: HTMLIonRefresherElement): Promise<void> {
    await this.parent().doRefreshDiv();
    await refresher.complete();
  }

  protected Scroll({ detail }: CustomEvent<{ scrollTop: number }>): void {
    this.pulse.set(detail.scrollTop > 0);
    this.Scrolling.emit(this.pulse());
  }

  protected async scrollUp(): Promise<void> {
    this.list.restart();
    await this.content().scrollToTop(500);
  }

  /** How many of the days drawn lie above the screen. */
  private firstInView(): number {
    const { top } = this.host.querySelector('ion-content')?.getBoundingClientRect() ?? { top: 0 };
    const days = [...this.host.querySelectorAll('section.day')];
    const first = days.findIndex((day) => day.getBoundingClientRect().bottom > top);
    return first < 0 ? days.length : first;
  }
}
