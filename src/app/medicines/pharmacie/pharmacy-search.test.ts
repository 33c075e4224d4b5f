import { TestBed } from '@angular/core/testing';
import { liveAt, settled, TestApp } from '../../../testing/test-app';
import { CountryService } from '../../core/country.service';
import type { Fields } from '../../core/form';
import { Requests } from '../../core/requests.service';
import { DrivingDistances, DrivingElement } from '../../doctors/driving-distances.service';
import { Locating } from '../../doctors/locating.service';
import type { Place } from '../../records/place';
import { PharmacySearch } from './pharmacy-search';

/**
 * The made-up pharmacies lie due north of here, a hundredth of a degree or about 1.1 km apart, so
 * their ids also give their order by distance.
 */
const here = { latitude: 36.8, longitude: 10.18 };
const tunis = { id_location: '1', locname: 'Tunis', locname_ar: 'تونس' };
/** So many pharmacies from a number on, the farther the higher. */
const pharmacies = (from: number, count: number) =>
  Array.from({ length: count }, (_, index) => ({
    id_pharmacy: String(from + index),
    location: { lat: here.latitude + (from + index) / 100, lng: here.longitude },
  }));

/**
 * The index in `pages` is the page number asked for, and a page past the end is empty. The array
 * is read at each query, so a test may change its contents later.
 */
function setUp(pages: unknown[][] = [pharmacies(1, 10), pharmacies(11, 3)], country = 'tn') {
  const sent: Fields[] = [];
  const answers: Record<string, (fields: Fields) => unknown> = {
    'pharmacy/': (fields) => {
      // Filters that are not set are left out, so the expected queries list just what counts.
      sent.push(Object.fromEntries(Object.entries(fields).filter(([, value]) => value != null)));
      return pages[Number(fields['page'])] ?? [];
    },
    'locations/': ({ parent }) => (parent === '0' ? [tunis, { id_location: null }] : []),
  };
  // Each call of `locate` puts its own resolver here, so `found` answers the latest one and does
  // nothing before the first.
  let found: (position: Place | null) => void = () => undefined;
  const locate = vi.fn(() => new Promise<Place | null>((resolve) => (found = resolve)));
  const drives = vi.fn<() => Promise<DrivingElement[] | null>>(() => Promise.resolve(null));
  new TestApp(
    [],
    [
      { provide: Requests, useValue: { list: (endpoint: string, fields: Fields) => Promise.resolve(answers[endpoint]?.(fields)) } },
      { provide: Locating, useValue: { locate } },
      { provide: DrivingDistances, useValue: { from: drives } },
    ],
  );
  // The country as Capacitor's preferences keep it in a browser. It must be there before `enter`
  // reads it.
  localStorage.setItem('CapacitorStorage.pays', JSON.stringify(country));
  // The class is not provided by itself and calls `inject` in its fields, so it needs an injection
  // context.
  const search = TestBed.runInInjectionContext(() => new PharmacySearch());
  return {
    search,
    sent,
    locate,
    drives,
    // A wrapper, because handing out the variable itself would hand out the first, empty function
    // for good.
    found: (position: Place | null) => found(position),
    ids: () => search.list.rows().map(({ id_pharmacy }) => Number(id_pharmacy)),
  };
}

it('sends what the filter bar shows, also when the position comes after the type', async () => {
  const { search, sent, found, locate } = setUp();
  void search.enter();
  await vi.waitFor(() => expect(locate).toHaveBeenCalled());
  void search.setType('G');
  await settled();
  // Both loads, the one from entering and the one from the type, wait for the position. The first
  // is outdated by then and sends nothing, which leaves a single query.
  expect({ sent, locating: search.locating() }).toEqual({ sent: [], locating: true });
  found(here);
  await settled();
  expect(sent).toEqual([{ latlng: '36.8,10.18', type: 'G', page: 0, pays: 'tn' }]);
  // Where the phone was serves until its new place is known.
  void search.setAround();
  await settled();
  expect({ located: locate.mock.calls.length, asked: sent.length, last: sent.at(-1), locating: search.locating() }).toEqual({
    located: 2,
    asked: 2,
    last: sent[0],
    locating: true,
  });
  // Some 11 km away, far more than the 0.1 km below which the old position is kept, so the list is
  // read a third time.
  found({ latitude: 36.9, longitude: 10.2 });
  await settled();
  expect({ asked: sent.length, around: sent.at(-1)?.['latlng'], locating: search.locating() }).toEqual({
    asked: 3,
    around: '36.9,10.2',
    locating: false,
  });
  // The type goes with the country, but the position stays.
  await search.setCountry('ma');
  expect(search.filters().type).toBeNull();
  expect(sent.at(-1)).toEqual({ latlng: '36.9,10.2', page: 0, pays: 'ma' });
});

