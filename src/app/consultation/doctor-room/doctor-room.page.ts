import { Component, computed, inject, input } from '@angular/core';
import { toSignal } from '@angular/core/rxjs-interop';
import { ActivatedRoute } from '@angular/router';
import { PageHeaderComponent } from '../../ui/bars/page-header/page-header.component';
import { RoomWalletComponent } from '../../wallet/room-wallet/room-wallet.component';
import { DoctorTelemedAgendaComponent } from '../doctor-telemed-agenda/doctor-telemed-agenda.component';
import { WaitingPatientsComponent } from './waiting-patients.component';

const titles = ['Salle d’attente', 'Téléconsultations', 'Portefeuille'];

/** One pane of the doctor's teleconsultations: the waiting patients (0), the agenda (1) or the wallet (2). */
@Component({
  selector: 'app-doctor-room',
  imports: [DoctorTelemedAgendaComponent, PageHeaderComponent, RoomWalletComponent, WaitingPatientsComponent],
  template: `
    @if (!pane()) {
      <app-page-header [title]="title()" />
    }
    @switch (shown()) {
      @case (0) {
        <app-waiting-patients />
      }
      @case (1) {
        <app-doctor-telemed-agenda>
          @if (pane()) {
            <h2>{{ title() }}</h2>
          }
        </app-doctor-telemed-agenda>
      }
      @case (2) {
        <app-room-wallet />
      }
    }
  `,
  styles: `
    app-waiting-patients,
    app-doctor-telemed-agenda,
    app-room-wallet {
      display: contents;
    }
    h2 {
      padding-block-start: var(--space-4);
    }
  `,
  host: { dir: 'ltr', lang: 'fr' },
})
export class DoctorRoomPage {
  /** The pane's number; without one the address names it. */
  readonly index = input<number>();
  /** Shown as a part of the dashboard, which has a header of its own. */
  readonly pane = input(false);
  private readonly query = toSignal(inject(ActivatedRoute).queryParamMap);
  protected readonly shown = computed(() => Number(this.index() ?? this.query()?.get('index')));
  protected readonly title = computed(() => titles[this.shown()] ?? '');
}
