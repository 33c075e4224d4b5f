/*
 * Follows one text through the older chat: held back without a recipient or without words, shown
 * before the server has answered, and taken back once the server refuses it.
 */
import { show } from '../../../testing/screen';
import { broken, doctor, formOf, TestApp } from '../../../testing/test-app';
import { OlderChatComponent } from './older-chat.component';

it('shows a text at once, and gives it back when it was refused; without a recipient or a word nothing goes out', async () => {
  const app = new TestApp();
  await app.signIn(doctor);
  const screen = await show(OlderChatComponent, {
    messages: [{ id_inbox: '1', from_i_login: '31', message: 'Bonjour', is_attach: '', date_time: '2026-12-22 14:05:00' }],
    to: '',
  });
  const bubbles = () => screen.all('.bubble').map(({ textContent }) => textContent);
  expect(screen.texts('small')).toEqual(['14:05, 22/12/26']);
  await screen.type('Message', 'Merci');
  await screen.tap('Envoyer');
  // An empty recipient ends sendMessage before it adds a bubble or makes a request.
  expect(app.requests('inbox/')).toEqual([]);
  screen.fixture.componentRef.setInput('to', '31');
  await screen.type('Message', ' ');
  await screen.tap('Envoyer');
  expect(app.requests('inbox/')).toEqual([]);
  await screen.type('Message', 'Merci');
  await screen.tap('Envoyer');
  const [refused] = app.requests('inbox/');
  // The request is still open here, yet the bubble stands and the field is empty.
  expect({ shown: bubbles(), typed: screen.find('Message').value, sent: formOf(refused!)['msg'] }).toEqual({
    shown: ['Bonjour', 'Merci'],
    typed: '',
    sent: 'Merci',
  });
  // The failed answer makes send reject, which removes the bubble and refills the field.
  refused!.flush('', broken);
  await screen.rest();
  expect({ shown: bubbles(), typed: screen.find('Message').value }).toEqual({ shown: ['Bonjour'], typed: 'Merci' });
});
