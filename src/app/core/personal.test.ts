/*
 * Checks that values made with `personal` last as long as one person uses the app, from visitor
 * through sign-in, and start afresh after he has left. Answers still on their way at that moment
 * must not reach the next person, whether they come through a plain request, a quiet one, `Latest`
 * or a `Reading`.
 */
import { TestBed } from '@angular/core/testing';
import { doctor, patient, settled, TestApp } from '../../testing/test-app';
import { Latest } from './latest';
import { personal, stillHere } from './personal';
import { Reading } from './reading';
import { Requests } from './requests.service';
import { Session } from './session.service';

describe('What belongs to somebody', () => {
  let app: TestApp;
  beforeEach(() => (app = new TestApp()));
  const signOut = () => TestBed.inject(Session).logout();

  it('goes on when a visitor signs in, and begins anew when he leaves, also what nobody has looked at meanwhile', async () => {
    const [text, list] = [personal(() => ''), personal<string[]>(() => [])];
    text.set('typed');
    // The array is changed in place, so the last check passes only if a new one is made
    // afterwards.
    list().push('one');
    const here = stillHere();
    await app.signIn(patient);
    expect([text(), list(), here()]).toEqual(['typed', ['one'], true]);
    await signOut();
    // The same patient comes back and still starts anew: the end of the session counts, not who
    // signs in. Nothing has read the values in between.
    await app.signIn(patient);
    expect([text(), list(), here()]).toEqual(['', [], false]);
  });

  it('gets no answer that was on its way to somebody else', async () => {
    const [requests, found, latest] = [TestBed.inject(Requests), personal<unknown>(() => 'nothing'), new Latest()];
    const reading = personal(() => new Reading<unknown>());
    await app.signIn(patient);
    const counts = latest.start();
    const refused = vi.fn();
    requests.read('inbox/').then((reply) => found.set(reply), refused);
    const quiet = requests.read('inbox/', {}, { quiet: true });
    void reading().read(requests.list('inbox/', {}));
    await signOut();
    await app.signIn(doctor);
    // The replies to the patient's requests arrive only now, with the doctor signed in.
    for (const request of app.requests('inbox/')) request.flush([{ id: '1' }]);
    await settled();
    // The plain request is refused, the quiet one gives null.
    expect([found(), refused.mock.calls.length, await quiet, counts()]).toEqual(['nothing', 1, null, false]);
    // The doctor's reading is untouched: no value, not busy, and no failure either.
    expect([reading().value(), reading().busy(), reading().failed()]).toEqual([undefined, false, false]);
  });
});
