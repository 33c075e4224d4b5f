/*
 * Lists the phones registered for the doctor and lets each one be paused or set to report again.
 * The list is read once the companion app is known to be installed and the link holds an id; that
 * id then picks this phone out of the list, and the remaining entries become the others. Pausing
 * writes to the server first and then patches the loaded list, from which the derived values
 * follow without a second read. Linking this phone goes through the link service instead, and a
 * changed link id makes the effect read the list again.
 */
import { Component, computed, effect, inject, signal, untracked } from '@angular/core';
import { IonButton } from '@ionic/angular/ion-button';
import { IonContent } from '@ionic/angular/ion-content';
import { linkOutline, pauseOutline, phonePortraitOutline, playOutline } from 'ionicons/icons';
import { DoctorAccount } from '../../core/doctor-account.service';
import { PopUps } from '../../core/pop-ups.service';
import { Reading } from '../../core/reading';
import { Requests } from '../../core/requests.service';
import { underWay } from '../../core/under-way';
import { Companion } from '../../device/companion';
import type { RecordId } from '../../records/teleconsult';
import { PageHeaderComponent } from '../../ui/bars/page-header/page-header.component';
import { SwitchComponent } from '../../ui/fields/switch/switch.component';
import { LoadFailedComponent } from '../../ui/lists/load-failed/load-failed.component';
import { SkeletonListComponent } from '../../ui/lists/skeleton-list/skeleton-list.component';
import { IonIcon } from '../../ui/pictures/ion-icon';
import { CompanionLink } from '../companion-link.service';

interface CompanionDeviceRecord {
  id: RecordId;
  device: string;
  /** "1": it reports the practice's calls; "0": paused. */
  actif: string | number;
  createdAt: string;
}

/** Which of the practice's phones report their calls, and whether this one does. */
@Component({
  selector: 'app-repondeur-setting',
  imports: [IonButton, IonContent, IonIcon, LoadFailedComponent, PageHeaderComponent, SkeletonListComponent, SwitchComponent],
  templateUrl: './repondeur-setting.component.html',
  styleUrl: './repondeur-setting.component.css',
  host: { dir: 'ltr', lang: 'fr' },
})
export class RepondeurSettingComponent {
  private readonly doctorAccount = inject(DoctorAccount);
  private readonly companion = inject(Companion);
  private readonly link = inject(CompanionLink);
  private readonly popUps = inject(PopUps);
  private readonly requests = inject(Requests);

  protected readonly icons = { linkOutline, pauseOutline, phonePortraitOutline, playOutline };
  /** Undefined until the phone has answered. */
  protected readonly canLaunch = signal<boolean | undefined>(undefined);
  protected readonly devices = new Reading<readonly CompanionDeviceRecord[]>();
  /** This phone. An id that the practice's list doesn't hold is another practice's; an older release may have kept it as a number. */
  protected readonly info = computed(() => this.devices.value()?.find(({ id }) => String(id) === String(this.link.id())));
  /**
   * The comparison is by object, which holds because info() returns an element of this same array.
   * With no match for this phone, the whole list counts as others; before the list has loaded, the
   * result is empty.
   */
  protected readonly others = computed(() => this.devices.value()?.filter((device) => device !== this.info()) ?? []);
  protected readonly changing = underWay({ each: true });

  constructor() {
    // A failed check counts as not installed. Without the catch, canLaunch would stay undefined,
    // as if the phone had yet to answer.
    void this.companion
      .installed()
      .catch(() => false)
      .then((installed) => this.canLaunch.set(installed));
    // The companion app registers the phone by itself: the list has it right after.
    effect(() => {
      // The effect depends on canLaunch and the link id alone: untracked keeps signals read inside
      // get() from starting further reads.
      if (this.canLaunch() && this.link.id() !== undefined) void untracked(() => this.get());
    });
  }

  /**
   * The server's value may be text or a number, so 1 and "1" both count as active, and anything
   * else as paused.
   */
  protected isActive({ actif }: CompanionDeviceRecord): boolean {
    return String(actif) === '1';
  }

  protected async get(): Promise<void> {
    await this.devices.read(this.requests.list('repondeur/', { action: 'getDevises', id_doctor: this.doctorAccount.id }));
  }

  protected async change(): Promise<void> {
    const own = this.info();
    if (own) await this.setActive(own);
    else await this.activeCL();
  }

  protected async activeCL(): Promise<void> {
    await this.changing.run(async () => {
      const problem = await this.link.activeCL();
      if (problem) await this.popUps.ask({ title: 'Vantu CL', text: problem, yes: 'OK' });
    });
  }

  /** Pauses a phone, or lets it report again. */
  protected async setActive(device: CompanionDeviceRecord): Promise<void> {
    // The target is the opposite of the record as passed in: an actif of 1 gives '0'.
    const active = this.isActive(device) ? '0' : '1';
    await this.changing.run(async () => {
      // The list is patched only after this write succeeds, so a rejected write leaves the old
      // state on screen.
      await this.requests.write('repondeur/', { action: 'setState', id: device.id, active });
      this.devices.value.update((devices) => devices?.map((one) => (one.id === device.id ? { ...one, actif: active } : one)));
    });
  }
}
