import { inject, Service, signal } from '@angular/core';
import { FirebaseCrashlyticsService } from '../../core/firebase-crashlytics.service';
import { listOf } from '../../core/form';
import { LanguageService } from '../../core/language.service';
import { Latest } from '../../core/latest';
import { Requests } from '../../core/requests.service';
import { DeviceStore } from '../../device/store';
import { picturedArticles } from '../../magazine/articles';
import type { PicturedArticle } from '../../records/article';
import type { AnsweredQuestion } from '../../records/question';

/** Questions and articles for everybody, of the speciality that was searched last. What has not arrived yet is undefined. */
@Service({ autoProvided: false })
export class HomeContent {
  private readonly crashes = inject(FirebaseCrashlyticsService);
  private readonly device = inject(DeviceStore);
  private readonly language = inject(LanguageService);
  private readonly requests = inject(Requests);
  private readonly latest = new Latest();

  readonly magazines = signal<PicturedArticle[] | undefined>(undefined);
  readonly questions = signal<AnsweredQuestion[] | undefined>(undefined);

  /** Each part comes, or fails, by itself. */
  async refresh(): Promise<void> {
    const current = this.latest.start();
    const speciality = (await this.device.get('speciality'))?.id;
    await Promise.all([this.getMagazine(speciality, current), this.getQuestion(speciality, current)]);
  }

  /** The articles of a speciality, or the newest of all when it has none. */
  private async getMagazine(speciality: string | undefined, current: () => boolean): Promise<void> {
    try {
      let reply = await this.requests.read('magazine/', speciality ? { speciality } : { page: 0 });
      if (speciality && Array.isArray(reply) && !reply.length) reply = await this.requests.read('magazine/', { page: 0 });
      if (current() && Array.isArray(reply)) this.magazines.set(picturedArticles(reply));
    } catch {
      // The status bar has said so; the other blocks go on.
    } finally {
      if (current()) this.magazines.update((before) => before ?? []);
    }
  }

  private async getQuestion(speciality: string | undefined, current: () => boolean): Promise<void> {
    try {
      const reply = await this.requests.read('publishing/', { lang: this.language.langDetect(), speciality });
      if (!Array.isArray(reply)) this.crashes.LogCrash(reply);
      else if (current()) this.questions.set(listOf<AnsweredQuestion>(reply).filter(({ doctor }) => doctor));
    } catch {
      // The status bar has said so; the other blocks go on.
    } finally {
      if (current()) this.questions.update((before) => before ?? []);
    }
  }
}
