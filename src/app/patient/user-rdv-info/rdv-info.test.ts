/*
 * Checks how readRdv fills the fields of an appointment, when it calls one pending, and for which
 * input it gives null.
 */
import { readRdv } from './rdv-info';

const agenda = {
  id_appointment: 'TC5',
  id_doctor: '4',
  date_time: '2026-12-28 09:30',
  status_id: 1,
  status: 'Confirmé',
  status_ar: 'مؤكد',
  patient: { name: 'Amira', phone: 20123456 },
};

it('reads an appointment with texts of its own, or as the agenda has it', () => {
  expect(readRdv(JSON.stringify(agenda))).toMatchObject({
    date: 'lun. 28 déc. 2026',
    time: '09:30',
    name: 'Amira',
    phone: '20123456',
    pending: false,
  });
  // These go before what the agenda has: 'Lundi' replaces the date worked out from date_time, and
  // 'Ali' the patient's own name.
  const texts = { date: 'Lundi', time: '10 h', name_patient: 'Ali', phone_patient: '3', color: 'red' };
  expect(readRdv(JSON.stringify({ ...agenda, ...texts }))).toMatchObject({
    date: 'Lundi',
    time: '10 h',
    name: 'Ali',
    phone: '3',
    color: 'red',
  });
});

// Each row changes the confirmed appointment just where it says so, which shows that one sign is
// enough. An undefined status drops out of the JSON altogether.
it.each([
  [{ status: 'En cours' }, true],
  [{ status_ar: 'في إنتظار الموافقة من طرف الطبيب' }, true],
  [{ status_id: 0, status: undefined }, true],
  [{ status: 'Annulé' }, false],
])('an appointment with %o waits for the doctor: %s', (fields, pending) =>
  expect(readRdv(JSON.stringify({ ...agenda, ...fields }))?.pending).toBe(pending),
);

// The last one has an id, but an object is neither a text nor a number and counts as none.
it.each([null, '', 'null', '[]', '{"id_doctor"', '{}', '{"id_doctor":{}}'])('finds no appointment in %s', (json) =>
  expect(readRdv(json)).toBeNull(),
);
