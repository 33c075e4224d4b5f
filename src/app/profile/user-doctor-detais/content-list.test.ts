/*
 * Runs ContentList against a fake request that notes each page asked for and can be made to fail.
 */
import type { InfiniteScrollCustomEvent } from '@ionic/angular';
import { settled } from '../../../testing/test-app';
import { ContentList } from './content-list';

it('asks again for a page that failed, and drops what belongs to another doctor', async () => {
  const asked: string[] = [];
  let fail = false;
  const list = new ContentList<string>(async (doctor, page, add) => {
    asked.push(`${doctor}${page}`);
    if (fail) throw new Error('offline');
    // Entries may come after their page.
    setTimeout(() => add(`${doctor}${page}`), 5);
    return Promise.resolve();
  });
  const end = { target: { complete: () => Promise.resolve() } } as InfiniteScrollCustomEvent;
  list.begin('a');
  await settled();
  fail = true;
  // The fake notes 'a1' before it throws. The page number stays at 1, so the next call asks for
  // 'a1' again.
  await list.more(end);
  fail = false;
  await list.more(end);
  await settled();
  expect([asked, list.items()]).toEqual([['a0', 'a1', 'a1'], ['a0', 'a1']]);
  list.begin('b');
  // This wait is far shorter than the 5 ms timer, so b0 arrives after c has begun.
  await Promise.resolve();
  list.begin('c');
  await settled();
  expect(list.items()).toEqual(['c0']);
});
