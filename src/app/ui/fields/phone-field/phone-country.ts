import { inject, signal } from '@angular/core';
import { CountryService } from '../../../core/country.service';
import { DataFiles } from '../../../core/data-files.service';
import { Latest } from '../../../core/latest';
import { PopUps } from '../../../core/pop-ups.service';
import { tunisia } from './phone-number';

/** The country whose phone numbers a form takes: the user's own, until he picks another one. Created by the form, in its injection context. */
export class PhoneCountry {
  private readonly dataFiles = inject(DataFiles);
  private readonly popUps = inject(PopUps);
  private readonly latest = new Latest();

  readonly chosen = signal(tunisia);
  /** Settles when the user's own country is known. */
  readonly known = inject(CountryService)
    .getPays()
    .then((code) => this.choose(code));

  async pick(): Promise<void> {
    await this.choose(
      await this.popUps.modal(() => import('../countries/countries.component').then((m) => m.CountriesComponent), {
        selectedCountry: this.chosen(),
      }).closed,
    );
  }

  /** A country without phone rules changes nothing. */
  private async choose(code: string | null | undefined): Promise<void> {
    const current = this.latest.start();
    const country = (await this.dataFiles.getCountry().catch(() => [])).find((one) => one.code === code);
    if (country && current()) this.chosen.set(country);
  }
}
