/*
 * Flushes a reply by hand and counts the panels: `error: null` lets the code panel open, an
 * `error` that is not null leaves the page alone.
 */
import { show } from '../../../testing/screen';
import { settled, TestApp } from '../../../testing/test-app';
import { ResetpwdPage } from './resetpwd.page';

it.each([
  [{ error: null, token: 't' }, 1],
  [{ error: '', token: 't' }, 0],
])('%j names the account for %i code panel', async (reply, panels) => {
  const app = new TestApp();
  const screen = await show(ResetpwdPage);
  await screen.type('E-mail', 'a@b.tn');
  await screen.tap('Rechercher');
  app.requests('resetpwd/')[0]!.flush(reply);
  await settled();
  expect(app.panels).toHaveLength(panels);
});
