/*
 * Opens the QR scan and makes a patient follow a doctor. The session in `EndpointService` decides
 * where the scan leads and supplies the patient's id. A new follow goes to the server first, then
 * to the device, and last to the listeners on `favoris`.
 */
import { inject, Service } from '@angular/core';
import { NavController } from '@ionic/angular';
import { EndpointService } from './endpoint.service';
import { recordOf } from './form';
import { StoreService } from './store.service';
import { DeviceStore } from '../device/store';

export type FollowOutcome = 'added' | 'exist' | 'error';

/** Following doctors. */
@Service()
export class VantuLinkService {
  private readonly auth = inject(EndpointService);
  private readonly bus = inject(StoreService);
  private readonly device = inject(DeviceStore);
  private readonly navigation = inject(NavController);

  /** Opens the QR scan, after a log-in when nobody is signed in. */
  async scan(): Promise<void> {
    if (this.auth.medecin()) await this.navigation.navigateForward('/vantuqr');
    else await this.navigation.navigateForward('/new-login', { queryParams: { from: 'vantulink', route: 'user-dashbord' } });
  }

  async addFavoris(doctor: string, source?: string): Promise<FollowOutcome> {
    // A failed request becomes `{ error: true }` and so ends as 'error' below instead of
    // rejecting.
    const reply = recordOf(
      await this.auth.send('patientFollows/', { action: 'add', i_doctor: doctor, id_patient: this.auth.medecin()?.data.id_patient, src: source }).catch(() => ({ error: true })),
    );
    // Only the key's presence counts, whatever its value.
    if (reply && 'error' in reply) return 'error';
    if (reply && 'exist' in reply) return 'exist';
    // Awaited before the bus speaks, so a listener that reads this key finds the new doctor.
    await this.device.set('Premium-follower', { id_doctor: doctor });
    this.bus.favoris.next({ doctor, favoris: true });
    return 'added';
  }
}
