/*
 * Opens the chat of patient 2 with doctor 4 on a phone whose log also holds another patient's
 * lines, then sends a line whose inbox request fails.
 */
import { TestBed } from '@angular/core/testing';
import { settled, TestApp } from '../../../testing/test-app';
import { PopUp } from '../../core/pop-ups.service';
import { DeviceStore } from '../../device/store';
import { TelemedService } from '../../live/telemed.service';
import { UserTelemedChatComponent } from './user-telemed-chat.component';

it('shows a patient his own lines alone, and sends one once', async () => {
  const emit = vi.fn();
  const app = new TestApp([], [{ provide: PopUp, useValue: {} }, { provide: TelemedService, useValue: { on: () => () => undefined, emit } }]);
  // The log is kept per doctor, so the lines of pt1 and pt2 lie together under dr4.
  await TestBed.inject(DeviceStore).set('dr4', [{ from: 'pt1', to: 'dr4', msg: 'secret' }, { from: 'dr4', to: 'pt1', msg: 'réponse' }, { from: 'dr4', to: 'pt2', msg: 'Bonjour' }]);
  const fixture = TestBed.createComponent(UserTelemedChatComponent);
  fixture.componentRef.setInput('current_user', JSON.stringify({ id_doctor: 4, doctor: 'Dr Salma', patient: { id_patient: 2 } }));
  await fixture.whenStable();
  await settled();
  const chat = fixture.componentInstance;
  expect(chat['msgs']().map(({ msg }) => msg)).toEqual(['Bonjour']);
  chat['newMsg'].set('Merci');
  chat['send']();
  // The field was emptied by the first call, so this one sends nothing.
  chat['send']();
  expect(emit).toHaveBeenCalledExactlyOnceWith('send_msg', { user: 'dr4', from: 'pt2', msg: 'Merci' });
  // The inbox request waits for the loginid, so this answer has to come first.
  app.requests('doctorDetails/')[0]?.flush({ id: '4', loginid: '12' });
  await settled();
  app.requests('inbox/')[0]?.flush(null, { status: 500, statusText: 'no' });
  await settled();
  // The failed text returns to the field, while its line stays on display beside Bonjour.
  expect([chat['newMsg'](), chat['msgs']().length]).toEqual(['Merci', 2]);
});
