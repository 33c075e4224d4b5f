/*
 * Shows the doctor his QR code and his followers, and turns the service on when he scans a code of
 * his own. On opening, three requests start side by side and fill separate state: the followers,
 * the link that is drawn as a code, and the doctor's record. None waits for another, so one part
 * can fail while the rest appears. Turning the service on goes from a scan through a comparison of
 * doctor ids to a save, and then to an edit of the record in DoctorAccount.
 */
import { Component, computed, inject, signal } from '@angular/core';
import { IonButton } from '@ionic/angular/ion-button';
import { IonContent } from '@ionic/angular/ion-content';
import { chevronUp, notificationsOutline, personOutline, scanOutline } from 'ionicons/icons';
import { DoctorAccount } from '../../core/doctor-account.service';
import { recordOf } from '../../core/form';
import { PopUps } from '../../core/pop-ups.service';
import { Reading } from '../../core/reading';
import { Requests } from '../../core/requests.service';
import { underWay } from '../../core/under-way';
import type { FollowerRecord } from '../../records/follower';
import { PageHeaderComponent } from '../../ui/bars/page-header/page-header.component';
import { LoadFailedComponent } from '../../ui/lists/load-failed/load-failed.component';
import { BottomSheetComponent, DrawerState } from '../../ui/panels/bottom-sheet/bottom-sheet.component';
import { IonIcon } from '../../ui/pictures/ion-icon';
import { FollowScan } from '../follow-scan.service';
import { Followers } from '../followers.service';
import { FollowerRowComponent } from '../vantulink-followers/follower-row.component';
import { QrPicture, qrPicture } from './qr-picture';

/** The code by which patients follow the doctor, and those who do. Until the service is on, the way to turn it on. */
@Component({
  selector: 'app-vantulink-preview',
  imports: [BottomSheetComponent, FollowerRowComponent, IonButton, IonContent, IonIcon, LoadFailedComponent, PageHeaderComponent],
  templateUrl: './vantulink-preview.component.html',
  styleUrl: './vantulink-preview.component.css',
  host: { dir: 'ltr', lang: 'fr' },
})
export class VantulinkPreviewComponent {
  private readonly doctorAccount = inject(DoctorAccount);
  private readonly followers = inject(Followers);
  private readonly popUps = inject(PopUps);
  private readonly requests = inject(Requests);
  private readonly followScan = inject(FollowScan);

  protected readonly icons = { chevronUp, notificationsOutline, personOutline, scanOutline };
  protected readonly DrawerState = DrawerState;
  protected readonly doctor = this.doctorAccount.medecinData;
  /** The doctor's record could not be loaded. */
  protected readonly missing = signal(false);
  /** Null alone says that the service was never turned on: a record without the mark is as good as one that has it. */
  protected readonly active = computed(() => this.doctor()?.is_vantu_link !== null);
  protected readonly name = computed(() => `${this.doctor()?.firstname ?? ''} ${this.doctor()?.lastname ?? ''}`.trim());
  protected readonly followrs = signal<readonly FollowerRecord[]>([]);
  /**
   * French keeps the singular for nought as well as for one, so 0 and 1 give `personne vous suit`
   * and 2 is the first to give the plural.
   */
  protected readonly txt = computed(() => (this.followrs().length > 1 ? 'personnes vous suivent' : 'personne vous suit'));
  protected readonly code = new Reading<QrPicture>();
  protected readonly drawerState = signal(DrawerState.Bottom);
  protected readonly activating = underWay({ cover: true });
  private held = 0;

  constructor() {
    // A failure leaves the list empty instead of raising an unhandled rejection; the code and the
    // record load all the same.
    this.followers.getFollows().then(
      (all) => this.followrs.set(all),
      () => undefined,
    );
    void this.getDeepLink();
    void this.getDoctor();
  }

  protected async getDoctor(): Promise<void> {
    // Cleared first, so that a new attempt takes the mark away while it is under way.
    this.missing.set(false);
    this.missing.set(!(await this.doctorAccount.known()));
  }

  protected async getDeepLink(): Promise<void> {
    await this.code.read(
      this.requests.read('deeplinkGenerator/', { i_doctor: this.doctorAccount.id }).then((reply) => {
        // The link is used only if it is a string with something in it. Any other reply gives the
        // reading `undefined`, and no code is drawn from it.
        const link = recordOf<{ shortLink?: unknown }>(reply)?.shortLink;
        return typeof link === 'string' && link ? qrPicture(link) : undefined;
      }),
    );
  }

  /** Turns the service on with the code that hangs in the practice: only the doctor's own will do. */
  protected async activeNow(): Promise<void> {
    await this.activating.run(async () => {
      const text = await this.followScan.scan('Scannez pour activer vantuLink');
      if (text === null) return;
      const doctor = (await this.followScan.read(text))?.doctor;
      // The id in a link is compared as text, so the account's id is made text too: 42 and '42'
      // are never equal under `===`. A code that yields no doctor ends in the same message as
      // another doctor's.
      if (doctor && doctor === String(this.doctorAccount.id)) await this.setHasVantuLink();
      else await this.popUps.toast("C'est n'est-ce pas votre code QR");
    });
  }

  private async setHasVantuLink(): Promise<void> {
    // The save comes first: if it fails, the next two lines are skipped, so the record here isn't
    // marked and no success is announced. The request names the mark `vantulink`, while the record
    // carries it as `is_vantu_link`.
    await this.doctorAccount.save({ vantulink: '1' });
    this.doctorAccount.edit({ is_vantu_link: '1' });
    await this.popUps.toast('VantuLink activé..');
  }

  protected async config(): Promise<void> {
    await this.popUps.modal(() =>
      import('../vantulink-broadcast/vantulink-broadcast.component').then((m) => m.VantulinkBroadcastComponent),
    );
  }

  protected hold(event: PointerEvent): void {
    this.held = event.clientY;
  }

  /** The footer can be drawn up like the sheet that it stands for. */
  protected draw(event: PointerEvent): void {
    // Heights grow downwards, so a drag up makes the difference positive. Pressed at 700, the
    // drawer docks at 679 (21 pixels) but not yet at 680 (20). `buttons` is zero while a mouse
    // merely passes over, which would otherwise be measured against an old press.
    if (event.buttons && this.held - event.clientY > 20) this.drawerState.set(DrawerState.Docked);
  }
}
