import { listOf, recordOf } from '../core/form';
import { SharedForm } from '../core/meanwhile';
import type { TeleconsultDocumentEntry, TeleconsultRecord } from '../records/teleconsult';

/** What the patient tells of himself for a teleconsultation. */
export type Field = 'antecedents' | 'raison' | 'remarques';
/** What the doctor's app tells a waiting patient when it has changed his file. */
export const fileChanged = 'Modifie votre fiche';

type Texts = Record<Field, string>;
type Written = { [field in Field]?: string | null };

/** The server has "null" as a text too. */
const written = (text: string | null | undefined): string => (text === 'null' ? '' : (text ?? ''));

const textsOf = (record: Written): Texts => ({
  antecedents: written(record.antecedents),
  raison: written(record.raison),
  remarques: written(record.remarques),
});

/** The texts of a medical file that the patient or the doctor edits, while the other may write them too. */
export class MedicalTexts extends SharedForm<Texts> {
  constructor() {
    super(textsOf({}), ['antecedents', 'raison', 'remarques']);
  }

  type(field: Field, text: string): void {
    this.edit({ [field]: text });
  }

  override renew(record: Written): void {
    super.renew(textsOf(record));
  }

  override toSend(record: Written): Texts {
    return super.toSend(textsOf(record));
  }
}

export const addresses = (files: unknown): string[] => (Array.isArray(files) ? files.filter((one) => typeof one === 'string') : []);

/** What each side has sent: the patient's documents have no names. */
export function documentsOf(record: TeleconsultRecord | undefined): { patient: string[]; doctor: TeleconsultDocumentEntry[] } {
  const { patient, doctor } = recordOf<{ patient?: unknown; doctor?: unknown }>(record?.files) ?? {};
  return { patient: addresses(patient), doctor: listOf(doctor) };
}
