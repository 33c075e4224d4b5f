import { computed, inject, Service, Signal, signal } from '@angular/core';
import type french from '../../assets/i18n/fr.json';
import { DeviceStore } from '../device/store';
import { speakDates } from './dates';

export const languages = ['fr', 'ar', 'en', 'tn'] as const;
export type Language = (typeof languages)[number];
/** Every text of the app. The French table is the measure: a section or a key that it lacks doesn't compile. */
export type Texts = typeof french;
export type SectionName = keyof Texts;
/** The texts of one section. */
export type Section<Name extends SectionName> = Texts[Name];
type Table = Readonly<Record<string, unknown>>;

/** Only the codes of the tables that ship with the app are languages; null for anything else. */
export function knownLanguage(code: unknown): Language | null {
  return languages.find((known) => known === code) ?? null;
}

const isPartial = (code: Language) => code === 'en' || code === 'tn';

/** The interface language: its table of texts, its direction and the words of dates. */
@Service()
export class LanguageService {
  private readonly device = inject(DeviceStore);
  private readonly tables = signal<Partial<Record<Language, Table>>>({});
  private readonly code = signal<Language>('fr');
  private wanted: Language = 'fr';

  /** The interface language now. */
  readonly langDetect = this.code.asReadonly();
  readonly arabic = computed(() => this.code() === 'ar');
  readonly direction = computed(() => (this.arabic() ? 'rtl' : 'ltr'));

  /** What a record tells in the current language, or else in the other one: `local(doctor, 'name')` is its `name_ar` in Arabic. Templates take it as a member. */
  readonly local = <T extends object>(record: T | null | undefined, key: keyof T & string, arabicKey = `${key}_ar` as keyof T): string =>
    String((this.arabic() && record?.[arabicKey]) || record?.[key] || (record?.[arabicKey] ?? ''));

  /** Makes a language current, once its table is there and no other one was wanted meanwhile. */
  async use(code: Language): Promise<void> {
    this.wanted = code;
    await Promise.all([this.load(code), isPartial(code) && this.load('fr')]);
    if (this.wanted !== code) return;
    speakDates(code === 'ar' ? 'ar-tn' : code === 'en' ? 'en' : 'fr');
    this.code.set(code);
    document.documentElement.lang = code === 'tn' ? 'ar' : code;
    document.documentElement.dir = this.direction();
  }

  /** The user's choice: stored, and current at once. */
  async choose(code: Language): Promise<void> {
    await this.device.set('lang', code);
    await this.use(code);
  }

  /** The stored language; an unknown code counts as French. */
  async stored(): Promise<Language | null> {
    const code = await this.device.get('lang');
    return code == null ? null : (knownLanguage(code) ?? 'fr');
  }

  /** A section of the current table. What English and Tunisian lack stays French. */
  section<Name extends SectionName>(name: Name): Signal<Texts[Name]> {
    return computed(() => {
      const own = this.tables()[this.code()]?.[name];
      const french = isPartial(this.code()) ? this.tables().fr?.[name] : undefined;
      return (own && french ? { ...french, ...own } : (own ?? french ?? {})) as Texts[Name];
    });
  }

  private async load(code: Language): Promise<void> {
    if (this.tables()[code]) return;
    const response = await fetch(`./assets/i18n/${code}.json`);
    const table = (await response.json()) as Table;
    this.tables.update((tables) => ({ ...tables, [code]: table }));
  }
}

/** The texts of a screen, in the current language: `readonly texts = texts('menu')`, in the template `texts().Accueil`. */
export function texts<Name extends SectionName>(section: Name): Signal<Texts[Name]> {
  return inject(LanguageService).section(section);
}
