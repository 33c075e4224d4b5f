import { inject, signal } from '@angular/core';
import { Latest } from '../core/latest';
import type { PatientRecord } from '../records/agenda';
import { PracticePatients } from './practice-patients.service';

/** Begins like a phone number: what is typed for a patient who isn't found goes into that field, anything else into the name. */
export function isPhone(text: string): boolean {
  return /^\s*[+-]?\d/.test(text);
}

/** The patients found for what was typed last. Created in an injection context. */
export class PatientSearch {
  private readonly patients = inject(PracticePatients);
  private readonly latest = new Latest();
  readonly rows = signal<readonly PatientRecord[]>([]);
  readonly waiting = signal(false);

  /** The former rows stay until the answer is there, and when there is none; an empty text finds nobody at once. */
  async search(keyword: string): Promise<void> {
    const current = this.latest.start();
    this.waiting.set(!!keyword.trim());
    if (!this.waiting()) return this.rows.set([]);
    const rows = await this.patients.search(keyword).catch(() => null);
    if (!current()) return;
    this.waiting.set(false);
    if (rows) this.rows.set(rows);
  }
}
