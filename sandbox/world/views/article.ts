/*
 * Reshapes a stored magazine article into a flat record: ids become text, a missing video becomes
 * an empty string, and the page address is built from `world.web` and the id.
 */
import type { Article } from '../entities.ts';
import type { World } from '../world.ts';

/** An article of the health magazine. */
export function articleRecord(world: World, article: Article) {
  return {
    id_mag: String(article.id),
    title: article.title,
    body: article.html,
    url: `${world.web}/magazine-medical/article-${article.id}.html`,
    lang: article.language,
    category: String(article.category),
    nb_view: article.readings,
    video: article.video ?? '',
    i_doctor: String(article.doctor),
  };
}
