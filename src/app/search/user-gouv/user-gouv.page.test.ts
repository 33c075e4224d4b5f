/*
 * Follows the list of places through a change of country. A place stored as an earlier choice must
 * lead the list without appearing twice, and the change must cause a new request by itself, with
 * the new country in its form.
 */
import { TestBed } from '@angular/core/testing';
import { show } from '../../../testing/screen';
import { formOf, TestApp } from '../../../testing/test-app';
import { CountryService } from '../../core/country.service';
import { DeviceStore } from '../../device/store';
import { UserGouvPage } from './user-gouv.page';

it('shows the places of the country that is chosen in the side menu, those chosen before first', async () => {
  const app = new TestApp();
  const sousse = { id_location: '7', name: 'Sousse', name_ar: 'سوسة' };
  await TestBed.inject(DeviceStore).set('villes', [{ id: '7', data: sousse }]);
  const screen = await show(UserGouvPage);
  screen.fixture.componentInstance.ionViewWillEnter();
  await screen.rest();
  const [tunisian] = app.requests('locations/');
  expect(formOf(tunisian!)['country']).toBe('tn');
  tunisian!.flush([{ id_location: '1', name: 'Tunis', name_ar: 'تونس' }, sousse]);
  await screen.rest();
  // The answer had Tunis first; Sousse moves up because it is in the history.
  expect(screen.texts('li')).toEqual(['Sousse', 'Tunis']);

  await TestBed.inject(CountryService).setPays('ma');
  await screen.rest();
  const [moroccan] = app.requests('locations/');
  expect(formOf(moroccan!)['country']).toBe('ma');
  moroccan!.flush({ response: 'No Record Find!' });
  await screen.rest();
  // Sousse is still in the history, but it disappears too, since this country does not offer it.
  expect(screen.texts('li')).toEqual([]);
});
