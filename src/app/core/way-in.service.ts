import { Service, signal } from '@angular/core';

/** What has brought somebody to the app, where it decides on the first screen. */
@Service()
export class WayIn {
  /** A push message or a link is already choosing the screen; never taken back. */
  readonly Routing = signal(false);
  /** The key of the teleconsultation whose link is being followed. */
  telekey: string | null = null;
}
