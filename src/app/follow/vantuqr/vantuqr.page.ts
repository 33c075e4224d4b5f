/*
 * Scans a code and chooses by its content among three ends: a follow link, a doctor named by the
 * site, or a message that it was neither. A link is followed at once for someone signed in and
 * otherwise carried to the log-in. A doctor from the site is looked up, put into the phone's
 * `visit_card` list and shown in a sheet, the same one that lists the earlier cards. What is
 * picked there comes back as an id, whose profile is then opened.
 */
import { Component, computed, inject } from '@angular/core';
import { IonButton } from '@ionic/angular/ion-button';
import { IonContent } from '@ionic/angular/ion-content';
import { NavController } from '@ionic/angular/nav-controller';
import { texts } from '../../core/language.service';
import { PopUps } from '../../core/pop-ups.service';
import { Session } from '../../core/session.service';
import { underWay } from '../../core/under-way';
import { DeviceStore } from '../../device/store';
import { DoctorProfiles } from '../../doctors/doctor-profiles.service';
import type { VisitCardEntry } from '../../records/doctor-details';
import { PageHeaderComponent } from '../../ui/bars/page-header/page-header.component';
import type { FollowLink } from '../follow-link';
import { FollowScan } from '../follow-scan.service';
import { VantuLinkService } from '../vantu-link.service';
import { doctorOnSite, withCard } from './visit-card';

/** Reads the QR code on a doctor's visiting card: to follow him, or to book with him. */
@Component({
  selector: 'app-vantuqr',
  imports: [IonButton, IonContent, PageHeaderComponent],
  template: `
    <app-page-header picture="assets/svgIcon/qrcode.svg" [title]="texts().vantuqr" />
    <ion-content>
      <div class="column">
        <img src="assets/img/card.svg" alt="" width="320" height="200" />
        <p>{{ texts().scannow }}</p>
        <ion-button expand="block" [disabled]="busy()" (click)="scan()">{{ texts().scan }}</ion-button>
        @if (historiques().length) {
          <ion-button expand="block" fill="clear" (click)="showHisto()">{{ texts().historique }}</ion-button>
        }
      </div>
    </ion-content>
  `,
  styles: `
    .column {
      justify-content: center;
      min-block-size: 100%;
      text-align: center;
    }
    img {
      inline-size: min(100%, 320px);
      block-size: auto;
      margin-inline: auto;
      border-radius: var(--radius);
      box-shadow: var(--shadow);
    }
    ion-button {
      margin: 0;
    }
  `,
})
export class VantuqrPage {
  private readonly auth = inject(Session);
  private readonly device = inject(DeviceStore);
  private readonly vantuLink = inject(VantuLinkService);
  private readonly navigation = inject(NavController);
  private readonly popUps = inject(PopUps);
  private readonly profiles = inject(DoctorProfiles);
  private readonly followScan = inject(FollowScan);

  protected readonly texts = texts('qr');
  protected readonly busy = underWay({ cover: true });
  /** The doctors whose cards were read on this phone. */
  private readonly cards = this.device.live('visit_card');
  /**
   * Nothing stored counts as no cards, which also hides the history button.
   */
  protected readonly historiques = computed(() => this.cards() ?? []);

  protected async scan(): Promise<void> {
    await this.busy.run(async () => {
      const text = await this.followScan.scan(this.texts().scanandprdv);
      // Null means that nothing was scanned, and ends without the message for a wrong code.
      if (text === null) return;
      // Both readings are made from the same text, and the link is asked about first below: a code
      // that counts as both is followed, and no card is remembered.
      const [link, doctor] = [await this.followScan.read(text), doctorOnSite(text)];
      if (link) await this.follow(link);
      else if (doctor) await this.doctorInfo(doctor);
      else await this.notDoctor();
    });
  }

  /** A visitor follows after his log-in. */
  private async follow(link: FollowLink): Promise<void> {
    if (this.auth.isAuthenticated()) await this.vantuLink.followLink(link);
    else
      await this.navigation.navigateForward('/new-login', {
        queryParams: { from: 'deep-vantulink', doctor: link.doctor, source: link.src, appointment: link.id },
      });
  }

  /** Shows a doctor, and remembers him. */
  private async doctorInfo(named: { username: string } | { id: string }): Promise<void> {
    const doctor = await this.profiles.find(named);
    // A code can name a doctor whom the look-up doesn't find. Then nothing is stored, and the
    // message is the same as for any other code that isn't a doctor's.
    if (!doctor) return this.notDoctor();
    await this.device.update('visit_card', (known) => withCard(known ?? [], doctor));
    // `withCard` on an empty list turns the doctor into an entry like those of the history, so the
    // sheet gets one type for both. The sheet isn't waited for: `scan` would otherwise stay busy,
    // and its button disabled, until the sheet was closed.
    void this.show({ doctor: withCard([], doctor)[0] });
  }

  private notDoctor(): Promise<void> {
    return this.popUps.toast(this.texts().notdoc, 2000, { text: this.texts().reset, run: () => this.scan() });
  }

  protected async showHisto(): Promise<void> {
    await this.show({ historiques: this.historiques() });
  }

  private async show(what: { doctor?: VisitCardEntry; historiques?: readonly VisitCardEntry[] }): Promise<void> {
    // The sheet has two stops, shut and fully open, so dragging it down to 0 closes it. `closed`
    // then gives the id of the doctor who was picked, or nothing if none was, and no profile is
    // opened.
    const id = await this.popUps.modal(() => import('./visit-card-sheet.component').then((m) => m.VisitCardSheetComponent), what, {
      cssClass: 'sheet',
      breakpoints: [0, 1],
      initialBreakpoint: 1,
    }).closed;
    if (id) await this.profiles.open(id);
  }
}
