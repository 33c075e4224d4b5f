/*
 * Runs `DoctorResults` against faked requests and a faked position, mostly to see that answers
 * arriving late, failing or coming in an unexpected order leave the right rows. Each faked doctor
 * carries its query and page in its id, so the list of ids tells which requests reached the
 * screen. The tests hold back or reject single answers and then compare those ids.
 */
import { TestBed } from '@angular/core/testing';
import { firstValueFrom, Subject } from 'rxjs';
import { CountryService } from '../../core/country.service';
import type { Fields } from '../../core/form';
import { Requests } from '../../core/requests.service';
import { Position } from '../../device/position';
import { DeviceStore } from '../../device/store';
import { DrivingDistances } from '../../doctors/driving-distances.service';
import { Locating } from '../../doctors/locating.service';
import type { LocationRecord } from '../../records/doctor-search';
import { DoctorSearchService } from '../doctor-search.service';
import { RecentChoices } from '../recent-choices.service';
import { DoctorResults } from './doctor-results';

const tunis: LocationRecord = { id_location: '1', name: 'Tunis', name_ar: 'تونس', parent: '0' };
const laMarsa: LocationRecord = { id_location: '14', name: 'La Marsa', name_ar: 'المرسى', parent: '1', id_speciality: '29' };
/**
 * The usual start: speciality 29 in governorate 1, without a name to look for.
 */
const dentists = { spec: '29', gouv: tunis, search: null };

/** Doctors named after the query and the page that brought them. */
function answer({ spe, gov, page, latlng }: Fields): unknown {
  // Speciality 29, governorate 1 and page 0 give "29-1-0a" and "29-1-0b"; with a position "near"
  // takes the place of the governorate.
  return ['a', 'b'].map((letter) => ({
    id: `${spe}-${latlng ? 'near' : gov}-${page}${letter}`,
    name: `Dr ${page}${letter}`,
    name_ar: null,
    lat: 36.8,
    lng: 10,
    distance: '',
  }));
}

function setUp() {
  // A spy, so that a test can replace a single answer or read back the fields that were sent.
  const send = vi.fn((_endpoint: string, fields: Fields) => Promise.resolve(answer(fields)));
  // Has no default answer: a test that needs a position must set one itself.
  const locate = vi.fn<() => Promise<{ latitude: number; longitude: number } | null>>();
  const provide = (provided: unknown, useValue: object) => ({ provide: provided, useValue });
  TestBed.configureTestingModule({
    providers: [
      provide(Requests, { list: send }),
      provide(Locating, { locate }),
      provide(CountryService, { chosen: () => Promise.resolve('tn') }),
      provide(DoctorSearchService, { places: () => Promise.resolve([laMarsa]) }),
      provide(RecentChoices, { read: () => Promise.resolve([]), add: () => Promise.resolve() }),
      provide(DrivingDistances, { from: () => Promise.resolve(null) }),
      provide(Position, { place: () => Promise.resolve([{ area: 'Tunis', locality: 'La Marsa' }]) }),
      provide(DeviceStore, { set: () => Promise.resolve() }),
    ],
  });
  // Built by hand, so it needs the injection context to get at the providers above.
  const results = TestBed.runInInjectionContext(() => new DoctorResults());
  // `ids` reads the rows at the moment of the call, so it is to be called after the steps under
  // test.
  return { results, send, locate, ids: () => results.list.rows().map(({ id }) => id) };
}

it('shows each doctor once when near-me goes off before the position arrives', async () => {
  const { results, locate, ids } = setUp();
  await results.begin(dentists);
  // Holds the position back until `next`, so that both taps fall before it.
  const position = new Subject<{ latitude: number; longitude: number }>();
  locate.mockReturnValue(firstValueFrom(position));
  // Neither call is awaited here: the second has to switch near-me off while the first still waits
  // for the position.
  const on = results.getGeolocation();
  const off = results.getGeolocation();
  position.next({ latitude: 36.8, longitude: 10.1 });
  await Promise.all([on, off]);
  // The rows are those of the governorate, once each, and none has "near" in its id.
  expect(ids()).toEqual(['29-1-0a', '29-1-0b']);
  expect(results.autore()).toBe(false);
});

