/*
 * Checks that the list of followed doctors loads by itself, offers a retry after a failure, and
 * shows the doctor once the second answer is in.
 */
import { TestBed } from '@angular/core/testing';
import { show } from '../../../testing/screen';
import { broken, patient, TestApp } from '../../../testing/test-app';
import { PopUp } from '../../core/pop-ups.service';
import { VantuLinkService } from '../vantu-link.service';
import { VantulinkComponent } from './vantulink.component';

it('asks whom the patient follows where no home has done so, and again if that fails', async () => {
  const app = new TestApp([], [{ provide: PopUp, useValue: { close: vi.fn() } }]);
  await app.signIn(patient);
  const list = await show(VantulinkComponent);
  app.requests('patientFollows/')[0]!.flush('', broken);
  await list.rest();
  await list.tap('Réessayer');
  app.requests('patientFollows/')[0]!.flush([{ id_doctor: '4', firstname: 'Salma', lastname: 'Ben Youssef' }]);
  await list.rest();
  expect(list.texts('app-favoris-slide h3')).toEqual([expect.stringContaining('Salma Ben Youssef')]);
  // The answer must also reach the shared service, since a `loaded` of true is what keeps the next
  // opening from asking again.
  expect(TestBed.inject(VantuLinkService).loaded()).toBe(true);
});
