import { computed, effect, inject, Service, untracked } from '@angular/core';
import { DeviceStore } from '../device/store';
import { StoreService } from './store.service';

/** The country in which the user looks for doctors. */
@Service()
export class CountryService {
  private readonly device = inject(DeviceStore);
  private readonly bus = inject(StoreService);

  /** The stored country's entry; undefined while none is stored, or one that the app does not serve. */
  readonly ville = computed(() => this.bus.pays.find(({ id }) => id === this.bus.Country()));

  /** Reads the stored country afresh. */
  async getPays(): Promise<string | null> {
    const code = await this.device.get('pays');
    this.bus.Country.set(code);
    return code;
  }

  /** Tunisia until the user chooses another. */
  async chosen(): Promise<string> {
    const code = await this.device.update('pays', (stored) => stored || 'tn');
    this.bus.Country.set(code);
    return code;
  }

  /** For a screen that is being made: runs when the user chooses another country over it, as he can in the side menu. */
  whenChanged(run: () => unknown): void {
    let before = this.bus.Country();
    effect(() => {
      const country = this.bus.Country();
      if (before && country && country !== before) untracked(run);
      before = country ?? before;
    });
  }

  async setPays(id: string): Promise<void> {
    await this.device.set('pays', id);
    this.bus.Country.set(id);
  }
}
