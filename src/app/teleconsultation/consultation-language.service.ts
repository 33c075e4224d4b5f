import { inject, Service } from '@angular/core';
import { listOf } from '../core/form';
import { knownLanguage, type Language, LanguageService } from '../core/language.service';
import { Requests } from '../core/requests.service';

/** A doctor can choose the language of a teleconsultation: its wizard and its waiting room speak it, and no other screen. */
@Service()
export class ConsultationLanguage {
  private readonly language = inject(LanguageService);
  private readonly requests = inject(Requests);
  /** The pages on show, each with its teleconsultation's key: on the way from one to the other they are two. */
  private readonly pages = new Map<object, unknown>();

  /** For a page that comes on show. Said at once, also where the key has still to be read, so that no other language shows in between. */
  async speak(page: object, key: string | Promise<string | undefined>): Promise<void> {
    this.pages.set(page, key);
    const [reply] = listOf<{ lang?: unknown }>(await this.requests.read('Teleconsult/', { action: 'getlang', telekey: await key }, { quiet: true }));
    if (reply && this.pages.get(page) === key) await this.use(knownLanguage(reply?.lang));
  }

  /** The page is left: the person's own language counts again. */
  async leave(page: object): Promise<void> {
    if (this.pages.delete(page) && !this.pages.size) await this.use(null);
  }

  /** Null is the person's own. */
  private async use(chosen: Language | null): Promise<void> {
    const lang = chosen ?? (await this.language.stored()) ?? 'fr';
    if (lang !== this.language.langDetect()) await this.language.use(lang);
  }
}
