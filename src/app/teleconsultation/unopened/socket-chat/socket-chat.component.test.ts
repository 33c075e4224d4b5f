/*
 * Sends two files of which the first fails to upload, and checks that the failure neither stops
 * the second nor loses the first.
 */
import { giveFile, show } from '../../../../testing/screen';
import { broken, settled, TestApp } from '../../../../testing/test-app';
import { type ChatSide, SocketChatComponent } from './socket-chat.component';

it('sends each file once it is stored, and keeps one that was not', async () => {
  const app = new TestApp();
  const emit = vi.fn();
  const side: ChatSide = {
    me: 'dr4',
    partner: 'pt7',
    socket: { emit, on: () => () => undefined },
    notices: { call: '', prescription: '', record: '' },
    // The partner's log-in for the inbox copy, answered at once.
    login: () => Promise.resolve('31'),
  };
  const screen = await show(SocketChatComponent, { side });
  for (const name of ['bad.pdf', 'good.pdf']) {
    giveFile(name);
    await screen.tap('Ajouter un fichier');
  }
  // Both taps come before any upload is answered, so the second must not start the files again:
  // two requests, not four.
  await Promise.all([screen.tap('Envoyer'), screen.tap('Envoyer')]);
  const [first, second, ...more] = app.requests('uploadfile/');
  expect(more).toEqual([]);
  first!.flush('', broken);
  second!.flush(['stored.pdf']);
  await settled();
  // One message for two files: the failed one sends none.
  expect(emit.mock.calls).toEqual([['send_msg', { user: 'pt7', from: 'dr4', msg: expect.stringMatching(/\/telemed_chat\/stored\.pdf$/) }]]);
  await screen.rest();
  // The remove button of `bad.pdf` shows that it is still chosen.
  expect(screen.all('figure [aria-label^=Supprimer]').map(({ ariaLabel }) => ariaLabel)).toEqual(['Supprimer bad.pdf']);
});
