import { TestBed } from '@angular/core/testing';
import { doctor, settled, TestApp } from '../../../testing/test-app';
import { Session } from '../../core/session.service';
import { OlderChatComponent } from './older-chat.component';

it('shows a text at once, and gives it back when it was refused; without a recipient or a word nothing goes out', async () => {
  const app = new TestApp();
  await app.signedIn(doctor);
  await TestBed.inject(Session).checkToken(true);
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
  const type = (text: string) => {
    field().value = text;
    field().dispatchEvent(new Event('input'));
  };
  type('Merci');
  expect(await send()).toEqual([]);
  fixture.componentRef.setInput('to', '31');
  await fixture.whenStable();
  type(' ');
  expect(await send()).toEqual([]);
  type('Merci');
  const [refused] = await send();
  expect([shown(), field().value, (refused!.request.body as FormData).get('msg')]).toEqual([['Bonjour', 'Merci'], '', 'Merci']);
  refused!.flush('', { status: 500, statusText: 'Broken' });
  await settled();
  expect([shown(), field().value]).toEqual([['Bonjour'], 'Merci']);
});
