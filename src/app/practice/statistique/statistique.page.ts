/*
 * Loads five charts about the signed-in doctor from `stats/` and shows each in a card of its own.
 * The table `charts` drives both the template and the loading: `action` names what is asked for,
 * `read` turns the raw reply into chart data, and the signal `data` hands that to the chart. The
 * requests run side by side and may end in any order. Pulling the page down sends them all again.
 */
import { Component, inject, input, signal } from '@angular/core';
import { IonContent } from '@ionic/angular/ion-content';
import { IonRefresher } from '@ionic/angular/ion-refresher';
import { IonRefresherContent } from '@ionic/angular/ion-refresher-content';
import { Requests } from '../../core/requests.service';
import { Session } from '../../core/session.service';
import { PageHeaderComponent } from '../../ui/bars/page-header/page-header.component';
import { StatChartComponent } from './stat-chart.component';
import { activity, appointments, type ChartData, monthly } from './statistics';

/**
 * The count follows directly in the template, so the space at the end is what keeps the two apart.
 */
const views = 'Nombre de visualisation : ';

/** What the doctor's profile, publications and appointments have come to, month by month. */
@Component({
  selector: 'app-statistique',
  imports: [IonContent, IonRefresher, IonRefresherContent, PageHeaderComponent, StatChartComponent],
  template: `
    @if (!pane()) {
      <app-page-header title="Statistiques" />
    }
    <ion-content>
      <ion-refresher #refresher slot="fixed" (ionRefresh)="doRefresh(refresher)"><ion-refresher-content /></ion-refresher>
      <div class="column">
        @for (chart of charts; track chart.action) {
          <section class="card">
            <h2>{{ chart.title }}</h2>
            <p class="soft">{{ chart.subtitle }}</p>
            <app-stat-chart [kind]="chart.kind" [data]="chart.data()" [counted]="chart.counted" />
          </section>
        }
      </div>
    </ion-content>
  `,
  styles: 'app-stat-chart { margin-block-start: var(--space-4) }',
  host: { dir: 'ltr', lang: 'fr' },
})
export class StatistiquePage {
  private readonly auth = inject(Session);
  private readonly requests = inject(Requests);
  /** The page is a pane of the dashboard, which has a header of its own. */
  readonly pane = input(false);

  /**
   * A further chart needs no more than an entry here. `action` must be unique, as the template
   * also tracks the cards by it, and `read` must suit `kind`: the donut's colours are laid out for
   * the five states that `appointments` gives. `as const` keeps the kinds as literal types, which
   * the chart's input demands. Each entry gets its own signal, made once with the page, so a
   * reload changes the values and not the cards.
   */
  protected readonly charts = (
    [
      {
        action: 'profile',
        kind: 'bars',
        read: monthly,
        title: 'Visualisations profil',
        subtitle: 'Nombre de visualisations mensuelles de votre profil',
        counted: views,
      },
      {
        action: 'call',
        kind: 'area',
        read: monthly,
        title: "Tentatives d'appels",
        subtitle: "Nombre de visualisations mensuelles de tentatives d'appels",
        counted: 'Nombre de tentatives : ',
      },
      {
        action: 'publish',
        kind: 'area',
        read: monthly,
        title: 'Publications',
        subtitle: 'Nombre de visualisations mensuelles de vos publications',
        counted: views,
      },
      { action: 'rdv', kind: 'donut', read: appointments, title: 'Rendez-vous', subtitle: 'Etat des rendez-vous', counted: '' },
      { action: 'activity', kind: 'lines', read: activity, title: 'Activités', subtitle: "Rapport d'activité mensuelle", counted: '' },
    ] as const
  ).map((chart) => ({ ...chart, data: signal<ChartData | null>(null) }));

  constructor() {
    this.loadAllData();
  }

  /** Each chart is drawn when its own answer comes, and keeps what it showed when that fails. */
  protected loadAllData(): void {
    // Read at every load, so that a refresh asks for whoever is signed in by then.
    const { id_doctor: id, id_login } = this.auth.medecin()?.data ?? {};
    for (const { action, read, data } of this.charts) {
      // The second handler covers a failed request, not an error thrown by `read`. The readers
      // answer an unusable reply with an empty chart instead of throwing, so such a reply does
      // replace what was shown.
      this.requests.read('stats/', { id, id_login, action }).then(
        (reply) => data.set(read(reply)),
        () => undefined,
      );
    }
  }

  /** The charts change one by one: there is nothing that the control could wait for. */
  protected doRefresh(refresher: IonRefresher): void {
    // The signals aren't set back to null first, so the old charts stay visible until the new
    // answers come.
    this.loadAllData();
    void refresher.complete();
  }
}
