import { inject, Service, signal } from '@angular/core';
import { listOf } from '../core/form';
import { Requests } from '../core/requests.service';
import type { QuestionCategory } from '../records/question';

/** The categories of questions: asked for until they have come once. */
@Service()
export class QuestionCategories {
  private readonly requests = inject(Requests);
  readonly all = signal<readonly QuestionCategory[]>([]);
  /** The categories haven't come yet, but may. */
  readonly awaited = signal(true);
  private asking: Promise<void> | null = null;

  /** Empty when the categories didn't come, which the status bar has said. */
  async load(): Promise<readonly QuestionCategory[]> {
    if (!this.all().length) await (this.asking ??= this.ask().finally(() => (this.asking = null)));
    return this.all();
  }

  private async ask(): Promise<void> {
    this.awaited.set(true);
    const reply = await this.requests.read('PatientQuestions/', { action: 'category' }).catch(() => null);
    this.all.set(listOf<QuestionCategory>(Array.isArray(reply) ? reply[0] : null));
    this.awaited.set(false);
  }
}
