import { TestBed } from '@angular/core/testing';
import { NavController } from '@ionic/angular/nav-controller';
import { serveTexts } from '../../testing/screen';
import { broken, doctor, patient, settled, TestApp, tokenOf } from '../../testing/test-app';
import { DeviceStore } from '../device/store';
import { DoctorAccount } from './doctor-account.service';
import { FirstScreen } from './first-screen.service';
import { Loading } from './loading.service';
import { Session } from './session.service';

it('keeps a secretary on the loader, with another try, until the record of her doctor has come', async () => {
  const app = new TestApp();
  const account = TestBed.inject(DoctorAccount);
  const first = TestBed.inject(FirstScreen);
  first.setpUpRouting();
  await app.signIn({ ...doctor, id_secretary: '9' });
  await settled();
  for (const reply of [[], { response: 'No Record Find!' }, [{ response: 'x' }]]) {
    app.requests('doctorInfos/')[0]!.flush(reply);
    await settled();
    expect({
      opened: app.opened,
      record: account.medecinData(),
      loading: TestBed.inject(Loading).shown(),
      missing: first.missingDoctor(),
    }).toEqual({ opened: [], record: null, loading: false, missing: true });
    void first.getDetailsMedecinSec();
    await settled();
    expect(first.missingDoctor()).toBe(false);
  }
  app.requests('doctorInfos/')[0]!.flush([{ id: '4', lastname: 'Ben Youssef' }]);
  await settled();
  expect(app.opened.map(({ path }) => path)).toEqual(['/doctor-dash']);
  expect(account.medecinData()?.lastname).toBe('Ben Youssef');
});

it('asks for that record anew when she signs in once more', async () => {
  const app = new TestApp();
  const secretary = { ...doctor, id_secretary: '9' };
  TestBed.inject(FirstScreen).setpUpRouting();
  await app.signIn(secretary);
  await settled();
  app.requests('doctorInfos/')[0]!.flush('', broken);
  await settled();
  void TestBed.inject(Session).login({ email: 'a', password: 'b' });
  app.requests('login/')[0]!.flush({ response: { jwt: tokenOf({ ...secretary, id_token: 'new-secret' }) } });
  await settled();
  app.requests('doctorInfos/')[0]!.flush([{ id: '4' }]);
  await settled();
  expect(app.opened.map(({ path }) => path)).toEqual(['/doctor-dash']);
});

it('opens a doctor’s dashboard at once, and forgets the record that comes after he has left', async () => {
  const app = new TestApp();
  const account = TestBed.inject(DoctorAccount);
  TestBed.inject(FirstScreen).setpUpRouting();
  await app.signIn(doctor);
  await settled();
  expect(app.opened.map(({ path }) => path)).toEqual(['/doctor-dash']);
  void account.known();
  await settled();
  const [request] = app.requests('doctorInfos/');
  await TestBed.inject(Session).logout();
  request!.flush([{ id: '4', lastname: 'Ben Youssef' }]);
  await settled();
  expect(account.medecinData()).toBeNull();
});

it('opens a patient’s home, and loads his record', async () => {
  const app = new TestApp();
  TestBed.inject(FirstScreen).setpUpRouting();
  serveTexts();
  // Not his first start.
  await TestBed.inject(DeviceStore).set('lang', 'fr');
  await app.signIn(patient);
  await settled();
  expect([app.opened.map(({ path }) => path), app.requests('patientInfo/').length]).toEqual([['/user-dashbord'], 1]);
});

it('leads back to the page beneath, one for two quick presses, and home from a page that lies alone', async () => {
  const back = vi.fn();
  const navigateBack = vi.fn();
  new TestApp([], [{ provide: NavController, useValue: { back, navigateBack } }]);
  const first = TestBed.inject(FirstScreen);
  await first.back();
  first.canGoBack = () => true;
  for (let press = 0; press < 2; press++) await first.back();
  expect([navigateBack.mock.calls, back.mock.calls.length]).toEqual([[['/user-dashbord']], 1]);
});
