/*
 * Opens the conversation page as a pop-up that knows nothing but an id, and checks that a single
 * `newget` request brings the messages as well as the name and picture in the header.
 */
import { TestBed } from '@angular/core/testing';
import { show } from '../../../testing/screen';
import { formOf, patient, TestApp } from '../../../testing/test-app';
import { PopUp } from '../../core/pop-ups.service';
import { MessageNotices } from '../../live/message-notices.service';
import { UserChatPage } from './user-chat.page';

it('asks once for a conversation of which only the id is known: it tells who the partner is, too', async () => {
  const app = new TestApp([], [{ provide: PopUp, useValue: { close: () => Promise.resolve() } }]);
  await app.signIn(patient);
  // Some records write the log-in as a number.
  const screen = await show(UserChatPage, { id: 12 as unknown as string });
  screen.fixture.componentInstance.ionViewWillEnter();
  await screen.rest();
  const asked = app.requests('inbox/').filter((request) => formOf(request)['action'] === 'newget');
  expect(asked.map((request) => formOf(request)['idu'])).toEqual(['12']);
  asked[0]!.flush([{ id: '12', user: { name: 'Dr Ben Salah', img: 'salah.png' }, message: [] }]);
  await screen.rest();
  expect([screen.texts('h1'), screen.all('header img, ion-header img').map((img) => img.getAttribute('src'))]).toEqual([
    ['Dr Ben Salah'],
    ['salah.png'],
  ]);
  // A live message from the partner on show must not be announced. The page was given the number
  // 12 and the notice carries the text '12', so the two have to be compared as texts.
  const notices = TestBed.inject(MessageNotices);
  notices.live({ id: '12', name: 'Dr Ben Salah', txt: 'Bonjour' });
  expect(notices.newMsg()).toBeNull();
});
