import { shortDate } from '../../core/dates';
import { readJson, recordOf } from '../../core/form';
import { visitTime } from '../../doctors/visit-time';

/** An appointment as its page shows it. A text is empty where the record says nothing. */
export interface RdvInfo {
  id_appointment: string;
  id_doctor: string;
  status: string;
  status_ar: string;
  status_id: number;
  /** The doctor hasn't answered the request yet. */
  pending: boolean;
  color: string;
  /** "YYYY-MM-DD HH:mm" */
  date_time: string;
  date: string;
  time: string;
  name: string;
  phone: string;
}

/**
 * Reads the appointment that an address brings; null when it brings none. Some records say when it is and for whom in texts
 * of their own (`date`, `time`, `name_patient` …), the others as the patient's agenda has them.
 */
export function readRdv(json: string | null): RdvInfo | null {
  const record = recordOf<Record<string, unknown>>(readJson(json));
  const patient = recordOf<Record<string, unknown>>(record?.['patient']);
  const text = (value: unknown): string => (typeof value === 'string' || typeof value === 'number' ? String(value) : '');
  const [id_doctor, when] = [text(record?.['id_doctor']), text(record?.['date_time'])];
  if (!record || !id_doctor) return null;
  const [status, status_ar, status_id] = [text(record['status']), text(record['status_ar']), Number(record['status_id'] ?? -1)];
  return {
    id_appointment: text(record['id_appointment']),
    id_doctor,
    status,
    status_ar,
    status_id,
    pending: status_id === 0 || status === 'En cours' || status_ar === 'في إنتظار الموافقة من طرف الطبيب',
    color: text(record['color']),
    date_time: when,
    date: text(record['date']) || shortDate(when),
    time: text(record['time']) || (visitTime(when) ?? ''),
    name: text(record['name_patient']) || text(patient?.['name']),
    phone: text(record['phone_patient']) || text(patient?.['phone']),
  };
}
