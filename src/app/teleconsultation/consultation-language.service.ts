import { inject, Service } from '@angular/core';
import { listOf } from '../core/form';
import { knownLanguage, type Language, LanguageService } from '../core/language.service';
import { Requests } from '../core/requests.service';

/** A doctor can choose the language of a teleconsultation: its wizard and its waiting room speak it, and no other screen. */
@Service()
export class ConsultationLanguage {
  private readonly language = inject(LanguageService);
  private readonly requests = inject(Requests);
  /** The page whose teleconsultation sets the language now. Each link that the page follows puts another object here, which outdates the answer to the one before. */
  private speaker: { page: object } | null = null;

  /** For a page that comes on show; the key may still have to be read. */
  async speak(page: object, key: string | Promise<string | undefined>): Promise<void> {
    const speaker = (this.speaker = { page });
    const [reply] = listOf<{ lang?: unknown }>(
      await this.requests.read('Teleconsult/', { action: 'getlang', telekey: await key }, { quiet: true }),
    );
    const lang = reply && (knownLanguage(reply.lang) ?? (await this.own()));
    if (lang && this.speaker === speaker) await this.language.use(lang);
  }

  /** The page is left: the person's own language counts again, unless the next page, which comes on show right after this, speaks for a teleconsultation too. */
  async leave(page: object): Promise<void> {
    if (this.speaker?.page !== page) return;
    this.speaker = null;
    const own = await this.own();
    if (!this.speaker) await this.language.use(own);
  }

  private async own(): Promise<Language> {
    return (await this.language.stored()) ?? 'fr';
  }
}
