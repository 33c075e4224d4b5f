import type { VideoRoomOptions } from '../records/video-room-options';
import type { BackButton } from './back-button';
import { openRoom } from './conference-room';
import { roomServerPage } from './conference-server';

describe('openRoom', () => {
  const handlers = new Set<() => void>();
  const backButton = {
    handle: (_: string, handler: () => void) => {
      handlers.add(handler);
      return () => handlers.delete(handler);
    },
  } as unknown as BackButton;
  const options = { url: `${location.origin}/meet/abc`, roomName: 'abc', Subject: 'Dr Amel', userName: 'Sami', pip: true } as VideoRoomOptions;
  const panel = () => document.querySelector<HTMLElement>('[data-conference]');
  const frame = () => panel()?.shadowRoot?.querySelector('iframe')?.contentWindow ?? null;
  const say = (data: unknown, source = frame()) => window.dispatchEvent(new MessageEvent('message', { data, source }));

  let room: { leave(): void };
  const open = () => {
    const events: string[] = [];
    room = openRoom(options, true, backButton, (json) => events.push((JSON.parse(json) as { eventName: string }).eventName), () => undefined);
    return { events };
  };

  afterEach(() => room.leave());

  it('passes on what its own frame tells, and nothing else', () => {
    const { events } = open();
    say('{"eventName":"onConferenceJoined"}');
    say('{"eventName":"onParticipantJoined"}', window);
    say('no JSON');
    say(null);
    expect(events).toEqual(['onConferenceJoined']);
  });

  it.each([
    ['the person hangs up', () => say('{"eventName":"onConferenceLeft"}')],
    ['the app closes the room', (leave: () => void) => leave()],
  ])('tells once that it was left when %s', (_, end) => {
    const { events } = open();
    end(room.leave);
    room.leave();
    expect(events).toEqual(['onConferenceLeft']);
    expect(panel()).toBeNull();
    expect(handlers.size).toBe(0);
  });

  it('makes room for the chat, and lets the back button through while it is small', () => {
    const { events } = open();
    expect(handlers.size).toBe(1);
    say({ eventName: 'onConferenceChatOpen' });
    expect(panel()?.classList.contains('small')).toBe(true);
    expect(handlers.size).toBe(0);
    expect(events).toEqual(['onConferenceChatOpen']);
  });
});

it.each(['abc', 'salle été/2'])('a room of the name %s is opened on its server', (roomName) => {
  const page = decodeURIComponent(roomServerPage({ url: `https://meet.tn/${encodeURIComponent(roomName)}`, roomName } as VideoRoomOptions));
  expect(page).toContain('src="https://meet.tn/external_api.js"');
  expect(page).toContain(`JitsiMeetExternalAPI("meet.tn", { ...{"roomName":${JSON.stringify(roomName)}`);
});
