import { recordOf } from '../../core/form';

/** What a patient answered about the booking of one appointment, as the server sends it. */
export interface ReviewRecord {
  name?: string | null;
  /** "YYYY-MM-DD HH:mm" */
  date_time_rdv?: string | null;
  review?: unknown;
}

interface Answer {
  reply?: unknown;
  /** The reason and the patient's own words, with the first question alone. */
  reply2?: unknown;
  comment?: string | null;
}

export interface Review {
  name: string;
  date: string | null;
  /** The answers in the order of the questions; null for one that is missing. */
  rep: readonly (string | null)[];
  /** Undefined when no reason was asked for. */
  reason: string | null | undefined;
  comment: string | null;
}

const yesNo = ['Non', 'Oui'];
export const questions: readonly { quest: string; rep: readonly string[] }[] = [
  { quest: 'Est-ce que le rendez-vous avec le docteur a été concrétisé ?', rep: yesNo },
  {
    quest: 'Dans quelle mesure êtes-vous satisfait des services de prise de rendez-vous?',
    rep: ['', 'Très satisfait', 'Satisfait', 'Pas convaincu', 'Très en colère'],
  },
  { quest: 'Avez-vous reçu un SMS de rappel de RDV ?', rep: yesNo },
  { quest: 'Est-ce que le service de prise de rendez-vous était utile ?', rep: yesNo },
  {
    quest: 'Quelle est la probabilité que vous recommandiez nos services à un ami ou à un collègue ?',
    rep: ['', '1', '2', '3', '4', '5', '6', '7', '8', '9', '10'],
  },
];
export const questions2 = {
  quest: 'Quelle est la raison ?',
  rep: ['', 'Circonstances personnelles', 'Le rendez-vous a été reporté par le médecin', 'Autres raisons'],
};

const backs = [
  { color: '#1BC47D', values: ['Oui', 'Très satisfait', 'Satisfait'] },
  { color: '#E43332', values: ['Non', 'Pas convaincu', 'Très en colère'] },
  { color: '#7C878E', values: ['1', '2', '3', '4', '5', '6', '7', '8', '9', '10'] },
];

/** An answer's colour. */
export function getBG(answer: string | null): string {
  return backs.find(({ values }) => answer !== null && values.includes(answer))?.color ?? 'black';
}

/** The answer at this index, where it is written in this way; "length" and the like are no index. */
function at(list: readonly string[], index: unknown, written: RegExp): string | null {
  const digits = written.exec(String(index))?.[0];
  return digits === undefined ? null : (list[Number(digits)] ?? null);
}

/** The reviews of a reply, each answer looked up once. */
export function reviewsOf(records: readonly ReviewRecord[]): Review[] {
  return records.map(({ name, date_time_rdv, review }) => {
    const answers = recordOf<Record<string, unknown>>(review) ?? {};
    const first = recordOf<Answer>(answers['1']);
    return {
      name: name ?? '',
      date: date_time_rdv ?? null,
      rep: questions.map(({ rep }, index) => at(rep, recordOf<Answer>(answers[index + 1])?.reply, /^\d+/)),
      reason: first && 'reply2' in first ? at(questions2.rep, first.reply2, /^(0|[1-9]\d*)$/) : undefined,
      comment: first?.comment ?? null,
    };
  });
}
