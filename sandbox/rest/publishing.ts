import { isArabic } from '../world/search.ts';
import { publicQuestionRecord } from '../world/views/question.ts';
import type { Endpoint } from './call.ts';
import { published } from './PatientQuestions.ts';

/** One published answer by its id, or the latest in a language, if possible of one speciality. */
export const publishing: Endpoint = ({ world, form }) => {
  if (form.has('id_publish'))
    return published(world, (answer) => answer.id === form.id('id_publish')).map((one) => publicQuestionRecord(world, one));
  const spoken = published(world, (answer) => isArabic(answer.text) === (form.text('lang') === 'ar'));
  const special = spoken.filter((answer) => world.doctors.at(answer.doctor).speciality === form.id('speciality'));
  return (special.length ? special : spoken).slice(0, 10).map((answer) => publicQuestionRecord(world, answer));
};
