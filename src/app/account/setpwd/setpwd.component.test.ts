import { TestBed } from '@angular/core/testing';
import { doctor, formOf, settled, TestApp } from '../../../testing/test-app';
import { PopUp } from '../../core/pop-ups.service';
import { StatusMessages } from '../../core/status-messages';
import { SetpwdComponent } from './setpwd.component';

it.each([
  ['Wrong Old Password', 'Votre mot de passe est incorrect.', 0, false],
  ['Password Successfully Changed', '', 1, false],
  ['Something else', '', 0, true],
])('after the answer "%s"', async (password, text, closed, failed) => {
  const close = vi.fn();
  const app = new TestApp([], [{ provide: PopUp, useValue: { close } }]);
  await app.signIn(doctor);
  const fixture = TestBed.createComponent(SetpwdComponent);
  await fixture.whenStable();
  const host = fixture.nativeElement as HTMLElement;
  const save = () => host.querySelector('form')?.dispatchEvent(new Event('submit'));
  save();
  expect(app.requests('doctorInfos/')).toEqual([]);

  const fields = [...host.querySelectorAll('input')];
  fields.forEach((box, nth) => {
    box.value = ['ancien', 'abc ', 'abc'][nth] ?? '';
    box.dispatchEvent(new Event('input'));
  });
  save();
  const [request, ...more] = app.requests('doctorInfos/');
  expect(formOf(request!)).toEqual(expect.objectContaining({ id: '4', action: 'password', oldpass: 'ancien', newpass: 'abc' }));
  expect(more).toEqual([]);
  request!.flush([{ password }]);
  await settled();
  await fixture.whenStable();
  expect(host.textContent).toContain(text || 'Trop court');
  expect({ closed: close.mock.calls.length, failed: TestBed.inject(StatusMessages).PopUpShow.value, typed: fields[0]!.value }).toEqual({ closed, failed, typed: 'ancien' });
});
