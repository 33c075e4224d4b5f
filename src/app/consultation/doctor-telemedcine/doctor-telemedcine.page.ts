/*
 * Offers the doctor's teleconsultation pages as two menus and opens whichever entry is tapped.
 * Each entry carries a route, and SetRouter decides from it how to open the target.
 * need_configuration follows the doctor's account, so the menu unlocks as soon as the account
 * holds both settings.
 */
import { Component, computed, inject } from '@angular/core';
import { IonContent } from '@ionic/angular/ion-content';
import { NavController } from '@ionic/angular/nav-controller';
import { DoctorAccount } from '../../core/doctor-account.service';
import { PopUps } from '../../core/pop-ups.service';
import { PageHeaderComponent } from '../../ui/bars/page-header/page-header.component';

/**
 * Named once because the menu entries and the comparisons must use the very same text.
 */
const [dashboard, configuration] = ['/doctor-dash', '/doctor-telemed-setting'];

/** The doctor's way to all about his teleconsultations. Until their fee and length are set, only the settings can be tapped. */
@Component({
  selector: 'app-doctor-telemedcine',
  imports: [IonContent, PageHeaderComponent],
  templateUrl: './doctor-telemedcine.page.html',
  styleUrl: './doctor-telemedcine.page.css',
  host: { dir: 'ltr', lang: 'fr' },
})
export class DoctorTelemedcinePage {
  private readonly doctorAccount = inject(DoctorAccount);
  private readonly navigation = inject(NavController);
  private readonly popUps = inject(PopUps);

  protected readonly menu = [
    { name: "Salle d'attente", icon: 'telemed/rdv', route: '/doctor-room' },
    { name: 'Mes rendez-vous', icon: 'telemed/time', route: '/doctor-room?index=1' },
    { name: 'Portefeuille', icon: 'telemed/wallet', route: '/doctor-telemed-wallet' },
  ];
  /**
   * 'rec' is no address but a mark that SetRouter looks for; passed to the navigation it would
   * lead nowhere.
   */
  protected readonly menu2 = [
    { name: 'Agenda', icon: 'img/agenda', route: dashboard },
    { name: 'Demandes', icon: 'telemed/dmd', route: '/doctor-telemed-histo' },
    { name: 'Configuration', icon: 'telemed/config', route: configuration },
    { name: 'Reclamation', icon: 'telemed/rec', route: 'rec' },
  ];
  protected readonly configuration = configuration;
  /**
   * == null also catches undefined, while a fee of 0 passes as set. As long as no account data is
   * loaded nothing is locked.
   */
  protected readonly need_configuration = computed(() => {
    const doctor = this.doctorAccount.medecinData();
    return !!doctor && (doctor.price_telemed == null || doctor.duration_telemed == null);
  });

  /**
   * The complaint form is loaded only when it is asked for and opens over this page. The dashboard
   * becomes the new root, so no way back to this page is kept; other routes are stacked on top of
   * it.
   */
  protected SetRouter(route: string): void {
    if (route === 'rec')
      void this.popUps.modal(() =>
        import('../../teleconsultation/user-telemed-reclamation/user-telemed-reclamation.component').then(
          (m) => m.UserTelemedReclamationComponent,
        ),
      );
    else if (route === dashboard) void this.navigation.navigateRoot(route);
    else void this.navigation.navigateForward(route);
  }
}
