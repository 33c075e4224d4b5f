/*
 * Holds the table of medical specialities and writes it into the world as specialities, acts and
 * motives. Names are kept as one string, French and Arabic with a bar between, and are split by a
 * helper that the questions use too. Doctors are not made here: the table's counts are exported by
 * themselves. The ids are written out because other data, such as the question categories, refers
 * to them.
 */
import type { Both } from '../world/entities.ts';
import type { Tables } from '../world/tables.ts';

/**
 * Turns 'Dentiste|طبيب أسنان' into { fr: 'Dentiste', ar: 'طبيب أسنان' }. Without a bar the Arabic
 * is '', with no error, and a third part would be dropped. The French must come first.
 */
export const both = (pair: string): Both => {
  const [fr = '', ar = ''] = pair.split('|');
  return { fr, ar };
};

/** Id, name, how many of the doctors practise it, and its acts. The ids are those of the app's own table. */
const table: [number, string, number, string[]][] = [
  [
    29,
    'Dentiste|طبيب أسنان',
    18,
    [
      'Détartrage|إزالة الجير',
      'Blanchiment dentaire|تبييض الأسنان',
      'Implant dentaire|زرع الأسنان',
      'Extraction dentaire|قلع الأسنان',
      'Traitement de carie|علاج التسوس',
    ],
  ],
  [
    36,
    'Généraliste|طبيب عام',
    22,
    ['Certificat médical|شهادة طبية', 'Vaccination|تلقيح', 'Bilan de santé|فحص شامل', 'Suivi du diabète|متابعة السكري'],
  ],
  [
    13,
    'Cardiologue|طب القلب',
    12,
    [
      'Électrocardiogramme|تخطيط القلب',
      'Échographie cardiaque|تصوير القلب بالصدى',
      'Épreuve d’effort|اختبار الجهد',
      'Holter tensionnel|قياس ضغط الدم المستمر',
    ],
  ],
  [
    39,
    'Gynécologue|طبيب أمراض نساء',
    12,
    [
      'Suivi de grossesse|متابعة الحمل',
      'Échographie pelvienne|تصوير الحوض بالصدى',
      'Frottis|مسحة عنق الرحم',
      'Pose de stérilet|تركيب اللولب',
    ],
  ],
  [
    72,
    'Pédiatre|طب الأطفال',
    11,
    ['Vaccination de l’enfant|تلقيح الطفل', 'Suivi du nourrisson|متابعة الرضيع', 'Allergies de l’enfant|حساسية الأطفال'],
  ],
  [
    30,
    'Dermatologue|طبيب الجلدية',
    9,
    [
      'Traitement de l’acné|علاج حب الشباب',
      'Épilation laser|إزالة الشعر بالليزر',
      'Examen des grains de beauté|فحص الشامات',
      'Peeling|تقشير',
    ],
  ],
  [
    66,
    'Ophtalmologue|طب العيون',
    8,
    ['Fond d’œil|فحص قاع العين', 'Prescription de lunettes|وصف النظارات', 'Chirurgie de la cataracte|جراحة الساد'],
  ],
  [20, 'Orthopédiste|طب عظام', 6, ['Infiltration|حقن المفاصل', 'Plâtre|جبيرة', 'Prothèse du genou|مفصل الركبة الصناعي']],
  [70, 'ORL|الانف والاذن والحنجرة', 6, ['Test auditif|اختبار السمع', 'Endoscopie nasale|تنظير الأنف', 'Bilan de vertiges|فحص الدوار']],
  [93, 'Psychiatre|طب نفسي', 6, ['Psychothérapie|علاج نفسي', 'Troubles du sommeil|اضطرابات النوم']],
  [35, 'Gastro|طب المعدة', 5, ['Fibroscopie|تنظير المعدة', 'Coloscopie|تنظير القولون']],
  [25, 'Urologue|طب مسالك بولية', 4, ['Échographie rénale|تصوير الكلى بالصدى', 'Bilan de prostate|فحص البروستاتا']],
  [87, 'Rhumatologue|طب روماتيزم', 4, ['Infiltration articulaire|حقن المفصل', 'Densitométrie|قياس كثافة العظام']],
  [64, 'Neurologue|طب أعصاب', 4, ['Électroencéphalogramme|تخطيط الدماغ', 'Suivi de la migraine|متابعة الشقيقة']],
  [78, 'Pneumologue|أمراض الرئوية', 4, ['Spirométrie|قياس التنفس', 'Suivi de l’asthme|متابعة الربو']],
  [62, 'Néphrologue|طب أمراض الكلى', 2, ['Dialyse|غسيل الكلى']],
  [65, 'Nutritionniste|اخصائي تغذية', 5, ['Programme minceur|برنامج التخسيس', 'Nutrition du sportif|تغذية الرياضيين']],
  [73, 'Pédopsychiatre|طب نفسي للأطفال', 2, ['Troubles de l’attention|اضطرابات الانتباه']],
  [31, 'Diabétologue|طب السكري', 3, ['Éducation thérapeutique|التثقيف العلاجي', 'Pompe à insuline|مضخة الأنسولين']],
  [95, 'Sexologue|طب الجنسي', 2, ['Thérapie de couple|علاج الأزواج']],
  [154, 'Laboratoire|مخبر', 3, ['Prise de sang|تحليل الدم', 'Prélèvement à domicile|أخذ العينات في المنزل']],
  [163, 'Vétérinaire|طبيب بيطري', 2, ['Vaccination du chat et du chien|تلقيح القطط والكلاب']],
  [33, 'Endocrinologue|طب الغدد', 0, ['Bilan thyroïdien|فحص الغدة الدرقية']],
  [48, 'Kinésithérapeute|العلاج الطبيعي', 0, ['Rééducation du dos|إعادة تأهيل الظهر']],
];

/**
 * Offered by every speciality, before its own motives.
 */
const commonMotives = ['Consultation|عيادة', 'Contrôle|مراقبة', 'Première visite|زيارة أولى', 'Lecture de résultats|قراءة النتائج'];

/**
 * Keeps the table's order, and the shares add up to 150. The last two rows have a share of 0, so
 * they exist as specialities with acts and motives but ask for no doctor.
 */
export const specialityShares = table.map(([id, , share]) => ({ id, share }));

export function fillSpecialities(world: Tables): void {
  for (const [id, name, , acts] of table) {
    // The id is the table's own, not the row's position: 'Dentiste' comes first and is 29. The
    // acts and motives below refer to it.
    world.specialities.add({ id, name: both(name) });
    for (const act of acts) world.acts.add({ name: both(act), speciality: id });
    // The first three acts serve as motives as well, so their order in the table matters.
    // 'Dentiste' gets 4 + 3 = 7 motives, and its last two acts stay acts only; 'Néphrologue', with
    // one act, gets 5. Each speciality has rows of its own, even for the common motives.
    for (const motive of [...commonMotives, ...acts.slice(0, 3)]) world.motives.add({ name: both(motive), speciality: id });
  }
}
