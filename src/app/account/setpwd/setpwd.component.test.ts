/*
 * Submits the form against three answers of the server and checks what follows: the mark at the
 * current password, a closed panel, or the general failure message.
 */
import { TestBed } from '@angular/core/testing';
import { show } from '../../../testing/screen';
import { doctor, formOf, TestApp } from '../../../testing/test-app';
import { PopUp } from '../../core/pop-ups.service';
import { StatusMessages } from '../../core/status-messages';
import { SetpwdComponent } from './setpwd.component';

const [wrong, changed] = ['Wrong Old Password', 'Password Successfully Changed'];

it.each([
  [wrong, 'Votre mot de passe est incorrect.', 0, false],
  [changed, '', 1, false],
  ['Something else', '', 0, true],
])('after the answer "%s"', async (password, text, closed, failed) => {
  const close = vi.fn();
  const app = new TestApp([], [{ provide: PopUp, useValue: { close } }]);
  await app.signIn(doctor);
  const screen = await show(SetpwdComponent);
  const save = async () => {
    screen.all('form')[0]!.dispatchEvent(new Event('submit'));
    await screen.rest();
  };
  // The event goes straight to the form, past the disabled button: with nothing typed, no request
  // may go out.
  await save();
  expect(app.requests('doctorInfos/')).toEqual([]);

  const fields = screen.all('input') as HTMLInputElement[];
  // The two new ones differ in a trailing space alone, and `abc` is under six characters; the
  // request goes out all the same, without the space.
  for (const [nth, typed] of ['ancien', 'abc ', 'abc'].entries()) {
    fields[nth]!.value = typed;
    fields[nth]!.dispatchEvent(new Event('input'));
  }
  await save();
  const [request, ...more] = app.requests('doctorInfos/');
  expect(formOf(request!)).toMatchObject({ id: '4', action: 'password', oldpass: 'ancien', newpass: 'abc' });
  expect(more).toEqual([]);
  request!.flush([{ password }]);
  await screen.rest();
  // Where no text is listed, the hint about the short `abc` has to be there.
  expect(screen.element.textContent).toContain(text || 'Trop court');
  expect({ closed: close.mock.calls.length, failed: TestBed.inject(StatusMessages).PopUpShow.value, typed: fields[0]!.value }).toEqual({
    closed,
    failed,
    typed: 'ancien',
  });
});
