import { Component, computed, inject } from '@angular/core';
import { chevronBack } from 'ionicons/icons';
import { CountryService } from '../../core/country.service';
import { LanguageService, texts } from '../../core/language.service';
import { PatientAccount } from '../../core/patient-account.service';
import { Session } from '../../core/session.service';
import { MenuRowComponent } from '../../ui/lists/menu-row/menu-row.component';
import { IonIcon } from '../../ui/pictures/ion-icon';
import { MenuActions } from '../menu-actions.service';
import { appUser, appUser2 } from './menu-entries';

/** The menu of patients, and of visitors, who have no account yet. */
@Component({
  selector: 'app-user-menu',
  imports: [IonIcon, MenuRowComponent],
  templateUrl: './user-menu.component.html',
  styleUrl: './menu-body.css',
})
export class UserMenuComponent {
  private readonly auth = inject(Session);
  private readonly language = inject(LanguageService);
  protected readonly menuActions = inject(MenuActions);
  protected readonly ville = inject(CountryService).ville;
  protected readonly texts = texts('menu');
  protected readonly labels = texts('labels');
  protected readonly controls = texts('controls');
  protected readonly appUser = computed(() => appUser(this.texts()));
  protected readonly appUser2 = computed(() => appUser2(this.texts()));

  /** The patient's record, once it has come. */
  protected readonly patient = inject(PatientAccount).medecinData;
  protected readonly signedIn = computed(() => this.auth.medecin() !== null);
  protected readonly local = inject(LanguageService).local;
  protected readonly flag = computed(() => languageFlags[this.language.langDetect()] ?? null);
  protected readonly chevron = chevronBack;
}

const languageFlags: Record<string, string | undefined> = { fr: 'assets/telemed/france.svg', ar: 'assets/telemed/arabe.svg' };
