import { computed, effect, inject, Service, untracked } from '@angular/core';
import { DeviceStore } from '../device/store';
import type { ServiceCountry } from '../records/country';
import { PopUps } from './pop-ups.service';

/** The country in which the user looks for doctors. */
@Service()
export class CountryService {
  private readonly device = inject(DeviceStore);
  private readonly popUps = inject(PopUps);

  private readonly stored = this.device.live('pays');
  /** The stored country code; nothing before it has been read. */
  readonly Country = computed(() => this.stored() ?? null);
  readonly pays: readonly ServiceCountry[] = [
    { id: 'tn', name: 'Tunisie', name_ar: 'تونس', flag: 'assets/flag/tn.svg' },
    { id: 'dz', name: 'Algérie', name_ar: 'الجزائر', flag: 'assets/flag/dz.svg' },
    { id: 'ma', name: 'Maroc', name_ar: 'المغرب', flag: 'assets/flag/ma.svg' },
    { id: 'ly', name: 'Libye', name_ar: 'ليبيا', flag: 'assets/flag/ly.svg' },
    { id: 'eg', name: 'Égypte', name_ar: 'مصر', flag: 'assets/flag/egy.svg' },
    { id: 'tr', name: 'Turquie', name_ar: 'تركيا', flag: 'assets/flag/tr.svg' },
    { id: 'sa', name: 'Arabie saoudite', name_ar: 'العربية السعودية', flag: 'assets/flag/sa.svg' },
    { id: 'sn', name: 'Sénégal', name_ar: 'السنغال', flag: 'assets/flag/sn.svg' },
    { id: 'ci', name: "Côte d'Ivoire", name_ar: 'كوت ديفوار', flag: 'assets/flag/ci.svg' },
    { id: 'ke', name: 'Kenya', name_ar: 'كينيا', flag: 'assets/flag/ke.svg' },
    { id: 'ml', name: 'Mali', name_ar: 'مالي', flag: 'assets/flag/ml.svg' },
    { id: 'cd', name: 'RD Congo', name_ar: 'كونغو الديمقراطية', flag: 'assets/flag/cd.svg' },
    { id: 'ae', name: 'Emirats arabes unis', name_ar: 'الإمارات العربية المتحدة', flag: 'assets/flag/ae.svg' },
    { id: 'om', name: 'Oman', name_ar: 'سلطنة عمان', flag: 'assets/flag/om.svg' },
  ];

  /** The stored country's entry; undefined while none is stored, or one that the app does not serve. */
  readonly ville = computed(() => this.pays.find(({ id }) => id === this.Country()));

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
    let before = this.Country();
    effect(() => {
      const country = this.Country();
      if (before && country && country !== before) untracked(run);
      before = country ?? before;
    });
  }

  setPays(id: string): Promise<void> {
    return this.device.set('pays', id);
  }

  /** The choice of language (0) and country (1), from this step on. Who has made none yet can't leave it. */
  choose(activeTabIndex: 0 | 1, first = false) {
    return this.popUps.modal(
      () => import('../ui/panels/select-pays/select-pays.component').then((m) => m.SelectPaysComponent),
      { close: !first, activeTabIndex },
      { blocker: first },
    );
  }
}
