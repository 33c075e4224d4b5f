import { environment } from '../../environments/environment';

type Tongue = 'fr' | 'ar' | 'tr' | 'en';
type Word = readonly [string, Tongue];

const morocco: Record<Tongue, string> = { fr: 'maroc', ar: 'المغرب', tr: 'fas', en: 'morocco' };

const doctors: Word[] = [['/doctor', 'en'], ['/doktor', 'tr'], ['/طبيب', 'ar'], ['/medecin', 'fr']];
const questions: Word[] = [['/question-medicale', 'fr'], ['/saglik-sorulari', 'tr'], ['/سؤال-طبي', 'ar'], ['/medical-question', 'en']];
const advice: Word[] = [['/avis-medical', 'fr'], ['/tibbi-bakis', 'tr'], ['/نصائح-طبية', 'ar'], ['/medical-advice', 'en']];
const medicines: Word[] = [['/medicament', 'fr'], ['/ilac', 'tr'], ['/دواء', 'ar'], ['/pharmaceutical', 'en']];
const magazine: Word[] = [['/magazine-medical', 'fr'], ['/tip-makaleleri', 'tr'], ['/المجلة-الطبية', 'ar'], ['/medical-magazine', 'en']];
const pharmacies: Word[] = [['/pharmacie', 'fr'], ['/eczane', 'tr'], ['/صيدلية', 'ar'], ['/pharmacy', 'en']];
export const askQuestion: readonly string[] = ['/ask-my-question', '/soru-sor', '/اسأل-طبيب', '/poser-ma-question'];

/** Each word with what may follow it; Morocco's variants come after the four words. */
function family(words: Word[], ...endings: string[]): string[] {
  const variants = words.map(([word, tongue]) => `${word === '/medecin' ? '/docteur' : word}-${morocco[tongue]}`);
  return [...words.map(([word]) => word), ...variants].flatMap((word) => endings.map((ending) => word + ending));
}

/**
 * The paths of the platform's web pages that open in the app, in four languages, with Morocco's own variants. In order of precedence:
 * the first that fits a path counts. A segment that begins with ":" takes any text.
 */
export const paths: readonly string[] = [
  '/telemed/:telekey', '/tobR', '/app',
  ...family(doctors, '/:specialite', '/:specialite/:gouvernorat', '/:specialite/:gouvernorat/:keydoctor', '/:specialite/:gouvernorat/:ville', '/:gouvernorat/:ville'),
  ...family(questions, '/:categorie/:keyquestion', ''),
  ...family(advice, '/:keyavis'),
  ...family(medicines, '/:keymedic'),
  ...family(magazine, '/:keymagazin', ''),
  ...askQuestion,
  ...family(pharmacies, '/:StatusPhar', '/:StatusPhar/:gouvernorat', '/:StatusPhar/:gouvernorat/:ville'),
  '/profile/:encodedKey', '/ملف/:encodedKey', '/praticien/agenda', '/download', '/download/:root', '/download/:root/:param',
  '/app/:doctorKey/:RdvKey', '/:JitsiMeetRoom',
];

export interface LinkMatch {
  /** In readable letters. */
  path: string;
  /** Without its port. */
  host: string;
  args: Readonly<Partial<Record<string, string>>>;
}

/** Where the platform's pages begin on their host. */
const root = new URL(environment.webHost).pathname.replace(/\/$/, '');

/** The path of an address in readable letters, without a slash at its end; null when it is no proper text. */
export function readablePath(url: URL): string | null {
  try {
    return decodeURIComponent(url.pathname.startsWith(`${root}/`) ? url.pathname.slice(root.length) : url.pathname).normalize('NFC').replace(/(.)\/$/, '$1');
  } catch {
    return null;
  }
}

/** What the first fitting path takes from an address, with the members of its query. */
export function matchLink(url: URL): LinkMatch | null {
  const path = readablePath(url);
  if (path === null) return null;
  const segments = path.split('/');
  for (const pattern of paths) {
    const parts = pattern.split('/');
    if (parts.length !== segments.length || !parts.every((part, index) => part.startsWith(':') || part === segments[index])) continue;
    const taken = parts.flatMap((part, index) => (part.startsWith(':') ? [[part.slice(1), segments[index]]] : []));
    return { path, host: url.hostname, args: Object.fromEntries([...url.searchParams, ...taken]) as LinkMatch['args'] };
  }
  return null;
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
