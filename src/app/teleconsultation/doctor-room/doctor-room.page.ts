import { Component, computed, input } from '@angular/core';
import { PageHeaderComponent } from '../../ui/page-header/page-header.component';
import { RoomWalletComponent } from '../../wallet/room-wallet/room-wallet.component';
import { DoctorTelemedAgendaComponent } from '../doctor-telemed-agenda/doctor-telemed-agenda.component';
import { WaitingPatientsComponent } from './waiting-patients.component';

const titles = ['Salle d’attente', 'Téléconsultations', 'Portefeuille'];

/** One pane of the doctor's teleconsultations: who waits (0), their agenda (1) or what they have brought in (2). */
@Component({
  selector: 'app-doctor-room',
  imports: [DoctorTelemedAgendaComponent, PageHeaderComponent, RoomWalletComponent, WaitingPatientsComponent],
  template: `
    @if (!pane()) { <app-page-header [title]="title()" /> }
    @switch (place()) {
      @case (0) { <app-waiting-patients /> }
      @case (1) { <app-doctor-telemed-agenda /> }
      @case (2) { <app-room-wallet /> }
    }
  `,
  styles: `app-waiting-patients, app-doctor-telemed-agenda, app-room-wallet { display: contents }`,
  host: { dir: 'ltr', lang: 'fr' },
})
export class DoctorRoomPage {
  /** An address brings it as a text, or not at all. */
  readonly index = input<number | string>();
  /** A part of the dashboard, which has a header of its own. */
  readonly pane = input(false);
  protected readonly place = computed(() => Number(this.index() ?? 0));
  protected readonly title = computed(() => titles[this.place()] ?? '');
}
