/*
 * Runs Guide against fakes of the call, the side menus and the pop-ups, so that what it closes,
 * asks and opens can be counted. The popUps object is built anew for each test. Guide reads its
 * lock state again on each call, so a test locks or unlocks the app by assigning to that object.
 */
import { TestBed } from '@angular/core/testing';
import { firstValueFrom, Subject } from 'rxjs';
import { settled, TestApp } from '../../testing/test-app';
import { Conference } from '../device/conference';
import { FirstScreen } from './first-screen.service';
import { Guide } from './guide.service';
import { PopUps } from './pop-ups.service';
import { SideMenus } from './side-menus.service';

const makeSmall = vi.fn(() => Promise.resolve());
const closeMenu = vi.fn(() => Promise.resolve());
const closeAll = vi.fn((_panels: object[]) => Promise.resolve());
const ask = vi.fn(() => Promise.resolve(false));
/**
 * Guide may close only panels that are no blockers: of these two, closeAll may get the first,
 * never the lock.
 */
const [reading, lock] = [{ blocker: false }, { blocker: true }];
let popUps: Pick<PopUps, 'shown' | 'free' | 'locked'>;
let guide: Guide;

beforeEach(() => {
  vi.clearAllMocks();
  popUps = Object.assign({ shown: new Set([reading, lock]), free: Promise.resolve(true), locked: false }, { closeAll, ask }) as never;
  new TestApp(
    [],
    [
      { provide: Conference, useValue: { makeSmall } },
      { provide: SideMenus, useValue: { close: closeMenu } },
      { provide: PopUps, useValue: popUps },
    ],
  );
  guide = TestBed.inject(Guide);
});

const button = () => document.body.appendChild(document.createElement('button'));
const tap = (target: Element) => target.dispatchEvent(new MouseEvent('click', { bubbles: true }));

// The last value says whether the search survives. A tap on the bare page hits no control and
// leaves it alone. The second link takes over the search, finds nothing and ends, so the first
// one's result is dropped.
it.each<[string, () => unknown, boolean]>([
  ['waits', () => undefined, true],
  ['taps beside everything', () => tap(document.body), true],
  ['taps something else', () => tap(button()), false],
  ['goes back', () => document.dispatchEvent(new CustomEvent('ionBackButton', { detail: { register: () => undefined } })), false],
  ['writes', () => button().dispatchEvent(new Event('input', { bubbles: true })), false],
  ['taps another link', () => void guide.lead(() => Promise.resolve(undefined)), false],
])('somebody taps a link and %s: it opens %o', async (_, meanwhile, opens) => {
  // Keeps the search pending, so that the person's step falls between its start and its result.
  const found = new Subject<() => void>();
  const open = vi.fn();
  const led = guide.lead(() => firstValueFrom(found));
  expect(guide.searching()).toBe(true);
  meanwhile();
  await settled();
  expect(guide.searching()).toBe(opens);
  found.next(open);
  expect({ led: await led, opened: open.mock.calls.length, searching: guide.searching() }).toEqual({
    led: opens,
    opened: Number(opens),
    searching: false,
  });
});

it.each([true, false])('looks for nothing behind the lock; with its code (%o) it leads to one after the other', async (opened) => {
  let unlock: (opened: boolean) => void = () => undefined;
  const free = new Promise<boolean>((resolve) => (unlock = resolve));
  Object.assign(popUps, { free, locked: true });
  const steps: string[] = [];
  // The pause inside makes an overlap visible: if two searches ran at once, "finds a message"
  // would come before "opens a call".
  const find = (name: string) => async () => {
    steps.push(`finds ${name}`);
    await settled();
    return () => steps.push(`opens ${name}`);
  };
  // The failing search stands in the middle to show that it doesn't block the one queued after it.
  // The last entry waits for the lock by itself, outside that queue.
  const led = [
    guide.lead(find('a call')),
    guide.lead(() => Promise.reject(new Error('offline'))),
    guide.lead(find('a message')),
    guide.go(() => steps.push('goes')),
  ];
  // Handles the rejection of the offline search from the start; awaited later, it could count as
  // unhandled.
  const ends = Promise.allSettled(led);
  await settled();
  expect({ steps, searching: guide.searching() }).toEqual({ steps: [], searching: false });
  // Already free again before the old promise settles: with false, the held searches must still be
  // given up, because they heed the promise from when they were tapped.
  Object.assign(popUps, { free: Promise.resolve(true), locked: false });
  unlock(opened);
  await ends;
  // Only the order within the queue is fixed, so the step from outside it is left out here.
  expect(steps.filter((step) => step !== 'goes')).toEqual(
    opened ? ['finds a call', 'opens a call', 'finds a message', 'opens a message'] : [],
  );
  expect(steps.includes('goes')).toBe(opened);
});

it('uncovers a page, and lays a panel over the others; a call and a menu make room for both', async () => {
  await guide.go(() => undefined);
  expect(closeAll).not.toHaveBeenCalled();
  // The signal comes while go() is listening, which counts as an arrival; the first call had none
  // and closed nothing.
  await guide.go(() => TestBed.inject(FirstScreen).shownAgain.next('/user-agenda'));
  expect(closeAll).toHaveBeenCalledExactlyOnceWith([reading]);
  expect({ callsMadeSmall: makeSmall.mock.calls.length, menusClosed: closeMenu.mock.calls.length }).toEqual({
    callsMadeSmall: 2,
    menusClosed: 2,
  });
});

it('asks whoever has written something before it leads him away from there, once', async () => {
  const field = document.body.appendChild(document.createElement('textarea'));
  // Makes the field count as visible and 300 wide, whatever layout the test's DOM computes.
  Object.assign(field, { checkVisibility: () => true, getBoundingClientRect: () => ({ left: 0, right: 300 }) });
  const page = async () => {
    if (await guide.mayLeave()) TestBed.inject(FirstScreen).shownAgain.next('/user-agenda');
  };
  const type = (text: string) => {
    field.value = text;
    field.dispatchEvent(new Event('input', { bubbles: true }));
  };
  // Text, answer, expected questions, and whether the field is marked as kept. In the third row
  // both the page and go() ask, yet one question is counted, since the answer is remembered for
  // that way.
  for (const [text, leaves, questions, kept = false] of [
    ['', true, 0],
    ['Bonjour', false, 1],
    ['Bonjour', true, 1],
    ['Bonjour', true, 0, true],
  ] as const) {
    vi.clearAllMocks();
    field.toggleAttribute('data-kept', kept);
    ask.mockResolvedValue(leaves);
    type(text);
    await guide.go(page);
    expect([ask.mock.calls.length, closeAll.mock.calls.length]).toEqual([questions, Number(leaves)]);
  }
  // He goes there by himself.
  expect(await guide.mayLeave()).toBe(true);
});

it('can look for something again after a failure', async () => {
  // The caller gets the error itself, while the search still ends.
  await expect(guide.lead(() => Promise.reject(new Error('offline')))).rejects.toThrow('offline');
  expect(guide.searching()).toBe(false);
});
