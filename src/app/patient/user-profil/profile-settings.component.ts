/*
 * Shows two rows: one hands over to the country service, the other folds out the languages. The
 * component itself keeps nothing but whether that list is open. Country and language are signals
 * of their services, so a choice goes to the service and comes back to the rows through the
 * signal, without being copied here.
 */
import { Component, inject, signal } from '@angular/core';
import { checkmark, chevronDown, chevronForward, globeOutline, languageOutline } from 'ionicons/icons';
import { CountryService } from '../../core/country.service';
import { LanguageService, texts } from '../../core/language.service';
import { MenuRowComponent } from '../../ui/lists/menu-row/menu-row.component';
import { IonIcon } from '../../ui/pictures/ion-icon';

/** The country in which doctors are looked for, and the language of the app. */
@Component({
  selector: 'app-profile-settings',
  imports: [IonIcon, MenuRowComponent],
  template: `
    <button app-menu-row [icon]="ville()?.flag" [sign]="ville() ? undefined : icons.globeOutline" (click)="setPays()">
      {{ labels().pays }}<span end>{{ local(ville(), 'name') }}</span
      ><ion-icon end class="mirror" [icon]="icons.chevronForward" />
    </button>
    <button app-menu-row [sign]="icons.languageOutline" [attr.aria-expanded]="isLang()" (click)="isLang.set(!isLang())">
      {{ labels().langue }}<span end>{{ langage() === 'ar' ? 'عربي' : 'Francais' }}</span
      ><ion-icon end [class.up]="isLang()" [icon]="icons.chevronDown" />
    </button>
    @if (isLang()) {
      <div class="languages">
        @for (language of langues; track language.lang) {
          <button
            app-menu-row
            [icon]="language.img"
            [lang]="language.lang"
            [attr.aria-pressed]="langage() === language.lang"
            (click)="setLangue(language.lang)"
          >
            {{ language.name }}
            @if (langage() === language.lang) {
              <ion-icon end [icon]="icons.checkmark" />
            }
          </button>
        }
      </div>
    }
  `,
  styles: `
    span {
      color: var(--vantu-ink-soft);
    }
    ion-icon {
      flex: none;
      color: var(--vantu-ink-soft);
      font-size: 20px;
      transition: rotate 0.15s;
    }
    .up {
      rotate: 180deg;
    }
    .languages {
      padding-inline-start: var(--space-5);
    }
  `,
})
export class ProfileSettingsComponent {
  private readonly countries = inject(CountryService);
  private readonly language = inject(LanguageService);

  protected readonly labels = texts('labels');
  /**
   * The template reaches members of the class alone, not imports; hence the pictures are gathered
   * here.
   */
  protected readonly icons = { checkmark, chevronDown, chevronForward, globeOutline, languageOutline };
  protected readonly langage = this.language.langDetect;
  /**
   * The template calls this as a member of the component, so the function must not take its "this"
   * from the call. It is also called while no country is known, with an empty first argument.
   */
  protected readonly local = this.language.local;
  protected readonly ville = this.countries.ville;
  protected readonly isLang = signal(false);
  /**
   * The const assertion keeps each lang as 'fr' or 'ar'. As plain strings they wouldn't fit the
   * parameter of setLangue.
   */
  protected readonly langues = [
    { name: 'Français', lang: 'fr', img: 'assets/telemed/france.svg' },
    { name: 'عربي', lang: 'ar', img: 'assets/telemed/arabe.svg' },
  ] as const;

  protected async setPays(): Promise<void> {
    await this.countries.choose(1);
  }

  /**
   * Leaves isLang alone: the list stays open, and the check mark moves to the new language once
   * the service's signal has changed.
   */
  protected async setLangue(code: 'fr' | 'ar'): Promise<void> {
    await this.language.choose(code);
  }
}
