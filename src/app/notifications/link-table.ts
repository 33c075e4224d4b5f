import { environment } from '../../environments/environment';

type Tongue = 'fr' | 'ar' | 'tr' | 'en';
type Word = readonly [string, Tongue];

const morocco: Record<Tongue, string> = { fr: 'maroc', ar: 'المغرب', tr: 'fas', en: 'morocco' };

const doctors: Word[] = [
  ['/doctor', 'en'],
  ['/doktor', 'tr'],
  ['/طبيب', 'ar'],
  ['/medecin', 'fr'],
];
const questions: Word[] = [
  ['/question-medicale', 'fr'],
  ['/saglik-sorulari', 'tr'],
  ['/سؤال-طبي', 'ar'],
  ['/medical-question', 'en'],
];
const medicines: Word[] = [
  ['/medicament', 'fr'],
  ['/ilac', 'tr'],
  ['/دواء', 'ar'],
  ['/pharmaceutical', 'en'],
];
const magazine: Word[] = [
  ['/magazine-medical', 'fr'],
  ['/tip-makaleleri', 'tr'],
  ['/المجلة-الطبية', 'ar'],
  ['/medical-magazine', 'en'],
];
const pharmacies: Word[] = [
  ['/pharmacie', 'fr'],
  ['/eczane', 'tr'],
  ['/صيدلية', 'ar'],
  ['/pharmacy', 'en'],
];

/** Each word, alone and with what may follow it; Morocco's variants come after the four words. */
function family(words: Word[], ...endings: string[]): string[] {
  const variants = words.map(([word, tongue]) => `${word === '/medecin' ? '/docteur' : word}-${morocco[tongue]}`);
  return [...words.map(([word]) => word), ...variants].flatMap((word) => ['', ...endings].map((ending) => word + ending));
}

/** The platform's web pages that open in the app, by their subject: in four languages, with Morocco's own variants. A segment that begins with ":" takes any text. */
const pages = {
  /** Pages that only want the app itself. */
  app: ['/app', '/tobR', '/telemed/tobR', '/download', '/download/:root', '/download/:root/:param'],
  teleconsultation: ['/telemed/:telekey'],
  doctors: family(doctors, '/:specialite', '/:specialite/:gouvernorat', '/:specialite/:gouvernorat/:keydoctor'),
  questions: family(questions, '/:categorie/:keyquestion'),
  ownQuestion: ['/ask-my-question', '/soru-sor', '/اسأل-طبيب', '/poser-ma-question'],
  medicines: family(medicines, '/:keymedic'),
  magazine: family(magazine, '/:keymagazin'),
  pharmacies: family(pharmacies, '/:StatusPhar', '/:StatusPhar/:gouvernorat', '/:StatusPhar/:gouvernorat/:ville'),
};

type Subject = keyof typeof pages;
const table = Object.entries(pages).flatMap(([subject, paths]) =>
  paths.map((path) => ({ subject: subject as Subject, parts: path.split('/') })),
);

export interface LinkMatch {
  subject: Subject;
  args: Readonly<Partial<Record<string, string>>>;
}

/** Where the platform's pages begin on their host. */
const root = new URL(environment.webHost).pathname.replace(/\/$/, '');

/** The path of an address in readable letters, without a slash at its end; null when it is no proper text. */
export function readablePath(url: URL): string | null {
  try {
    return decodeURIComponent(url.pathname.startsWith(`${root}/`) ? url.pathname.slice(root.length) : url.pathname)
      .normalize('NFC')
      .replace(/(.)\/$/, '$1');
  } catch {
    return null;
  }
}

/** What an address of the platform's site is about, with what its path and its query name; null for a page that the app doesn't have. */
export function matchLink(url: URL): LinkMatch | null {
  const segments = readablePath(url)?.split('/');
  const match = table.find(
    ({ parts }) => parts.length === segments?.length && parts.every((part, index) => part.startsWith(':') || part === segments[index]),
  );
  if (!match || !segments) return null;
  const taken = match.parts.flatMap((part, index) => (part.startsWith(':') ? [[part.slice(1), segments[index]]] : []));
  return { subject: match.subject, args: Object.fromEntries([...url.searchParams, ...taken]) as LinkMatch['args'] };
}

/** The number at the end of a key such as "dr-x-1234.html"; null when there is none. */
export function idOf(key: string | undefined): string | null {
  const last = key?.split('-').at(-1)?.replace('.html', '') ?? '';
  return /^\d+$/.test(last) ? last : null;
}

/** Doctors' keys are letters, Arabic ones too, and then a number; the other keys at that place name a town. */
export function namesDoctor(key: string): boolean {
  return /^[a-z\u0620-\u064a]+\d+$/i.test(key.replace('.html', '').replace(/[-.]/g, ''));
}
