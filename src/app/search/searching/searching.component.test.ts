/*
 * Checks that the acts offered under a speciality belong to that speciality, even when the request
 * for the next ones fails.
 */
import { TestBed } from '@angular/core/testing';
import { show } from '../../../testing/screen';
import { broken, openedPanel, TestApp } from '../../../testing/test-app';
import { PopUp, PopUps } from '../../core/pop-ups.service';
import { DeviceStore } from '../../device/store';
import { SearchingComponent } from './searching.component';

const speciality = (id: string, name: string) => ({ id, name, name_ar: name });

it('offers no acts of the speciality before', async () => {
  const app = new TestApp([], [{ provide: PopUp, useValue: new PopUp() }]);
  // Has to be stored before the component is shown, since it reads the speciality once, when it
  // starts.
  await TestBed.inject(DeviceStore).set('speciality', speciality('29', 'Dentiste'));
  const screen = await show(SearchingComponent, { from: 'doctor' });
  app.requests('doctors/')[0]!.flush({ acts: [{ id_acte: '1', title: 'Détartrage', title_ar: '' }] });
  await screen.rest();
  expect(screen.texts('app-chips button')).toEqual(['Détartrage']);

  vi.spyOn(TestBed.inject(PopUps), 'modal').mockReturnValue(openedPanel(speciality('13', 'Cardiologue')) as never);
  await screen.tap('Dentiste');
  // With a failed answer nothing overwrites the old acts, so "Détartrage" can only be gone because
  // it was cleared before asking.
  app.requests('doctors/')[0]!.flush('', broken);
  await screen.rest();
  expect([screen.texts('.pick'), screen.texts('app-chips button')]).toEqual([['Cardiologue'], []]);
});
