import { Service } from '@angular/core';

/** What has brought somebody to the app. */
@Service()
export class WayIn {
  /** A push message or a link has chosen the screen. */
  Routing = false;
  /** The key of the teleconsultation whose link is being followed. */
  telekey: string | null = null;
}
