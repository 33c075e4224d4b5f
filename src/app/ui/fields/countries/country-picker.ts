import { computed, Directive, inject, input, signal } from '@angular/core';
import { earthOutline } from 'ionicons/icons';
import { texts } from '../../../core/language.service';
import { plainLetters } from '../../../core/letters';
import { PopUp, PopUps } from '../../../core/pop-ups.service';

const french = new Intl.DisplayNames('fr', { type: 'region' });

export interface PickerCountry {
  code: string;
  dial_code: string;
  name: string;
}

/** What both country pickers do: they give back the code of another country than the current one, or nothing. */
@Directive()
export abstract class CountryPicker<T extends PickerCountry> {
  readonly popUp = inject<PopUp<string>>(PopUp);
  private readonly popUps = inject(PopUps);

  readonly selectedCountry = input<Pick<T, 'code'>>();
  protected readonly loaded = signal<readonly T[]>([]);
  protected readonly searchedText = signal('');
  protected readonly selected = computed(() => (this.loaded().length && this.selectedCountry()?.code) || 'tn');
  protected readonly earth = earthOutline;
  protected readonly empty = texts('searching');

  protected async load(list: Promise<T[]>): Promise<void> {
    try {
      this.loaded.set(await list);
    } catch {
      await this.popUps.ask({ title: '', text: 'failed loading json data', yes: 'OK' });
    }
  }

  protected onSearchInputChanged(text?: string | null): void {
    this.searchedText.set((text ?? '').trim());
  }

  /** Those whose dial code or name contains the searched text; the French name counts where another one is shown. */
  protected matching(countries: readonly T[]): readonly T[] {
    const wanted = plainLetters(this.searchedText());
    return countries.filter(
      ({ code, dial_code, name }) =>
        dial_code.includes(wanted) || plainLetters(`${name} ${french.of(code.toUpperCase())}`).includes(wanted),
    );
  }

  protected setCoutry(code: string): void {
    if (code !== this.selectedCountry()?.code) void this.popUp.close(code);
  }
}
