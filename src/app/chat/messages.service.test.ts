/*
 * Covers two promises of Messages: the name under which a secretary's message is announced, and
 * the loss of unsent drafts at logout. The first test answers each request by hand, in the order
 * in which announce makes them.
 */
import { TestBed } from '@angular/core/testing';
import { doctor, formOf, patient, settled, TestApp } from '../../testing/test-app';
import { DoctorAccount } from '../core/doctor-account.service';
import { Session } from '../core/session.service';
import type { DoctorProfileRecord } from '../records/doctor-profile';
import { Messages } from './messages.service';

it('tells the doctor his secretary’s name, not his own, and patients his', async () => {
  const app = new TestApp();
  await app.signIn({ ...doctor, id_login: '13', id_secretary: '9' });
  vi.spyOn(TestBed.inject(DoctorAccount), 'known').mockResolvedValue({
    type: 'Dr',
    firstname: 'Salma',
    lastname: 'Ben Youssef',
    image: 'x.jpg',
  } as DoctorProfileRecord);
  // Log-in 12 leads to the secretary's own doctor, 31 to no doctor at all, as for a patient.
  const practice = { 12: doctor.id_doctor, 31: undefined } as const;
  const titles: (string | undefined)[] = [];
  for (const to of [12, 31] as const) {
    // Not awaited: announce can't finish before the requests below are answered.
    void TestBed.inject(Messages).announce(String(to), 'Bonjour');
    await settled();
    const [behind] = app.requests('inbox/');
    // Beside the partner's id the secretary's token would be a wrong one.
    expect(formOf(behind!)).not.toHaveProperty('id_token');
    behind!.flush({ id_doctor: practice[to] });
    await settled();
    // For 31 this loop finds nothing to answer, since ownNameFor returns null before it asks for
    // the secretaries. The numeric 13 matches the session's '13' because practiceSecretaries turns
    // ids into strings.
    for (const request of app.requests('inbox/'))
      request.flush([
        { id_login: '14', name: 'Rim' },
        { id_login: 13, name: 'Hela Mansouri' },
      ]);
    await settled();
    titles.push(...app.requests('sendnotif/').map((push) => formOf(push)['title']));
  }
  expect(titles).toEqual(['Hela Mansouri', 'Dr Salma Ben Youssef']);
});

it.each([
  ['the same person', patient],
  ['somebody else', doctor],
])('forgets with the session what was written and not sent, also for %s', async (_, next) => {
  const app = new TestApp();
  await app.signIn(patient);
  const messages = TestBed.inject(Messages);
  messages.draft('12').set('Bonjour docteur');
  await TestBed.inject(Session).logout();
  await app.signIn(next);
  // The map of drafts ended with the session, so draft makes a new, empty signal.
  expect(messages.draft('12')()).toBe('');
});
