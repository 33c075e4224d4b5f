import { Component, inject, linkedSignal, input } from '@angular/core';
import { IonButton } from '@ionic/angular/ion-button';
import { IonContent } from '@ionic/angular/ion-content';
import { IonIcon } from '@ionic/angular/ion-icon';
import { IonItem } from '@ionic/angular/ion-item';
import { IonLabel } from '@ionic/angular/ion-label';
import { IonList } from '@ionic/angular/ion-list';
import { IonRadio } from '@ionic/angular/ion-radio';
import { IonRadioGroup } from '@ionic/angular/ion-radio-group';
import { close, syncOutline } from 'ionicons/icons';
import { DeviceStore } from '../../device/store';
import type { AgendaMode } from '../../records/bus';
import { StoreService } from '../../core/store.service';

/** Chooses how the agenda shows its days; the agenda acts on it and closes the panel. */
@Component({
  selector: 'app-agenda-mode',
  imports: [IonButton, IonContent, IonIcon, IonItem, IonLabel, IonList, IonRadio, IonRadioGroup],
  template: `
    <ion-content>
      <div class="column">
        <h1>Paramétres d’affichage</h1>
        <p class="soft">Choisissez votre affichage par défaut de votre calendrier</p>
        <ion-radio-group [value]="mode()" (ionChange)="changeMode($event.detail.value)">
          <ion-list>
            @for (name of modes; track name) {
              <ion-item><ion-radio labelPlacement="end" justify="start" [value]="name">{{ name }}</ion-radio></ion-item>
            }
            <ion-item button (click)="bus.AgendaModeReciver.next({ google: true })">
              <ion-icon slot="start" [icon]="sync" aria-hidden="true" /><ion-label>Synchroniser avec calendar</ion-label>
            </ion-item>
          </ion-list>
        </ion-radio-group>
        <ion-button fill="outline" aria-label="Fermer" (click)="bus.AgendaModeReciver.next({ close: true })"><ion-icon slot="icon-only" [icon]="cross" /></ion-button>
      </div>
    </ion-content>
  `,
  styles: `:host { display: contents }`,
  host: { dir: 'ltr', lang: 'fr' },
})
export class AgendaModeComponent {
  readonly selectedMode = input<AgendaMode>('Mois');
  protected readonly mode = linkedSignal(() => this.selectedMode());
  protected readonly bus = inject(StoreService);
  protected readonly modes: readonly AgendaMode[] = ['Jour', 'Semaines', 'Mois', 'Planning'];
  protected readonly cross = close;
  protected readonly sync = syncOutline;

  constructor() {
    const device = inject(DeviceStore);
    void device.update('AgendaSelectedMode', (stored) => stored ?? this.selectedMode()).then((mode) => this.mode.set(mode));
  }

  protected changeMode(selectedMode: AgendaMode): void {
    if (selectedMode === this.mode()) return;
    this.mode.set(selectedMode);
    this.bus.AgendaModeReciver.next({ selectedMode });
  }
}
