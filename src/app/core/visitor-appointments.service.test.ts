import { TestBed } from '@angular/core/testing';
import { broken, doctor, formOf, liveAt, patient, settled, TestApp } from '../../testing/test-app';
import { Connectivity } from '../device/network';
import { DeviceStore } from '../device/store';
import type { SessionIdentity } from '../records/session';
import type { VisitorAppointment } from '../records/visitor-appointment';
import { PatientAccount } from './patient-account.service';
import { Session } from './session.service';
import { VisitorAppointments } from './visitor-appointments.service';

liveAt('2026-02-04T08:00:00Z');

const relative: SessionIdentity = { ...patient, id_login: '32', id_patient: '8' };
const visit: VisitorAppointment = { id: '57', day: '2026-02-05', contact: '20123456', bookedAt: Date.parse('2026-02-04T07:50:00Z') };

let app: TestApp;
const kept = async () => (await TestBed.inject(DeviceStore).get('visitor-appointments'))?.map(({ id }) => id) ?? null;
const asked = () => app.requests('patient/rdv/');

/** The phone of somebody who has booked without an account. */
async function begin(...all: VisitorAppointment[]): Promise<VisitorAppointments> {
  app = new TestApp();
  await TestBed.inject(DeviceStore).set('visitor-appointments', all);
  return TestBed.inject(VisitorAppointments);
}

async function signIn(identity: SessionIdentity, record: object | null = {}): Promise<void> {
  await app.signIn(identity);
  await settled();
  for (const request of app.requests('patientInfo/')) {
    if (record) request.flush({ id_patient: identity.id_patient, ...record });
    else request.flush('', broken);
  }
  await settled();
}

it.each<[string, SessionIdentity, object, Partial<VisitorAppointment>, boolean]>([
  ['his number, written in another way', patient, { phone: '+216 20 123 456' }, {}, true],
  ['his address', patient, { email: 'Awa@example.tn ' }, { contact: 'awa@example.tn' }, true],
  ['somebody else’s number', patient, { phone: '20999999' }, {}, false],
  ['an account without a number, right after the booking', patient, { phone: null, email: 'awa@example.tn' }, {}, true],
  ['an account without a number, an hour later', patient, { phone: '' }, { bookedAt: Date.parse('2026-02-04T07:00:00Z') }, false],
  ['no number at all', patient, { phone: '', email: '' }, { contact: '' }, false],
  ['a doctor', doctor, { phone: '20123456' }, {}, false],
  ['one whom somebody else has taken', patient, { phone: '20123456' }, { login: '32' }, false],
])('gives what a visitor has booked to whoever signs in later with the number of the code: %s', async (_, who, record, change, his) => {
  await begin({ ...visit, ...change });
  await signIn(who, record);
  const requests = asked();
  expect(requests.map(formOf)).toEqual(
    his
      ? [expect.objectContaining({ action: 'linkApp', id: '7', idrdv: '57', start: '04-02-2026', jwt: expect.any(String) as string })]
      : [],
  );
  for (const request of requests) request.flush(null);
  await settled();
  expect(await kept()).toEqual(his ? [] : ['57']);
});

it.each<[string, object | string | null, object | undefined, boolean]>([
  ['a word', { response: 'Done' }, undefined, true],
  ['nothing at all', null, undefined, true],
  ['that it is somebody else’s', { error: 'No such appointment' }, undefined, true],
  ['a failure', '', broken, false],
])('asks until the server has answered: %s', async (_, answer, status, done) => {
  const appointments = await begin({ ...visit, login: patient.id_login });
  const linked = vi.fn();
  appointments.linked.subscribe(linked);
  await signIn(patient);
  asked()[0]!.flush(answer, status);
  await settled();
  expect({ kept: await kept(), told: linked.mock.calls.length }).toEqual({ kept: done ? [] : ['57'], told: Number(done) });
  // Back from another app.
  TestBed.inject(Connectivity).regained.next(true);
  await settled();
  expect(asked()).toHaveLength(done ? 0 : 1);
});

it('asks again for the record that tells whose it is', async () => {
  await begin(visit);
  await signIn(patient, null);
  expect(asked()).toEqual([]);
  void TestBed.inject(VisitorAppointments).linkToAccount();
  await settled();
  app.requests('patientInfo/')[0]!.flush({ phone: '20123456' });
  await settled();
  expect(asked()).toHaveLength(1);
});

it('is whose it was once asked for, also at another start, and nobody else’s', async () => {
  await begin(visit);
  await signIn(patient, { phone: null });
  asked()[0]!.flush('', broken);
  await settled();
  for (const [who, his] of [
    [relative, false],
    [patient, true],
  ] as const) {
    await TestBed.inject(Session).logout();
    await signIn(who, { phone: null });
    expect(asked()).toHaveLength(Number(his));
  }
});

it('gives whoever signs in from a booking’s panel all that the same visitor has booked', async () => {
  const appointments = await begin({ ...visit, id: '55' }, { ...visit, id: '56', contact: '20999999' }, { ...visit, id: 'TC57' });
  await signIn(patient, { phone: '20111222' });
  void appointments.signedInFor('57');
  const idOf = () => asked().map((one) => [formOf(one)['idrdv'], one.flush(null)][0]);
  await settled();
  const first = idOf();
  await settled();
  expect([...first, ...idOf()]).toEqual(['55', 'TC57']);
});

it('gives nothing to the next person who signs in while the first one’s record is on its way', async () => {
  await begin(visit);
  await app.signIn(patient);
  await settled();
  const [slow] = app.requests('patientInfo/');
  await TestBed.inject(Session).logout();
  await app.signIn(relative);
  slow!.flush({ phone: '20123456' });
  await settled();
  for (const request of app.requests('patientInfo/')) request.flush({ phone: '20999999' });
  await settled();
  expect(asked()).toEqual([]);
});

it('forgets it when its day is past', async () => {
  await begin({ ...visit, day: '2026-02-03' });
  await signIn(patient, { phone: '20123456' });
  expect({ kept: await kept(), asked: asked() }).toEqual({ kept: null, asked: [] });
});

it('keeps an appointment that was opened by its link for a patient alone', async () => {
  const appointments = await begin();
  await appointments.addOpened('57');
  expect(await kept()).toEqual([]);
  await signIn(patient);
  void appointments.addOpened('57');
  await settled();
  expect(asked().map((one) => formOf(one)['idrdv'])).toEqual(['57']);
  expect(TestBed.inject(PatientAccount).medecinData()).toBeNull();
});
