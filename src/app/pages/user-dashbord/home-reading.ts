/*
 * Leads from the home content to what the reader picks. Articles, questions and the asking of a
 * new one open through Panels, while a doctor's profile is a page to navigate to. The service
 * isn't provided automatically, so it has to be listed among the providers where it is used.
 */
import { inject, Service } from '@angular/core';
import { NavController } from '@ionic/angular/nav-controller';
import { Panels } from '../../services/panels.service';
import { HomeContent } from './home-content';
import type { AnsweredQuestion, PicturedArticle } from './follow-order';

/** Opens the questions, the articles and their doctors. */
@Service({ autoProvided: false })
export class HomeReading {
  private readonly content = inject(HomeContent);
  private readonly navigation = inject(NavController);
  private readonly panels = inject(Panels);

  async goToArticle(article: PicturedArticle): Promise<void> {
    await this.panels.article(article, this.content.getCatName(article.category, article.lang));
  }

  async goToDetais(question: AnsweredQuestion): Promise<void> {
    await this.panels.question(question);
  }

  async toDoc({ doctor: { id, speciality } }: AnsweredQuestion): Promise<void> {
    // The id travels as JSON text in `data`, which UserDoctorDetaisPage parses again.
    await this.navigation.navigateForward('/user-doctor-detais', { queryParams: { data: JSON.stringify({ id }), name: speciality ?? '', spec: 0, index: 0 } });
  }

  async poserQuestion(): Promise<void> {
    await this.panels.askQuestion();
  }
}
