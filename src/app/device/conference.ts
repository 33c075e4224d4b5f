import { inject, Service } from '@angular/core';
import type { VideoRoomOptions } from '../records/video-room-options';
import { BackButton } from './back-button';
import type { OpenRoom } from './conference-room';
import { PhonePlatform } from './platform';
import { webAddress } from './web-address';

/** The video room, which lies over the app and can be made small. One at a time. */
@Service()
export class Conference {
  private readonly platform = inject(PhonePlatform);
  private readonly backButton = inject(BackButton);
  private room?: Promise<OpenRoom>;
  private shown?: OpenRoom;

  /** `onEvent` gets each event of the room as JSON text with an `eventName`; the last is always `onConferenceLeft`. */
  join(options: VideoRoomOptions, onEvent: (json: string) => void, onError: (error: unknown) => void): void {
    const fail = (error: unknown) => {
      onError(error);
      onEvent('{"eventName":"onConferenceLeft"}');
    };
    const address = webAddress(options.url, this.platform.kind !== 'phone');
    if (!address) return fail(new Error('The address of the video room is not valid'));
    const before = this.destroy();
    const room = before.then(async () => {
      const { openRoom } = await import('./conference-room');
      return (this.shown = openRoom({ ...options, url: address }, this.backButton, onEvent, onError));
    });
    this.room = room;
    room.catch(fail);
  }

  /** A room is on the screen, small or whole. */
  isOpen(): boolean {
    return !!document.querySelector('[data-conference]');
  }

  /** Gives the page under the room back to view; the call goes on. */
  async makeSmall(): Promise<void> {
    (await this.room?.catch(() => undefined))?.makeSmall();
  }

  /** Brings the call back over the page. */
  makeWhole(): void {
    this.shown?.makeWhole();
  }

  /** Leaves the room and closes it, if one is open. */
  async destroy(): Promise<void> {
    const room = this.room;
    this.room = undefined;
    // At once: when a session ends the other side must hear of it before the connection goes.
    this.shown?.leave();
    (await room?.catch(() => undefined))?.leave();
  }
}
