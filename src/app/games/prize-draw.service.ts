import { inject, Service } from '@angular/core';
import { PatientAccount } from '../core/patient-account.service';
import { Requests } from '../core/requests.service';

export interface PrizeEntry {
  name: string;
  phone: string;
  email: string;
  address: string;
  /** The prize's number; only the wheel knows it. */
  id_product?: string;
}

/** The partner's prize draw, open to everybody. */
@Service()
export class PrizeDraw {
  private readonly patientAccount = inject(PatientAccount);
  private readonly requests = inject(Requests);

  /** What is known of a patient who plays; a visitor or a doctor begins with an empty form. */
  known(): PrizeEntry {
    const { lname, name, phone, email, location } = this.patientAccount.medecinData() ?? {};
    return { name: [lname, name].filter(Boolean).join(' '), phone: phone ?? '', email: email ?? '', address: location ?? '' };
  }

  /** Enters somebody and gives the number of the entry; throws when that player isn't in the draw, which has been said. */
  async enter({ name, phone, email, address, id_product }: PrizeEntry): Promise<string> {
    const { id } = await this.requests.write<{ id?: string | number }>('jeuxquenna/', {
      name,
      phone,
      email,
      id_product,
      address,
    });
    return String(id ?? '');
  }
}
