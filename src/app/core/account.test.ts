/*
 * Checks patients' and doctors' accounts against requests answered by hand, in an order that each
 * test chooses. That order decides the result: replies that fail, cross or arrive after an edit
 * leave different records in `medecinData`. Each test signs in first, because an account without
 * its id asks for nothing.
 */
import { TestBed } from '@angular/core/testing';
import { Subject } from 'rxjs';
import { broken, doctor, formOf, patient, settled, TestApp } from '../../testing/test-app';
import { Connectivity } from '../device/network';
import { DoctorAccount } from './doctor-account.service';
import { PatientAccount } from './patient-account.service';
import { Session } from './session.service';

it.each([
  [patient, PatientAccount, DoctorAccount, 'patientInfo/', { name: 'Gharbi' }, { name: 'Gharbi' }],
  [doctor, DoctorAccount, PatientAccount, 'doctorInfos/', [{ lastname: 'Ben Youssef' }], { lastname: 'Ben Youssef' }],
])(
  'asks again for the record of %o when the network comes back, until it is there, and forgets it with the session',
  async (identity, kind, other, endpoint, reply, record) => {
    const changes = new Subject<boolean>();
    const app = new TestApp([], [{ provide: Connectivity, useValue: { changes } }]);
    await app.signIn(identity);
    const account = TestBed.inject<PatientAccount | DoctorAccount>(kind);
    // Not awaited yet: the promise ends only once the request has been answered below, so waiting
    // here would never finish.
    const first = account.known();
    await settled();
    app.requests(endpoint)[0]!.flush('', broken);
    expect({ answer: await first, record: account.medecinData() }).toEqual({ answer: null, record: null });
    for (const online of [false, true]) changes.next(online);
    await settled();
    const [again, ...more] = app.requests(endpoint);
    again!.flush(reply);
    await settled();
    changes.next(true);
    await settled();
    expect({ more, record: account.medecinData(), asked: app.requests(endpoint) }).toEqual({ more: [], record, asked: [] });
    // The session holds no id for the other kind of account, so `known()` gives null without
    // sending a request that would need an answer.
    expect(await TestBed.inject<PatientAccount | DoctorAccount>(other).known()).toBeNull();
    await TestBed.inject(Session).logout();
    expect(account.medecinData()).toBeNull();
  },
);

it('keeps what was saved while an older record is on its way', async () => {
  const app = new TestApp();
  await app.signIn(patient);
  const account = TestBed.inject(PatientAccount);
  account.medecinData.set({ id_patient: '7', name: 'Trabelsi', phone: '20' });
  void account.load();
  await settled();
  // The edit makes the open reply outdated as a whole: since a record is already there, nothing of
  // the reply is merged, and the phone stays 20 instead of becoming 30.
  account.edit({ name: 'Gharbi' });
  app.requests('patientInfo/')[0]!.flush({ id_patient: '7', name: 'Trabelsi', phone: '30' });
  await settled();
  expect(account.medecinData()).toEqual({ id_patient: '7', name: 'Gharbi', phone: '20' });
});

it('keeps the newer of two records that cross on their way, and the only one that comes', async () => {
  const app = new TestApp();
  await app.signIn(patient);
  const account = TestBed.inject(PatientAccount);
  const known: (string | null | undefined)[] = [];
  for (const [second, first] of [
    [{ name: 'new' }, { name: 'old' }],
    [null, { name: 'only' }],
  ]) {
    // Each round starts without a record, since an older reply counts only while there is none. In
    // the first round 'new' is there already, so 'old' is ignored; in the second the newer request
    // fails, `medecinData` is still null, and 'only' is taken.
    account.medecinData.set(null);
    const loads = [account.load(), account.load()];
    const requests = app.requests('patientInfo/');
    if (second) requests[1]!.flush(second);
    else requests[1]!.flush('', broken);
    await settled();
    requests[0]!.flush(first!);
    await Promise.all(loads);
    known.push(account.medecinData()?.name);
  }
  expect(known).toEqual(['new', 'only']);
});

it('saves a patient’s data in the server’s words, and shows them everywhere once they are there', async () => {
  const app = new TestApp();
  await app.signIn(patient);
  const account = TestBed.inject(PatientAccount);
  account.medecinData.set({ id_patient: '7', name: 'Trabelsi', lname: 'Amira', email: 'a@b.tn' });
  // The refusal comes first, while the name is still Trabelsi: after a successful save the name
  // would be Gharbi already, and the case could not show that a refused one changes nothing.
  for (const [reply, name] of [
    [{ error: 'x' }, 'Trabelsi'],
    [{}, 'Gharbi'],
  ] as const) {
    const saved = account.save({ name: 'Gharbi', lname: 'Amira', phone: '20' }).catch(() => undefined);
    const [request] = app.requests('patientInfo/');
    expect(formOf(request!)).toMatchObject({ action: 'edit', id: '7', firstname: 'Gharbi', lastname: 'Amira', phone: '20' });
    request!.flush(reply);
    await saved;
    expect(account.medecinData()).toMatchObject({ name, email: 'a@b.tn' });
  }
});