it('keeps a governorate without delegations, and narrows it to one that it has', async () => {
  const { search, sent, found } = setUp();
  void search.enter();
  await settled();
  // With no position the query carries neither coordinates nor governorate and covers the whole
  // country.
  found(null);
  await settled();
  expect(sent.at(-1)).toEqual({ page: 0, pays: 'tn' });
  // The entry whose id is null has been dropped.
  expect(search.governorates()).toEqual([tunis]);
  await search.setGovernorate(tunis);
  await settled();
  expect({ delegations: search.delegations(), place: search.filters().place }).toEqual({ delegations: [], place: tunis });
  await search.list.more();
  expect(sent.at(-1)).toEqual({ gov: '1', page: 1, pays: 'tn' });
  // Choosing a delegation clears the type again, so 'N' is missing from the next query.
  await search.setType('N');
  await search.setDelegation('14');
  expect(sent.at(-1)).toEqual({ gov: '1', del: '14', page: 0, pays: 'tn' });
  // Choosing the same governorate once more takes the delegation away.
  await search.setGovernorate(tunis);
  expect(sent.at(-1)).toEqual({ gov: '1', page: 0, pays: 'tn' });
});

it('joins the pages around the phone, the nearest first, and reads them anew where the phone is by now', async () => {
  // The first page comes farthest first, so the order expected below can't be the server's.
  const { search, sent, found, ids } = setUp([pharmacies(1, 10).reverse(), pharmacies(11, 3)]);
  void search.enter();
  await settled();
  found(here);
  await settled();
  await search.list.more();
  expect(ids()).toEqual([1, 2, 3, 4, 5, 6, 7, 8, 9, 10, 11, 12, 13]);
  void search.refresh();
  // `refresh` has already called `locate` when it returns its promise, so this answers the new
  // call. Both pages are then read again from the new place.
  found({ latitude: 36.9, longitude: 10.2 });
  await settled();
  expect(sent.slice(-2).map(({ latlng, page }) => [latlng, page])).toEqual([
    ['36.9,10.2', 0],
    ['36.9,10.2', 1],
  ]);
});

it('shows the cards in the order of the roads, once that is known', async () => {
  const { search, found, drives, ids } = setUp([pharmacies(1, 3)]);
  let known: (ways: DrivingElement[]) => void = () => undefined;
  drives.mockReturnValueOnce(new Promise((resolve) => (known = resolve)));
  void search.enter();
  await settled();
  found(here);
  await settled();
  // The rows wait for the roads, so no card changes places under a finger.
  expect(ids()).toEqual([]);
  // Metres and seconds for pharmacies 1, 2 and 3. By road the second is nearest, and its 3000 m
  // and 3900 s show as 3.00 and 65 minutes.
  known([9000, 3000, 5000].map((value) => ({ distance: { text: '', value }, duration: { text: '', value: 3900 } })));
  await settled();
  expect(ids()).toEqual([2, 3, 1]);
  expect(search.list.rows()[0]).toMatchObject({ distance: { text: '3.00' }, duration: { text: '65' } });
});

it('asks for nothing abroad before something is chosen', async () => {
  const { search, sent, locate } = setUp(undefined, 'ma');
  // Outside 'tn' entering neither locates the phone nor searches; the first choice does the
  // asking.
  await search.enter();
  expect({ asked: search.asked(), country: search.filters().country, sent, located: locate.mock.calls }).toEqual({
    asked: false,
    country: 'ma',
    sent: [],
    located: [],
  });
  await search.setType('J');
  expect({ asked: search.asked(), sent }).toEqual({ asked: true, sent: [{ type: 'J', page: 0, pays: 'ma' }] });
});

it('follows the country of the side menu while the page is on show', async () => {
  const { search, sent, found, locate } = setUp(undefined, 'ma');
  const choose = async (country: string) => {
    await TestBed.inject(CountryService).setPays(country);
    // Runs the pending effects, through which the new country reaches the search.
    TestBed.tick();
  };
  await search.enter();
  TestBed.tick();
  await choose('tn');
  await vi.waitFor(() => expect(locate).toHaveBeenCalled());
  found(here);
  await settled();
  expect(sent).toEqual([{ latlng: '36.8,10.18', page: 0, pays: 'tn' }]);
  // After leaving, a change of country is ignored: the filter stays at 'tn' and the phone is not
  // located again.
  search.leave();
  await choose('ma');
  expect({ country: search.filters().country, located: locate.mock.calls.length }).toEqual({ country: 'tn', located: 1 });
});

describe('on the next morning', () => {
  liveAt('2026-12-31T22:00:00+01:00');

  it('has the pharmacies on duty now for whoever comes back to the list, as far as he has read it', async () => {
    const pages = [pharmacies(1, 10), pharmacies(11, 3)];
    const { search, ids, sent } = setUp(pages, 'ma');
    await search.enter();
    await search.setType('G');
    await search.list.more();
    // Changed in place, since `setUp` holds this same array.
    pages.splice(0, 2, pharmacies(21, 10), pharmacies(31, 2));
    const comeBack = async () => {
      document.dispatchEvent(new Event('visibilitychange'));
      await settled();
      return [sent.length, ids().at(0), ids().at(-1)];
    };
    // Coming back at once sends nothing more: two queries and the old rows.
    expect(await comeBack()).toEqual([2, 1, 13]);
    vi.setSystemTime(new Date('2027-01-01T08:00:00+01:00'));
    // By morning both pages read so far are asked for again, which makes four queries and the rows
    // 21 to 32.
    expect(await comeBack()).toEqual([4, 21, 32]);
  });
});
