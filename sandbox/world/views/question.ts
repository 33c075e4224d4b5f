import { dayTimeSeconds } from '../dates.ts';
import type { Answer, Question } from '../entities.ts';
import { fileUrls } from '../files.ts';
import type { World } from '../world.ts';
import { doctorCard } from './doctor.ts';

/** A published answer with its question; it is known by the answer's id. */
export function publicQuestionRecord(world: World, answer: Answer) {
  const question = world.questions.at(answer.question);
  return {
    id: String(answer.id),
    id_publish: String(answer.id),
    i_doctor: String(answer.doctor),
    title: question.title,
    question: question.text,
    reply: answer.text,
    datetime: dayTimeSeconds(question.asked),
    doctor: doctorCard(world, world.doctors.at(answer.doctor)),
  };
}

const rating = { true: 'y', false: 'n', null: '' };

/** The patient's own question, with every answer. */
export function ownQuestionRecord(world: World, question: Question) {
  return {
    id: String(question.id),
    title: question.title,
    question: question.text,
    datetime: dayTimeSeconds(question.asked),
    attach: fileUrls(world, question.files),
    reply: world.answers.where((answer) => answer.question === question.id).map((answer) => ({
      id_reply: String(answer.id), reply: answer.text, is_helpful: rating[`${answer.helpful}`], doctor: doctorCard(world, world.doctors.at(answer.doctor)),
    })),
  };
}
