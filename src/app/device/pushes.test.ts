/*
 * Checks that `pushMessage` takes title and body from the push itself, or from its data where the
 * push has none.
 */
import { pushMessage } from './pushes';

it.each([
  [{ data: { type: '/agenda', body: 'Un rendez-vous', title: 'Vantu' } }, 'Vantu', 'Un rendez-vous'],
  [{ title: 'Dr Salah', body: 'Bonjour', data: { type: '/user-chat' } }, 'Dr Salah', 'Bonjour'],
])('finds the words of a push, wherever the server has written them', (notification, title, body) => {
  expect(pushMessage(notification, false)).toMatchObject({ title, body });
});
