import { signal } from '@angular/core';
import type { DoctorListRecord } from '../../records/doctor-search';
import { Latest } from '../../core/latest';

/** The pages of one query, joined to a list. Whatever belongs to an earlier query never enters it. */
export class DoctorList {
  private readonly latest = new Latest();
  private page = 0;
  private asking = false;
  /** Whether the query is still the one at the moment of asking: `const { current } = list`. */
  current = this.latest.start();

  readonly doctors = signal<readonly DoctorListRecord[]>([]);
  /** The latest question has been answered. */
  readonly data = signal(false);
  readonly failed = signal(false);

  /** `load` gives one page of the query as it is at that moment. */
  constructor(private readonly load: (page: number) => Promise<DoctorListRecord[]>) {}

  /** Another query begins: empty, or with the old rows until its first answer. */
  change(keepRows = false): () => boolean {
    this.current = this.latest.start();
    this.page = 0;
    this.asking = false;
    this.data.set(false);
    this.failed.set(false);
    if (!keepRows) this.doctors.set([]);
    return this.current;
  }

  /** Whatever is still on its way belongs to a screen that was left. */
  drop(): void {
    this.latest.drop();
  }

  /** Asks for the next page. One that failed comes next again, so that no doctor is missing. */
  async getDoctors(): Promise<void> {
    if (this.asking) return;
    const { current, page } = this;
    this.asking = true;
    this.data.set(false);
    this.failed.set(false);
    const answer = await this.load(page).catch(() => null);
    if (!current()) return;
    this.asking = false;
    if (!answer) {
      // Rows of another query would pass for its answer.
      if (page === 0) this.doctors.set([]);
      this.failed.set(true);
      return;
    }
    this.page = page + 1;
    this.doctors.update((rows) => (page === 0 ? answer : [...rows, ...answer]));
    this.data.set(true);
  }
}
