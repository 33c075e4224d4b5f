/*
 * Runs the patient's list against faked inbox replies: which of two overlapping answers wins, when
 * a card stops looking unread, and which replies count as a failed load.
 */
import { TestBed } from '@angular/core/testing';
import { show } from '../../../testing/screen';
import { formOf, openedPanel, patient, settled, TestApp } from '../../../testing/test-app';
import { Panels } from '../../core/panels';
import { UserMessagesPage } from './user-messages.page';

it('shows the latest answer alone, and a conversation as read once it was opened', async () => {
  // Stands for the panel's `closed`, so that the test decides when the conversation ends. Until
  // `closes()` is called, goTo waits and doesn't load the list again.
  let closes = () => {};
  const closed = new Promise<undefined>((resolve) => (closes = () => resolve(undefined)));
  const app = new TestApp([], [{ provide: Panels, useValue: { chat: () => Object.assign(openedPanel(false), { closed }) } }]);
  await app.signIn(patient);
  const fixture = TestBed.createComponent(UserMessagesPage);
  const page = fixture.nativeElement as HTMLElement;
  const cards = async () => {
    await settled();
    await fixture.whenStable();
    return [...page.querySelectorAll<HTMLElement>('[app-conversation-card]')].map((card) => [
      card.querySelector('strong')!.textContent.trim(),
      card.classList.contains('unread'),
    ]);
  };
  const conversation = (name: string, is_read: string | null, message: string | null = 'Bonjour') => [
    { id: '12', user: { name, img: '' }, message: [{ id_inbox: '1', from_i_login: 12, message, is_attach: '', is_read }] },
  ];
  // Entering twice leaves two requests open. The newer is answered first, and the older answer
  // that follows, 'Avant', must not replace it.
  fixture.componentInstance.ionViewWillEnter();
  fixture.componentInstance.ionViewWillEnter();
  await settled();
  const [older, newer] = app.requests('inbox/');
  newer!.flush(conversation('Dr Ben Salah', null));
  older!.flush(conversation('Avant', '1'));
  expect(await cards()).toEqual([['Dr Ben Salah', true]]);

  page.querySelector<HTMLElement>('[app-conversation-card]')!.click();
  await settled();
  const [read] = app.requests('inbox/');
  expect(formOf(read!)).toMatchObject({ action: 'setread', id: '31', from: '12' });
  read!.flush({ response: 'success' });
  expect(await cards()).toEqual([['Dr Ben Salah', false]]);
  closes();
  await settled();
  // `is_read` is null here just as for the unread card above, yet a message without a text doesn't
  // make its card unread.
  app.requests('inbox/')[0]!.flush(conversation('Sans texte', null, null));
  expect(await cards()).toEqual([['Sans texte', false]]);
});

it('takes a word for an empty inbox, unless it names an error', async () => {
  const app = new TestApp();
  await app.signIn(patient);
  const screen = await show(UserMessagesPage);
  screen.fixture.componentInstance.ionViewWillEnter();
  // The order matters: the failed first round shows the retry button, and tapping it sends the
  // request that the second round answers.
  for (const [reply, failures] of [
    [{ error: 'x' }, 1],
    [{ response: 'No data' }, 0],
  ] as const) {
    await screen.rest();
    app.requests('inbox/')[0]!.flush(reply);
    await screen.rest();
    expect(screen.all('app-load-failed')).toHaveLength(failures);
    if (failures) await screen.tap('Réessayer');
  }
});
