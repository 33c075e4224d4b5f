/*
 * Collects a message, a name, a role, a phone number and pictures in signals and sends them in one
 * request. The selected country limits the length of the number; it is looked up first from
 * CountryService and later from the picker, both by way of getCountry(). submit() checks the text,
 * sends, and on success leaves through goBack(), which closes the panel or goes back a page.
 */
import { Component, computed, inject, input, signal } from '@angular/core';
import { IonButton } from '@ionic/angular/ion-button';
import { IonContent } from '@ionic/angular/ion-content';
import { IonIcon } from '@ionic/angular/ion-icon';
import { IonInput } from '@ionic/angular/ion-input';
import { IonSelect } from '@ionic/angular/ion-select';
import { IonSelectOption } from '@ionic/angular/ion-select-option';
import { IonTextarea } from '@ionic/angular/ion-textarea';
import { NavController } from '@ionic/angular/nav-controller';
import { bugOutline, chevronDown } from 'ionicons/icons';
import { PageHeaderComponent } from '../../components/page-header/page-header.component';
import { PhonePlatform } from '../../device/platform';
import { Photos } from '../../device/photos';
import type { DispoCountry } from '../../records/country';
import { CountryService } from '../../services/country.service';
import { DataFiles } from '../../services/data-files.service';
import { EndpointService } from '../../services/endpoint.service';
import { Latest } from '../../services/latest';
import { LanguageService, texts } from '../../services/language.service';
import { PopUp, PopUps } from '../../services/pop-ups.service';
import { StoreService } from '../../services/store.service';

/**
 * Selected until another country is found, and kept when none is, so setTel() has a length to cut
 * to from the start.
 */
const tunisia: DispoCountry = {
  code: 'tn', dial_code: '+216', length: 8, name: 'Tunisie', name_ar: 'تونس', url: 'assets/flag/tn.svg', exemple: '',
};

interface Screenshot {
  type: 'jpeg';
  /** A data URL. */
  data: string;
}

/** Reports a problem to the technical staff; a page, or a panel of the doctor's settings. */
@Component({
  selector: 'app-staff-technique',
  imports: [IonButton, IonContent, IonIcon, IonInput, IonSelect, IonSelectOption, IonTextarea, PageHeaderComponent],
  templateUrl: './staff-technique.page.html',
  styleUrl: './staff-technique.page.css',
})
export class StaffTechniquePage {
  private readonly auth = inject(EndpointService);
  private readonly bus = inject(StoreService);
  private readonly countries = inject(DataFiles);
  private readonly navigation = inject(NavController);
  private readonly photos = inject(Photos);
  private readonly platform = inject(PhonePlatform);
  /**
   * Null where no PopUp is provided, so goBack() has to call it with `?.`.
   */
  private readonly popUp = inject(PopUp, { optional: true });
  private readonly popUps = inject(PopUps);
  /**
   * Shared by the first look-up and the picker, so that a slow answer to the first can't replace a
   * country picked in the meantime.
   */
  private readonly latestCountry = new Latest();

  /** Given where the form is opened as a panel. */
  readonly path = input<string>();

  protected readonly staff = texts('staff');
  protected readonly dir = inject(LanguageService).direction;
  /**
   * Computed, so the labels follow the language; the values stay the same, and `how` starts with
   * one of them, 'doctor', for a signed-in doctor.
   */
  protected readonly roles = computed(() => {
    const staff = this.staff();
    return [
      { value: 'doctor', label: staff['Medecin'] }, { value: 'sec', label: staff['sec'] }, { value: 'patient', label: staff['Patient'] },
      { value: 'pharmacien', label: staff['Pharmacien'] }, { value: 'autre', label: staff['Autre'] },
    ];
  });

