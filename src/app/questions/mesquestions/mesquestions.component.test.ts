/*
 * Checks that a question isn't deleted while the server holds an answer text that the screen
 * hasn't shown, be it a further reply or a changed one.
 */
import { show } from '../../../testing/screen';
import { formOf, patient, TestApp } from '../../../testing/test-app';
import { PopUp } from '../../core/pop-ups.service';
import { MesquestionsComponent } from './mesquestions.component';

const doctor = { id: '4', name: 'Dr Salma Ben Youssef' };
const answer = { id_reply: 1, reply: 'Rien de grave.', doctor };
const quest = { id: '9', title: 'Toux', question: 'Que faire ?', reply: [answer] };

it.each([
  ['come', [answer, { ...answer, id_reply: 2, reply: 'Consultez ce soir.' }]],
  ['been corrected', [{ ...answer, reply: 'Consultez ce soir.' }]],
])('shows an answer that has %s meanwhile before the question is deleted', async (_, reply) => {
  const app = new TestApp([], [{ provide: PopUp, useValue: { close: () => Promise.resolve() } }]);
  await app.signIn(patient);
  // A copy, because delete() writes new replies into the record it was given, and the second case
  // would start with those of the first.
  const screen = await show(MesquestionsComponent, { quest: { ...quest } });
  // The first tap brings the new answer and sends no Delete; the second finds each text already
  // shown and sends it.
  for (const sent of [[], ['Delete']]) {
    await screen.tap('Supprimer');
    app.requests('PatientQuestions/')[0]!.flush([{ ...quest, reply }]);
    await screen.rest();
    expect(screen.element.textContent).toContain('Consultez ce soir.');
    expect(app.requests('PatientQuestions/').map((request) => formOf(request)['action'])).toEqual(sent);
  }
});
