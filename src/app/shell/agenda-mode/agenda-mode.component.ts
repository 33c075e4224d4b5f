/*
 * Lets the practice pick its default agenda view and applies it at once. `mode` holds the default
 * that is marked in the list, while `AgendaDisplay` holds the view on screen, and the two can
 * differ. A pick of another view goes through `changeMode`, which updates both and stores the
 * choice; a tap on the marked one goes through `showAgain`, which at most moves the screen back to
 * it. Either way the side menu `custom` closes and is disabled.
 */
import { Component, inject, input, linkedSignal } from '@angular/core';
import { IonContent } from '@ionic/angular/ion-content';
import { IonItem } from '@ionic/angular/ion-item';
import { IonRadio } from '@ionic/angular/ion-radio';
import { IonRadioGroup } from '@ionic/angular/ion-radio-group';
import { MenuController } from '@ionic/angular/menu-controller';
import { close } from 'ionicons/icons';
import { AgendaDisplay } from '../../agenda/agenda/agenda-display';
import { GoogleCalendarApiService } from '../../agenda/google-calendar-api.service';
import { DeviceStore } from '../../device/store';
import type { AgendaMode } from '../../records/agenda';
import { RadioKeyDirective } from '../../ui/fields/radio-key.directive';
import { IonIcon } from '../../ui/pictures/ion-icon';
import { modeIcons } from './mode-icons';

/** Chooses how the agenda shows its days, now and from its next start on. */
@Component({
  selector: 'app-agenda-mode',
  imports: [IonContent, IonIcon, IonItem, IonRadio, IonRadioGroup, RadioKeyDirective],
  template: `
    <ion-content>
      <div class="column">
        <h1>Paramétres d’affichage</h1>
        <p class="soft">Choisissez votre affichage par défaut de votre calendrier</p>
      </div>
      <ion-radio-group [value]="mode()" (ionChange)="changeMode($event.detail.value)">
        @for (name of modes; track name) {
          <ion-item lines="none">
            <ion-radio labelPlacement="end" justify="start" [value]="name" (click)="showAgain(name)">
              <span><ion-icon [icon]="icons[name]" /> {{ name }}</span>
              @if (name === mode()) {
                <span class="default">Par défaut</span>
              }
            </ion-radio>
          </ion-item>
        }
      </ion-radio-group>
      <hr />
      <button type="button" class="plain row" (click)="GoSynchGoogleCal()"
        ><img src="assets/telemed/gcalander.svg" alt="calendar google" />Synchroniser avec calendar</button
      >
      <button slot="fixed" type="button" class="plain close" aria-label="Fermer" (click)="Close()"><ion-icon [icon]="cross" /></button>
    </ion-content>
  `,
  styles: `
    :host {
      display: contents;
    }
    ion-content {
      --background: var(--vantu-card);
      --padding-bottom: 96px;
    }
    ion-item {
      --min-height: 56px;
      --background: transparent;
    }
    ion-radio::part(label) {
      display: flex;
      flex: 1;
      flex-wrap: wrap;
      align-items: center;
      justify-content: space-between;
      white-space: normal;
    }
    ion-radio ion-icon {
      margin-inline: var(--space-2);
      font-size: 24px;
      vertical-align: middle;
    }
    .row {
      inline-size: 100%;
      min-block-size: 56px;
      padding-inline: var(--space-4);
    }
    .default {
      padding: 4px 12px;
      border-radius: var(--radius-full);
      background: var(--vantu-accent-soft);
      color: var(--vantu-accent-strong);
      font-size: 0.8125rem;
      font-weight: 600;
    }
    hr {
      block-size: 1px;
      margin: var(--space-3) 0;
      background: var(--vantu-line);
    }
    img {
      inline-size: 32px;
    }
    .close {
      inset-block-end: calc(var(--space-5) + env(safe-area-inset-bottom));
      inset-inline: 0;
      display: grid;
      place-items: center;
      inline-size: 56px;
      block-size: 56px;
      margin-inline: auto;
      border-radius: 50%;
      background: var(--vantu-accent);
      color: #fff;
      font-size: 26px;
      box-shadow: var(--shadow-high);
    }
  `,
  host: { dir: 'ltr', lang: 'fr' },
})
export class AgendaModeComponent {
  /**
   * Stands in until `ownMode` has answered.
   */
  readonly selectedMode = input<AgendaMode>('Mois');
  /**
   * Writable, yet tied to the input: a new value of `selectedMode` would replace what was set
   * here.
   */
  protected readonly mode = linkedSignal(() => this.selectedMode());
  private readonly device = inject(DeviceStore);
  private readonly display = inject(AgendaDisplay);
  private readonly googleCalendar = inject(GoogleCalendarApiService);
  private readonly menus = inject(MenuController);
  /**
   * The order is the one on screen. Each name is label, radio value, key into `modeIcons` and
   * stored value at once, so rewording one changes all four.
   */
  protected readonly modes: readonly AgendaMode[] = ['Jour', 'Semaines', 'Mois', 'Planning'];
  protected readonly cross = close;
  protected readonly icons = modeIcons;

  constructor() {
    // Sets the signal directly and not through `changeMode`, which would store the value again and
    // close the menu.
    void this.display.ownMode().then((mode) => this.mode.set(mode));
  }

  protected changeMode(selectedMode: AgendaMode): void {
    // A report of the mode already held must neither write to the device nor close the menu.
    if (selectedMode === this.mode()) return;
    this.mode.set(selectedMode);
    this.display.setMode(selectedMode);
    // Not awaited: the agenda has already switched, and the menu needn't wait for the device.
    void this.device.set('AgendaSelectedMode', selectedMode);
    void this.Close();
  }

  /** The chosen view was tapped, which is no change: it may lie under a day that was opened from it. */
  protected showAgain(name: AgendaMode): void {
    if (name !== this.mode()) return;
    // With 'Mois' as default and a day open in 'Jour', a tap on 'Mois' passes the first check and
    // sets the display back to 'Mois'. Nothing is stored, since the default stays the same.
    if (name !== this.display.AgendaSelectedMode()) this.display.setMode(name);
    void this.Close();
  }

  protected async GoSynchGoogleCal(): Promise<void> {
    // The synchronisation starts once the menu is closed and disabled; if closing fails, it
    // doesn't start.
    await this.Close();
    await this.googleCalendar.GoogleSynth();
  }

  protected async Close(): Promise<void> {
    // The id must match `menuId` in `AgendaMenuComponent`. Closing comes before disabling, so the
    // menu can slide away first.
    await this.menus.close('custom');
    // A disabled menu can't be opened, so whoever opens it next has to enable it first.
    await this.menus.enable(false, 'custom');
  }
}
