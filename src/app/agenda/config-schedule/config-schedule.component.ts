import { Component, computed, effect, inject, input } from '@angular/core';
import { IonButton } from '@ionic/angular/ion-button';
import { IonContent } from '@ionic/angular/ion-content';
import { PracticeHours } from '../../appointments/practice-hours.service';
import { Dashboard, panes } from '../../core/dashboard.service';
import { Panels } from '../../core/panels';
import { PopUp } from '../../core/pop-ups.service';
import { PageHeaderComponent } from '../../ui/bars/page-header/page-header.component';
import { DrawnSignComponent } from '../../ui/pictures/drawn-sign/drawn-sign.component';
import { AgendaStart } from '../agenda/agenda-start';

/**
 * Without working hours there is no agenda: this leads the doctor to them, and asks a secretary to remind the doctor. It opens over
 * the agenda, and takes the calendar's place once it was closed.
 */
@Component({
  selector: 'app-config-schedule',
  imports: [DrawnSignComponent, IonButton, IonContent, PageHeaderComponent],
  template: `
    @if (popUp && secretary()) {
      <app-page-header />
    }
    <ion-content>
      <div class="column">
        <app-drawn-sign kind="waiting" />
        <h1>{{ msg() }}</h1>
        <p class="soft">pour utiliser convenablement votre agenda.</p>
        @if (!secretary()) {
          <ion-button expand="block" (click)="configure()">Configurer maintenant</ion-button>
        }
      </div>
    </ion-content>
  `,
  styles: `
    :host {
      flex: 1;
      min-block-size: 0;
    }
    .column {
      justify-content: center;
      min-block-size: 100%;
      text-align: center;
    }
    app-drawn-sign {
      align-self: center;
    }
  `,
  host: { dir: 'ltr', lang: 'fr', '[class.ion-page]': '!!popUp' },
})
export class ConfigScheduleComponent {
  readonly popUp = inject<PopUp<boolean>>(PopUp, { optional: true });
  private readonly dashboard = inject(Dashboard);
  private readonly panels = inject(Panels);
  private readonly practice = inject(PracticeHours);
  private readonly start = inject(AgendaStart);

  readonly secretary = input(false);
  readonly config = input<'hours' | 'telemed'>('hours');
  protected readonly msg = computed(() => {
    if (this.config() === 'telemed') return 'Veuillez demander à votre médecin de configurer vos paramètres de téléconsultation';
    return this.secretary() ? 'Veuillez demander à votre médecin de configurer vos horaires' : 'Veuillez configurer vos horaires';
  });

  constructor() {
    // The doctor may have set them on another phone.
    effect(() => void (this.config() === 'hours' && this.practice.calendarSetup() && this.popUp?.close()));
  }

  /** To the profile's working hours; what was saved there counts at once. */
  protected async configure(): Promise<void> {
    await this.popUp?.close(true);
    const result = await this.panels.profileEditor(4).closed;
    if (!result?.change) return;
    void this.start.getDetailsMedecin();
    await this.dashboard.open(panes.agenda);
  }
}
