/*
 * Fills the question pages: categories first, then answered questions, then a withdrawn one, the
 * demo patient's two, and a queue without answers. The texts are fixed, while a seeded dice picks
 * patients, most doctors, hidden names and the exact times. Two local helpers, ask and answer,
 * write the rows; ask returns its row so that its id can be given to answer or its fields changed
 * afterwards. Doctors, patients and the specialities' numbers must already be in place, since the
 * answering doctor is looked up through the category.
 */
import { ago } from '../world/clock.ts';
import type { Tables } from '../world/tables.ts';
import type { Patients } from './appointments.ts';
import type { Cast } from './doctors.ts';
import { Dice } from './random.ts';
import { both } from './specialities.ts';

/**
 * The questions below name a category by its position here, counted from 1: 2 is 'Cœur', 8 is
 * 'Santé mentale'. A new entry belongs at the end, or the later questions would move to another
 * subject. The numbers in the lists are speciality ids from specialities.ts, such as 13 for the
 * cardiologist; a category may cover two, as 72 and 73 do for children.
 */
const categories: [string, number[]][] = [
  ['Médecine générale|طب عام', [36]],
  ['Cœur|القلب', [13]],
  ['Peau|الجلد', [30]],
  ['Grossesse|الحمل', [39]],
  ['Enfants|الأطفال', [72, 73]],
  ['Dents|الأسنان', [29]],
  ['Nutrition|التغذية', [65, 31]],
  ['Santé mentale|الصحة النفسية', [93, 95]],
];

