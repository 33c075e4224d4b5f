import { show } from '../../../testing/screen';
import { doctor, formOf, TestApp } from '../../../testing/test-app';
import { QuestionsPage } from './questions.page';

it('asks for the list to which the doctor has gone on before his record came', async () => {
  const app = new TestApp();
  await app.signIn(doctor);
  const screen = await show(QuestionsPage);
  screen.all('app-bar-tab')[1]!.click();
  for (const request of app.requests('doctorInfos/')) request.flush([{ id: '4', is_mreply: '1' }]);
  await screen.rest();
  expect(app.requests('questions/').map((request) => formOf(request)['action'])).toEqual(['total', 'listpublish']);
});
