/*
 * Pure functions that tie the server's replies to the followed doctors: one writes the ids for a
 * request, the others match what comes back to its author and drop what no followed doctor wrote.
 */
import { listOf } from '../../core/form';
import { followPhoto } from '../../follow/follow-record';
import { picturedArticles } from '../../magazine/articles';
import type { FollowedArticle } from '../../records/article';
import type { FollowRecord } from '../../records/follow';
import type { AnsweredQuestion, QuestionRecord } from '../../records/question';

/** The ids as the server reads them: "(7,12,40)". */
export function idList(follows: readonly FollowRecord[]): string {
  // Keeps the order of the list, so two results differ when doctors are merely reordered, too. An
  // empty list gives "()".
  return `(${follows.map(({ id_doctor }) => id_doctor).join(',')})`;
}

/** The answers of followed doctors, each with its doctor. */
export function answersOf(reply: unknown, follows: readonly FollowRecord[]): AnsweredQuestion[] {
  return listOf<QuestionRecord>(reply).flatMap((answer) => {
    const follow = authorOf(answer, follows);
    if (!follow) return [];
    const { id_doctor: id, firstname, lastname, firstname_ar, lastname_ar, gender, speciality } = follow;
    // Each Arabic part falls back on its own: with only lastname_ar missing, the Arabic first name
    // stands before the Latin last name.
    const [name, name_ar] = [`${firstname} ${lastname}`.trim(), `${firstname_ar || firstname} ${lastname_ar || lastname}`.trim()];
    const doctor = { id, name, name_ar, img: followPhoto(follow), gender, speciality };
    return [{ ...answer, id: String(answer.id_publish), doctor }];
  });
}

/** The first article of the reply, if a followed doctor wrote it. */
export function articleOf(reply: unknown, follows: readonly FollowRecord[]): FollowedArticle | null {
  const [article] = picturedArticles(reply);
  const doctor = article && authorOf(article, follows);
  return doctor ? { ...article, doctor } : null;
}

function authorOf(record: { i_doctor?: unknown }, follows: readonly FollowRecord[]): FollowRecord | undefined {
  // Compared as strings, since an id may come as 7 or as '7'.
  return follows.find(({ id_doctor }) => String(id_doctor) === String(record.i_doctor));
}