/** Category, title, question, answer. */
const asked: [number, string, string, string][] = [
  [
    2,
    'Palpitations le soir',
    'Bonjour docteur, je sens mon cœur battre vite en me couchant, surtout après le café. Dois-je m’inquiéter ?',
    'Bonjour, le café et la fatigue en sont souvent la cause. Réduisez-le une semaine ; si les palpitations persistent, un électrocardiogramme est utile.',
  ],
  [
    2,
    'Tension à 15/9',
    'Ma tension est à 15/9 depuis un mois, faut-il un traitement ?',
    'Confirmez d’abord par des mesures à domicile pendant trois jours, puis consultez avec vos chiffres.',
  ],
  [
    3,
    'Boutons après le soleil',
    'J’ai des petits boutons rouges sur les bras après chaque sortie au soleil.',
    'Cela ressemble à une lucite. Une protection solaire élevée et des manches longues suffisent le plus souvent.',
  ],
  [
    4,
    'Voyage en avion enceinte',
    'Je suis à 24 semaines, puis-je prendre l’avion pour Paris ?',
    'Oui, pour une grossesse sans complication. Marchez toutes les heures et portez des bas de contention.',
  ],
  [
    5,
    'Toux depuis trois semaines',
    'Mon fils de quatre ans tousse la nuit depuis trois semaines, sans fièvre.',
    'Une toux de plus de trois semaines mérite un examen, surtout si elle réveille l’enfant.',
  ],
  [
    6,
    'Gencives qui saignent',
    'Mes gencives saignent quand je me brosse les dents.',
    'C’est le signe d’une inflammation. Un détartrage et un brossage doux la font disparaître en deux semaines.',
  ],
  [
    7,
    'Perdre cinq kilos',
    'Comment perdre cinq kilos sans régime strict ?',
    'Commencez par supprimer les boissons sucrées et marcher trente minutes par jour.',
  ],
  [
    8,
    'Stress au travail',
    'Je dors mal et je pense sans cesse au travail.',
    'Parlez-en sans attendre : quelques séances suffisent souvent à retrouver le sommeil.',
  ],
  [
    1,
    'Vaccin contre la grippe',
    'Est-il encore temps de se faire vacciner en décembre ?',
    'Oui, la protection s’installe en deux semaines et la saison dure jusqu’en mars.',
  ],
  [
    2,
    'Cholestérol à 2,4 g/l',
    'Mon bilan montre un cholestérol total à 2,4 g/l. Dois-je prendre une statine ?',
    'Pas forcément : tout dépend du LDL, de votre âge et des autres facteurs de risque. Apportez votre bilan complet en consultation.',
  ],
  [
    2,
    'Pouls à 48 au repos',
    'Je cours quatre fois par semaine et ma montre indique 48 battements au repos.',
    'C’est habituel chez un sportif. Consultez seulement en cas de vertiges ou de malaise.',
  ],
  [
    2,
    'Jambes gonflées le soir',
    'Mes chevilles gonflent en fin de journée depuis l’été.',
    'La chaleur et la station debout l’expliquent souvent. Surélevez les jambes ; si le gonflement reste le matin, faites vérifier votre cœur et vos reins.',
  ],
  [
    2,
    'Café après un infarctus',
    'Mon père a fait un infarctus il y a six mois. Peut-il reprendre le café ?',
    'Une à deux tasses par jour sont permises si sa tension est bien réglée.',
  ],
  [
    2,
    'Jeûner avec une tension élevée',
    'Je prends un comprimé par jour pour la tension. Puis-je jeûner pendant le ramadan ?',
    'Le plus souvent oui, en prenant le comprimé à la rupture du jeûne. Voyons-nous une semaine avant pour l’adapter.',
  ],
  [
    2,
    'Souffle au cœur chez ma fille',
    'Le pédiatre a entendu un souffle chez ma fille de cinq ans.',
    'La plupart des souffles de l’enfant sont innocents. Une échographie, indolore, le confirme.',
  ],
  [
    2,
    'Aspirine tous les jours',
    'J’ai 52 ans et pas de maladie. Une petite aspirine chaque jour me protège-t-elle ?',
    'Non, sans maladie du cœur le risque de saignement dépasse le bénéfice.',
  ],
  [
    2,
    'ارتفاع ضغط الدم في الصباح',
    'ضغطي مرتفع عند الاستيقاظ فقط، هل أغير وقت الدواء؟',
    'لا تغير الدواء وحدك. سجل قياساتك صباحا ومساء لمدة أسبوع ثم اعرضها علي.',
  ],
  [
    2,
    'خفقان أثناء الحمل',
    'أنا حامل في الشهر السادس وأشعر بخفقان عند صعود الدرج.',
    'هذا شائع في الحمل لأن القلب يعمل أكثر، لكن راجعي الطبيب إذا رافقه دوار أو ألم.',
  ],
  [
    2,
    'ألم في الصدر',
    'أشعر بوخز في الصدر عند التوتر، هل هو خطير؟',
    'غالبا ما يكون عضليا أو بسبب التوتر، لكن يجب فحص القلب إذا تكرر مع المجهود.',
  ],
  [5, 'طفلي لا يأكل', 'عمر ابنتي سنتان وترفض الخضر، ماذا أفعل؟', 'قدمي لها كميات صغيرة وبأشكال مختلفة دون إجبار، فالأمر يحتاج إلى وقت.'],
  [3, 'تساقط الشعر', 'يتساقط شعري منذ شهرين بعد الولادة.', 'هذا طبيعي بعد الولادة ويتوقف عادة خلال ستة أشهر.'],
];

/** What nobody has answered yet, for the cardiologist. */
const waiting = [
  'Douleur au bras gauche|J’ai une gêne au bras gauche quand je porte mes courses. Faut-il consulter vite ?',
  'Arrêter un bêtabloquant|Mon traitement me fatigue. Puis-je l’arrêter d’un coup ?',
  'Cœur et altitude|Nous partons à 2 500 mètres. Est-ce risqué avec un stent ?',
  'Extrasystoles|Mon cœur « saute un battement » plusieurs fois par jour.',
  'Tension trop basse|Je suis à 9/6 et j’ai la tête qui tourne en me levant.',
  'Reprise du sport à 60 ans|Quels examens faire avant de reprendre le vélo ?',
  'Essoufflement la nuit|Je me réveille essoufflé et je dors avec trois oreillers.',
  'هل القهوة تضر القلب؟|أشرب أربعة فناجين في اليوم، هل يجب أن أتوقف؟',
  'Pacemaker et portique|Puis-je passer le portique de l’aéroport avec mon pacemaker ?',
  'Potassium élevé|Mon analyse indique 5,4 mmol/l. Est-ce lié à mon médicament ?',
  'Voyage après une opération|Combien de temps attendre avant de prendre l’avion ?',
];

