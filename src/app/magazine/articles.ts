import { environment } from '../../environments/environment';
import { listOf } from '../core/form';
import type { ArticleRecord, PicturedArticle } from '../records/article';

/** The articles of a reply, each with its picture. Those that the assistant proposes name their id otherwise. */
export function picturedArticles(reply: unknown): PicturedArticle[] {
  return listOf<ArticleRecord & { id_magazine?: string }>(reply).map((article) => {
    const id_mag = article.id_mag ?? article.id_magazine ?? '';
    return { ...article, id_mag, img: `${environment.webHost}/uploads/magazine/${id_mag}.jpg` };
  });
}
