/*
 * Opens a published question while a patient is signed in, and checks the form of the request that
 * reports the view.
 */
import { show } from '../../../testing/screen';
import { formOf, patient, settled, TestApp } from '../../../testing/test-app';
import { UserDetaisQuestionComponent } from './user-detais-question.component';

it('counts a reader without his token, which belongs to another id than the question', async () => {
  const app = new TestApp();
  await app.signIn(patient);
  await show(UserDetaisQuestionComponent, { id: { id: '7', title: 'Toux', question: 'Depuis mardi', reply: 'Consultez.', doctor: null } });
  // The component sends the view without awaiting it, so the request is looked for only after
  // things have settled.
  await settled();
  const { id, action, id_token, jwt } = formOf(app.requests('PatientQuestions/')[0]!);
  expect([id, action, id_token, jwt]).toEqual(['7', 'view', undefined, undefined]);
});
