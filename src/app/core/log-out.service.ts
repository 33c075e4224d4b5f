import { inject, Service } from '@angular/core';
import { MenuController } from '@ionic/angular/menu-controller';
import { Guide } from './guide.service';
import { texts } from './language.service';
import { Session } from './session.service';
import { underWay } from './under-way';
import { Writing } from './writing.service';

/** Ends the session because the user wants it; while something of his is still being sent, he is asked first. */
@Service()
export class LogOut {
  private readonly auth = inject(Session);
  private readonly guide = inject(Guide);
  private readonly menus = inject(MenuController);
  private readonly writing = inject(Writing);
  private readonly texts = texts('depart');
  private readonly controls = texts('controls');
  private readonly leaving = underWay();

  async run(): Promise<void> {
    await this.leaving.run(async () => {
      if (!(await this.guide.agrees(this.writing.isSending(), { title: this.texts().logOut, yes: this.controls().deconnecter }))) return;
      await this.menus.enable(false, 'principal');
      await this.auth.logout();
    });
  }
}
