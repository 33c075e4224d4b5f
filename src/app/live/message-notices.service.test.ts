/*
 * Feeds messages into the notices by both ways, live and push, and collects the texts that reach
 * the banner. Fake time decides which two arrivals still count as one message. The second half
 * adds the waiting list, whose unread marks must follow the banner and the open conversation.
 */
import { TestBed } from '@angular/core/testing';
import { TestApp } from '../../testing/test-app';
import type { TeleconsultRecord } from '../records/teleconsult';
import { MessageNotices } from './message-notices.service';
import { SocketGlobalService } from './socket-global.service';

describe('MessageNotices', () => {
  let notices: MessageNotices;
  /** The texts that were announced, each time anew. */
  let told: string[];
  const message = (id: string, txt: string) => ({ id, txt, name: 'Amal' });

  beforeEach(() => {
    // The pairing of both ways reads performance.now(), so that clock has to move together with
    // the timers.
    vi.useFakeTimers({ toFake: ['performance', 'setTimeout', 'clearTimeout'] });
    new TestApp();
    notices = TestBed.inject(MessageNotices);
    told = [];
    // Taken before the spy replaces it: the banner must really change, because the tests read it
    // too. Clearing it with null is not an announcement.
    const { set } = notices.newMsg;
    vi.spyOn(notices.newMsg, 'set').mockImplementation((one) => {
      if (one) told.push(one.txt);
      set(one);
    });
  });
  afterEach(() => vi.useRealTimers());

  it('announces a message once, whether the push or the live connection tells of it, or both', () => {
    notices.live(message('12', 'Bonjour'));
    vi.advanceTimersByTime(5000);
    expect(notices.newMsg()).toBeNull();
    notices.pushed(message('12', 'Bonjour'));
    notices.pushed(message('12', 'Push d’abord'));
    notices.live(message('12', 'Push d’abord'));
    notices.pushed(message('12', 'Sans connexion'));
    notices.pushed(message('13', 'Résultats'));
    // Pairs are made by sender and way, not by text. The push of "Sans connexion" still waits for
    // its live twin, but after 60 s it is beyond the 20 s limit, so "Encore" counts as new.
    vi.advanceTimersByTime(60_000);
    notices.live(message('12', 'Encore'));
    vi.advanceTimersByTime(60_000);
    notices.pushed(message('12', 'Plus tard'));
    expect(told).toEqual(['Bonjour', 'Push d’abord', 'Sans connexion', 'Résultats', 'Encore', 'Plus tard']);
  });

  it('is silent about the conversation on show, and marks whoever waits', () => {
    const room = TestBed.inject(SocketGlobalService).users_connected;
    room.set([{ id: 1, id_login_patient: 12 } as TeleconsultRecord, { id: 2, id_login_patient: 13 } as TeleconsultRecord]);
    const marks = () => room().map(({ has_msg }) => has_msg);
    notices.live(message('12', 'Docteur ?'));
    expect(marks()).toEqual([1, undefined]);
    const close = notices.reading('12');
    notices.live(message('12', 'Merci'));
    expect({ marks: marks(), message: notices.newMsg() }).toEqual({ marks: [0, undefined], message: null });
    close();
    // Its live twin came while the conversation was open and was noted although nothing was shown,
    // so the push stays silent even after closing.
    notices.pushed(message('12', 'Merci'));
    expect(told).toEqual(['Docteur ?']);
    notices.live(message('12', 'Au revoir'));
    expect(marks()).toEqual([1, undefined]);
  });
});
