import { inject, Service, signal } from '@angular/core';
import { comesBack } from '../core/comes-back';
import { CaptureRights } from '../device/capture';

/** Whether the app may use camera and microphone; asks for both where it may not. */
@Service({ autoProvided: false })
export class DeviceCheck {
  private readonly rights = inject(CaptureRights);
  private running: Promise<boolean> | null = null;
  readonly hasPermission = signal(true);
  /** Camera and microphone can be turned on. Without the right the phone would ask a second time, and take another no for good. */
  readonly allowed = signal(false);

  constructor() {
    // Somebody who refused may have been to the phone's settings.
    comesBack().subscribe(async () => !this.hasPermission() && (await this.rights.granted()) && this.checkCam());
  }

  checkCam(): Promise<boolean> {
    return (this.running ??= this.ask().finally(() => (this.running = null)));
  }

  private async ask(): Promise<boolean> {
    try {
      this.hasPermission.set((await this.rights.granted()) || (await this.rights.request()));
    } catch (error) {
      console.error(error);
    }
    this.allowed.set(this.hasPermission());
    return this.hasPermission();
  }
}
