import { inject, Service } from '@angular/core';
import { DeviceStore } from '../../device/store';
import { Bubble } from '../../device/unopened/bubble';

/** Which notifications the person wants, as this phone keeps it. */
@Service()
export class NotificationChoices {
  private readonly bubbles = inject(Bubble);
  private readonly device = inject(DeviceStore);

  /** Nothing chosen yet means notifications without a bubble. */
  async read(): Promise<{ notifications: boolean; bubble: boolean }> {
    const [notifications, bubble] = await Promise.all([this.device.get('enableNotification'), this.device.get('enableBubbuleNotif')]);
    return { notifications: notifications !== false, bubble: bubble === true };
  }

  async allow(notifications: boolean): Promise<void> {
    await this.device.set('enableNotification', notifications);
  }

  /** A bubble that floats already stays until the phone takes it away. */
  async float(bubble: boolean): Promise<void> {
    if (bubble) await this.bubbles.create({ badge: 0, label: 'Vantu Notifications', details: '' });
    await this.device.set('enableBubbuleNotif', bubble);
  }
}
