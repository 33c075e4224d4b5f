import { inject, Service, signal } from '@angular/core';
import { DeviceStore } from '../../device/store';
import { ofThisHour, purseHour } from '../hour';

/** The wheel's tokens: five for each hour in which the game is opened. */
@Service({ autoProvided: false })
export class WheelPurse {
  private readonly device = inject(DeviceStore);
  readonly coins = signal(5);
  /** The phone has told what was left. */
  private known = false;

  async read(): Promise<void> {
    const { hour, date } = purseHour();
    const { coins } = await this.device.update('coins', (old) =>
      old && ofThisHour({ hour: old.time, date: old.date }) && Number.isInteger(old.coins) ? old : { coins: 5, time: hour, date },
    );
    this.coins.set(coins);
    this.known = true;
  }

  /** Takes a token for a spin; false when there is none, undefined as long as nobody knows. */
  take(): boolean | undefined {
    if (!this.known) return undefined;
    if (this.coins() <= 0) return false;
    this.coins.update((coins) => coins - 1);
    const { hour, date } = purseHour();
    void this.device.set('coins', { coins: this.coins(), time: hour, date });
    return true;
  }
}
