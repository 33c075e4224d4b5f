/*
 * Opens the camera once it may be used, shows its picture mirrored, and stops it when the
 * component is destroyed. An effect waits for the permission input, and a signal swaps the pulsing
 * icon for the video when the stream has come.
 */
import { Component, DestroyRef, effect, inject, input, output, signal } from '@angular/core';
import { videocam } from 'ionicons/icons';
import { Capture } from '../device/capture';
import { IonIcon } from '../ui/pictures/ion-icon';

/** What the camera sees. It is on as long as this is on the screen. */
@Component({
  selector: 'app-live-camera',
  imports: [IonIcon],
  template: `
    @if (stream(); as stream) {
      <video id="my-video" autoplay playsinline [muted]="true" [srcObject]="stream"></video>
    } @else {
      <ion-icon [icon]="camera" />
    }
  `,
  styles: `
    :host {
      display: grid;
      place-items: center;
      inline-size: 100%;
      block-size: 100%;
    }
    video {
      inline-size: 100%;
      block-size: 100%;
      object-fit: cover;
      transform: scaleX(-1);
    }
    ion-icon {
      color: var(--vantu-ink-soft);
      font-size: 72px;
      animation: wait 1.5s ease-in-out infinite alternate;
    }
    @keyframes wait {
      to {
        opacity: 0.3;
      }
    }
  `,
})
export class LiveCameraComponent {
  /** The app may use the camera. */
  readonly on = input(true);
  /**
   * Fires once there is a stream; without one the icon stays and nothing is emitted.
   */
  readonly seen = output();
  protected readonly stream = signal<MediaStream | null>(null);
  protected readonly camera = videocam;
  private capture?: Capture;

  constructor() {
    effect(() => {
      // The capture is kept after the first start, so an input that goes off and on again doesn't
      // open the camera twice.
      if (this.on() && !this.capture) void this.start();
    });
    inject(DestroyRef).onDestroy(() => this.capture?.stop());
  }

  private async start(): Promise<void> {
    // Stored before the wait, so that leaving the screen while the stream is still coming stops
    // this capture too.
    this.capture = new Capture('video');
    const stream = await this.capture.stream;
    this.stream.set(stream);
    if (stream) this.seen.emit();
  }
}