  protected readonly how = signal(this.auth.isAuthenticatedMedecin() ? 'doctor' : '');
  protected readonly name = signal('');
  protected readonly tel = signal('');
  protected readonly txt = signal('');
  protected readonly images = signal<readonly Screenshot[]>([]);
  protected readonly selectedCountry = signal(tunisia);
  protected readonly sending = signal(false);
  protected readonly bug = bugOutline;
  protected readonly chevron = chevronDown;

  constructor() {
    // inject() has to run here in the constructor; inside the callback of then() there is no
    // injection context any more.
    void inject(CountryService).getPays().then((code) => this.getCountry(code));
  }

  /** Selects the country whose phone numbers are typed; one without phone rules changes nothing. */
  private async getCountry(code: string | null | undefined): Promise<void> {
    // Taken before the wait, so that the order of the calls counts and not the order in which
    // their answers come.
    const current = this.latestCountry.start();
    // A failed reading counts as an empty list: nothing is found, and the selection stays.
    const country = (await this.countries.getCountry().catch(() => [])).find((one) => one.code === code);
    if (country && current()) this.selectedCountry.set(country);
  }

  protected async setPrefix(): Promise<void> {
    const picker = await this.popUps.modal<object, string>(
      () => import('../../components/countries/countries.component').then((m) => m.CountriesComponent),
      { selectedCountry: this.selectedCountry(), dir: this.dir() },
    );
    // If the picker closes without a code, no country matches and the selected one stays.
    await this.getCountry(await picker.closed);
  }

  /** Digits alone, and no more than the country's numbers have. */
  protected setTel(input: IonInput, text: string | null | undefined): void {
    // With a length of 8, '20 123 4567' becomes '201234567' and then '20123456'.
    const digits = (text ?? '').replace(/\D/g, '').slice(0, this.selectedCountry().length);
    this.tel.set(digits);
    // The field is written directly because the signal may not have changed: when a letter is
    // typed after '20123456', `tel` is set to the value it already has, so no binding would take
    // the letter out again.
    if (digits !== text) void input.getInputElement().then((element) => (element.value = digits));
  }

  protected async AccessGallery(): Promise<void> {
    const picture = await this.photos.fromGallery(50);
    // Without a picture the list stays as it is. The array is replaced and not pushed to, since a
    // signal compares by reference and would not notice a change in place.
    if (picture) this.images.update((images) => [...images, { type: 'jpeg', data: `data:image/jpeg;base64,${picture}` }]);
  }

  protected async submit(): Promise<void> {
    // Checked before the platform, so the notice about the missing text also appears in a browser,
    // where nothing is sent.
    if (!this.txt()) {
      await this.popUps.toast(this.staff()['obligatoire'] ?? '', 2000);
      return;
    }
    // No await stands between this check and setting `sending`, so a second tap can't slip in and
    // send the report twice.
    if (!this.platform.native || this.sending()) return;
    this.sending.set(true);
    this.auth.Loading.next(true);
    try {
      // Undefined for a visitor: the report then carries the device's `fcm_token` in place of an
      // `id_login`.
      const session = this.auth.medecin()?.data;
      await this.auth.send('support/', {
        message: this.txt(),
        id_login: session?.id_login,
        fcm_token: session ? undefined : this.bus.fcm_token,
        upload: JSON.stringify(this.images()),
        name: this.name(),
        type: this.how(),
        phone: this.tel(),
        version: await this.platform.version(),
        os: 'android',
      });
      // Not awaited, so the form closes at once while the message is still on show.
      void this.popUps.toast(this.staff()['reponse'] ?? '', 5000);
      this.goBack();
    } catch {
      // The status bar has told it; all that was typed stays for another try.
    } finally {
      // Runs after a failure too; otherwise `sending` would stay true and block each later try.
      this.sending.set(false);
      this.auth.Loading.next(false);
    }
  }

  protected goBack(): void {
    // The `path` input decides, not the presence of a PopUp, so whoever opens the form as a panel
    // has to set it.
    if (this.path()) void this.popUp?.close();
    else this.navigation.back();
  }
}
