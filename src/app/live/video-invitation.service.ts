import { inject, Service } from '@angular/core';
import { environment } from '../../environments/environment';
import { DoctorAccount } from '../core/doctor-account.service';
import { ShareSheet } from '../core/share-sheet.service';

/** The address at which a patient joins a teleconsultation. */
export const joinAddress = (telekey = ''): string => `${environment.linkDomain}/telemed/${telekey}`;

/** The doctor's invitation to a teleconsultation, sent by whatever the phone offers. */
@Service()
export class VideoInvitation {
  private readonly doctorAccount = inject(DoctorAccount);
  private readonly shareSheet = inject(ShareSheet);

  /** `when` as the patient reads it; with a `code` he can also join without the link. */
  async share(when: string, url: string, code?: string): Promise<void> {
    const doctor = await this.doctorAccount.known();
    const name = [doctor?.firstname, doctor?.lastname].filter(Boolean).join(' ');
    const lines = [
      `${name} vous invite à le rejoindre pour une consultation vidéo le ${when}`.trim(),
      code && `Code : ${code}`,
      'Pour participer, veuillez cliquer sur ce lien : ',
    ];
    await this.shareSheet.share({ text: lines.filter(Boolean).join('\n'), url });
  }
}
