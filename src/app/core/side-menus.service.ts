import { Directive, effect, ElementRef, inject, input, Service, signal } from '@angular/core';
import { NavigationStart, Router } from '@angular/router';
import { MenuController } from '@ionic/angular/menu-controller';
import { filter } from 'rxjs';

/** `principal` is everybody's own, `custom` the one of the agenda's views. */
export type SideMenu = 'principal' | 'custom';

/** The menus at the side of the app. */
@Service()
export class SideMenus {
  /** Tapped for, and not moved yet: the menus arrive a moment after the first screen. */
  readonly wanted = signal<SideMenu | null>(null);

  constructor() {
    // Somebody who has gone on to another page doesn't want the menu any more.
    inject(Router)
      .events.pipe(filter((event) => event instanceof NavigationStart))
      .subscribe(() => this.wanted.set(null));
  }

  /** Opens or closes one, at the latest when it is there. */
  toggle(menu: SideMenu): void {
    this.wanted.set(menu);
  }

  /** Closes the one that is open, or opening: the framework hears no word to close while a menu moves. */
  async close(): Promise<void> {
    const menu = document.querySelector<HTMLIonMenuElement>('ion-menu.show-menu');
    if (!menu) return;
    if (!(await menu.isOpen()))
      await new Promise((rest) => ['ionDidOpen', 'ionDidClose'].forEach((end) => menu.addEventListener(end, rest, { once: true })));
    await menu.close();
  }
}

/** Moves a side menu for whoever asks for it, also when he asked before it was there, and gives him the focus back. */
@Directive({ selector: 'ion-menu[menuId]', host: { '(ionDidClose)': 'leave()' } })
export class SideMenuDirective {
  readonly menuId = input.required<SideMenu>();
  private opener: HTMLElement | null = null;

  constructor() {
    const menus = inject(MenuController);
    const { wanted } = inject(SideMenus);
    const { nativeElement } = inject<ElementRef<HTMLElement>>(ElementRef);
    effect(() => {
      const menu = this.menuId();
      if (wanted() !== menu) return;
      wanted.set(null);
      if (!nativeElement.contains(document.activeElement)) this.opener = document.activeElement as HTMLElement | null;
      void menus.enable(true, menu).then(() => menus.toggle(menu));
    });
  }

  /** A page that came meanwhile has the focus itself. */
  protected leave(): void {
    if (document.activeElement === document.body) this.opener?.focus({ preventScroll: true });
  }
}
