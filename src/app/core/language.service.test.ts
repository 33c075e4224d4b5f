/*
 * Checks the language service with a fetch that hands out tables under the test's control, and
 * then the shipped tables themselves. The fakes find the language in the path: the two letters
 * before ".json". Tests that switch the language go back to French at their end, because the
 * document's language and direction outlive the service.
 */
import { TestBed } from '@angular/core/testing';
import arabic from '../../assets/i18n/ar.json';
import english from '../../assets/i18n/en.json';
import french from '../../assets/i18n/fr.json';
import { LanguageService } from './language.service';

it('speaks the language that was chosen last, whichever table comes first', async () => {
  const arrivals: Record<string, () => void> = {};
  vi.stubGlobal(
    'fetch',
    (path: string) => new Promise((resolve) => (arrivals[path.slice(-7, -5)] = () => resolve({ json: () => Promise.resolve({}) }))),
  );
  const language = TestBed.inject(LanguageService);
  const choices = [language.use('ar'), language.use('fr')];
  // French was wanted last but arrives first. The Arabic table then comes late and must change
  // neither the code nor the direction.
  for (const code of ['fr', 'ar']) {
    arrivals[code]!();
    // A timer runs after the pending promise steps, so one table is fully dealt with before the
    // next arrives.
    await new Promise((resolve) => setTimeout(resolve));
  }
  await Promise.all(choices);
  expect({ code: language.langDetect(), direction: document.documentElement.dir }).toEqual({ code: 'fr', direction: 'ltr' });
});

it('has French words where a table has none', async () => {
  const tables: Record<string, object> = { fr: french, en: english };
  vi.stubGlobal('fetch', (path: string) => Promise.resolve({ json: () => Promise.resolve(tables[path.slice(-7, -5)]) }));
  const language = TestBed.inject(LanguageService);
  await language.use('en');
  // The first section is merged key by key, English over French; the second has no English at all
  // and stays French.
  expect([language.section('dashbord')(), language.section('vantulink-slides')()]).toEqual([
    { ...french.dashbord, ...english.dashbord },
    french['vantulink-slides'],
  ]);
  await language.use('fr');
});

it('tells a record in the current language, or in the other one where it has no text in it', async () => {
  vi.stubGlobal('fetch', () => Promise.resolve({ json: () => Promise.resolve({}) }));
  const language = TestBed.inject(LanguageService);
  // Each field is a case of its own: both texts, an empty Arabic one, an Arabic one under another
  // name, none at all, and only an Arabic one.
  const doctor = {
    name: 'Salma',
    name_ar: 'سلمى',
    speciality: 'Cardiologue',
    speciality_ar: '',
    location: 'Rue 1',
    address_ar: 'نهج 1',
    bio: null,
    title: '',
    title_ar: 'د.',
  };
  const told = () => [
    language.local(doctor, 'name'),
    language.local(doctor, 'speciality'),
    language.local(doctor, 'location', 'address_ar'),
    language.local(doctor, 'bio'),
    language.local(doctor, 'title'),
    language.local(null, 'name' as never),
  ];
  expect(told()).toEqual(['Salma', 'Cardiologue', 'Rue 1', '', 'د.', '']);
  await language.use('ar');
  expect(told()).toEqual(['سلمى', 'Cardiologue', 'نهج 1', '', 'د.', '']);
  await language.use('fr');
});

/**
 * Flattens nested tables into dotted names: { a: { b: 'x' } } gives [['a.b', 'x']].
 */
const textsOf = (table: object, path = ''): [name: string, text: string][] =>
  Object.entries(table).flatMap(([key, text]: [string, unknown]) =>
    text instanceof Object ? textsOf(text, `${path}${key}.`) : [[path + key, String(text)]],
  );
const [inFrench, inArabic] = [new Map(textsOf(french)), new Map(textsOf(arabic))];

// Arabic gets no French words in place of missing ones, unlike English and Tunisian, so a key
// lacking there would leave a gap on the screen.
it('has each text in French and in Arabic', () => {
  expect([...inArabic.keys()].sort()).toEqual([...inFrench.keys()].sort());
});

/** Alike by chance, or with words of their own in one of the other languages: the home is in English too, the contacts are in Tunisian. */
const apart = [
  'coronavirusQuiz.contactPage.btValid',
  'coronavirusQuiz.contactPage.placeholder2',
  'dashbord.agenda',
  'dashbord.medecins',
  'dashbord.medicament',
  'dashbord.notif',
  'dashbord.pharmacie',
  'dashbord.question',
  'doc-detais.Questions',
  'user-telemed.Terminer',
];

it('has one text for one meaning', () => {
  const names = [...inFrench.keys()].filter((name) => !apart.includes(name));
  // A name is a repeat when an earlier one has the same French and the same Arabic text; alike in
  // one language only is allowed.
  const twice = names.filter(
    (name, index) => names.findIndex((one) => inFrench.get(one) === inFrench.get(name) && inArabic.get(one) === inArabic.get(name)) < index,
  );
  expect(twice).toEqual([]);
});
