import { DAY } from '../world/clock.ts';
import type { Tables } from '../world/tables.ts';
import type { Patients } from './appointments.ts';
import type { Cast } from './doctors.ts';
import { Dice } from './random.ts';
import { both } from './specialities.ts';

const categories: [string, number[]][] = [
  ['Médecine générale|طب عام', [36]], ['Cœur|القلب', [13]], ['Peau|الجلد', [30]], ['Grossesse|الحمل', [39]], ['Enfants|الأطفال', [72, 73]],
  ['Dents|الأسنان', [29]], ['Nutrition|التغذية', [65, 31]], ['Santé mentale|الصحة النفسية', [93, 95]],
];

/** Category, title, question, answer. */
const asked: [number, string, string, string][] = [
  [2, 'Palpitations le soir', 'Bonjour docteur, je sens mon cœur battre vite en me couchant, surtout après le café. Dois-je m’inquiéter ?', 'Bonjour, le café et la fatigue en sont souvent la cause. Réduisez-le une semaine ; si les palpitations persistent, un électrocardiogramme est utile.'],
  [2, 'Tension à 15/9', 'Ma tension est à 15/9 depuis un mois, faut-il un traitement ?', 'Confirmez d’abord par des mesures à domicile pendant trois jours, puis consultez avec vos chiffres.'],
  [3, 'Boutons après le soleil', 'J’ai des petits boutons rouges sur les bras après chaque sortie au soleil.', 'Cela ressemble à une lucite. Une protection solaire élevée et des manches longues suffisent le plus souvent.'],
  [4, 'Voyage en avion enceinte', 'Je suis à 24 semaines, puis-je prendre l’avion pour Paris ?', 'Oui, pour une grossesse sans complication. Marchez toutes les heures et portez des bas de contention.'],
  [5, 'Toux depuis trois semaines', 'Mon fils de quatre ans tousse la nuit depuis trois semaines, sans fièvre.', 'Une toux de plus de trois semaines mérite un examen, surtout si elle réveille l’enfant.'],
  [6, 'Gencives qui saignent', 'Mes gencives saignent quand je me brosse les dents.', 'C’est le signe d’une inflammation. Un détartrage et un brossage doux la font disparaître en deux semaines.'],
  [7, 'Perdre cinq kilos', 'Comment perdre cinq kilos sans régime strict ?', 'Commencez par supprimer les boissons sucrées et marcher trente minutes par jour.'],
  [8, 'Stress au travail', 'Je dors mal et je pense sans cesse au travail.', 'Parlez-en sans attendre : quelques séances suffisent souvent à retrouver le sommeil.'],
  [1, 'Vaccin contre la grippe', 'Est-il encore temps de se faire vacciner en décembre ?', 'Oui, la protection s’installe en deux semaines et la saison dure jusqu’en mars.'],
  [2, 'ألم في الصدر', 'أشعر بوخز في الصدر عند التوتر، هل هو خطير؟', 'غالبا ما يكون عضليا أو بسبب التوتر، لكن يجب فحص القلب إذا تكرر مع المجهود.'],
  [5, 'طفلي لا يأكل', 'عمر ابنتي سنتان وترفض الخضر، ماذا أفعل؟', 'قدمي لها كميات صغيرة وبأشكال مختلفة دون إجبار، فالأمر يحتاج إلى وقت.'],
  [3, 'تساقط الشعر', 'يتساقط شعري منذ شهرين بعد الولادة.', 'هذا طبيعي بعد الولادة ويتوقف عادة خلال ستة أشهر.'],
];

export function fillQuestions(world: Tables, { salma }: Cast, { amira, others }: Patients): void {
  const dice = new Dice(21);
  const ago = (days: number): Date => new Date(Date.now() - days * DAY - dice.between(0, 600) * 60_000);
  for (const [name, specialities] of categories) world.questionCategories.add({ name: both(name), specialities });
  const ask = (patient: number, category: number, title: string, text: string, days: number, closed = false) => world.questions.add({
    patient, category, title, text, gender: dice.pick(['H', 'F']), height: '172', weight: '70', treatments: null, history: null, hideName: dice.chance(0.5),
    country: 'tn', asked: ago(days), closed, files: [],
  });
  const answer = (question: number, doctor: number, text: string, days: number, published: boolean) =>
    world.answers.add({ question, doctor, text, published, edited: false, helpful: null, given: ago(days) });

  for (const round of [2, 1]) {
    asked.forEach(([category, title, text, reply], index) => {
      const specialities = world.questionCategories.at(category).specialities;
      const doctor = category === 2 ? salma : dice.pick(world.doctors.where((one) => specialities.includes(one.speciality) && one.answersQuestions && one.country === 'tn'));
      const days = round * 20 + index;
      answer(ask(dice.pick(others).id, category, title, text, days, true).id, doctor.id, reply, days - 1, true);
    });
  }
  // The demo patient's own: one answered for her alone, one still waiting.
  const own = ask(amira.id, 2, 'Essoufflement dans les escaliers', 'Je m’essouffle au deuxième étage depuis quelques semaines. Est-ce le cœur ?', 6);
  answer(own.id, salma.id, 'Bonjour Amira, un simple manque d’entraînement est possible, mais venez faire un électrocardiogramme.', 5, false);
  ask(amira.id, 2, 'Sport et tension', 'Puis-je reprendre la natation avec une tension à 14/8 ?', 1);
  for (const [index, title] of ['Douleur au bras gauche', 'Arrêter un bêtabloquant', 'Cœur et altitude'].entries()) {
    ask(dice.pick(others).id, 2, title, `${title} : que me conseillez-vous, docteur ?`, index + 1);
  }
}
