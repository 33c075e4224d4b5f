import { Service } from '@angular/core';

/** What has brought somebody to the app. */
@Service()
export class WayIn {
  /** The key of the teleconsultation whose link is being followed. */
  telekey: string | null = null;
}
