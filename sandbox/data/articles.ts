/*
 * Fills the magazine and the list of videos. `fillArticles` enters the categories, then goes twice
 * through the nineteen articles, giving each a writer and a picture, and at last adds the videos.
 * Writers are picked from the doctors already in the tables, so those must be filled before. The
 * texts are fixed, while writers, readings and dates are drawn by dice.
 */
import { dayStart } from '../world/clock.ts';
import type { Tables } from '../world/tables.ts';
import type { Cast } from './doctors.ts';
import { illustration } from './portrait.ts';
import { Dice } from './random.ts';
import { both } from './specialities.ts';

/** The ids of the app's own chips and tiles, and one more. */
const categories: [number, string][] = [
  [1, 'Nutrition|التغذية'],
  [2, 'Sexualité|الصحة الجنسية'],
  [3, 'Cœur et vaisseaux|القلب والشرايين'],
  [5, 'Grossesse|الحمل'],
  [7, 'Santé|الصحة'],
  [8, 'Beauté|الجمال'],
  [28, 'Actualité|الأخبار'],
  [32, 'Couverture|التغطية الصحية'],
  [35, 'ConsoVantu|كونسو فانتو'],
];

/** Category, speciality, sign of the picture, language, title and first sentence. */
const articles: [number, number, string, 'fr' | 'ar', string, string][] = [
  [
    3,
    13,
    'pulse',
    'fr',
    'Bien mesurer sa tension à la maison',
    'Asseyez-vous cinq minutes au calme, le bras posé à hauteur du cœur, puis prenez trois mesures à une minute d’intervalle.',
  ],
  [
    1,
    65,
    'fish',
    'fr',
    'Le régime méditerranéen, simplement',
    'Légumes, légumineuses, poisson et huile d’olive : la cuisine tunisienne a déjà tout ce qu’il faut.',
  ],
  [
    7,
    72,
    'thermometer',
    'fr',
    'Fièvre de l’enfant : quand consulter ?',
    'Avant trois mois, toute fièvre demande un avis médical le jour même.',
  ],
  [
    7,
    36,
    'moon',
    'fr',
    'Mieux dormir en hiver',
    'Une chambre fraîche, une heure de coucher régulière et de la lumière le matin aident plus que n’importe quelle tisane.',
  ],
  [
    7,
    29,
    'happy',
    'fr',
    'Brosser les dents des tout-petits',
    'Dès la première dent, deux brossages par jour avec une trace de dentifrice fluoré suffisent.',
  ],
  [
    5,
    39,
    'woman',
    'fr',
    'Les examens utiles pendant la grossesse',
    'Trois échographies rythment une grossesse sans complication ; votre gynécologue adapte le reste.',
  ],
  [
    7,
    20,
    'walk',
    'fr',
    'Reprendre la course sans se blesser',
    'Alternez marche et course, et n’augmentez pas la distance de plus de dix pour cent par semaine.',
  ],
  [
    7,
    93,
    'chatbubbles',
    'fr',
    'Parler de son anxiété',
    'Mettre des mots sur ce que l’on ressent est déjà un premier pas vers un mieux-être.',
  ],
  [3, 13, 'heart', 'ar', 'كيف تحافظ على صحة قلبك؟', 'المشي نصف ساعة يوميا وتقليل الملح من أبسط الطرق للمحافظة على قلب سليم.'],
  [1, 65, 'water', 'ar', 'الماء في الصيام', 'اشرب الماء على فترات بين الإفطار والسحور ولا تنتظر الشعور بالعطش.'],
  [
    28,
    72,
    'shield-checkmark',
    'ar',
    'تلقيح الأطفال: أسئلة وأجوبة',
    'يحمي التلقيح طفلك ومن حوله من أمراض خطيرة، وهو مجاني في المراكز الصحية.',
  ],
  [8, 30, 'sunny', 'ar', 'حماية البشرة من الشمس', 'استعمل واقيا مناسبا لبشرتك وجدده كل ساعتين عند البقاء في الخارج.'],
  [
    1,
    31,
    'nutrition',
    'fr',
    'Diabète : que manger au petit-déjeuner ?',
    'Du pain complet, un produit laitier et un fruit entier valent mieux que le jus et les viennoiseries.',
  ],
  [7, 66, 'eye', 'fr', 'Écrans et fatigue des yeux', 'Toutes les vingt minutes, regardez au loin pendant vingt secondes.'],
  [
    8,
    30,
    'rose',
    'fr',
    'Prendre soin d’une peau sensible',
    'Un nettoyant doux, une crème simple et de l’eau tiède valent mieux que dix produits.',
  ],
  [
    2,
    95,
    'people',
    'fr',
    'Choisir sa contraception à deux',
    'Pilule, implant, stérilet ou préservatif : le meilleur choix est celui qui convient aux deux partenaires.',
  ],
  [
    28,
    36,
    'medkit',
    'fr',
    'Grippe : la vaccination a commencé',
    'Le vaccin est conseillé chaque année à partir de 65 ans et en cas de maladie chronique.',
  ],
  [
    32,
    36,
    'umbrella',
    'fr',
    'Assurance maladie : ce qui est remboursé',
    'Gardez chaque ordonnance et chaque reçu : le remboursement se demande dans les soixante jours.',
  ],
  [
    35,
    13,
    'videocam',
    'fr',
    'Bien préparer sa téléconsultation',
    'Un endroit calme, vos derniers examens et la liste de vos médicaments suffisent.',
  ],
];

