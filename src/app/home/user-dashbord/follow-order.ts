import { environment } from '../../../environments/environment';
import type { ArticleRecord } from '../../records/article';
import type { FollowRecord } from '../../records/bus';
import type { QuestionRecord } from '../../records/question';
import { listOf } from '../../core/form';
import { followName, followPhoto } from '../../follow/follow-record';

/** Who answers a question, as its card shows him. */
export interface AnsweringDoctor {
  id: string;
  name: string;
  name_ar?: string | null;
  img?: string | null;
  gender?: string;
  speciality?: string;
}

export interface AnsweredQuestion extends QuestionRecord {
  doctor: AnsweringDoctor;
}

export interface PicturedArticle extends ArticleRecord {
  img: string;
}

export interface FollowedArticle extends PicturedArticle {
  doctor: FollowRecord;
}

/** The doctor whom the patient has put first leads; while there is none, the one whom he followed last. */
export function orderFollows(follows: readonly FollowRecord[], first: { id_doctor?: unknown } | null): FollowRecord[] {
  if (!first) return [...follows].reverse();
  const leads = ({ id_doctor }: FollowRecord) => Number(id_doctor) === Number(first.id_doctor);
  return [...follows.filter(leads), ...follows.filter((one) => !leads(one))];
}

/** The ids as the server reads them: "(7,12,40)". */
export function idList(follows: readonly FollowRecord[]): string {
  return `(${follows.map(({ id_doctor }) => id_doctor).join(',')})`;
}

/** The answers of followed doctors, each with its doctor. */
export function answersOf(reply: unknown, follows: readonly FollowRecord[]): AnsweredQuestion[] {
  return listOf<QuestionRecord & { i_doctor?: unknown; id_publish?: unknown }>(reply).flatMap((answer) => {
    const follow = authorOf(answer, follows);
    if (!follow) return [];
    const doctor = { id: follow.id_doctor, name: followName(follow, false), name_ar: followName(follow, true), img: followPhoto(follow), gender: follow.gender, speciality: follow.speciality };
    return [{ ...answer, id: String(answer.id_publish), doctor }];
  });
}

/** The first article of the reply, if a followed doctor wrote it. */
export function articleOf(reply: unknown, follows: readonly FollowRecord[]): FollowedArticle | null {
  const [article] = picturedArticles(reply);
  const doctor = article && authorOf(article, follows);
  return doctor ? { ...article, doctor } : null;
}

export function picturedArticles(reply: unknown): PicturedArticle[] {
  return listOf<ArticleRecord>(reply).map((article) => ({ ...article, img: `${environment.webHost}/uploads/magazine/${article.id_mag}.jpg` }));
}

function authorOf(record: Record<string, unknown>, follows: readonly FollowRecord[]): FollowRecord | undefined {
  return follows.find(({ id_doctor }) => String(id_doctor) === String(record['i_doctor']));
}
