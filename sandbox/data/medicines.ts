import { pdf } from '../world/pdf.ts';
import type { Tables } from '../world/tables.ts';
import { scene } from './portrait.ts';
import { Dice } from './random.ts';
import { both } from './specialities.ts';

/** Class, sub-class, and the medicines: invented trade name, active ingredient, strength, form, use. */
const classes: [string, string, string[]][] = [
  [
    'ALLERGOLOGIE',
    'Antihistaminiques anticholinergiques',
    [
      'Allergal|Dexchlorphéniramine|2 mg|Comprimé|Rhume des foins et urticaire',
      'Histacalm|Cétirizine|10 mg|Comprimé pelliculé sécable|Rhinite allergique',
    ],
  ],
  [
    'ANTALGIQUES',
    'Antalgiques non opiacés',
    [
      'Doliprim|Paracétamol|500 mg|Comprimé|Douleurs et fièvre',
      'Doliprim|Paracétamol|1 g|Comprimé effervescent|Douleurs et fièvre',
      'Antidol|Paracétamol|100 mg/ml|Sirop|Fièvre de l’enfant',
    ],
  ],
  [
    'ANTI-INFLAMMATOIRES',
    'Anti-inflammatoires non stéroïdiens',
    [
      'Ibucalme|Ibuprofène|400 mg|Comprimé pelliculé|Douleurs articulaires',
      'Flexinol|Diclofénac|50 mg|Comprimé gastro-résistant|Poussées d’arthrose',
    ],
  ],
  [
    'CARDIOLOGIE ET ANGIOLOGIE',
    'Inhibiteurs calciques',
    ['Tensiocal|Amlodipine|5 mg|Gélule|Hypertension artérielle', 'Tensiocal|Amlodipine|10 mg|Gélule|Hypertension artérielle'],
  ],
  ['CARDIOLOGIE ET ANGIOLOGIE', 'Bêtabloquants', ['Cardiolent|Bisoprolol|5 mg|Comprimé sécable|Angor et hypertension']],
  ['DERMATOLOGIE', 'Antiacnéiques', ['Peaunette|Adapalène|0,1 %|Gel|Acné de sévérité moyenne']],
  [
    'ENDOCRINOLOGIE',
    'Antidiabétiques oraux',
    ['Glycoform|Metformine|850 mg|Comprimé pelliculé|Diabète de type 2', 'Glycoform|Metformine|1 g|Comprimé pelliculé|Diabète de type 2'],
  ],
  ['GASTRO-ENTEROLOGIE', 'Inhibiteurs de la pompe à protons', ['Gastrozen|Oméprazole|20 mg|Gélule|Reflux gastro-œsophagien']],
  [
    'INFECTIOLOGIE',
    'Pénicillines',
    [
      'Amoxibel|Amoxicilline|500 mg|Gélule|Infections ORL et respiratoires',
      'Amoxibel|Amoxicilline|1 g|Comprimé dispersible|Infections ORL et respiratoires',
    ],
  ],
  ['NEUROLOGIE  - PSYCHATRIE', 'Neuroleptiques', ['Serenal|Rispéridone|2 mg|Comprimé|Troubles psychotiques']],
  ['PNEUMOLOGIE', 'Bronchodilatateurs', ['Respirol|Salbutamol|100 µg|Suspension pour inhalation|Crise d’asthme']],
  ['OPHTALMOLOGIE', 'Larmes artificielles', ['Larmivue|Hyaluronate|0,18 %|Collyre|Sécheresse oculaire']],
  ['HOMEOPATHIE', 'HOMEOPATHIE', ['Arnigel|Arnica montana|7 %|Gel|Petits coups et bleus']],
];
const labs = ['Laboratoires Carthagène', 'Pharma Jasmin', 'Sahel Santé', 'Medina Pharm'];
const pharmacists = [
  'du Lac|البحيرة',
  'de la Médina|المدينة',
  'Centrale|المركزية',
  'du Marché|السوق',
  'Ibn Sina|ابن سينا',
  'El Amen|الأمان',
  'de la Gare|المحطة',
  'Ennasr|النصر',
  'Echifa|الشفاء',
];

export function fillMedicines(world: Tables): void {
  const dice = new Dice(23);
  for (const name of labs) world.labs.add({ name });
  for (const [className, subClass, medicines] of classes) {
    const medicineClass = world.medicineClasses.find((one) => one.name === className) ?? world.medicineClasses.add({ name: className });
    for (const medicine of medicines) {
      const [name = '', dci = '', dose = '', form = '', use = ''] = medicine.split('|');
      for (const count of [20, 30]) {
        world.medicines.add({
          name,
          dci,
          dose,
          form,
          pack: `B/${count}`,
          lab: dice.between(1, labs.length),
          medicineClass: medicineClass.id,
          subClass,
          indication: `<p>${use}.</p>`,
          price: dice.chance(0.1) ? null : (dice.between(1500, 45000) / 1000).toFixed(3),
          picture: null,
          notice: null,
        });
      }
    }
  }
  fillPapers(world);
}

/** One sheet with a picture and a package insert, as few have them. */
function fillPapers(world: Tables): void {
  const [medicine] = world.medicines.where((one) => one.name === 'Doliprim');
  if (!medicine) return;
  const add = (name: string, type: string, bytes: Uint8Array): string => {
    world.files.add({ folder: 'medicaments', name, type, bytes, login: null });
    return `/uploads/medicaments/${name}`;
  };
  medicine.picture = add('doliprim.svg', 'image/svg+xml', Buffer.from(scene('Doliprim 500 mg', 3)));
  medicine.notice = add(
    'doliprim.pdf',
    'application/pdf',
    pdf('Doliprim 500 mg', ['Un à deux comprimés, trois fois par jour au plus.', 'Ne dépassez pas 3 g par jour sans avis médical.']),
  );
}

export function fillPharmacies(world: Tables): void {
  const dice = new Dice(8);
  for (const place of world.locations.where((one) => one.parent !== null)) {
    for (let count = 0; count < 2; count++) {
      const name = both(dice.pick(pharmacists));
      const night = dice.chance(0.25);
      world.pharmacies.add({
        name: { fr: `Pharmacie ${name.fr}`, ar: `صيدلية ${name.ar}` },
        phone: dice.chance(0.9) ? `7${dice.digits(7)}` : null,
        night,
        onDuty: dice.chance(0.15),
        address: { fr: `${dice.between(1, 90)} avenue Habib Bourguiba`, ar: 'شارع الحبيب بورقيبة' },
        lat: Number((place.lat + (dice.next() - 0.5) * 0.02).toFixed(6)),
        lng: Number((place.lng + (dice.next() - 0.5) * 0.014).toFixed(6)),
        governorate: place.parent ?? 0,
        delegation: place.id,
        calls: 0,
      });
    }
  }
}
