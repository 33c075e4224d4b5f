/*
 * Tests which requests the questions page sends: at the start, when the doctor's record comes
 * later than his first tap, and after a question has been closed.
 */
import { show } from '../../../testing/screen';
import { doctor, formOf, openedPanel, TestApp } from '../../../testing/test-app';
import { Panels } from '../../core/panels';
import { QuestionsPage } from './questions.page';

it('asks for the list to which the doctor has gone on before his record came', async () => {
  const app = new TestApp();
  await app.signIn(doctor);
  const screen = await show(QuestionsPage);
  // The record is still awaited, so the tap only moves the index; begin() reads that index once
  // the record is there and opens just the list in view.
  screen.all('app-bar-tab')[1]!.click();
  for (const request of app.requests('doctorInfos/')) request.flush([{ id: '4', is_mreply: '1' }]);
  await screen.rest();
  expect(app.requests('questions/').map((request) => formOf(request)['action'])).toEqual(['total', 'listpublish']);
});

it('reads its lists again when a question closes: an answer that seemed to have failed may have arrived', async () => {
  const app = new TestApp([], [{ provide: Panels, useValue: { answer: () => openedPanel(undefined) } }]);
  await app.signIn(doctor);
  const screen = await show(QuestionsPage);
  for (const request of app.requests('doctorInfos/')) request.flush([{ id: '4', is_mreply: '1' }]);
  await screen.rest();
  // One row serves both requests: the count reads total_pending from it, the list takes the rest
  // as a question.
  for (const request of app.requests('questions/'))
    request.flush([{ qkey: 1, status: 'In progress', title: 'Une toux', total_pending: 1 }]);
  await screen.rest();
  await screen.tap('Répondre');
  // Only the list that was opened is read again, next to the totals; refresh() passes over lists
  // that have no query yet.
  expect(app.requests('questions/').map((request) => formOf(request)['action'])).toEqual(['total', 'list']);
});
