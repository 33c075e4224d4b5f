import { inject, Service } from '@angular/core';
import { AlertController } from '@ionic/angular';
import { Navigation } from '../device/navigation';
import { Position } from '../device/position';
import { EndpointService } from './endpoint.service';

/** From a doctor's profile to turn-by-turn directions, asking for what the phone needs on the way. */
@Service()
export class DirectionsService {
  private readonly alerts = inject(AlertController);
  private readonly auth = inject(EndpointService);
  private readonly navigation = inject(Navigation);
  private readonly position = inject(Position);

  /** Ends in every case, also when the patient refuses; a practice without a position has no directions. */
  async checkGPSPermission(doctor: { lat?: unknown; lng?: unknown }): Promise<void> {
    const [latitude, longitude] = [Number(doctor.lat ?? NaN), Number(doctor.lng ?? NaN)];
    if (!Number.isFinite(latitude) || !Number.isFinite(longitude)) return;
    try {
      if ((await this.position.permission()) !== 'granted' && !(await this.position.canRequestAccuracy())) await this.askPermission();
      if (!(await this.position.requestAccuracy())) return;
      await this.navigation.directions(await this.position.current(), { latitude, longitude });
    } catch (error) {
      console.warn(error);
    } finally {
      this.auth.Loading.next(false);
    }
  }

  private async askPermission(): Promise<void> {
    try {
      await this.position.requestPermission();
    } catch (error) {
      const alert = await this.alerts.create({ message: `requestPermission Error requesting location permissions ${String(error)}`, buttons: ['OK'] });
      await alert.present();
    }
  }
}
