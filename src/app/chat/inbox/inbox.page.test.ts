/*
 * Checks the doctor's inbox against a server answered by hand: which conversations get a card, in
 * which order, and what stays on the cards when pages, live messages and sent answers cross. The
 * tests take each request as it appears and choose when to flush it, so the order of the flushes
 * is part of what is tested. The first goes through loading, a failed page, opening, answering and
 * renewal in one run, each step building on the cards before it; the second lets a live message
 * overtake a list.
 */
import { TestBed } from '@angular/core/testing';
import { provideRouter } from '@angular/router';
import { show } from '../../../testing/screen';
import { broken, doctor, formOf, openedPanel, settled, TestApp } from '../../../testing/test-app';
import { Panels } from '../../core/panels';
import { MessageNotices } from '../../live/message-notices.service';
import { Messages } from '../messages.service';
import { RealtimeChatService } from '../realtime-chat.service';
import { InboxPage } from './inbox.page';

/**
 * The one id serves as conversation, message and sender, so the message comes from the partner,
 * and with is_read at null it is unread. What is passed as more changes the message, not the
 * conversation.
 */
const conversation = (id: string, hour: string, more: object = {}) => ({
  id,
  user: { name: `Patient ${id}`, img: '' },
  message: [
    { id_inbox: id, from_i_login: id, message: 'Bonjour', is_attach: '', is_read: null, date_time: `2026-12-22 ${hour}:00:00`, ...more },
  ],
});

it('shows every conversation once, with its place, and the secretaries apart', async () => {
  // Reports the end of the list as visible as soon as it is observed, so the next page is asked
  // for without scrolling.
  vi.stubGlobal(
    'IntersectionObserver',
    class {
      constructor(private readonly tell: (changes: object[]) => void) {}
      observe() {
        this.tell([{ isIntersecting: true }]);
      }
      disconnect() {}
    },
  );
  const opened: object[] = [];
  const panels = {
    chat: (partner: object) => {
      opened.push(partner);
      return openedPanel(false);
    },
  };
  const app = new TestApp([], [{ provide: Panels, useValue: panels }, provideRouter([])]);
  await app.signIn(doctor);
  const fixture = TestBed.createComponent(InboxPage);
  const page = fixture.nativeElement as HTMLElement;

  // Waits until the page has settled, then hands over the inbox requests made since the last call.
  // It also serves simply to let an answer take effect.
  const asked = async () => {
    await fixture.whenStable();
    await settled();
    return app.requests('inbox/').map((request) => ({ request, fields: formOf(request) }));
  };
  const [pageOne, secretaries, all] = await asked();
  secretaries!.request.flush([{ id_secretary: '5', id_login: '104', name: 'Hela', discuss: true }]);
  // Ids 100 to 109 from 20:00 back to 11:00, newest first.
  const first = Array.from({ length: 10 }, (_, index) => conversation(String(100 + index), String(20 - index)));
  // Documents without a text have a card; a message that says nothing has none.
  first[1] = conversation('101', '19', { message: null, is_attach: 'png' });
  first[2] = conversation('102', '18', { message: null });
  // A conversation without any is none, and its page not the last.
  first[5] = { ...conversation('105', '15'), message: [] };
  pageOne!.request.flush(first);

  // Nothing to tap before it is known what stands above it.
  const early = await asked();
  expect({ page: all!.fields['page'], early, cards: page.querySelectorAll('button').length }).toEqual({
    page: undefined,
    early: [],
    cards: 0,
  });
  // The same ten conversations again: they must not appear twice. Pages count from 0, so the next
  // one asked for is 1.
  all!.request.flush(first);
  const [failing] = await asked();
  expect(failing!.fields['page']).toBe('1');
  failing!.request.flush('', broken);
  await asked();
  // A page that failed is asked for again by a tap, with the same number, so none is skipped.
  page.querySelector<HTMLElement>('.next ion-button')!.click();
  const [again] = await asked();
  expect(again!.fields['page']).toBe('1');
  again!.request.flush([conversation('109', '11'), conversation('110', '10')]);
  await asked();

  const cards = [...page.querySelectorAll<HTMLElement>('app-paged-list [app-conversation-card]')];
  // Of the first ten, 102 says nothing, 105 has no messages and 104 is a secretary's login. The
  // seven others and 110 make eight cards; 109 came on both pages and counts once.
  expect(cards.map((card) => card.querySelector('strong')!.textContent)).toEqual(
    ['100', '101', '103', '106', '107', '108', '109', '110'].map((id) => `Patient ${id}`),
  );
  expect(cards[1]!.textContent).toContain('Une pièce jointe');
  cards[2]!.click();
  const [read] = await asked();
  expect(read!.fields).toMatchObject({ action: 'setread', idi: '103' });
  // 103 is at index 3 of the answer although its card is at index 2, since 102 has none.
  expect(opened).toEqual([expect.objectContaining({ id: '103', index: 3 })]);
  read!.request.flush({});
  await asked();
  expect({ opened: cards[2]!.classList.contains('unread'), other: cards[3]!.classList.contains('unread') }).toEqual({
    opened: false,
    other: true,
  });

  // An answer written anywhere stands on the card, and a stranger's message takes nothing away that was scrolled to.
  void TestBed.inject(Messages).send('110', 'Prenez-le le soir');
  (await asked())[0]!.request.flush({ id: '900' });
  await asked();
  TestBed.inject(RealtimeChatService).chat.next({ ...conversation('120', '21').message[0]! });
  const [renewed, itsSecretaries] = await asked();
  itsSecretaries!.request.flush([]);
  // The newcomer 120 takes the first place and pushes 109 on to the second page.
  renewed!.request.flush([conversation('120', '21'), ...first.slice(0, 9)]);
  const [second] = await asked();
  const names = () => [...page.querySelectorAll('app-paged-list [app-conversation-card]')].map((card) => card.textContent);
  // The second page isn't answered yet, but 110, which came from it earlier, keeps its card and
  // the text just sent.
  expect(names()).toHaveLength(9);
  expect(names().find((text) => text.includes('Patient 110'))).toContain('Prenez-le le soir');
  second!.request.flush([first[9], conversation('110', '10')]);
  await asked();
  // 120, 100, 101, 103, 104 and 106 to 110: with the list of secretaries now empty, 104 has a card
  // among the others.
  expect(names()).toHaveLength(10);
});

it('keeps a message on its card that comes while an older answer is on its way', async () => {
  const app = new TestApp([], [provideRouter([])]);
  await app.signIn(doctor);
  const screen = await show(InboxPage);
  const answer = async (...messages: string[]) => {
    await screen.rest();
    // Only requests for page 0 use up a text, in turn; all others get an empty list.
    for (const request of app.requests('inbox/'))
      request.flush(formOf(request)['page'] === '0' ? [conversation('12', '10', { message: messages.shift() })] : []);
    await screen.rest();
  };
  await answer('Bonjour');
  // Sets off a reload that is still unanswered when the live message arrives on the next line.
  TestBed.inject(MessageNotices).missed.next();
  TestBed.inject(RealtimeChatService).chat.next({ ...conversation('12', '11', { message: 'Merci' }).message[0]! });
  // The first request for page 0 gets the older text, a further one the newer. The card must end
  // with the live message.
  await answer('Bonjour', 'Merci');
  expect(screen.texts('app-paged-list [app-conversation-card]')).toEqual([expect.stringContaining('Merci')]);
});
