/*
 * Tests how questions are divided between the waiting and the closed list, and how paging goes on
 * after a refresh. The first test calls the sorting alone; the second drives the whole class
 * against answers that stand in for the server.
 */
import { TestBed } from '@angular/core/testing';
import { doctor, settled, TestApp } from '../../../testing/test-app';
import type { DoctorQuestionRecord } from '../../records/question';
import { DoctorQuestions, sortQuestions } from './doctor-questions';

const question = (qkey: number, status = 'In progress', answers = 0): DoctorQuestionRecord => ({
  qkey,
  status,
  title: `${qkey}`,
  replies: Array.from({ length: answers }, () => ({ id_reply: 1, reply: 'Oui' })),
});

it('a question stands in one list, by its status and its answers', () => {
  const { encours, closed } = sortQuestions(
    [question(1), question(2, 'In progress', 1), question(3), question(4, 'closed')],
    [question(5, 'Closed'), question(3, 'Closed', 1)],
  );
  // Question 3 came in both lists: the later, answered record replaces the waiting one but keeps
  // its place, hence 2, 3, 5. Question 2 has a reply and so counts as closed, while the status of
  // 4, in small letters, fits neither list.
  expect(encours.map(({ qkey }) => qkey)).toEqual([1]);
  expect(closed.map(({ qkey }) => qkey)).toEqual([2, 3, 5]);
});

it('new questions can be reached after a refresh, also when the list had come to its end', async () => {
  const app = new TestApp();
  await app.signIn(doctor);
  // The class isn't provided by itself and injects in its fields, so it has to be built within an
  // injection context.
  const questions = TestBed.runInInjectionContext(() => new DoctorQuestions());
  const { encours } = questions.lists;
  // Answers what is open as a server with this total would, ten rows a page counted from 0: with a
  // total of 13, page 1 starts at 10 and gets 3 rows.
  const answer = async (total: number) => {
    await settled();
    for (const request of app.requests('questions/')) {
      const form = request.request.body as FormData;
      const first = Number(form.get('page')) * 10;
      if (form.get('action') === 'total') request.flush([{ total_pending: total }]);
      else request.flush(Array.from({ length: Math.min(10, total - first) }, (_, index) => question(first + index)));
    }
    await settled();
  };

  void questions.getCount();
  void questions.open('encours');
  await answer(10);
  expect({ rows: encours.rows().length, state: encours.state() }).toEqual({ rows: 10, state: 'end' });

  // Now the total is 13 against 10 rows held, so the count no longer ends the list and its own
  // state shows through again.
  void questions.refresh();
  await answer(13);
  expect(encours.state()).toBe('more');
  void encours.more();
  await answer(13);
  expect({ rows: encours.rows().length, state: encours.state() }).toEqual({ rows: 13, state: 'end' });
});
