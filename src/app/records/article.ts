/** An article of the health magazine. */
export interface ArticleRecord {
  [member: string]: unknown;
  id_mag: string;
  category: string;
  title: string;
  lang: string;
  nb_view: number | string;
  /** Empty when there is none. */
  video: string;
}

export interface MagazineCategoryRecord {
  id: string;
  title: string;
  title_ar?: string;
}
