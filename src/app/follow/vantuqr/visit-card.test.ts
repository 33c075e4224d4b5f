/*
 * Checks how a scanned address becomes a doctor and what the device keeps of the cards that were
 * read. A table feeds addresses to `doctorOnSite`; the second test runs the page itself with a
 * faked scanner, answers its requests by hand and then looks into the store.
 */
import { TestBed } from '@angular/core/testing';
import { environment } from '../../../environments/environment';
import { show } from '../../../testing/screen';
import { TestApp } from '../../../testing/test-app';
import { PopUps } from '../../core/pop-ups.service';
import { QrScanner } from '../../device/qr-scanner';
import { DeviceStore } from '../../device/store';
import { VantuqrPage } from './vantuqr.page';
import { doctorOnSite } from './visit-card';

const web = environment.webHost;

// The query is cut off before the number is sought: with `?from=card-5` left on, the second doctor
// would be 5 instead of 1001. The last address contains the web host but doesn't begin with it,
// hence null.
it.each([
  [`${web}/medecin/cardiologue-salma-ben-youssef-1001.html`, { id: '1001' }],
  [`${web}/medecin/salma-1001.html?from=card-5`, { id: '1001' }],
  [`${web}/+salma-ben-youssef+card`, { username: 'salma-ben-youssef' }],
  [`${web}/+salma`, { username: 'salma' }],
  [`${web}/inscription`, null],
  [`https://elsewhere.example/${web}/salma-1001.html`, null],
])('%s is the page of %j', (address, doctor) => expect(doctorOnSite(address)).toEqual(doctor));

it("remembers each doctor once, and nobody who doesn't exist", async () => {
  const [toast, modal] = [vi.fn(() => Promise.resolve()), vi.fn(() => ({ closed: Promise.resolve(undefined) }))];
  const app = new TestApp(
    [],
    [
      { provide: PopUps, useValue: { toast, modal } },
      { provide: QrScanner, useValue: { scan: () => Promise.resolve(`${web}/salma-1001.html`) } },
    ],
  );
  const screen = await show(VantuqrPage);
  for (const reply of [
    { response: 'No Record Find!' },
    { id: '1001', name: 'Salma', speciality: 'Cardiologue' },
    { id: '1001', name: 'Salma', speciality: 'Cardiologue' },
  ]) {
    screen.all('ion-content ion-button')[0]!.click();
    // The scan answers through a promise, so the request is looked for only after this rest.
    await screen.rest();
    app.requests('doctorDetails/')[0]!.flush(reply);
    await screen.rest();
  }
  // The unknown doctor causes the one toast; the known one is shown at both scans, though the
  // store keeps a single entry.
  expect({ refused: toast.mock.calls.length, shown: modal.mock.calls.length }).toEqual({ refused: 1, shown: 2 });
  expect(await TestBed.inject(DeviceStore).get('visit_card')).toEqual([expect.objectContaining({ id: '1001', name: 'Salma' })]);
});