it('drops the answer to an earlier speciality', async () => {
  const { results, send, ids } = setUp();
  const late = new Subject<unknown>();
  // Only the next request is held back; later ones get the usual answer at once.
  send.mockReturnValueOnce(firstValueFrom(late));
  const first = results.begin(dentists);
  // The first request must have gone out before the second query begins, or the second could take
  // the answer that is held back.
  await vi.waitFor(() => expect(send).toHaveBeenCalledTimes(1));
  await results.begin({ spec: '13', gouv: { ...tunis, id_location: '9' }, search: null });
  // Arrives when speciality 13 is already shown; letting it in would put ids beginning with "29-1"
  // into the list.
  late.next(answer({ spe: '29', gov: '1', page: 0 }));
  await first;
  expect(ids()).toEqual(['13-9-0a', '13-9-0b']);
});

it('keeps the delegations when a filter changes before they have come', async () => {
  const { results, ids } = setUp();
  // The filter changes in the same turn, before the first query has had any answer.
  const [first, filtered] = [results.begin(dentists), results.isCnam(true)];
  await Promise.all([first, filtered]);
  // One entry more than the single delegation that `places` gives.
  expect({ delegations: results.deleg().length, ids: ids() }).toEqual({ delegations: 2, ids: ['29-1-0a', '29-1-0b'] });
});

it('asks again for a page that failed', async () => {
  const { results, send, ids } = setUp();
  await results.begin(dentists);
  // Rejects one request only, so the next call of `more` gets its answer.
  send.mockRejectedValueOnce(new Error());
  await results.list.more();
  expect(results.list.state()).toBe('failed');
  await results.list.more();
  // Page 1 follows page 0 without a gap: the failed page was asked for again, not skipped.
  expect(ids()).toEqual(['29-1-0a', '29-1-0b', '29-1-1a', '29-1-1b']);
});

it('looks through the next pages for a name', async () => {
  const { results, ids } = setUp();
  // Names are built from page and letter, so "2b" first appears on page 2.
  await results.begin({ ...dentists, search: '2b' });
  for (const _page of [1, 2]) await results.list.more();
  // The rows of pages 0 and 1 were read but don't match, and of page 2 only one does.
  expect(ids()).toEqual(['29-1-2b']);
});

it('renews the list around the phone where the phone is by now', async () => {
  const { results, send, locate } = setUp();
  const places = [
    { latitude: 36.8, longitude: 10.1 },
    { latitude: 35.8, longitude: 10.6 },
  ];
  // One answer for the start and one for each of the two renewals, the last without a position.
  locate.mockResolvedValueOnce(places[0]!).mockResolvedValueOnce(places[1]!).mockResolvedValueOnce(null);
  // With governorate id 0 the list starts around the phone, without a call of `getGeolocation`
  // here.
  await results.begin({ ...dentists, gouv: { ...tunis, id_location: '0' } });
  for (let time = 0; time < 2; time++) await results.renew();
  // Where it can't be found any more, it was last.
  expect(send.mock.calls.map(([, { latlng }]) => latlng)).toEqual(['36.8,10.1', '35.8,10.6', '35.8,10.6']);
});

it('comes back to the governorate when the position is refused', async () => {
  const { results, locate, ids } = setUp();
  // Null is what `locate` gives when there is no position to be had.
  locate.mockResolvedValue(null);
  await results.begin({ ...dentists, gouv: { ...tunis, id_location: '0' } });
  expect({ aroundMe: results.autore(), loading: results.loading(), town: results.villeSelected() }).toEqual({
    aroundMe: false,
    loading: false,
    town: false,
  });
  // The list is still filled, by a query with governorate 0 in place of a position, so the ids
  // hold "0" and not "near".
  expect(ids()).toEqual(['29-0-0a', '29-0-0b']);
});
