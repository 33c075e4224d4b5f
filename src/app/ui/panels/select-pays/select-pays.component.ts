import { Component, computed, inject, input, linkedSignal } from '@angular/core';
import { IonButton } from '@ionic/angular/ion-button';
import { IonButtons } from '@ionic/angular/ion-buttons';
import { IonContent } from '@ionic/angular/ion-content';
import { IonHeader } from '@ionic/angular/ion-header';
import { IonToolbar } from '@ionic/angular/ion-toolbar';
import { arrowBack } from 'ionicons/icons';
import { CountryService } from '../../../core/country.service';
import { Language, LanguageService, texts } from '../../../core/language.service';
import { PopUp } from '../../../core/pop-ups.service';
import { DeviceStore } from '../../../device/store';
import type { LanguageOption } from '../../../records/language-option';
import { IonIcon } from '../../pictures/ion-icon';

/** Asks for the language, then for the country. Each tap counts at once; the result is the language's code. */
@Component({
  selector: 'app-select-pays',
  imports: [IonButton, IonButtons, IonContent, IonHeader, IonIcon, IonToolbar],
  templateUrl: './select-pays.component.html',
  styleUrl: './select-pays.component.css',
})
export class SelectPaysComponent {
  private readonly countries = inject(CountryService);
  private readonly device = inject(DeviceStore);
  protected readonly language = inject(LanguageService);
  readonly popUp = inject<PopUp<Language>>(PopUp);

  /** The chooser can be left without a choice. */
  readonly close = input(false);
  /** The step that shows first: 0 language, 1 country. */
  readonly activeTabIndex = input<0 | 1>(0);

  protected readonly step = linkedSignal<number>(() => this.activeTabIndex());
  protected readonly texts = texts('lang');
  protected readonly controls = texts('controls');
  protected readonly Selectedlang = this.language.langDetect;
  protected readonly SelectedPays = computed(() => this.countries.ville()?.id ?? 'tn');
  protected readonly local = this.language.local;
  protected readonly pays = inject(CountryService).pays;
  protected readonly langue: readonly LanguageOption[] = [
    { id: 'fr', lang: 'fr', name: 'Français', flag: 'assets/telemed/france.svg' },
    { id: 'ar', lang: 'ar', name: 'العربية', flag: 'assets/telemed/arabe.svg' },
  ];
  protected readonly arrow = arrowBack;
  /** The way back stays where it was found. */
  protected readonly dir = this.language.direction();
  /** The tapped language is on its way. */
  private choosing: Promise<void> = Promise.resolve();

  constructor() {
    void this.startFromStored();
  }

  /** A visitor who leaves the app here is not asked again. */
  private async startFromStored(): Promise<void> {
    await Promise.all([this.device.update('lang', (stored) => stored || this.Selectedlang()), this.countries.chosen()]);
  }

  protected setLang(code: Language): void {
    this.choosing = this.language.choose(code).catch(console.error);
  }

  protected setPays(id: string): void {
    void this.countries.setPays(id);
  }

  protected go(): void {
    this.step.set(1);
  }

  protected async closePage(): Promise<void> {
    await this.choosing;
    await this.popUp.close(this.Selectedlang());
  }
}
