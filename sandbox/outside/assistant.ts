import type { Hono } from 'hono';
import { isArabic } from '../world/search.ts';
import { articleRecord } from '../world/views/article.ts';
import { publicQuestionRecord } from '../world/views/question.ts';
import type { World } from '../world/world.ts';

/** The assistant: for an article, a question or a medicine it proposes others about the same speciality, then the latest. */
export function registerAssistant(app: Hono, world: World): void {
  const specialityOf = (doctor: number | undefined) => world.doctors.get(doctor)?.speciality;

  app.get('/outside/assistant/content_personalization/api/:source/:id', (context) => {
    const { source, id } = context.req.param();
    const [article, answer] = [
      source === 'magazine_similar' && world.articles.get(id),
      source === 'question_similar' && world.answers.get(id),
    ];
    // The assistant has learned French only, so there is a question about which it knows nothing.
    if (answer && isArabic(answer.text)) return context.json({ magazines: [], questions: [] });
    const speciality = specialityOf((article || answer || undefined)?.doctor);
    const closest = <T extends { doctor: number }>(items: T[]): T[] => {
      const near = (item: T) => Number(speciality !== undefined && specialityOf(item.doctor) === speciality);
      return items
        .reverse()
        .sort((one, other) => near(other) - near(one))
        .slice(0, 4);
    };
    const magazines = closest(world.articles.where((one) => one !== article)).map((one) => {
      const { id_mag, ...record } = articleRecord(world, one);
      return { id_magazine: id_mag, ...record };
    });
    const questions = closest(world.answers.where((one) => one.published && one !== answer)).map((one) => {
      const { doctor: _doctor, ...record } = publicQuestionRecord(world, one);
      return record;
    });
    return context.json({ magazines, questions });
  });
}
