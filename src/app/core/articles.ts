import { environment } from '../../environments/environment';
import type { ArticleRecord, PicturedArticle } from '../records/article';
import { listOf } from './form';

/** The articles of a reply, each with its picture. */
export function picturedArticles(reply: unknown): PicturedArticle[] {
  return listOf<ArticleRecord>(reply).map((article) => ({ ...article, img: `${environment.webHost}/uploads/magazine/${article.id_mag}.jpg` }));
}
