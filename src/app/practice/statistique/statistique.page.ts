import { Component, inject, input, signal } from '@angular/core';
import { IonContent } from '@ionic/angular/ion-content';
import { IonRefresher } from '@ionic/angular/ion-refresher';
import { IonRefresherContent } from '@ionic/angular/ion-refresher-content';
import { EndpointService } from '../../core/endpoint.service';
import { PageHeaderComponent } from '../../ui/page-header/page-header.component';
import type { ChartKind } from './chart-settings';
import { StatChartComponent } from './stat-chart.component';
import { activity, appointments, monthly, nothing } from './statistics';

const views = 'Nombre de visualisation : ';

/** What the doctor's profile, publications and appointments have come to, month by month. */
@Component({
  selector: 'app-statistique',
  imports: [IonContent, IonRefresher, IonRefresherContent, PageHeaderComponent, StatChartComponent],
  template: `
    @if (!pane()) { <app-page-header title="Statistiques" /> }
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
  private readonly auth = inject(EndpointService);
  /** A part of the dashboard, which has a header of its own. */
  readonly pane = input(false);

  protected readonly charts = [
    this.chart('profile', 'bars', monthly, 'Visualisations profil', 'Nombre de visualisations mensuelles de votre profil', views),
    this.chart('call', 'area', monthly, "Tentatives d'appels", "Nombre de visualisations mensuelles de tentatives d'appels", 'Nombre de tentatives : '),
    this.chart('publish', 'area', monthly, 'Publications', 'Nombre de visualisations mensuelles de vos publications', views),
    this.chart('rdv', 'donut', appointments, 'Rendez-vous', 'Etat des rendez-vous'),
    this.chart('activity', 'lines', activity, 'Activités', "Rapport d'activité mensuelle"),
  ];

  constructor() {
    this.loadAllData();
  }

  private chart(action: string, kind: ChartKind, read: typeof monthly, title: string, subtitle: string, counted = '') {
    return { action, kind, read, title, subtitle, counted, data: signal(nothing) };
  }

  /** Each chart is drawn when its own answer comes; one that fails keeps what it showed. */
  protected loadAllData(): void {
    const { id_doctor: id, id_login } = this.auth.medecin()?.data ?? {};
    for (const { action, read, data } of this.charts) {
      this.auth.sendPersonal('stats/', { id, id_login, action }).then((reply) => data.set(read(reply)), () => undefined);
    }
  }

  /** The charts change one by one: there is nothing that the control could wait for. */
  protected doRefresh(refresher: IonRefresher): void {
    this.loadAllData();
    void refresher.complete();
  }
}
