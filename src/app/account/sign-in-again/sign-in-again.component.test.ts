/*
 * Signs in through the form as a doctor, a secretary and a patient, and checks for whom French is
 * chosen.
 */
import { TestBed } from '@angular/core/testing';
import { show } from '../../../testing/screen';
import { doctor, patient, TestApp, tokenOf } from '../../../testing/test-app';
import { LanguageService } from '../../core/language.service';
import { PopUp } from '../../core/pop-ups.service';
import { SignInAgainComponent } from './sign-in-again.component';

it.each([
  ['a doctor gets French', doctor, 1],
  ['a secretary keeps her language', { ...doctor, id_secretary: '17' }, 0],
  ['a patient keeps his', patient, 0],
])('over a text that somebody was writing %s', async (_what, identity, changes) => {
  const app = new TestApp([], [{ provide: PopUp, useValue: { close: () => Promise.resolve() } }]);
  const screen = await show(SignInAgainComponent);
  // Spied on after the panel is shown, so calls made while it is drawn don't count; mocked, so
  // that the language doesn't really change.
  const choose = vi.spyOn(TestBed.inject(LanguageService), 'choose').mockResolvedValue();
  await screen.type('E-mail', 'salma@vantu.tn');
  await screen.type('Mot de passe', 'vantu123');
  await screen.tap('Se connecter');
  app.requests('login/')[0]!.flush({ response: { jwt: tokenOf(identity) } });
  await screen.rest();
  // Zero changes compare with an empty list, one change with a single call given `fr`.
  expect(choose.mock.calls).toEqual(Array(changes).fill(['fr']));
});
