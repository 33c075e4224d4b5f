/*
 * Checks which tab a signed-in patient ends up on when the answer with his own questions, held
 * back until the test releases it, arrives.
 */
import { ActivatedRoute, convertToParamMap } from '@angular/router';
import { of } from 'rxjs';
import { show } from '../../../testing/screen';
import { formOf, patient, TestApp } from '../../../testing/test-app';
import { UserQuestionPage } from './user-question.page';

// Without `from`, `Number(null)` gives 0, not 5, so his own tab may win; '5' keeps the public one
// although he has a question.
it.each([
  ['shows a patient his own questions once they have come', {}, false, 'Mes questions'],
  ['leaves a patient where he already searches when his own questions come', {}, true, 'Questions médicales'],
  ['shows everybody’s to whoever came for them', { from: '5' }, false, 'Questions médicales'],
])('%s', async (_, query, searches, shown) => {
  const app = new TestApp([], [{ provide: ActivatedRoute, useValue: { queryParamMap: of(convertToParamMap(query)) } }]);
  await app.signIn(patient);
  const screen = await show(UserQuestionPage);
  // Must precede the flush: this case is about a search begun while the answer is still pending.
  if (searches) for (const event of ['ionFocus', 'ionBlur']) screen.find('Recherche par mot clé').dispatchEvent(new CustomEvent(event));
  const own = app.requests('PatientQuestions/').find((request) => formOf(request)['action'] === 'View')!;
  own.flush([{ id: 1, title: 'Toux', question: 'Que faire ?', reply: [] }]);
  await screen.rest();
  expect(screen.texts('[role=tab][aria-selected=true]')).toEqual([shown]);
});
