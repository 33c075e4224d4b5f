/** A language that the user may choose, under its own name. */
export interface LanguageOption {
  id: 'fr' | 'ar';
  lang: 'fr' | 'ar';
  name: string;
  flag: string;
}
