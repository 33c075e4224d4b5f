/*
 * Turns a tap on a home block into the matching call on Panels, and holds no state of its own.
 */
import { inject, Service } from '@angular/core';
import { Panels } from '../../core/panels';
import type { PicturedArticle } from '../../records/article';
import type { AnsweredQuestion } from '../../records/question';

/** Opens the questions, the articles and their doctors. */
@Service({ autoProvided: false })
export class HomeReading {
  private readonly panels = inject(Panels);

  async goToArticle(article: PicturedArticle): Promise<void> {
    await this.panels.article(article);
  }

  async goToDetais(question: AnsweredQuestion): Promise<void> {
    await this.panels.question(question);
  }

  /**
   * Needs a question that has a doctor, or the destructuring throws; HomeContent drops those
   * without one. The speciality is handed on as `name`.
   */
  async toDoc({ doctor: { id, speciality } }: AnsweredQuestion): Promise<void> {
    await this.panels.doctor(id, { name: speciality });
  }

  async poserQuestion(): Promise<void> {
    await this.panels.askQuestion();
  }
}
