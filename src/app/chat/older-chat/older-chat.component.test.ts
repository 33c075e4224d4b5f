import { TestBed } from '@angular/core/testing';
import { broken, doctor, formOf, settled, TestApp } from '../../../testing/test-app';
import { OlderChatComponent } from './older-chat.component';

it('shows a text at once, and gives it back when it was refused; without a recipient nothing goes out', async () => {
  const app = new TestApp();
  await app.signIn(doctor);
  const fixture = TestBed.createComponent(OlderChatComponent);
  const page = fixture.nativeElement as HTMLElement;
  const field = () => page.querySelector('textarea')!;
  const shown = () => [...page.querySelectorAll('.bubble')].map((bubble) => bubble.textContent);
  const send = async () => {
    page.querySelector('form')!.dispatchEvent(new Event('submit'));
    await settled();
    return app.requests('inbox/');
  };
  fixture.componentRef.setInput('messages', [{ id_inbox: '1', from_i_login: '31', message: 'Bonjour', is_attach: '', date_time: '2026-12-22 14:05:00' }]);
  fixture.componentRef.setInput('to', '');
  await fixture.whenStable();
  expect(page.querySelector('small')!.textContent).toBe('14:05, 22/12/26');
  field().value = ' ';
  field().dispatchEvent(new Event('input'));
  expect(await send()).toEqual([]);
  fixture.componentRef.setInput('to', '31');
  await fixture.whenStable();
  const [refused] = await send();
  expect({ shown: shown(), typed: field().value, sent: formOf(refused!)['msg'] }).toEqual({ shown: ['Bonjour', ' '], typed: '', sent: ' ' });
  refused!.flush('', broken);
  await settled();
  expect({ shown: shown(), typed: field().value }).toEqual({ shown: ['Bonjour'], typed: ' ' });
});