/**
 * The position matters, not only the title: the first three belong to Salma, and the third,
 * 'Prendre son pouls', is the one without a link. A title put in at the top shifts both; new ones
 * are best added at the end.
 */
const videos = [
  'Comprendre la téléconsultation',
  'Trois gestes pour le dos',
  'Prendre son pouls',
  'Reconnaître un AVC',
  'Bien utiliser son inhalateur',
  'Le sommeil du nourrisson',
  'Se laver les mains',
  'Soulager une migraine',
  'Préparer une prise de sang',
  'Lire une ordonnance',
  'Bien s’hydrater',
  'Les premiers soins d’une brûlure',
  'Étirements au bureau',
  'Allaiter sans douleur',
  'Choisir ses lunettes de soleil',
  'Mesurer sa glycémie',
  'Le fil dentaire pas à pas',
  'Porter un enfant sans se blesser',
  'Respirer contre le stress',
  'كيف تقيس ضغطك',
  'الإسعافات الأولية',
  'نصائح لنوم أفضل',
  'Après une entorse',
  'Voyager avec ses médicaments',
];

export function fillArticles(world: Tables, { salma }: Cast): void {
  const dice = new Dice(26);
  // The ids are given here and not left to the table, because the rows of `articles` refer to them
  // by number. An article with a new category needs its row in `categories` as well.
  for (const [id, name] of categories) world.articleCategories.add({ id, name: both(name) });
  // Two rounds give a second page, as a magazine of some age has one.
  for (const round of [1, 2]) {
    // `index` starts again at 0 in the second round, so the two copies of an article have the same
    // video, or both have none, but each gets its own id, writer, readings, date and picture.
    articles.forEach(([category, speciality, sign, language, title, text], index) => {
      // Salma writes whatever has speciality 13, so her articles are known beforehand; the others
      // go to any Tunisian doctor of the speciality. An article can only be added for a speciality
      // that has at least one such doctor, since the writer's id is read straight from the pick.
      const writers =
        speciality === 13 ? [salma] : world.doctors.where((doctor) => doctor.speciality === speciality && doctor.country === 'tn');
      // The closing advice follows the article's language and appears twice in the page, as the
      // last point of the list and as the final paragraph.
      const more =
        language === 'ar'
          ? 'استشر طبيبك قبل أي تغيير في علاجك.'
          : 'En cas de doute, demandez conseil à votre médecin avant de changer un traitement.';
      // The first round carries the mark: 'Mieux dormir en hiver (suite)' comes from round 1, the
      // plain title from round 2, with '(2)' for Arabic ones. Every fifth article has a video, at
      // index 0, 5, 10 and 15, which makes eight in both rounds. The number is padded to four
      // digits, `article0005`, to reach the eleven characters of a YouTube id.
      const article = world.articles.add({
        category,
        doctor: dice.pick(writers).id,
        title: round === 1 ? `${title}${language === 'ar' ? ' (2)' : ' (suite)'}` : title,
        html: `<p>${text}</p><h3>${language === 'ar' ? 'ما يجب معرفته' : 'À retenir'}</h3><ul><li>${text}</li><li>${more}</li></ul><p>${more}</p>`,
        language,
        video: index % 5 === 0 ? `https://www.youtube.com/watch?v=article${String(index).padStart(4, '0')}` : null,
        readings: dice.between(20, 4000),
        written: dayStart(new Date(), -dice.between(1, 300)),
      });
      // The picture is tied to its article by name alone, so the article has to be added first to
      // have an id: number 7 gets `7.jpg`. The bytes are an SVG drawing in spite of that ending,
      // and `type` is what says so.
      world.files.add({
        folder: 'magazine',
        name: `${article.id}.jpg`,
        type: 'image/svg+xml',
        bytes: Buffer.from(illustration(sign, article.id)),
        login: null,
      });
    });
  }
  videos.forEach((title, index) => {
    // From the fourth on, any doctor who uses the agenda may be drawn, from whatever country, and
    // Salma again if she is among them.
    const doctor = index < 3 ? salma : dice.pick(world.doctors.where((one) => one.usesAgenda));
    // The link is null for index 2, so there is a video without an address to play. The others are
    // padded to seven digits, so index 3 gives `demo0000003`, again eleven characters.
    world.videos.add({
      doctor: doctor.id,
      title,
      link: index === 2 ? null : `https://www.youtube.com/watch?v=demo${String(index).padStart(7, '0')}`,
    });
  });
}
