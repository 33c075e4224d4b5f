import type { FollowRecord } from './follow';
import type { RecordId } from './teleconsult';

/** An article of the health magazine. */
export interface ArticleRecord {
  id_mag: string;
  category: string;
  title: string;
  /** Markup. */
  body?: string | null;
  /** Its page on the platform's site. */
  url?: string | null;
  /** "ar" is laid out from right to left. */
  lang: string;
  nb_view: number | string;
  /** The address of its video; empty when there is none. */
  video: string;
  i_doctor?: RecordId;
}

/** An article with its picture, as every list shows it. */
export interface PicturedArticle extends ArticleRecord {
  img: string;
}

export interface FollowedArticle extends PicturedArticle {
  doctor: FollowRecord;
}

export interface MagazineCategoryRecord {
  id: string;
  title: string;
  title_ar?: string;
}
