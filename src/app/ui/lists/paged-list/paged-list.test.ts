/*
 * Drives the lists with answers given by hand, so that each test sets the order in which pages
 * arrive. `setUp` records each page that the list asks for; a test answers by index, then compares
 * `shown()`, the state followed by the rows. The calls to the list are not awaited, since their
 * promises settle only once a test has answered.
 */
import { signal } from '@angular/core';
import { DrawnList, PagedList } from './paged-list';

/** A list whose answers the test gives: each as rows, or as a failure. */
function setUp(rules?: { pageSize?: number; keep?: (row: number) => boolean }) {
  // In the order of asking. The list calls its loader before it first waits, so an entry is here
  // as soon as `restart` or `more` returns.
  const asked: { page: number; answer: (rows: number[] | null) => Promise<void> }[] = [];
  const list = new PagedList<number>(
    (page) =>
      new Promise((resolve, reject) =>
        asked.push({
          page,
          answer: async (rows) => {
            if (rows) resolve(rows);
            else reject(new Error('offline'));
            // A timer runs after the pending promise callbacks, so the list has taken in the
            // answer before the test goes on.
            await new Promise((settled) => setTimeout(settled));
          },
        }),
      ),
    rules,
  );
  return { list, asked, shown: () => [list.state(), ...list.rows()] };
}

it('joins the pages, asks again for one that failed, and knows the end', async () => {
  const { list, asked, shown } = setUp();
  void list.more();
  // A new list is in the state `loading`, in which `more` does nothing.
  expect(asked).toEqual([]);
  void list.restart();
  void list.more();
  await asked[0]!.answer([1, 2]);
  void list.more();
  await asked[1]!.answer(null);
  expect(shown()).toEqual(['failed', 1, 2]);
  void list.more();
  await asked[2]!.answer([3]);
  void list.more();
  await asked[3]!.answer([]);
  void list.more();
  // Page 1 comes twice, as a failure doesn't move the list on; the calls made while loading and
  // after the end asked for nothing.
  expect(asked.map(({ page }) => page)).toEqual([0, 1, 1, 2]);
  expect(shown()).toEqual(['end', 1, 2, 3]);
});

it('is read again as far as it is here, all at once', async () => {
  const { list, asked, shown } = setUp();
  void list.restart();
  await asked[0]!.answer([1, 2]);
  void list.more();
  await asked[1]!.answer([3]);
  void list.renew();
  await asked[2]!.answer([0, 1]);
  // Page 0 has come, but its rows are held back until page 1 is there too.
  expect(shown()).toEqual(['loading', 1, 2, 3]);
  await asked[3]!.answer([2, 3]);
  expect(shown()).toEqual(['more', 0, 1, 2, 3]);
  void list.renew();
  await asked[4]!.answer(null);
  expect(shown()).toEqual(['failed', 0, 1, 2, 3]);
  void list.more();
  // The failed renewal left the page count at 2, so the list goes on from there.
  expect(asked.at(-1)!.page).toBe(2);
});

it('ends where a page repeats the last one', async () => {
  const { list, asked, shown } = setUp();
  void list.restart();
  await asked[0]!.answer([1, 2]);
  void list.more();
  await asked[1]!.answer([1, 2]);
  expect(shown()).toEqual(['end', 1, 2]);
  void list.refresh();
  await asked[2]!.answer([1, 2]);
  // Page 0 is not compared with the answer before it, or an unchanged first page would end the
  // list.
  expect(shown()).toEqual(['more', 1, 2]);
});

it('drops what belongs to an earlier query or to a screen that was left', async () => {
  const { list, asked, shown } = setUp();
  void list.restart();
  void list.restart();
  await asked[1]!.answer([2]);
  // The older request is answered last, and must not replace the row 2.
  await asked[0]!.answer([1]);
  expect(shown()).toEqual(['more', 2]);
  void list.refresh();
  expect(shown()).toEqual(['loading', 2]);
  await asked[2]!.answer([3]);
  void list.more();
  list.drop();
  await asked[3]!.answer([4]);
  expect(list.rows()).toEqual([3]);
});

it('takes a short page for the last where pages are filled, whatever is left out of it', async () => {
  const { list, asked, shown } = setUp({ pageSize: 3, keep: (row) => row > 2 });
  void list.restart();
  await asked[0]!.answer([1, 2, 3]);
  // Three rows came for a page size of 3, so the page is full though `keep` left only one.
  expect(shown()).toEqual(['more', 3]);
  void list.more();
  await asked[1]!.answer([4]);
  expect(shown()).toEqual(['end', 3, 4]);
});

it('draws a long list a part at a time, and another query from its beginning', () => {
  const query = signal('a');
  const list = new DrawnList(signal([1, 2, 3, 4, 5]), query, 2);
  list.more();
  expect([list.state(), ...list.rows()]).toEqual(['more', 1, 2, 3, 4]);
  list.more();
  // Six rows may be drawn by now, and only five exist.
  expect([list.state(), ...list.rows()]).toEqual(['end', 1, 2, 3, 4, 5]);
  query.set('b');
  expect([list.state(), ...list.rows()]).toEqual(['more', 1, 2]);
});
