/*
 * Runs the slot machine from the press to the result. `start` draws the stops, lets the purse take
 * a token and decide whether the spin wins, and then has the reels act out that decision;
 * `stopped` plays the matching sound and opens the winner's form. The result is thus settled and
 * stored before anything turns. `isRunning` keeps a second spin out until the reels have finished,
 * and `closed` keeps a destroyed machine from starting them.
 */
import { Component, computed, DestroyRef, ElementRef, inject, signal, viewChildren } from '@angular/core';
import { closeCircle } from 'ionicons/icons';
import { PopUp, PopUps } from '../../core/pop-ups.service';
import { RemoteConfigService } from '../../core/remote-config.service';
import { Sounds } from '../../device/sounds';
import { IonIcon } from '../../ui/pictures/ion-icon';
import { GameBackdropComponent } from '../game-backdrop/game-backdrop.component';
import { refillCountdown } from '../hour';
import { Reels } from './reels';
import { SlotPurse } from './slot-purse';
import { drawStops, generateProductsOrder, getWinnerIndex } from './spins';

const sounds = ['spinning', 'win', 'lose', 'ding'].map((name) => `assets/ringtones/${name}.wav`);
const [spinning, win, lose, ding] = sounds as [string, string, string, string];

/** The partner's slot machine: a token for each spin, and the prize draw for three sixes. */
@Component({
  selector: 'app-slot',
  imports: [GameBackdropComponent, IonIcon],
  templateUrl: './slot.component.html',
  styleUrl: './slot.component.css',
  host: { class: 'ion-page', dir: 'ltr', lang: 'fr' },
})
export class SlotComponent {
  private readonly popUps = inject(PopUps);
  private readonly slotPurse = inject(SlotPurse);
  private readonly sounds = inject(Sounds);
  readonly popUp = inject(PopUp);

  private readonly settings = inject(RemoteConfigService).getCurrentAppRemoteConfigStatus();
  protected readonly cdn = this.settings.cdn_url ?? '';
  protected readonly backgrounds = this.settings.quenna_jeux?.nb_quenna_bg ?? 1;
  protected readonly background = (number: number) => `${this.cdn}slots/backgrounds/390x844/${number}.png`;
  protected readonly icon = closeCircle;
  protected readonly diff = refillCountdown('');
  protected readonly coins = this.slotPurse.coins;
  /**
   * One entry for each token, counted from 1: three tokens give [1, 2, 3].
   */
  protected readonly coinsSlotImg = computed(() => Array.from({ length: this.coins() }, (_, index) => index + 1));
  /**
   * Each reel has its own order, which stays the same while the machine is open, since the stops
   * are places in it.
   */
  protected readonly spins = [generateProductsOrder(), generateProductsOrder(), generateProductsOrder()];
  /** No spin begins now: one is in progress, or the tokens are still being counted. */
  protected readonly isRunning = signal(true);
  private readonly lists = viewChildren<ElementRef<HTMLElement>>('reel');
  private reels: Reels | null = null;
  private closed = false;

  constructor() {
    for (const path of sounds) this.sounds.preload(path);
    void this.getCoin();
    // Leaving during a spin cancels the animations, and `turnReels` then ends without calling
    // `onFinish`, so neither a result sound nor the form follows.
    inject(DestroyRef).onDestroy(() => {
      this.closed = true;
      this.reels?.stop();
      this.sounds.pause(spinning);
    });
  }

  private async getCoin(): Promise<void> {
    await this.slotPurse.getCoin();
    this.isRunning.set(false);
  }

  protected async start(): Promise<void> {
    if (this.isRunning()) return;
    if (this.coins() <= 0) return this.No();
    // Set before the first wait, so that a second press can't take another token while the store
    // is being written.
    this.isRunning.set(true);
    const { stops, luck } = drawStops(this.spins);
    // The purse can turn a losing draw into a win, but a lucky draw stays a win. The token is
    // spent even if the machine is closed during this wait.
    const wins = await this.slotPurse.take(luck);
    if (this.closed) return;
    this.sounds.resume(spinning);
    // Built at the first spin because the view's elements don't exist yet in the constructor;
    // later spins use the same object.
    this.reels ??= new Reels(this.lists().map(({ nativeElement }) => nativeElement));
    // A win stops each reel where its own winning symbol lies: in places 3, 8 and 1, the stops are
    // [3, 8, 1]. With the default six loops, a winning reel takes about 333 ms for a loop and a
    // losing one 500 ms.
    void this.reels.turnReels({
      order: 'leftToRight',
      time: wins ? 2000 : 3000,
      stops: wins ? this.spins.map(getWinnerIndex) : stops,
      onEnd: () => this.sounds.resume(ding),
      onFinish: () => this.stopped(wins),
    });
  }

  private stopped(wins: boolean): void {
    this.sounds.pause(spinning);
    this.sounds.play(wins ? win : lose);
    this.isRunning.set(false);
    if (wins) void this.quennaForm();
  }

  /** The winner's form takes the machine with it. */
  private async quennaForm(): Promise<void> {
    await this.popUps.modal(
      () => import('../quenna-form/quenna-form.component').then((m) => m.QuennaFormComponent),
      {},
      { cssClass: 'card-dialog', blocker: true },
    ).closed;
    await this.popUp.close();
  }

  private async No(): Promise<void> {
    await this.popUps.popover(
      () => import('../quenna-no-jeton/quenna-no-jeton.component').then((m) => m.QuennaNoJetonComponent),
      {},
      { cssClass: 'wide' },
    ).closed;
    // A refill has only changed the store; counting again brings it into `coins`, along with the
    // five tokens of an hour that began meanwhile.
    await this.slotPurse.getCoin();
  }

  protected coinInfo(): void {
    void this.popUps.popover(
      () => import('../quenna-coins/quenna-coins.component').then((m) => m.QuennaCoinsComponent),
      {},
      { cssClass: 'wide' },
    );
  }
}
