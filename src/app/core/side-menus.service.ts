import { inject, Service } from '@angular/core';
import { MenuController } from '@ionic/angular/menu-controller';

/** The menus at the side of the app: everybody's own, and the one of the agenda's views. */
@Service()
export class SideMenus {
  private readonly menus = inject(MenuController);

  /** Somebody has tapped, and the menu isn't there yet. */
  private awaited = false;

  /** Opens or closes one. They arrive a moment after the first screen: a quick tap waits for them, as long as its screen stays. */
  async toggle(menu: 'principal' | 'custom'): Promise<void> {
    // Whoever taps again meanwhile still wants it open.
    if (this.awaited) return;
    this.awaited = true;
    const opener = document.activeElement as HTMLElement | null;
    const { pathname } = location;
    try {
      for (let tries = 0; !(await this.menus.get(menu)); tries++) {
        if (tries > 400) return;
        await new Promise((again) => setTimeout(again, 50));
      }
      if (location.pathname !== pathname) return;
    } finally {
      this.awaited = false;
    }
    await this.menus.enable(true, menu);
    await this.menus.toggle(menu);
    // Whoever leaves it with a key is where he was; a page that came meanwhile has the focus itself.
    (await this.menus.get(menu))?.addEventListener('ionDidClose', () => document.activeElement === document.body && opener?.focus({ preventScroll: true }), { once: true });
  }
}
