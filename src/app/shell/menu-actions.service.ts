import { inject, Service } from '@angular/core';
import { NavController } from '@ionic/angular/nav-controller';
import { CountryService } from '../core/country.service';
import { Dashboard, paneOf } from '../core/dashboard.service';
import { LogOut } from '../core/log-out.service';
import { PopUps } from '../core/pop-ups.service';
import { SideMenus } from '../core/side-menus.service';
import { FollowedDoctors } from '../follow/followed-doctors.service';

/** What the entries of the side menus do. */
@Service()
export class MenuActions {
  private readonly countries = inject(CountryService);
  private readonly dashboard = inject(Dashboard);
  private readonly followedDoctors = inject(FollowedDoctors);
  private readonly sideMenus = inject(SideMenus);
  private readonly navigation = inject(NavController);
  private readonly popUps = inject(PopUps);
  private readonly logOut = inject(LogOut);

  close(): void {
    void this.sideMenus.close();
  }

  /** Opens a screen of patients and visitors. The home lies under the others: it comes back as it was. */
  async open(path: string): Promise<void> {
    this.close();
    if (path === '/user-dashbord') await this.navigation.navigateBack(path);
    else await this.navigation.navigateForward(path);
  }

  /** Opens a part of the doctor's dashboard, or another screen. */
  async SetRooting(path: string): Promise<void> {
    this.close();
    const part = paneOf(path);
    if (part !== undefined) await this.dashboard.open(part);
    else await this.navigation.navigateForward(path);
  }

  LogOut(): Promise<void> {
    this.close();
    return this.logOut.run();
  }

  /** The doctors whom the patient follows. */
  async vantuLink(): Promise<void> {
    this.close();
    await this.followedDoctors.presentVantulinkListing();
  }

  async evaluate(): Promise<void> {
    this.close();
    await this.popUps.modal(() => import('../home/app-review/app-review.component').then((m) => m.AppReviewComponent));
  }

  /** The doctor's profile editor closes the menu itself. */
  async goEdit(): Promise<void> {
    await this.navigation.navigateForward('/new-profil');
  }

  setPayslang(): Promise<void> {
    return this.choose(0);
  }

  setPays(): Promise<void> {
    return this.choose(1);
  }

  private async choose(activeTabIndex: 0 | 1): Promise<void> {
    this.close();
    await this.countries.choose(activeTabIndex);
  }
}
