/*
 * Checks how `act` settles and what it sets off, with each request answered by hand through
 * TestApp. One test compares the promise, the failure flag and the sent form for a good and a bad
 * reply; the other counts the agenda's reads after two accepted actions.
 */
import { TestBed } from '@angular/core/testing';
import { doctor, formOf, settled, TestApp } from '../../testing/test-app';
import { Session } from '../core/session.service';
import { StatusMessages } from '../core/status-messages';
import { DoctorConsultations } from './doctor-consultations.service';

it.each([
  [[{ response: 'success' }], true],
  [{ error: 'It has changed meanwhile' }, false],
])('takes the reply %o as done: %s', async (reply, done) => {
  const app = new TestApp();
  const auth = TestBed.inject(Session);
  auth.medecin.set({ data: doctor });
  // Both outcomes become a boolean at once, so the rejection in the second row is already handled
  // when the reply arrives.
  const acts = TestBed.inject(DoctorConsultations)
    .act('report', 8, { report: '' })
    .then(
      () => true,
      () => false,
    );
  const [request] = app.requests('teleconsult/');
  request!.flush(reply);
  await settled();
  expect({ done: await acts, failed: TestBed.inject(StatusMessages).PopUpShow.value }).toEqual({ done, failed: !done });
  expect(formOf(request!)).toMatchObject({ id: '4', id_teleconsult: '8', action: 'report', report: '' });
});

it('an accepted request is read again by the agenda, a note is not', async () => {
  const app = new TestApp();
  await app.signIn(doctor);
  // `confirm` is among the decisions after which `act` renews the agenda's worker; `report` isn't,
  // hence 0 reads.
  for (const [action, reads] of [
    ['report', 0],
    ['confirm', 1],
  ] as const) {
    const done = TestBed.inject(DoctorConsultations).act(action, 8, {}, 'Teleconsult/');
    app.requests('Teleconsult/')[0]!.flush({ response: 'success' });
    await done;
    await settled();
    expect(app.requests('appointments/')).toHaveLength(reads);
  }
});
