/*
 * Follows the patient's notification page through a failed and a successful loading, and checks
 * when it reports the notifications as seen.
 */
import { show } from '../../../testing/screen';
import { formOf, patient, TestApp } from '../../../testing/test-app';
import { UserNotificationPage } from './user-notification.page';

it('marks notifications as seen once they have come, not when the server names an error in their place', async () => {
  const app = new TestApp();
  await app.signIn(patient);
  const screen = await show(UserNotificationPage);
  screen.fixture.componentInstance.ionViewWillEnter();
  await screen.rest();
  // The error comes as an ordinary answer, so the page has to recognise it by its content.
  app.requests('getpatientnotif/')[0]!.flush({ error: 'x' });
  await screen.rest();
  // Marking as seen uses this same address, so an empty list proves that nothing was reported.
  expect(app.requests('getpatientnotif/')).toEqual([]);

  await screen.tap('Réessayer');
  const content = JSON.stringify({ id: 7, sender: 'Dr Ben Salah', content: 'a répondu à votre question' });
  app.requests('getpatientnotif/')[0]!.flush([{ id_notification: '1', i_login: '31', is_viewed: '0', type: 'quest', content }]);
  await screen.rest();
  // The card still shows as unread, although the request that marks it as seen is already out.
  expect(screen.texts('.unread strong')).toEqual(['Dr Ben Salah']);
  expect(app.requests('getpatientnotif/').map(formOf)).toMatchObject([{ action: 'setView', i_login: '31' }]);
});
