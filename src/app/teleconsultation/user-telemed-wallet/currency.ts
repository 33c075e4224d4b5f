import type { PatientTransactionRecord } from '../../records/teleconsult';

/** The text that names what a payment was made in. */
export const currencyKey = ({ rdv }: PatientTransactionRecord): 'euro' | 'dtn' => (String(rdv.currency) === '978' ? 'euro' : 'dtn');
