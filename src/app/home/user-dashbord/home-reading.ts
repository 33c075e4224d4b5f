import { inject, Service } from '@angular/core';
import { Panels } from '../../core/panels.service';
import { HomeContent } from './home-content';
import type { PicturedArticle } from '../../records/article';
import type { AnsweredQuestion } from '../../records/question';

/** Opens the questions, the articles and their doctors. */
@Service({ autoProvided: false })
export class HomeReading {
  private readonly content = inject(HomeContent);
  private readonly panels = inject(Panels);

  async goToArticle(article: PicturedArticle): Promise<void> {
    await this.panels.article(article, this.content.getCatName(article.category, article.lang));
  }

  async goToDetais(question: AnsweredQuestion): Promise<void> {
    await this.panels.question(question);
  }

  async toDoc({ doctor: { id, speciality } }: AnsweredQuestion): Promise<void> {
    await this.panels.doctor({ idDoctor: id, name: speciality, index: 0 });
  }

  async poserQuestion(): Promise<void> {
    await this.panels.askQuestion();
  }
}
