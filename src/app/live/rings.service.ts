import { inject, Service } from '@angular/core';
import { firstValueFrom, fromEvent, Subscription } from 'rxjs';
import { type Notice, Notices } from '../device/notices';
import { Sounds } from '../device/sounds';

/** What rings is heard at once, also while another app is on show: there no screen is drawn, and a notice tells who it is. */
@Service()
export class Rings {
  private readonly notices = inject(Notices);
  private readonly sounds = inject(Sounds);

  /** Rings until the subscription ends. */
  start(notice: Omit<Notice, 'id' | 'sound'>): Subscription {
    const ring = new Subscription(this.sounds.loop('assets/ringtones/running.mp3'));
    if (document.hidden) {
      // Several may ring at once, and each takes its own away.
      const id = Date.now() % 2 ** 31;
      const told = this.notices.show({ id, ...notice }).catch(console.error);
      // A ring can be over before its notice is there.
      ring.add(() => void told.then(() => this.notices.remove(id)).catch(console.error));
    }
    return ring;
  }
}

/** Settles when a screen can be drawn. */
export async function inView(): Promise<true> {
  while (document.hidden) await firstValueFrom(fromEvent(document, 'visibilitychange'));
  return true;
}
