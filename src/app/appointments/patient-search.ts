import { inject, Service, signal } from '@angular/core';
import { DoctorAccount } from '../core/doctor-account.service';
import { phoneText } from '../core/form';
import { Latest } from '../core/latest';
import { latinDigits } from '../core/letters';
import { Requests } from '../core/requests.service';
import type { PatientRecord } from '../records/agenda';

/** Begins like a phone number: what is typed for a patient who isn't found goes into that field, anything else into the name. */
export function isPhone(text: string): boolean {
  return /^\s*[+-]?\d/.test(text);
}

/** A phone number in the digits that the server reads; anything else as it was typed. */
export function readableTerm(text: string): string {
  const digits = latinDigits(text);
  return isPhone(digits) ? digits : text;
}

/** Those of the practice's patients whom the server finds for a part of a name or of a phone number: for what was typed last. */
@Service({ autoProvided: false })
export class PatientSearch {
  private readonly doctorAccount = inject(DoctorAccount);
  private readonly requests = inject(Requests);
  private readonly latest = new Latest();
  readonly rows = signal<readonly PatientRecord[]>([]);
  /** What was looked for last. */
  readonly keyword = signal('');
  readonly waiting = signal(false);
  /** Whom the latest search would have found isn't known. */
  readonly failed = signal(false);

  /** The rows of the last search stay until the answer is there, and when it fails; an empty text finds nobody at once. */
  async search(keyword: string): Promise<void> {
    const current = this.latest.start();
    this.keyword.set(keyword);
    this.failed.set(false);
    this.waiting.set(!!keyword.trim());
    if (!this.waiting()) return this.rows.set([]);
    const fields = { id: this.doctorAccount.id, keyword: readableTerm(keyword) };
    const found = await this.requests.list<PatientRecord>('patients/', fields).catch(() => null);
    if (!current()) return;
    this.waiting.set(false);
    this.failed.set(!found);
    if (found) this.rows.set(found.map((patient) => ({ ...patient, phone: phoneText(patient.phone) })));
  }
}
