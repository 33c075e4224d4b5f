/** What the patient tells of himself for a teleconsultation. */
export type Field = 'antecedents' | 'raison' | 'remarques';

/** The server has "null" as a text too. */
const written = (text: string | null | undefined): string => (text === 'null' ? '' : (text ?? ''));

export const textsOf = (record: { [field in Field]?: string | null }): Record<Field, string> =>
  ({ antecedents: written(record.antecedents), raison: written(record.raison), remarques: written(record.remarques) });

export const addresses = (files: unknown): string[] => (Array.isArray(files) ? files.filter((one) => typeof one === 'string') : []);
