/*
 * Runs the conference panel without a server: messages are dispatched on the window as if the
 * room's iframe had posted them, and the event names handed to the app are collected in order. The
 * tests share one room variable and one set of back-button handlers, so each room is left before
 * the next one opens. A separate test at the end takes apart the address that carries the
 * settings.
 */
import type { VideoRoomOptions } from '../records/video-room-options';
import type { BackButton } from './back-button';
import { openRoom } from './conference-room';
import { roomPage, writeMessage } from './conference-server';

describe('openRoom', () => {
  const handlers = new Set<() => void>();
  const backButton = {
    handle: (_: string, handler: () => void) => {
      handlers.add(handler);
      return () => handlers.delete(handler);
    },
  } as unknown as BackButton;
  const options = {
    url: `${location.origin}/meet/abc`,
    roomName: 'abc',
    Subject: 'Dr Amel',
    userName: 'Sami',
    pip: true,
  } as VideoRoomOptions;
  const panel = () => document.querySelector<HTMLElement>('[data-conference]');
  const frame = () => panel()?.shadowRoot?.querySelector('iframe')?.contentWindow ?? null;
  // The source is looked up at each call, because every room has a new iframe and a message from
  // another window is dropped.
  const say = (data: unknown, source = frame()) => window.dispatchEvent(new MessageEvent('message', { data, source }));
  const event = (name: string, key?: string) => writeMessage('message', { type: 'event', data: { name, key } });

  let room: { leave(): void };
  const open = () => {
    const events: string[] = [];
    room = openRoom(
      options,
      backButton,
      (json) => events.push((JSON.parse(json) as { eventName: string }).eventName),
      (error) => events.push(String(error)),
    );
    return { events };
  };

  afterEach(() => room.leave());

  it('passes on what its own frame tells, and nothing else', () => {
    const { events } = open();
    say(event('video-conference-joined'));
    say(event('participant-joined'), window);
    // Most of these fail in readMessage, the fourth for want of a scope. The last two get through
    // it, but eventOf finds no entry in its Map for "constructor" or for null params.
    for (const other of ['no JSON', 'null', null, '{"postis":true}', event('constructor'), writeMessage('message', null)]) say(other);
    expect(events).toEqual(['onConferenceJoined']);
  });

  it('is entered once, however often the room asks whether somebody listens', () => {
    const { events } = open();
    for (const word of ['a1', 'a1']) say(writeMessage('__ready__', word));
    expect(events).toEqual(['onConferenceWillJoin']);
  });

  it('tells who is left alone, also after the room has begun anew', () => {
    const { events } = open();
    const enter = () => {
      for (const message of [writeMessage('__ready__', 'a1'), event('video-conference-joined'), event('participant-joined')]) say(message);
    };
    enter();
    // The second "__ready__" finds one participant still counted and tells that he left, so the
    // count runs 1, 0, 1, and the real departure brings it back to 0.
    enter();
    say(event('participant-left'));
    expect(events.filter((name) => name.startsWith('onParticipant'))).toEqual([
      'onParticipantJoined',
      'onParticipantLeft',
      'onParticipantJoined',
      'onParticipantLeft',
    ]);
    expect(panel()?.shadowRoot?.querySelector('p')?.textContent).toContain('seul');
  });

  it('gives the screen back when the server never answers', () => {
    // Must come before the room opens, which is when its 60-second timeout is set.
    vi.useFakeTimers();
    onTestFinished(() => void vi.useRealTimers());
    const { events } = open();
    vi.advanceTimersByTime(60_000);
    expect(events).toEqual(['Error: The video room does not answer', 'onConferenceLeft']);
    expect(panel()).toBeNull();
  });

  it.each([
    ['the person hangs up', () => say(event('video-conference-left'))],
    ['the app closes the room', (leave: () => void) => leave()],
  ])('tells once that it was left when %s', (_, end) => {
    const { events } = open();
    end(room.leave);
    // The panel is already out of the document, so this call returns early and tells nothing.
    room.leave();
    expect(events).toEqual(['onConferenceLeft']);
    expect(panel()).toBeNull();
    expect(handlers.size).toBe(0);
  });

  it('makes room for the chat, and lets the back button through while it is small', () => {
    const { events } = open();
    expect(handlers.size).toBe(1);
    say(event('toolbar-button-clicked', 'chat'));
    expect(panel()?.classList.contains('small')).toBe(true);
    // Becoming small releases the "over" handler, so a press reaches the app beneath.
    expect(handlers.size).toBe(0);
    expect(events).toEqual(['onConferenceChatOpen']);
  });
});

it('the room is a page of the server itself, with its settings behind the address', () => {
  const options = {
    url: 'https://meet.tn/salle%20%C3%A9t%C3%A9',
    userName: 'Sami & Amel',
    Subject: 'Dr Amel',
    AudioMuted: false,
    VideoMuted: true,
    audioOnly: false,
  } as VideoRoomOptions;
  const { origin, pathname, hash } = new URL(roomPage(options));
  expect(origin + pathname).toBe(options.url);
  // Splitting is safe because encodeURIComponent escapes both separators within values: "Sami &
  // Amel" arrives as %22Sami%20%26%20Amel%22.
  const settings = Object.fromEntries(
    hash
      .slice(1)
      .split('&')
      .map((one) => one.split('='))
      .map(([name, value = '']) => [name, JSON.parse(decodeURIComponent(value)) as unknown]),
  );
  expect(settings).toMatchObject({
    jitsi_meet_external_api_id: 0,
    'userInfo.displayName': 'Sami & Amel',
    'config.startWithAudioMuted': false,
    'config.startWithVideoMuted': true,
  });
});
