import { inject, Service } from '@angular/core';
import { DoctorProfiles } from '../../core/doctor-profiles.service';
import { Panels } from '../../core/panels.service';
import type { PicturedArticle } from '../../records/article';
import type { AnsweredQuestion } from '../../records/question';

/** Opens the questions, the articles and their doctors. */
@Service({ autoProvided: false })
export class HomeReading {
  private readonly panels = inject(Panels);
  private readonly profiles = inject(DoctorProfiles);

  async goToArticle(article: PicturedArticle): Promise<void> {
    await this.panels.article(article);
  }

  async goToDetais(question: AnsweredQuestion): Promise<void> {
    await this.panels.question(question);
  }

  async toDoc({ doctor: { id, speciality } }: AnsweredQuestion): Promise<void> {
    await this.profiles.openOver(id, { name: speciality });
  }

  async poserQuestion(): Promise<void> {
    await this.panels.askQuestion();
  }
}
