/*
 * Checks that the strip of followed doctors vanishes once the follow list comes back empty. The
 * empty answer is tried in two shapes, null and an array holding only a message, and neither may
 * leave a former doctor behind or turn into a nameless entry.
 */
import { TestBed } from '@angular/core/testing';
import { patient, settled, TestApp } from '../../../testing/test-app';
import { VantuLinkService } from '../../follow/vantu-link.service';
import { DoctorSearchService } from '../doctor-search.service';
import { UserSpecialityPage } from './user-speciality.page';

it.each([[null], [[{ response: 'No Record Find!' }]]])(
  'shows a patient who follows nobody no doctors of the former one: %j',
  async (nobody) => {
    const app = new TestApp([], [{ provide: DoctorSearchService, useValue: {} }]);
    await app.signIn(patient);
    const follows = TestBed.inject(VantuLinkService);
    const page = TestBed.createComponent(UserSpecialityPage);
    const strip = () => page.nativeElement.querySelector('app-vantulink-thumbnail') as HTMLElement | null;
    const load = async (reply: object | null) => {
      void follows.getFollowers();
      await settled();
      app.requests('patientFollows/')[0]!.flush(reply);
      await settled();
      await page.whenStable();
    };
    // The strip has to appear first, or its absence at the end would prove nothing.
    await load([{ id_doctor: '7', firstname: 'Salma', lastname: 'Ben Youssef' }]);
    expect(strip()?.textContent).toContain('Salma Ben Youssef');
    await load(nobody);
    expect(follows.favorisList()).toEqual([]);
    expect(strip()).toBeNull();
  },
);
