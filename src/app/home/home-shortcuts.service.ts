/*
 * Turns a name from the patient's home into a navigation or another action. Names with a plain
 * route are looked up in a table, while the rest go through a switch that may add query
 * parameters, check the session or consult the remote configuration. On a native platform the name
 * is reported to the usage statistics before either path is taken. Opening a speciality also
 * stores its record on the device.
 */
import { inject, Service } from '@angular/core';
import { NavController } from '@ionic/angular/nav-controller';
import { DataFiles } from '../core/data-files.service';
import { LanguageService } from '../core/language.service';
import { Panels } from '../core/panels';
import { RemoteConfigService } from '../core/remote-config.service';
import { Session } from '../core/session.service';
import { PhonePlatform } from '../device/platform';
import { DeviceStore } from '../device/store';
import { Usage } from '../device/usage';
import { VantuLinkService } from '../follow/vantu-link.service';

/** The names are what the usage statistics know; what a person reads is each language's own. */
const screens = {
  Médecin: '/user-speciality',
  Pharmacie: '/pharmacie',
  Magazine: '/user-magasin',
  Médicament: '/user-medicament',
  Question: '/user-question',
  favoris: '/user-favoris',
  agenda: '/user-agenda',
  msg: '/user-messages',
  notif: '/user-notification',
  profil: '/user-profil',
  Vidéo: '/user-videos',
  vantuqr: '/vantuqr',
} as const;

/**
 * Narrows the name to a key of the table, so that goTo can index it directly and the switch is
 * left with the names that have no plain route.
 */
const opensScreen = (name: Shortcut): name is keyof typeof screens => name in screens;

/** What the patient's home leads to. */
export type Shortcut = keyof typeof screens | 'allQuest' | 'Labo' | 'vantulinkQR' | 'telemed' | 'game';

/** Opens what the patient's home names, and counts what is used. */
@Service()
export class HomeShortcuts {
  private readonly auth = inject(Session);
  private readonly config = inject(RemoteConfigService);
  private readonly device = inject(DeviceStore);
  private readonly dataFiles = inject(DataFiles);
  private readonly vantuLink = inject(VantuLinkService);
  private readonly navigation = inject(NavController);
  private readonly panels = inject(Panels);
  private readonly platform = inject(PhonePlatform);
  private readonly usage = inject(Usage);
  private readonly texts = inject(LanguageService).section('dashbord');

  async goTo(name: Shortcut): Promise<void> {
    // Not awaited: a failing or slow count is logged at most and doesn't hold up the navigation.
    if (this.platform.native) this.usage.page(name).catch((error: unknown) => console.warn(error));
    if (opensScreen(name)) {
      await this.navigation.navigateForward(screens[name]);
      return;
    }
    switch (name) {
      case 'allQuest':
        await this.navigation.navigateForward('/user-question', { queryParams: { from: 5 } });
        return;
      case 'Labo':
        // Goes the way of a speciality, so id 154 is also remembered if the list of specialities
        // has it.
        return this.toSpeciality({ id: '154', name: this.texts().labo, icon: 'assets/sep/labo.svg' });
      case 'vantulinkQR':
        await this.vantuLink.scan();
        return;
      case 'telemed':
        if (this.auth.isAuthenticated()) await this.navigation.navigateForward('/user-telemedcine');
        else await this.navigation.navigateForward('/new-login', { queryParams: { from: 'user-telemed-menu', route: 'start' } });
        return;
      case 'game':
        // Only 'slot' gives the slot game; any other mode, or no configuration at all, gives the
        // wheel.
        await this.panels.game(this.config.getCurrentAppRemoteConfigStatus().quenna_jeux?.mode === 'slot' ? 'slot' : 'wheel');
    }
  }

  /** Where the doctors of a speciality are. */
  async toSpeciality({ id, name, icon }: { id: string; name: string; icon: string }): Promise<void> {
    void this.remember(id);
    await this.navigation.navigateForward('/user-gouv', { queryParams: { id, name, icon } });
  }

  /** The search offers what was looked for last, by its name in either language. */
  private async remember(id: string): Promise<void> {
    // A list that can't be loaded counts as empty. Then, as with an unknown id, nothing is written
    // and the speciality stored before stays.
    const known = (await this.dataFiles.getSpecialities().catch(() => [])).find((one) => one.id === id);
    if (known) await this.device.set('speciality', known);
  }
}