export function fillQuestions(world: Tables, { salma }: Cast, { amira, others }: Patients): void {
  // A seed of its own keeps these rolls apart from the other data. Within this function every roll
  // counts: a question added early changes the picks and times of those after it.
  const dice = new Dice(21);
  const at = (days: number): Date => ago(days, dice.between(0, 600));
  // Must come before the questions, because the search for a doctor reads the specialities back
  // from these rows.
  for (const [name, specialities] of categories) world.questionCategories.add({ name: both(name), specialities });
  // Rolls twice per question, first for the hidden name and then for the time; swapping the two
  // fields would change the data. Height, weight and country are the same for everyone unless the
  // caller overwrites them on the returned row.
  const ask = (patient: number, category: number, title: string, text: string, days: number, closed = false) =>
    world.questions.add({
      patient,
      category,
      title,
      text,
      gender: null,
      height: '172',
      weight: '70',
      treatments: null,
      history: null,
      hideName: dice.chance(0.5),
      country: 'tn',
      asked: at(days),
      closed,
      files: [],
    });
  // An answer points to its question by id, so the question has to be added first. Its time takes
  // a roll of its own.
  const answer = (question: number, doctor: number, text: string, days: number, published: boolean) =>
    world.answers.add({ question, doctor, text, published, edited: false, helpful: null, given: at(days) });

  const women = others.filter(({ gender }) => gender === 'F');
  asked.forEach(([category, title, text, reply], index) => {
    // Looks for wording in the question's text, not its title, that only a pregnant woman or a new
    // mother would use. Three texts match now. If one is reworded, the pattern must follow, or a
    // man may be picked as the asker.
    const askers = /semaines, puis-je|حامل|الولادة/.test(text) ? women : others;
    const specialities = world.questionCategories.at(category).specialities;
    // Questions about the heart all go to salma, without a roll. For the others a doctor must
    // share the speciality, answer questions and be in 'tn'; if none does, pick throws and the
    // filling stops.
    const doctor =
      category === 2
        ? salma
        : dice.pick(world.doctors.where((one) => specialities.includes(one.speciality) && one.answersQuestions && one.country === 'tn'));
    // Spreads the 21 questions from 20 to 60 days back, two days apart. The plane question, at
    // index 3, is asked with 26 and answered with 25; its category 4 leads to speciality 39, and
    // its wording to the women.
    const days = 20 + 2 * index;
    // The inner call runs first: it picks the patient and adds the closed question, whose id the
    // published answer then takes.
    answer(ask(dice.pick(askers).id, category, title, text, days, true).id, doctor.id, reply, days - 1, true);
  });
  // Closed but never answered: the patient took it back.
  ask(dice.pick(others).id, 2, 'Question retirée', 'J’ai trouvé la réponse, merci.', 15, true);
  // The demo patient's own questions: one answered for her alone, one still waiting.
  const own = ask(
    amira.id,
    2,
    'Essoufflement dans les escaliers',
    'Je m’essouffle au deuxième étage depuis quelques semaines. Est-ce le cœur ?',
    6,
  );
  // Not published, unlike the answers above, and the question itself stays open.
  answer(
    own.id,
    salma.id,
    'Bonjour Amira, un simple manque d’entraînement est possible, mais venez faire un électrocardiogramme.',
    5,
    false,
  );
  ask(amira.id, 2, 'Sport et tension', 'Puis-je reprendre la natation avec une tension à 14/8 ?', 1);
  // One question a day, from 1 to 11 days back, all in category 2. They stay open and get no
  // answer.
  waiting.forEach((pair, index) => {
    // The bar parts title from text, so neither may contain one: anything after a second bar would
    // be lost.
    const [title = '', text = ''] = pair.split('|');
    ask(dice.pick(others).id, 2, title, text, index + 1);
  });
  // A patient who has told next to nothing about herself.
  const shy = others.at(-1);
  // With no patients, pick would already have thrown above. The check is here for the type, as
  // at(-1) may give undefined.
  if (!shy) return;
  Object.assign(shy, { governorate: null, delegation: null });
  // ask has just filled in country, weight and height, so they are emptied afterwards on the row
  // it returned. This gives the pages a question whose asker's details are missing.
  Object.assign(ask(shy.id, 2, 'Mon cœur bat fort', 'Est-ce normal après un repas ?', 2), { country: null, weight: null, height: null });
}
