/*
 * Runs the screen of the prize wheel: it loads the wheel's table, takes a token for each turn and
 * leads a winner to the prize draw. Opening it starts three things side by side: counting the
 * tokens, looking for a prize from an earlier visit and reading the table. `spinNow` starts the
 * wheel and `myResult` handles where it ends. A win is kept in the device store as `wheel-prize`
 * until the form removes it, so an unfinished entry is offered again at the next opening.
 */
import { Component, inject, viewChild } from '@angular/core';
import { chevronBack } from 'ionicons/icons';
import { DataFiles } from '../../core/data-files.service';
import { readJson, recordOf } from '../../core/form';
import { PopUp, PopUps } from '../../core/pop-ups.service';
import { Reading } from '../../core/reading';
import { RemoteConfigService } from '../../core/remote-config.service';
import { PhonePlatform } from '../../device/platform';
import { Sounds } from '../../device/sounds';
import { DeviceStore } from '../../device/store';
import { LoadFailedComponent } from '../../ui/lists/load-failed/load-failed.component';
import { FallbackPictureDirective } from '../../ui/pictures/fallback-picture.directive';
import { IonIcon } from '../../ui/pictures/ion-icon';
import { GameBackdropComponent } from '../game-backdrop/game-backdrop.component';
import { refillCountdown } from '../hour';
import type { WheelResult } from '../prize-wheel/prize-wheel';
import { PrizeWheelComponent } from '../prize-wheel/prize-wheel.component';
import type { WheelDefinition } from '../prize-wheel/wheel';
import { WheelPurse } from './wheel-purse';

/**
 * Loaded on demand and used for two cases: `index` 0 when no token is left, 1 for a prize.
 */
const popus = () => import('../quenna-popus/quenna-popus.component').then((m) => m.QuennaPopusComponent);

/** The partner's prize wheel: a token for each turn, and the prize draw for whoever wins. */
@Component({
  selector: 'app-spin-wheel',
  imports: [FallbackPictureDirective, GameBackdropComponent, IonIcon, LoadFailedComponent, PrizeWheelComponent],
  providers: [WheelPurse],
  templateUrl: './spin-wheel.component.html',
  styleUrl: './spin-wheel.component.css',
  host: { class: 'ion-page', dir: 'ltr', lang: 'fr' },
})
export class SpinWheelComponent {
  private readonly config = inject(RemoteConfigService);
  private readonly dataFiles = inject(DataFiles);
  private readonly device = inject(DeviceStore);
  private readonly platform = inject(PhonePlatform);
  private readonly popUps = inject(PopUps);
  private readonly sounds = inject(Sounds);
  readonly popUp = inject(PopUp);

  private readonly settings = this.config.getCurrentAppRemoteConfigStatus();
  protected readonly cdn = this.settings.cdn_url ?? '';
  protected readonly nbImg = this.settings.quenna_jeux?.nb_quenna_bg ?? 0;
  protected readonly background = (number: number) => `${this.cdn}background/bg${number}.jpg?v=1`;
  protected readonly icon = chevronBack;
  protected readonly time = refillCountdown('00:00');
  /**
   * Provided by this component, so each opening gets a new purse, which gives no tokens until
   * `read` has finished.
   */
  protected readonly wheelPurse = inject(WheelPurse);
  protected readonly definition = new Reading<WheelDefinition>();
  private readonly myWheel = viewChild(PrizeWheelComponent);

  constructor() {
    void this.wheelPurse.read();
    void this.showPrize();
    this.init();
  }

  /** The app was closed before the winner was in the draw. */
  private async showPrize(): Promise<void> {
    const product = await this.device.get('wheel-prize');
    if (product !== null) this.enter(product);
  }

  /**
   * Reads only the table, so calling it again touches neither the tokens nor a stored prize.
   */
  protected init(): void {
    void this.definition.read(this.read());
  }

  private async read(): Promise<WheelDefinition> {
    // On a native platform the table comes from the remote configuration, elsewhere from the data
    // files.
    const reply = this.platform.native ? readJson(await this.config.GetRemoteConfig('quenna')) : await this.dataFiles.getQUENNAProduct();
    const definition = recordOf<WheelDefinition>(reply);
    // Checked here because `recordOf` is only given a type, not the fields to look for; the error
    // rejects the promise that `definition` is reading.
    if (!Array.isArray(definition?.segmentValuesArray) || !Array.isArray(definition.colorArray)) throw new Error('This is no wheel.');
    // The table that ships with the app doesn't know where its pictures lie.
    const segmentValuesArray = definition.segmentValuesArray.map((segment) =>
      segment.type === 'image' ? { ...segment, value: new URL(segment.value, this.cdn || location.href).href } : segment,
    );
    // The pictures now have absolute addresses: a relative one was resolved against `cdn`, or
    // against the page's own address without one, and an absolute one keeps its host. A copy is
    // returned, and a missing `spinDestinationArray` becomes an empty list.
    return { ...definition, segmentValuesArray, spinDestinationArray: definition.spinDestinationArray ?? [] };
  }

  /** Only a wheel that is drawn and at rest takes a token. */
  protected spinNow(): void {
    const wheel = this.myWheel();
    // This has to come before `take`, which writes the lower count at once and has no way to give
    // a token back.
    if (!wheel?.ready) return;
    const taken = this.wheelPurse.take();
    // `take` has three answers: true starts the wheel, false opens the panel about missing tokens,
    // and undefined, while the purse is still being read, does nothing.
    if (taken) wheel.start();
    else if (taken === false) void this.popUps.popover(popus, { index: 0 }, { cssClass: 'wide' });
  }

  protected myResult({ win, msg: product }: WheelResult): void {
    // A lost turn ends with a sound and leaves nothing in the store.
    if (!win) return this.sounds.play(`${this.cdn}sounds/lose.wav`);
    // The form opens without waiting for this write. It is the form that removes the entry, after
    // joining the draw or giving up.
    void this.device.set('wheel-prize', product);
    this.enter(product);
  }

  /** A panel asks before it closes, which a popover can't. */
  private enter(product: string): void {
    void this.popUps.modal(popus, { index: 1, product }, { cssClass: 'card-dialog' });
  }
}
