import { inject, Service } from '@angular/core';
import { MenuController } from '@ionic/angular/menu-controller';

/** The menus at the side of the app: everybody's own, and the one of the agenda's views. */
@Service()
export class SideMenus {
  private readonly menus = inject(MenuController);

  /** Opens or closes one. They arrive a moment after the first screen: a quick tap waits for them. */
  async toggle(menu: 'principal' | 'custom'): Promise<void> {
    for (let tries = 0; tries < 40 && !(await this.menus.get(menu)); tries++) await new Promise((again) => setTimeout(again, 50));
    await this.menus.enable(true, menu);
    await this.menus.toggle(menu);
  }
}
