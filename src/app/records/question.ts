/** A public question with its answer. */
export interface QuestionRecord {
  [member: string]: unknown;
  id: string;
  title?: string | null;
  question?: string | null;
  reply?: unknown;
}
