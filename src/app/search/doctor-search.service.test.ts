import { TestBed } from '@angular/core/testing';
import { Router } from '@angular/router';
import { settled, TestApp } from '../../testing/test-app';
import { PopUps } from '../core/pop-ups.service';
import { DeviceStore } from '../device/store';
import { DoctorSearchService } from './doctor-search.service';

const tunis = { id_location: '1', name: 'Tunis', name_ar: 'تونس' };
const speciality = (id: string) => ({ id, name: id, name_ar: id });

it('leads to the speciality chosen last, and nobody away from where he has gone meanwhile, or beneath a panel', async () => {
  const app = new TestApp([{ path: '**', children: [] }]);
  const search = TestBed.inject(DoctorSearchService);
  await TestBed.inject(DeviceStore).set('gouv', JSON.stringify(tunis));
  void search.toDoctors(speciality('29'));
  void search.toDoctors(speciality('13'));
  await settled();
  // The replies come in reverse order. "13" is answered first and navigates; "29" then finds that
  // a newer pick has started and returns false, so one page is recorded.
  const [first, second] = app.requests('locations/');
  second?.flush([tunis]);
  first?.flush([tunis]);
  await settled();
  expect(app.opened.map(({ path, query }) => [path, query['id']])).toEqual([['/user-doctor', '13']]);

  void search.toDoctors(speciality('29'));
  await settled();
  await TestBed.inject(Router).navigateByUrl('/user-dashbord');
  app.requests('locations/')[0]?.flush([tunis]);
  await settled();
  expect(app.opened).toHaveLength(1);

  void search.toDoctors(speciality('29'));
  await settled();
  TestBed.inject(PopUps).shown.add({ blocker: false, close: () => Promise.resolve() });
  app.requests('locations/')[0]?.flush([tunis]);
  await settled();
  expect(app.opened).toHaveLength(1);
});
