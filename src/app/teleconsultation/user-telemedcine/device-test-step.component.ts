/*
 * Lets the patient try his camera and microphone before he enters the waiting room. The tabs write
 * `devise`, which decides whether the picture or the sound meter is in the page, and `DeviceCheck`
 * says whether either may run. The wizard's `JoinVisit` holds the `DeviceCheck`, so what it has
 * found about permissions is shared with whoever else reads it there. The button at the bottom
 * asks for the camera if the permission is lacking, then has the visit open the waiting room.
 */
import { Component, inject, signal } from '@angular/core';
import { IonButton } from '@ionic/angular/ion-button';
import { texts } from '../../core/language.service';
import { PopUps } from '../../core/pop-ups.service';
import { underWay } from '../../core/under-way';
import { PhoneSettings } from '../../device/settings-pages';
import { TabsComponent } from '../../ui/bars/tabs/tabs.component';
import { LiveCameraComponent } from '../live-camera.component';
import { JoinVisit } from './join-visit';
import { SoundMeterComponent } from './sound-meter.component';

/** The patient sees and hears that his phone is ready, and goes on to the waiting room. */
@Component({
  selector: 'app-device-test-step',
  imports: [IonButton, LiveCameraComponent, SoundMeterComponent, TabsComponent],
  template: `
    <div class="column card">
      <h1>{{ texts().testez }}<br />{{ texts().audio }}</h1>
      @if (devices.hasPermission()) {
        <p>{{ texts().verif }}</p>
      } @else {
        <p role="alert">{{ texts().autorisation }}</p>
        <button type="button" class="plain link" (click)="goParam()">{{ texts().setting }}</button>
      }
      <app-tabs [tabs]="views" [(chosen)]="devise" />
      <div class="view" role="tabpanel">
        @if (devise() === 'cam') {
          <app-live-camera [on]="devices.allowed()" />
        } @else if (devices.allowed()) {
          <app-sound-meter />
        }
      </div>
      <ion-button expand="block" [disabled]="leaving()" (click)="Terminer()">{{ texts().Rejoindre }}</ion-button>
    </div>
  `,
  styleUrl: './steps.css',
  styles: `
    .view {
      display: grid;
      place-items: center;
      block-size: 300px;
      overflow: hidden;
      border-radius: var(--radius);
      background: var(--vantu-page);
    }
  `,
})
export class DeviceTestStepComponent {
  private readonly popUps = inject(PopUps);
  private readonly settings = inject(PhoneSettings);
  private readonly visit = inject(JoinVisit);
  protected readonly devices = this.visit.devices;
  protected readonly texts = texts('user-telemed');
  /**
   * `as const` keeps the ids as 'cam' and 'mic' rather than plain strings, so that a chosen id
   * fits the type of `devise`.
   */
  protected readonly views = [
    { id: 'cam', name: 'Caméra' },
    { id: 'mic', name: 'Microphone' },
  ] as const;
  protected readonly devise = signal<'cam' | 'mic'>('cam');
  protected readonly leaving = underWay();

  /** Once refused for good, the phone doesn't ask again: the rights are given there alone. */
  protected goParam(): void {
    void this.settings.openApp();
  }

  protected async Terminer(): Promise<void> {
    await this.leaving.run(async () => {
      // With the permission there, `checkCam` isn't called at all. Without it he is asked once
      // more here, and a refusal ends in the message: the waiting room stays closed.
      if (!this.devices.hasPermission() && !(await this.devices.checkCam())) return this.popUps.toast(this.texts().refusCamera, 5000);
      await this.visit.openWaitingRoom();
    });
  }
}
