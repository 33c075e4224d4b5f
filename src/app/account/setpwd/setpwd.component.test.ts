import { signal } from '@angular/core';
import { TestBed } from '@angular/core/testing';
import { LanguageService } from '../../core/language.service';
import { PopUp, PopUps } from '../../core/pop-ups.service';
import { Session } from '../../core/session.service';
import { SetpwdComponent } from './setpwd.component';

it.each([
  ['Wrong Old Password', 'Votre mot de passe est incorrect.', 0],
  ['Password Successfully Changed', '', 1],
  ['Something else', '', 0],
])('after the answer "%s"', async (password, text, closed) => {
  const sendPersonal = vi.fn(async () => [{ password }]);
  const close = vi.fn();
  TestBed.configureTestingModule({
    providers: [
      { provide: Session, useValue: { sendPersonal, medecin: signal({ data: { id_doctor: '7' } }) } },
      { provide: LanguageService, useValue: { section: () => signal({}) } },
      { provide: PopUp, useValue: { close } },
      { provide: PopUps, useValue: { toast: async () => undefined } },
    ],
  });
  const fixture = TestBed.createComponent(SetpwdComponent);
  await fixture.whenStable();
  const host = fixture.nativeElement as HTMLElement;
  const save = () => host.querySelector('form')?.dispatchEvent(new Event('submit'));
  save();
  expect(sendPersonal).not.toHaveBeenCalled();

  host.querySelectorAll('input').forEach((box, nth) => {
    box.value = ['ancien', 'abc ', 'abc'][nth] ?? '';
    box.dispatchEvent(new Event('input'));
  });
  save();
  await fixture.whenStable();
  expect(sendPersonal).toHaveBeenCalledExactlyOnceWith('doctorInfos/', { id: '7', action: 'password', oldpass: 'ancien', newpass: 'abc' });
  expect(host.textContent).toContain(text || 'Trop court');
  expect(close).toHaveBeenCalledTimes(closed);
});
