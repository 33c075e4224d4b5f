import { dayStart } from '../world/clock.ts';
import type { Tables } from '../world/tables.ts';
import type { Cast } from './doctors.ts';
import { scene } from './portrait.ts';
import { Dice } from './random.ts';
import { both } from './specialities.ts';

const categories = ['Nutrition|التغذية', 'Bien-être|الرفاهية', 'Santé de l’enfant|صحة الطفل', 'Cœur et vaisseaux|القلب والشرايين', 'Santé de la femme|صحة المرأة', 'Dents et bouche|الأسنان والفم', 'Sport|الرياضة', 'Psychologie|علم النفس'];

/** Category, speciality, language, title and first sentence. */
const articles: [number, number, 'fr' | 'ar', string, string][] = [
  [4, 13, 'fr', 'Bien mesurer sa tension à la maison', 'Asseyez-vous cinq minutes au calme, le bras posé à hauteur du cœur, puis prenez trois mesures à une minute d’intervalle.'],
  [1, 65, 'fr', 'Le régime méditerranéen, simplement', 'Légumes, légumineuses, poisson et huile d’olive : la cuisine tunisienne a déjà tout ce qu’il faut.'],
  [3, 72, 'fr', 'Fièvre de l’enfant : quand consulter ?', 'Avant trois mois, toute fièvre demande un avis médical le jour même.'],
  [2, 36, 'fr', 'Mieux dormir en hiver', 'Une chambre fraîche, une heure de coucher régulière et de la lumière le matin aident plus que n’importe quelle tisane.'],
  [6, 29, 'fr', 'Brosser les dents des tout-petits', 'Dès la première dent, deux brossages par jour avec une trace de dentifrice fluoré suffisent.'],
  [5, 39, 'fr', 'Les examens utiles pendant la grossesse', 'Trois échographies rythment une grossesse sans complication ; votre gynécologue adapte le reste.'],
  [7, 20, 'fr', 'Reprendre la course sans se blesser', 'Alternez marche et course, et n’augmentez pas la distance de plus de dix pour cent par semaine.'],
  [8, 93, 'fr', 'Parler de son anxiété', 'Mettre des mots sur ce que l’on ressent est déjà un premier pas vers un mieux-être.'],
  [4, 13, 'ar', 'كيف تحافظ على صحة قلبك؟', 'المشي نصف ساعة يوميا وتقليل الملح من أبسط الطرق للمحافظة على قلب سليم.'],
  [1, 65, 'ar', 'الماء في الصيام', 'اشرب الماء على فترات بين الإفطار والسحور ولا تنتظر الشعور بالعطش.'],
  [3, 72, 'ar', 'تلقيح الأطفال: أسئلة وأجوبة', 'يحمي التلقيح طفلك ومن حوله من أمراض خطيرة، وهو مجاني في المراكز الصحية.'],
  [2, 30, 'ar', 'حماية البشرة من الشمس', 'استعمل واقيا مناسبا لبشرتك وجدده كل ساعتين عند البقاء في الخارج.'],
  [1, 31, 'fr', 'Diabète : que manger au petit-déjeuner ?', 'Du pain complet, un produit laitier et un fruit entier valent mieux que le jus et les viennoiseries.'],
  [2, 66, 'fr', 'Écrans et fatigue des yeux', 'Toutes les vingt minutes, regardez au loin pendant vingt secondes.'],
];

const videos = ['Comprendre la téléconsultation', 'Trois gestes pour le dos', 'Prendre son pouls', 'Reconnaître un AVC', 'Bien utiliser son inhalateur', 'Le sommeil du nourrisson'];

export function fillArticles(world: Tables, { salma }: Cast): void {
  const dice = new Dice(26);
  for (const category of categories) world.articleCategories.add({ name: both(category) });
  // Two rounds give a second page, as a magazine of some age has one.
  for (const round of [1, 2]) {
    articles.forEach(([category, speciality, language, title, text], index) => {
      const writers = speciality === 13 ? [salma] : world.doctors.where((doctor) => doctor.speciality === speciality && doctor.country === 'tn');
      const more = language === 'ar' ? 'استشر طبيبك قبل أي تغيير في علاجك.' : 'En cas de doute, demandez conseil à votre médecin avant de changer un traitement.';
      const article = world.articles.add({
        category, doctor: dice.pick(writers).id, title: round === 1 ? `${title}${language === 'ar' ? ' (2)' : ' (suite)'}` : title,
        html: `<p>${text}</p><h3>${language === 'ar' ? 'ما يجب معرفته' : 'À retenir'}</h3><ul><li>${text}</li><li>${more}</li></ul><p>${more}</p>`,
        language, video: index % 5 === 0 ? `https://www.youtube.com/watch?v=article${String(index).padStart(4, '0')}` : null,
        readings: dice.between(20, 4000), written: dayStart(new Date(), -dice.between(1, 300)),
      });
      world.files.add({ folder: 'magazine', name: `${article.id}.jpg`, type: 'image/svg+xml', bytes: Buffer.from(scene(title, article.id)), login: null });
    });
  }
  videos.forEach((title, index) => {
    const doctor = index < 3 ? salma : dice.pick(world.doctors.where((one) => one.usesAgenda));
    world.videos.add({ doctor: doctor.id, title, link: index === 2 ? null : `https://www.youtube.com/watch?v=demo${String(index).padStart(7, '0')}` });
  });
}
