/*
 * Finds magazine articles, lists their categories and counts readings. The article lists run in
 * reverse table order, and only `view` changes data.
 */
import { matches, pageOf } from '../world/search.ts';
import { articleRecord } from '../world/views/article.ts';
import { byAction, type Call } from './call.ts';
import { count } from './doctorDetails.ts';

function search({ world, form }: Call) {
  // An id of 0 means that the field sets no condition; the conditions that are set must all hold.
  const [id, category, doctor, speciality] = ['id', 'category', 'id_doctor', 'speciality'].map((name) => form.id(name));
  const keyword = form.text('keyword');
  const found = world.articles
    .where(
      (article) =>
        (!id || article.id === id)
        && (!category || article.category === category)
        && (!doctor || article.doctor === doctor)
        && (!speciality || world.doctors.at(article.doctor).speciality === speciality)
        && (!keyword || matches(keyword, article.title, article.html)),
    )
    .reverse();
  // Pages are cut after filtering and reversing, so page 0 starts with the last matching row of
  // the table.
  return (form.has('page') ? pageOf(found, form.page()) : found).map((article) => articleRecord(world, article));
}

/** The health magazine. */
export const magazine = byAction({
  '': search,
  category: ({ world }) => world.articleCategories.all().map((one) => ({ id: String(one.id), title: one.name.fr, title_ar: one.name.ar })),
  /** The latest article of some doctors, in the reader's language if there is one. */
  followers: ({ world, form }) => {
    const doctors = form.ids('id_doctor');
    const found = world.articles.where((article) => doctors.includes(article.doctor)).reverse();
    // Articles in `lang` lead and the others follow; inside both groups the reversed order stays.
    return [...found.filter((one) => one.language === form.text('lang')), ...found.filter((one) => one.language !== form.text('lang'))].map(
      (article) => articleRecord(world, article),
    );
  },
  // Each call raises two counters, the article's and its doctor's, with no check for repeats. An
  // unknown id counts nothing but still answers success.
  view: ({ world, form }) => {
    const article = world.articles.get(form.text('id'));
    if (article) {
      article.readings++;
      count(world, article.doctor, 'publication');
    }
    return { response: 'success' };
  },
});
