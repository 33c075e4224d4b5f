import { computed, signal } from '@angular/core';
import { listOf, recordOf } from '../core/form';
import type { TeleconsultDocumentEntry, TeleconsultRecord } from '../records/teleconsult';

/** What the patient tells of himself for a teleconsultation. */
export type Field = 'antecedents' | 'raison' | 'remarques';
/** What the doctor's app tells a waiting patient when it has changed his file. */
export const fileChanged = 'Modifie votre fiche';

type Texts = Record<Field, string>;
type Written = { [field in Field]?: string | null };

/** The server has "null" as a text too. */
const written = (text: string | null | undefined): string => (text === 'null' ? '' : (text ?? ''));

const textsOf = (record: Written): Texts =>
  ({ antecedents: written(record.antecedents), raison: written(record.raison), remarques: written(record.remarques) });

/** These texts in somebody's hands, while the other side may write them too. */
export class MedicalTexts {
  private readonly known = signal(textsOf({}));
  private readonly typed = signal<Partial<Texts>>({});
  readonly all = computed((): Texts => ({ ...this.known(), ...this.typed() }));
  readonly changed = computed(() => Object.keys(this.typed()).length > 0);

  type(field: Field, text: string): void {
    this.typed.update((typed) => ({ ...typed, [field]: text }));
  }

  /** Takes over what the server has now. What was typed here stays; where the other side has written as well, both texts do. */
  renew(record: Written): void {
    const [known, fresh] = [this.known(), textsOf(record)];
    const typed = (Object.entries(this.typed()) as [Field, string][]).filter(([field, text]) => text !== known[field]);
    this.typed.set(Object.fromEntries(typed.map(([field, text]) => [field, fresh[field] === known[field] || text.includes(fresh[field]) ? text : [fresh[field], text].filter(Boolean).join('\n')])));
    this.known.set(fresh);
  }

  /** The server has them as they went out. */
  saved(texts: Texts): void {
    this.known.set(texts);
  }
}

export const addresses = (files: unknown): string[] => (Array.isArray(files) ? files.filter((one) => typeof one === 'string') : []);

/** What each side has sent: the patient's documents have no names. */
export function documentsOf(record: TeleconsultRecord | undefined): { patient: string[]; doctor: TeleconsultDocumentEntry[] } {
  const { patient, doctor } = recordOf<{ patient?: unknown; doctor?: unknown }>(record?.files) ?? {};
  return { patient: addresses(patient), doctor: listOf(doctor) };
}
