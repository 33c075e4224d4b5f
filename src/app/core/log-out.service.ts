import { inject, Service } from '@angular/core';
import { MenuController } from '@ionic/angular/menu-controller';
import { Session } from './session.service';
import { underWay } from './under-way';

/** Ends the session because the user wants it. */
@Service()
export class LogOut {
  private readonly auth = inject(Session);
  private readonly menus = inject(MenuController);
  private readonly leaving = underWay();

  async run(): Promise<void> {
    await this.leaving.run(async () => {
      await this.menus.close();
      await this.menus.enable(false, 'principal');
      await this.auth.logout();
    });
  }
}
