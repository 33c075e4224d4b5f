import type { Tables } from '../world/tables.ts';

/**
 * "Governorate|Arabic name", then "Delegation|Arabic name|latitude|longitude" for each delegation.
 * Tunisia's 24 governorates, and two regions of Morocco.
 */
const tunisia: [string, string[]][] = [
  [
    'Tunis|تونس',
    [
      'Bab Bhar|باب بحر|36.800|10.182',
      'La Marsa|المرسى|36.878|10.325',
      'Le Bardo|باردو|36.809|10.134',
      'El Menzah|المنزه|36.839|10.175',
      'Carthage|قرطاج|36.854|10.324',
      'La Goulette|حلق الوادي|36.818|10.305',
      'El Omrane|العمران|36.822|10.157',
      'Séjoumi|السيجومي|36.782|10.147',
    ],
  ],
  [
    'Ariana|أريانة',
    [
      'Ariana Ville|أريانة المدينة|36.862|10.195',
      'Ettadhamen|التضامن|36.840|10.104',
      'La Soukra|سكرة|36.877|10.247',
      'Raoued|رواد|36.930|10.170',
      'Mnihla|المنيهلة|36.856|10.110',
    ],
  ],
  [
    'Ben Arous|بن عروس',
    [
      'Ben Arous|بن عروس|36.753|10.222',
      'Ezzahra|الزهراء|36.744|10.308',
      'Hammam Lif|حمام الأنف|36.730|10.336',
      'Mégrine|مقرين|36.769|10.234',
      'Radès|رادس|36.768|10.275',
      'Mornag|مرناق|36.682|10.292',
    ],
  ],
  [
    'Manouba|منوبة',
    ['Manouba|منوبة|36.810|10.097', 'Den Den|الدندان|36.803|10.113', 'Oued Ellil|وادي الليل|36.834|10.040', 'Tebourba|طبربة|36.828|9.841'],
  ],
  [
    'Nabeul|نابل',
    [
      'Nabeul|نابل|36.456|10.737',
      'Hammamet|الحمامات|36.400|10.616',
      'Kélibia|قليبية|36.847|11.094',
      'Korba|قربة|36.578|10.859',
      'Grombalia|قرمبالية|36.600|10.502',
      'Menzel Temime|منزل تميم|36.781|10.995',
    ],
  ],
  ['Zaghouan|زغوان', ['Zaghouan|زغوان|36.402|10.143', 'El Fahs|الفحص|36.374|9.906', 'Zriba|الزريبة|36.334|10.220']],
  [
    'Bizerte|بنزرت',
    [
      'Bizerte Nord|بنزرت الشمالية|37.274|9.874',
      'Menzel Bourguiba|منزل بورقيبة|37.154|9.786',
      'Mateur|ماطر|37.040|9.665',
      'Ras Jebel|رأس الجبل|37.215|10.120',
    ],
  ],
  [
    'Béja|باجة',
    [
      'Béja Nord|باجة الشمالية|36.726|9.182',
      'Medjez el-Bab|مجاز الباب|36.650|9.612',
      'Testour|تستور|36.552|9.443',
      'Nefza|نفزة|36.976|9.066',
    ],
  ],
  [
    'Jendouba|جندوبة',
    ['Jendouba|جندوبة|36.501|8.780', 'Tabarka|طبرقة|36.954|8.758', 'Aïn Draham|عين دراهم|36.776|8.688', 'Bou Salem|بوسالم|36.611|8.970'],
  ],
  ['Le Kef|الكاف', ['Kef Ouest|الكاف الغربية|36.174|8.705', 'Dahmani|الدهماني|35.943|8.828', 'Tajerouine|تاجروين|35.892|8.553']],
  ['Siliana|سليانة', ['Siliana Nord|سليانة الشمالية|36.085|9.371', 'Makthar|مكثر|35.857|9.206', 'Gaâfour|قعفور|36.322|9.327']],
  [
    'Sousse|سوسة',
    [
      'Sousse Médina|سوسة المدينة|35.826|10.638',
      'Sousse Riadh|سوسة الرياض|35.797|10.610',
      'Hammam Sousse|حمام سوسة|35.861|10.594',
      'Akouda|أكودة|35.869|10.565',
      'Msaken|مساكن|35.729|10.580',
      'Enfidha|النفيضة|36.135|10.381',
    ],
  ],
  [
    'Monastir|المنستير',
    [
      'Monastir|المنستير|35.764|10.811',
      'Moknine|المكنين|35.634|10.900',
      'Ksar Hellal|قصر هلال|35.643|10.891',
      'Jemmal|جمال|35.622|10.757',
      'Téboulba|طبلبة|35.644|10.966',
    ],
  ],
  [
    'Mahdia|المهدية',
    ['Mahdia|المهدية|35.504|11.045', 'El Jem|الجم|35.296|10.707', 'Ksour Essef|قصور الساف|35.418|10.995', 'Chebba|الشابة|35.237|11.115'],
  ],
  [
    'Sfax|صفاقس',
    [
      'Sfax Ville|صفاقس المدينة|34.740|10.760',
      'Sakiet Ezzit|ساقية الزيت|34.793|10.752',
      'Sakiet Eddaïer|ساقية الداير|34.800|10.777',
      'Thyna|طينة|34.690|10.720',
      'Mahrès|المحرس|34.530|10.500',
      'Kerkennah|قرقنة|34.711|11.190',
    ],
  ],
  [
    'Kairouan|القيروان',
    [
      'Kairouan Nord|القيروان الشمالية|35.678|10.100',
      'Sbikha|السبيخة|35.933|10.021',
      'Haffouz|حفوز|35.632|9.676',
      'Hajeb El Ayoun|حاجب العيون|35.391|9.545',
    ],
  ],
  [
    'Kasserine|القصرين',
    [
      'Kasserine Nord|القصرين الشمالية|35.168|8.836',
      'Sbeïtla|سبيطلة|35.237|9.123',
      'Thala|تالة|35.572|8.671',
      'Fériana|فريانة|34.949|8.571',
    ],
  ],
  [
    'Sidi Bouzid|سيدي بوزيد',
    [
      'Sidi Bouzid Ouest|سيدي بوزيد الغربية|35.038|9.485',
      'Regueb|الرقاب|34.859|9.787',
      'Meknassy|المكناسي|34.607|9.606',
      'Jilma|جلمة|35.271|9.423',
    ],
  ],
  [
    'Gabès|قابس',
    [
      'Gabès Médina|قابس المدينة|33.882|10.098',
      'Gabès Sud|قابس الجنوبية|33.862|10.090',
      'El Hamma|الحامة|33.891|9.796',
      'Mareth|مارث|33.628|10.290',
    ],
  ],
  [
    'Médenine|مدنين',
    [
      'Médenine Nord|مدنين الشمالية|33.355|10.505',
      'Houmt Souk|حومة السوق|33.875|10.857',
      'Midoun|ميدون|33.808|10.992',
      'Zarzis|جرجيس|33.504|11.112',
      'Ben Gardane|بن قردان|33.138|11.220',
    ],
  ],
  ['Tataouine|تطاوين', ['Tataouine Nord|تطاوين الشمالية|32.930|10.451', 'Ghomrassen|غمراسن|33.060|10.340', 'Remada|رمادة|32.316|10.396']],
  [
    'Gafsa|قفصة',
    [
      'Gafsa Sud|قفصة الجنوبية|34.425|8.784',
      'Métlaoui|المتلوي|34.322|8.401',
      'El Guettar|القطار|34.337|8.953',
      'Redeyef|الرديف|34.383|8.155',
    ],
  ],
  ['Tozeur|توزر', ['Tozeur|توزر|33.919|8.134', 'Nefta|نفطة|33.873|7.878', 'Degache|دقاش|33.981|8.210']],
  ['Kébili|قبلي', ['Kébili Nord|قبلي الشمالية|33.705|8.969', 'Douz|دوز|33.466|9.020', 'Souk Lahad|سوق الأحد|33.778|8.853']],
];

const morocco: [string, string[]][] = [
  ['Casablanca-Settat|الدار البيضاء سطات', ['Casablanca|الدار البيضاء|33.589|-7.603', 'Mohammédia|المحمدية|33.686|-7.383']],
  ['Rabat-Salé-Kénitra|الرباط سلا القنيطرة', ['Rabat|الرباط|34.020|-6.834', 'Salé|سلا|34.038|-6.798']],
];

export function fillPlaces(world: Tables): void {
  const regions = [...tunisia.map((region) => ({ region, country: 'tn' })), ...morocco.map((region) => ({ region, country: 'ma' }))];
  const parents = regions.map(({ region: [names, places], country }) => {
    const [fr = '', ar = ''] = names.split('|');
    const [, , lat, lng] = (places[0] ?? '').split('|').map(Number);
    return world.locations.add({ name: { fr, ar }, country, parent: null, lat: lat ?? 0, lng: lng ?? 0 });
  });
  regions.forEach(({ region: [, places], country }, index) => {
    for (const place of places) {
      const [fr = '', ar = '', lat, lng] = place.split('|');
      world.locations.add({ name: { fr, ar }, country, parent: parents[index]?.id ?? null, lat: Number(lat), lng: Number(lng) });
    }
  });
}
