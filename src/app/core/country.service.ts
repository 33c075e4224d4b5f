import { computed, effect, inject, Service, untracked } from '@angular/core';
import { DeviceStore } from '../device/store';
import { PopUps } from './pop-ups.service';
import { StoreService } from './store.service';

/** The country in which the user looks for doctors. */
@Service()
export class CountryService {
  private readonly device = inject(DeviceStore);
  private readonly bus = inject(StoreService);
  private readonly popUps = inject(PopUps);

  /** The stored country's entry; undefined while none is stored, or one that the app does not serve. */
  readonly ville = computed(() => this.bus.pays.find(({ id }) => id === this.bus.Country()));

  /** Null while none was chosen. */
  getPays(): Promise<string | null> {
    return this.device.get('pays');
  }

  /** Tunisia until the user chooses another. */
  chosen(): Promise<string> {
    return this.device.update('pays', (stored) => stored || 'tn');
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

  setPays(id: string): Promise<void> {
    return this.device.set('pays', id);
  }

  /** The choice of language (0) and country (1), from this step on. Who has made none yet can't leave it. */
  choose(activeTabIndex: 0 | 1, first = false) {
    return this.popUps.modal(() => import('../ui/panels/select-pays/select-pays.component').then((m) => m.SelectPaysComponent), { close: !first, activeTabIndex }, { blocker: first });
  }
}
