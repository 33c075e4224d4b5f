import { inject, Service, signal } from '@angular/core';
import { DeviceStore } from '../../device/store';
import { ofThisHour, purseHour } from '../hour';
import { randomNumber } from '../random-number';

/** The slot machine's tokens, and the losing spins that are still to come before one wins. */
@Service()
export class SlotPurse {
  private readonly device = inject(DeviceStore);
  readonly coins = signal(0);
  /** At 0 the next spin wins. */
  private iwin = 0;

  /** As the phone has it; five tokens in each new hour. */
  async getCoin(): Promise<void> {
    const { hour: day, date } = purseHour();
    const { nb, win } = await this.device.update('quennaCoin', (old) => {
      const known = old && Number.isInteger(old.nb) && Number.isInteger(old.win) ? old : null;
      return known && ofThisHour({ hour: known.day, date: known.date })
        ? known
        : { nb: 5, day, date, win: known?.win ?? randomNumber(1, 9) };
    });
    this.coins.set(nb);
    this.iwin = win;
  }

  /** Takes a token for a spin, and tells whether that one wins; `luck` is what the reels have drawn by themselves. */
  async take(luck: boolean): Promise<boolean> {
    const wins = luck || this.iwin === 0;
    this.iwin = wins ? randomNumber(10, 59) : this.iwin - 1;
    this.coins.update((coins) => coins - 1);
    const { hour: day, date } = purseHour();
    await this.device.set('quennaCoin', { nb: this.coins(), day, date, win: this.iwin });
    return wins;
  }

  /** Five tokens as a present; the hour goes on as it was. */
  async refill(): Promise<void> {
    const { hour: day, date } = purseHour();
    await this.device.update('quennaCoin', (old) => ({ day, date, win: randomNumber(1, 9), ...old, nb: 5 }));
  }
}
