/*
 * Builds the menu around the session: no menu for a secretary, otherwise exactly one, whose body
 * follows from doctor(). The list in the template has at most one item, tracked by direction, so a
 * change of direction destroys the old menu and creates a new one. Opening the menu calls known()
 * on both accounts, and the bodies are loaded separately once the browser is idle.
 */
import { Component, computed, effect, inject } from '@angular/core';
import { IonContent } from '@ionic/angular/ion-content';
import { IonMenu } from '@ionic/angular/ion-menu';
import { MenuController } from '@ionic/angular/menu-controller';
import { DoctorAccount } from '../../core/doctor-account.service';
import { LanguageService, texts } from '../../core/language.service';
import { PatientAccount } from '../../core/patient-account.service';
import { Session } from '../../core/session.service';
import { SideMenuDirective } from '../../core/side-menus.service';
import { SkeletonListComponent } from '../../ui/lists/skeleton-list/skeleton-list.component';
import { DoctorMenuComponent } from './doctor-menu.component';
import { MenuEdgeDirective } from './menu-edge.directive';
import { UserMenuComponent } from './user-menu.component';

/** The side menu `principal`: a body for doctors, and one for patients and visitors. A secretary has a page of her own in its place. */
@Component({
  selector: 'app-role-menu',
  imports: [DoctorMenuComponent, IonContent, IonMenu, MenuEdgeDirective, SideMenuDirective, SkeletonListComponent, UserMenuComponent],
  template: `
    <!-- A menu that is open to swipes on one side doesn't move to the other: each direction has a menu of its own. -->
    @for (direction of secretary() ? [] : [language.direction()]; track direction) {
      <ion-menu
        menuId="principal"
        contentId="main-content"
        side="start"
        type="push"
        [attr.aria-label]="texts().menu"
        (ionWillOpen)="accounts.patient.known(); accounts.doctor.known()"
      >
        <ion-content>
          @defer (on idle) {
            @if (doctor()) {
              <app-doctor-menu />
            } @else {
              <app-user-menu />
            }
          } @placeholder {
            <!-- On a slow connection the menu is opened before its entries are there. -->
            <app-skeleton-list />
          }
        </ion-content>
      </ion-menu>
    }
  `,
  styles: `
    ion-menu {
      --width: min(320px, 86vw);
    }
    ion-content {
      --background: var(--vantu-card);
    }
  `,
})
export class RoleMenuComponent {
  /**
   * Grouped for the template, which calls both whatever the role, just before the menu opens.
   */
  protected readonly accounts = { patient: inject(PatientAccount), doctor: inject(DoctorAccount) };
  private readonly auth = inject(Session);
  protected readonly language = inject(LanguageService);
  protected readonly texts = texts('controls');
  /** A session is enough: a doctor can sign out also when his record didn't come. */
  protected readonly doctor = computed(() => !!this.auth.medecin()?.data.id_doctor);

  /**
   * The session's own signal: when it changes, the menu is taken away or put back without further
   * code.
   */
  protected readonly secretary = this.auth.isSecretary;

  constructor() {
    // Fetched here because inject needs the constructor's injection context, which the effect's
    // callback no longer has when it runs.
    const menus = inject(MenuController);
    // The log-in screen leaves the menu switched off.
    effect(() => {
      // Only ever switches on. When doctor() turns false the effect runs but leaves the menu as it
      // is. Since doctor() is a plain boolean, a session replaced directly by another doctor's
      // keeps it true and does not run this again; signing out and in goes true, false, true and
      // does.
      if (this.doctor()) void menus.enable(true, 'principal');
    });
  }
}
