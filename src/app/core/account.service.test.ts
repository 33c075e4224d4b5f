/*
 * Drives the account service with requests that the tests answer by hand, so that a failure, a
 * network change or an edit falls between a request and its reply. `settled()` lets pending
 * promises run before the next step looks at the requests or at `medecinData`.
 */
import { TestBed } from '@angular/core/testing';
import { Subject } from 'rxjs';
import { broken, doctor, patient, settled, TestApp } from '../../testing/test-app';
import { Connectivity } from '../device/network';
import { Account } from './account.service';
import { Session } from './session.service';

it.each([
  [patient, 'patientInfo/', { name: 'Gharbi' }, { name: 'Gharbi' }],
  [doctor, 'doctorInfos/', [{ lastname: 'Ben Youssef' }], { lastname: 'Ben Youssef' }],
])('asks again for the record of %o when the network comes back, until it is there', async (identity, endpoint, reply, record) => {
  const changes = new Subject<boolean>();
  const app = new TestApp([], [{ provide: Connectivity, useValue: { changes } }]);
  const auth = TestBed.inject(Session);
  await app.signIn(identity);
  const first = TestBed.inject(Account).known();
  await settled();
  app.requests(endpoint)[0]!.flush('', broken);
  expect({ answer: await first, record: auth.medecinData() }).toEqual({ answer: null, record: null });
  // `false` is filtered out and only `true` asks again, so one request is open and `more` stays
  // empty.
  for (const online of [false, true]) changes.next(online);
  await settled();
  const [again, ...more] = app.requests(endpoint);
  again!.flush(reply);
  await settled();
  changes.next(true);
  await settled();
  expect({ more, record: auth.medecinData(), asked: app.requests(endpoint) }).toEqual({ more: [], record, asked: [] });
});

it('keeps what is typed while an older record is on its way', async () => {
  const app = new TestApp();
  const auth = TestBed.inject(Session);
  await app.signIn(patient);
  const account = TestBed.inject(Account);
  auth.medecinData.set({ id_patient: '7', name: 'Trabelsi', phone: '20' });
  void account.load();
  await settled();
  // The edit goes into the record and into the changes kept for the open request, which are laid
  // over its reply: the name comes from the edit, the phone 30 from the server.
  account.edit({ name: 'Gharbi' });
  app.requests('patientInfo/')[0]!.flush({ id_patient: '7', name: 'Trabelsi', phone: '30' });
  await settled();
  expect(auth.medecinData()).toEqual({ id_patient: '7', name: 'Gharbi', phone: '30' });
});
