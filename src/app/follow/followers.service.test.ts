/*
 * Follows one notice through lost answers, with the visit number telling a repeated try from a new
 * notice.
 */
import { TestBed } from '@angular/core/testing';
import { broken, doctor, formOf, settled, TestApp } from '../../testing/test-app';
import { Followers } from './followers.service';

it('a notice whose answer got lost isn’t sent twice, but the same words typed anew are another one', async () => {
  const app = new TestApp();
  await app.signIn(doctor);
  const followers = TestBed.inject(Followers);
  const morning = { title: 'Retard', body: '30 minutes', date_create: '2050-05-11 09:00' };
  /** Writes a notice, and gives what was asked and how that went; null stands for no answer. */
  const write = async (visit: number, replies: (object | null)[]) => {
    const written = followers.write(morning.title, morning.body, visit).then(
      () => 'done',
      () => 'failed',
    );
    const asked: (string | undefined)[] = [];
    // Each reply meets one request, in order, so the length of `replies` is also the number of
    // requests expected.
    for (const reply of replies) {
      await settled();
      const [request] = app.requests('patientFollows/');
      asked.push(formOf(request!)['action']);
      if (reply) request!.flush(reply);
      else request!.flush('', broken);
    }
    return [await written, ...asked];
  };
  const [look, send] = ['GetBroadcasts', 'BroadcastNotification'];
  const typed = Math.random();
  expect(await write(typed, [[], null, null])).toEqual(['failed', look, send, look]);
  // Same visit: the look now finds the notice, so the try is done without sending.
  expect(await write(typed, [[morning]])).toEqual(['done', look]);
  expect(await write(typed, [[], null, null])).toEqual(['failed', look, send, look]);
  // A new visit number: the copy already listed counts as an earlier notice, and the same words
  // are sent again.
  expect(await write(Math.random(), [[morning], {}])).toEqual(['done', look, send]);
});
