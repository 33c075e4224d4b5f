import { Component, DestroyRef, inject, input, signal } from '@angular/core';
import { alertCircle, call } from 'ionicons/icons';
import { IonIcon } from '../../ui/pictures/ion-icon';
import { PopUp } from '../../core/pop-ups.service';
import { underWay } from '../../core/under-way';
import { OverlayPermission } from '../../device/overlay';
import { Sounds } from '../../device/sounds';
import { doctorPicture } from '../../doctors/doctor-picture';
import { type PatientRoomHost, TelemedService } from '../../live/telemed.service';
import { FallbackPictureDirective } from '../../ui/pictures/fallback-picture.directive';

/** The doctor calls: the patient answers or declines. */
@Component({
  selector: 'app-user-call-reserve',
  imports: [FallbackPictureDirective, IonIcon],
  templateUrl: './user-call-reserve.component.html',
  styleUrl: '../../live/call-screen.css',
  host: { dir: 'ltr', lang: 'fr' },
})
export class UserCallReserveComponent {
  private readonly overlay = inject(OverlayPermission);
  private readonly popUp = inject(PopUp);
  private readonly telemed = inject(TelemedService);

  readonly doctor = input<string | null>(null);
  readonly room = input('');
  readonly audio = input(true);
  readonly video = input(true);
  /** Opens the chat and the medical file for the video room. */
  readonly parent = input.required<PatientRoomHost>();

  protected readonly record = this.telemed.teleconsut;
  protected readonly picture = doctorPicture;
  protected readonly has_permission = signal(true);
  protected readonly answering = underWay();
  protected readonly icons = { alertCircle, call };
  private gone = false;

  constructor() {
    this.popUp.cross = () => this.endCall();
    const silence = inject(Sounds).loop('assets/ringtones/running.mp3');
    inject(DestroyRef).onDestroy(() => {
      this.gone = true;
      silence();
    });
    this.overlay.granted().catch(() => false).then((granted) => this.has_permission.set(granted), () => undefined);
  }

  protected endCall(): void {
    this.telemed.decline();
    void this.popUp.close();
  }

  /** Asks for the right to lie over other apps. Who refuses it can answer all the same. */
  protected async checkJitsiPermission(): Promise<void> {
    await this.answering.run(async () => {
      this.has_permission.set((await this.overlay.granted().catch(() => false)) || (await this.overlay.request().catch(() => false)));
      // The doctor may have given up meanwhile.
      if (this.gone || !this.room()) return;
      this.telemed.loadJitsiMeet({ room: this.room(), doctor: this.doctor() ?? '', pipmode: true, audio: this.audio(), video: this.video() }, this.parent());
      await this.popUp.close();
    });
  }
}
