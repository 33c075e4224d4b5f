/*
 * Lets the patient test camera and microphone before a consultation. Creating the component asks
 * for the rights at once; a grant starts a sound meter, whose level is turned into a row of ten
 * dots. The switches for picture and sound change signals of this screen alone and don't touch the
 * rights or the meter. Destroying the component stops the meter.
 */
import { Component, computed, DestroyRef, inject, signal } from '@angular/core';
import { IonButton } from '@ionic/angular/ion-button';
import { arrowForward, mic, micOff, videocam, videocamOff } from 'ionicons/icons';
import { texts } from '../../../core/language.service';
import { PopUp } from '../../../core/pop-ups.service';
import { CaptureRights, SoundLevel } from '../../../device/capture';
import { PhoneSettings } from '../../../device/settings-pages';
import { IonIcon } from '../../../ui/pictures/ion-icon';
import { LiveCameraComponent } from '../../live-camera.component';

/** The patient tries his camera and his microphone. */
@Component({
  selector: 'app-test-resource',
  imports: [IonButton, IonIcon, LiveCameraComponent],
  templateUrl: './test-resource.component.html',
  styleUrl: './test-resource.component.css',
})
export class TestResourceComponent {
  private readonly popUp = inject(PopUp);
  private readonly rights = inject(CaptureRights);
  private readonly settings = inject(PhoneSettings);

  protected readonly texts = texts('user-telemed');
  protected readonly icons = { arrowForward, mic, micOff, videocam, videocamOff };
  /** What the patient wants to see: his picture, and how loud he speaks. */
  protected readonly video = signal(true);
  protected readonly audio = signal(true);
  /**
   * Starts as true, with `checked` false, so that no refusal is claimed before the answer is
   * there.
   */
  protected readonly has_permission = signal(true);
  protected readonly checked = signal(false);
  protected readonly src_affected = signal(false);
  private readonly level = signal(0);
  /**
   * A level of 34 gives 3, so places 0, 1 and 2 are true and the other seven false.
   */
  protected readonly dots = computed(() => Array.from({ length: 10 }, (_, place) => place < litDots(this.level())));
  private sound?: SoundLevel;
  /**
   * Tells an answer that arrives late that the screen no longer exists.
   */
  private gone = false;

  constructor() {
    inject(DestroyRef).onDestroy(() => {
      this.gone = true;
      this.sound?.stop();
    });
    void this.checkCam();
  }

  /**
   * Can run again after a first answer, for instance once the right was given in the settings.
   */
  protected async checkCam(): Promise<void> {
    // A failed request becomes null, which is neither yes nor no: the signals keep their values.
    // The `gone` check matters because a meter started after the destruction would not be stopped
    // by the handler above.
    const granted = await this.rights.request().catch(() => null);
    if (granted === null || this.gone) return;
    this.has_permission.set(granted);
    this.checked.set(granted);
    // `??=` keeps the running meter on a second call; a new one would leave the first without
    // anyone to stop it.
    if (granted) this.sound ??= new SoundLevel((level) => this.level.set(level));
  }

  protected setAudio(): void {
    this.audio.update((on) => !on);
  }

  protected setVideo(): void {
    this.video.update((on) => !on);
  }

  protected goParam(): void {
    void this.settings.openApp();
  }

  protected Terminer(): void {
    void this.popUp.close();
  }
}

/** How many of ten dots a level of 0 to 255 lights. */
export function litDots(level: number): number {
  // One dot for each 10, rounded: 4 lights none, 5 lights one, 95 and above light all ten. The cap
  // is needed because 255 would give 26.
  return Math.min(10, Math.round(level / 10));
}
