/*
 * Shows questions and answers from several sides: the public, the patient who asked, and the
 * doctor. Public and publication records start from an answer and look up its question, while the
 * other two start from the question. `asker` supplies the patient's data to both doctor records
 * without naming a login or contact. Nothing here tests `published`, so callers choose which
 * answers to pass.
 */
import { dayTimeSeconds } from '../dates.ts';
import type { Answer, Question } from '../entities.ts';
import { fileUrls } from '../files.ts';
import { fullName } from '../names.ts';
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

/**
 * The keys are texts because `ownQuestionRecord` puts `helpful` through a template: true becomes
 * 'true', and null, not yet rated, becomes 'null' and gives an empty string.
 */
const rating = { true: 'y', false: 'n', null: '' };

/** The patient's own question, with every answer. */
export function ownQuestionRecord(world: World, question: Question) {
  // Answers are matched by question alone, so unpublished ones are included as well.
  return {
    id: String(question.id),
    title: question.title,
    question: question.text,
    datetime: dayTimeSeconds(question.asked),
    attach: fileUrls(world, question.files),
    reply: world.answers
      .where((answer) => answer.question === question.id)
      .map((answer) => ({
        id_reply: String(answer.id),
        reply: answer.text,
        is_helpful: rating[`${answer.helpful}`],
        doctor: doctorCard(world, world.doctors.at(answer.doctor)),
      })),
  };
}

function asker(world: World, question: Question) {
  const patient = world.patients.at(question.patient);
  // The delegation is the finer place and wins; the governorate serves only when the delegation is
  // null. If neither leads to a location, the record says null.
  const place = world.locations.get(patient.delegation ?? patient.governorate);
  // A gender stated with the question goes before that of the account.
  return {
    name: fullName(patient),
    gender: question.gender ?? patient.gender,
    country: question.country,
    location: place?.name.fr ?? null,
    height: question.height,
    weight: question.weight,
    antecedents: question.history,
    traitements: question.treatments,
  };
}

/** A question as a doctor who may answer it sees it, with this doctor's answer alone: the app edits the first one. */
export function doctorQuestionRecord(world: World, question: Question, answer: Answer | undefined) {
  // `status` is 'Closed' as soon as this doctor has answered, even if the question is still open
  // to others. Another doctor's answer does not show here unless `closed` is set.
  return {
    qkey: String(question.id),
    title: question.title ?? '',
    question: question.text,
    datetime: dayTimeSeconds(question.asked),
    status: answer || question.closed ? 'Closed' : 'In progress',
    replies: answer
      ? [{ id_reply: String(answer.id), reply: answer.text, is_edited: answer.edited ? 1 : 0, is_publish: answer.published ? 1 : 0 }]
      : [],
    covid: null,
    patient: asker(world, question),
  };
}

/** An answer that the doctor has published, known by its own id. */
export function doctorPublicationRecord(world: World, answer: Answer) {
  const question = world.questions.at(answer.question);
  // Here `id` is the answer's and `qkey` the question's; in `doctorQuestionRecord` the answer's id
  // is found under `id_reply`.
  return {
    id: String(answer.id),
    qkey: String(question.id),
    title: question.title ?? '',
    question: question.text,
    reply: answer.text,
    status: 'Published',
    patient: asker(world, question),
  };
}
