/*
 * Answers the actions around questions to doctors: searching published answers, asking, and
 * looking after one's own questions. Public lists go through one function that keeps published
 * answers and sorts them, then through a view that builds the record to send. A new question is
 * stored first and then announced by push to the doctors it concerns. Changes to what is stored
 * check that the question belongs to the calling patient.
 */
import type { Answer } from '../world/entities.ts';
import { storeSent } from '../world/files.ts';
import { matches, pageOf } from '../world/search.ts';
import { ownQuestionRecord, publicQuestionRecord } from '../world/views/question.ts';
import type { World } from '../world/world.ts';
import { byAction, type Call } from './call.ts';
import { count } from './doctorDetails.ts';
import { concerns } from './questions.ts';

/** Published answers, newest first. */
export function published(world: World, wanted: (answer: Answer) => boolean): Answer[] {
  return world.answers
    .where((answer) => answer.published && wanted(answer))
    .sort((one, other) => other.given.getTime() - one.given.getTime());
}

function search({ world, form }: Call) {
  // A filter whose id is falsy is switched off, and those given must all fit. The category belongs
  // to the question, speciality and doctor to the answer.
  const [category, speciality, doctor] = ['category', 'speciality', 'id_doctor'].map((name) => form.id(name));
  const keyword = form.text('keyword');
  const found = published(world, (answer) => {
    const question = world.questions.at(answer.question);
    return (
      (!category || question.category === category)
      && (!speciality || world.doctors.at(answer.doctor).speciality === speciality)
      && (!doctor || answer.doctor === doctor)
      && (!keyword || matches(keyword, question.title, question.text, answer.text))
    );
  });
  // Without a page in the form the whole list goes out.
  return (form.has('page') ? pageOf(found, form.page()) : found).map((answer) => publicQuestionRecord(world, answer));
}

function ask(call: Call) {
  const { world, form } = call;
  const patient = call.patient('id');
  // A question of blanks alone is refused in the body, before anything is stored or pushed.
  if (!form.text('question').trim()) return { error: 'empty' };
  // A missing category falls back to 1. The text is stored as typed; the trim above serves only
  // the test for emptiness.
  const question = world.questions.add({
    patient: patient.id,
    category: form.id('i_category') || 1,
    title: form.maybe('title') ?? '',
    text: form.text('question'),
    gender: form.maybe('gender'),
    height: form.maybe('taille'),
    weight: form.maybe('poids'),
    treatments: form.maybe('traitements'),
    history: form.maybe('antecedents'),
    hideName: form.flag('hidename'),
    country: form.country('pays_qes'),
    asked: new Date(),
    closed: false,
    files: storeSent(world, 'questions', form.json('attach'), patient.login),
  });
  // Only those who can sign in: the other demo doctors have no phone to ring.
  for (const doctor of world.doctors.where((one) => concerns(world, one, question) && world.logins.at(one.login).password)) {
    world.sendPush(doctor.login, 'Nouvelle question', question.title ?? '', '/questions', { id: String(question.id) });
  }
  return { response: 'success' };
}

/** Questions to doctors, as patients and visitors see them. "View" and "view" are two actions. */
export const patientQuestions = byAction({
  listpubQuestion: search,
  category: ({ world }) => [
    world.questionCategories.all().map((one) => ({ id_category: String(one.id), name: one.name.fr, name_ar: one.name.ar })),
  ],
  followersQuest: ({ world, form }) => {
    const doctors = form.ids('doctors');
    return published(world, (answer) => doctors.includes(answer.doctor)).map((answer) => publicQuestionRecord(world, answer));
  },
  // An unknown id counts nothing and still reports success.
  view: ({ world, form }) => {
    const answer = world.answers.get(form.text('id'));
    if (answer) count(world, answer.doctor, 'publication');
    return { response: 'success' };
  },
  View: (call) => {
    const patient = call.patient();
    call.login('i_login');
    // Unlike the public lists this one starts from the questions, so those without an answer
    // appear too, the last stored first.
    return call.world.questions
      .where((one) => one.patient === patient.id)
      .reverse()
      .map((one) => ownQuestionRecord(call.world, one));
  },
  Add: ask,
  Delete: (call) => {
    const { world, form } = call;
    const question = call.owned(world.questions.get(form.text('id_question')), (one) => one.patient === call.patient().id);
    // Answers go before their question, since search looks up the question of each published
    // answer and would otherwise meet one whose question is gone.
    for (const answer of world.answers.where((one) => one.question === question.id)) world.answers.remove(answer);
    world.questions.remove(question);
    return { response: 'success' };
  },
  // The right to judge an answer lies with the patient who asked the question.
  Like: (call) => {
    const { world, form } = call;
    const answer = call.owned(
      world.answers.get(form.text('id_reply')),
      (one) => world.questions.at(one.question).patient === call.patient().id,
    );
    // Anything but 'y' sets false, so an earlier 'y' can be taken back.
    answer.helpful = form.text('helpful') === 'y';
    return { response: 'success' };
  },
});
