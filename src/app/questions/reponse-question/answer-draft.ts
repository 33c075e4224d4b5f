import type { DoctorQuestionRecord } from '../../records/question';

/** How an answer is sent: a new one, or a change to one that was given or published. */
export type AnswerAction = 'reply' | 'editreply' | 'editpublish';

export interface Answer {
  text: string;
  /** Everybody may read the answer. */
  publish: boolean;
}

export function actionOf({ status, replies }: DoctorQuestionRecord): AnswerAction {
  if (status === 'Published' || status === 'Pending') return 'editpublish';
  return replies?.length ? 'editreply' : 'reply';
}

/** The answer as the patient has it. */
export function givenAnswer(question: DoctorQuestionRecord): Answer {
  const [reply] = question.replies ?? [];
  const text = actionOf(question) === 'editpublish' ? question.reply : reply?.reply;
  return { text: text ?? '', publish: Number(reply?.is_publish ?? 1) !== 0 };
}

/** The record takes the answer that the question has by now. */
export function renewAnswer(question: DoctorQuestionRecord, { replies }: DoctorQuestionRecord): void {
  if (actionOf(question) === 'editpublish') question.reply = replies?.[0]?.reply ?? question.reply;
  question.replies = replies;
}

/** The record takes what the server has accepted. */
export function takeAnswer(question: DoctorQuestionRecord, { text, publish }: Answer): void {
  const [reply] = question.replies ?? [];
  if (actionOf(question) === 'editpublish') question.reply = text;
  else if (reply) Object.assign(reply, { is_edited: reply.reply === text ? reply.is_edited : 1, reply: text, is_publish: publish ? 1 : 0 });
}
