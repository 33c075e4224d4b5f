import { signal } from '@angular/core';
import type { InfiniteScrollCustomEvent } from '@ionic/angular';
import { Latest } from '../../core/latest';

/** What a doctor has published of one kind, page after page. */
export class ContentList<T> {
  private readonly latest = new Latest();
  private current = () => false;
  private doctor = '';
  private page = 0;
  readonly items = signal<readonly T[]>([]);

  /** Asks for a page and hands over its entries, at once or one by one. */
  constructor(private readonly request: (doctor: string, page: number, add: (...items: T[]) => void) => Promise<void>) {}

  begin(doctor: string): void {
    this.doctor = doctor;
    this.page = 0;
    this.current = this.latest.start();
    this.items.set([]);
    void this.load();
  }

  async more({ target }: InfiniteScrollCustomEvent): Promise<void> {
    await this.load();
    await target.complete();
  }

  drop(): void {
    this.latest.drop();
  }

  /** A page that failed is asked for again the next time. */
  private async load(): Promise<void> {
    const current = this.current;
    try {
      await this.request(this.doctor, this.page, (...items) => {
        if (current()) this.items.update((list) => [...list, ...items]);
      });
      if (current()) this.page++;
    } catch {
      // The failure has been shown; the entries so far stay.
    }
  }
}
