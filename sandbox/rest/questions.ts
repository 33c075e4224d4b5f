import type { Answer, Doctor, Question } from '../world/entities.ts';
import { notify } from '../world/happenings.ts';
import { pageOf } from '../world/search.ts';
import { doctorPublicationRecord, doctorQuestionRecord } from '../world/views/question.ts';
import type { World } from '../world/world.ts';
import { byAction, type Call, type Endpoint } from './call.ts';

const own = (world: World, doctor: Doctor, question: Question): Answer | undefined =>
  world.answers.find((one) => one.question === question.id && one.doctor === doctor.id);

/** Whether a question is for this doctor: one of his speciality, while he answers questions, or one that he has answered. */
export const concerns = (world: World, doctor: Doctor, question: Question): boolean =>
  (doctor.answersQuestions && world.questionCategories.at(question.category).specialities.includes(doctor.speciality))
  || own(world, doctor, question) !== undefined;

/** The doctor's three lists, newest first. A question waits until he has answered it or it is closed. */
function lists({ world }: Call, doctor: Doctor) {
  const all = world.questions
    .where((one) => concerns(world, doctor, one))
    .sort((one, other) => other.asked.getTime() - one.asked.getTime());
  const waits = (question: Question): boolean => !question.closed && !own(world, doctor, question);
  const published = world.answers
    .where((one) => one.doctor === doctor.id && one.published)
    .sort((one, other) => other.given.getTime() - one.given.getTime());
  return { pending: all.filter(waits), closed: all.filter((one) => !waits(one)), published };
}

function give(call: Call, doctor: Doctor, question: Question, known: Answer | undefined) {
  const { world, form } = call;
  const text = form.text('reply');
  if (!text.trim()) return { error: 'empty' };
  const published = form.flag('is_publish');
  if (known) {
    Object.assign(known, { edited: known.edited || known.text !== text, text, published });
    return { response: 'success' };
  }
  world.answers.add({ question: question.id, doctor: doctor.id, text, published, edited: false, helpful: null, given: new Date() });
  const { login } = world.patients.at(question.patient);
  const name = world.nameOf(doctor.login);
  notify(world, login, 'quest', question.id, name, 'a répondu à votre question');
  world.sendPush(login, name, 'a répondu à votre question', '/user-notification', { id: String(question.id) });
  return { response: 'success' };
}

/** A doctor's second answer to a question replaces his first: the reply to the first may have been lost. */
const reply: Endpoint = (call) => {
  const doctor = call.doctor('id');
  const question = call.owned(call.world.questions.get(call.form.text('qkey')), (one) => concerns(call.world, doctor, one));
  return give(call, doctor, question, own(call.world, doctor, question));
};

const edit =
  (field: string): Endpoint =>
  (call) => {
    const doctor = call.doctor('id');
    const answer = call.owned(call.world.answers.get(call.form.text(field)), (one) => one.doctor === doctor.id);
    return give(call, doctor, call.world.questions.at(answer.question), answer);
  };

/** Patients' questions as the doctors who answer them see them; a secretary acts for her doctor. */
export const questions = byAction({
  list: (call) => {
    const doctor = call.doctor('id');
    const { pending, closed } = lists(call, doctor);
    return pageOf(call.form.text('status') === 'closed' ? closed : pending, call.form.page()).map((one) =>
      doctorQuestionRecord(call.world, one, own(call.world, doctor, one)),
    );
  },
  listpublish: (call) =>
    pageOf(lists(call, call.doctor('id')).published, call.form.page()).map((one) => doctorPublicationRecord(call.world, one)),
  /** The lengths of the lists that `list` and `listpublish` give: the page compares them. */
  total: (call) => {
    const { pending, closed, published } = lists(call, call.doctor('id'));
    return [{ total_pending: pending.length, total_closed: closed.length, total_published: published.length }];
  },
  detail: (call) => {
    const doctor = call.doctor('id');
    const question = call.world.questions.get(call.form.text('qid'));
    if (!question) return [];
    // A patient may show the doctor, in a message, a question that was never his to answer.
    const asker = call.world.patients.at(question.patient).login;
    const shown = call.world.messages.find(
      (one) => one.question === question.id && one.from === asker && call.world.practiceLogins(doctor).includes(one.to),
    );
    call.owned(question, (one) => shown !== undefined || concerns(call.world, doctor, one));
    return [doctorQuestionRecord(call.world, question, own(call.world, doctor, question))];
  },
  reply,
  editreply: edit('idr'),
  editpublish: edit('idp'),
});
