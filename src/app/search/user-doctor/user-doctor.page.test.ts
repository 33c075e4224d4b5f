/*
 * Checks that the doctor list is asked for again only after a long enough absence. The clock is
 * moved by hand and a visibility event plays the return, then the number of new requests is
 * compared with the wording on the card.
 */
import { ActivatedRoute, convertToParamMap } from '@angular/router';
import { of } from 'rxjs';
import { show } from '../../../testing/screen';
import { liveAt, TestApp } from '../../../testing/test-app';
import { UserDoctorPage } from './user-doctor.page';

liveAt('2026-12-31T16:00:00+01:00');

it('asks anew who is open when somebody comes back to the list after an hour', async () => {
  const ville = JSON.stringify({ id_location: '1', name: 'Tunis', parent: '0' });
  const app = new TestApp([], [{ provide: ActivatedRoute, useValue: { queryParamMap: of(convertToParamMap({ id: '29', ville })) } }]);
  const screen = await show(UserDoctorPage);
  screen.fixture.componentInstance.ionViewWillEnter();
  await screen.rest();
  app.requests('locations/').forEach((request) => request.flush([{ id_location: '14', name: 'La Marsa', parent: '1' }]));
  await screen.rest();
  // Answers whatever doctor requests are pending and returns their number, followed by the opening
  // texts on show.
  const answer = async (openclose: string) => {
    const requests = app.requests('doctors/');
    requests.forEach((request) => request.flush([{ id: '1', name: 'Salma', hours: '{}', openclose }]));
    await screen.rest();
    return [requests.length, ...screen.texts('app-doctor-card .opening')];
  };
  const comeBack = async (at: string) => {
    vi.setSystemTime(new Date(at));
    document.dispatchEvent(new Event('visibilitychange'));
    await screen.rest();
  };
  expect(await answer('Ouvert')).toEqual([1, 'Cabinet ouvert']);
  await comeBack('2026-12-31T16:30:00+01:00');
  // After half an hour nothing is asked, so the loop has no request to flush and the card keeps
  // its old text.
  expect(await answer('Fermé')).toEqual([0, 'Cabinet ouvert']);
  await comeBack('2026-12-31T20:00:00+01:00');
  expect(await answer('Fermé')).toEqual([1, 'Cabinet fermé']);
});
