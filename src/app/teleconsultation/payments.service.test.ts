/*
 * Drives a whole payment with a faked payment page, server and toast, but the real device store,
 * and checks the result, the messages, the refresh of the agenda and the stored record. A second
 * table checks which fee is shown and in which currency it is paid.
 */
import { TestBed } from '@angular/core/testing';
import { EMPTY, of } from 'rxjs';
import { environment } from '../../environments/environment';
import { FirstScreen } from '../core/first-screen.service';
import { PopUps } from '../core/pop-ups.service';
import { type Quiet, Requests } from '../core/requests.service';
import { PageBrowser } from '../device/page-browser';
import { DeviceStore } from '../device/store';
import type { TeleconsultRecord } from '../records/teleconsult';
import { TeleconsultPayments } from './payments.service';
import { feeOf, paidIn } from './summary';

const back = `${environment.paymentReturn}ok`;
const success = 'Virement effectué avec succès';
const failure = "Le virement n'a pas abouti, veuillez réessayez.";

// Each row gives the addresses that the page loads, the server's answer afterwards, whether it
// counts as paid, and the toasts. Null for the addresses means that the first question already
// finds it paid, so no page opens. In the third row the way back is just a parameter inside the
// bank's address, which doesn't begin with it and so isn't a return.
it.each([
  ['paid', [back], 'paid', true, [success]],
  ['refused', [back], 'unpaid', false, [failure]],
  ['closed on the bank’s page, which carries the way back', [`https://bank.example/pay?back=${back}`], 'unpaid', false, []],
  ['closed after it was paid', [], 'paid', true, [success]],
  ['asked for again, as its answer had got lost', null, 'paid', true, [success]],
])('a payment that is %s', async (_, pages, response, paid, toasts) => {
  // Skips the three seconds that the service waits after a return before it asks the server again.
  vi.useFakeTimers();
  const toast = vi.fn();
  const open = vi.fn(() => ({ loads: of(...(pages ?? [])), close: vi.fn() }));
  const read = vi.fn().mockResolvedValue([{ response }]);
  // Before the first payment the server may have no answer.
  if (pages)
    read.mockImplementationOnce((_endpoint, _fields, options?: Quiet) =>
      options?.quiet ? Promise.resolve(null) : Promise.reject(new Error('no answer')),
    );
  TestBed.configureTestingModule({
    providers: [
      { provide: PageBrowser, useValue: { open } },
      { provide: Requests, useValue: { read, expired: EMPTY } },
      { provide: PopUps, useValue: { toast } },
    ],
  });
  const device = TestBed.inject(DeviceStore);
  // The stored id is a number and the one to be paid a text: both are compared as texts, so the
  // record is still found and marked.
  await device.set('User_telemed', { telekey: 'k', name: '', data: JSON.stringify({ id: 8, payed: 0 }) });
  const outdated = vi.fn();
  TestBed.inject(FirstScreen).shownAgain.subscribe(outdated);
  const run = TestBed.inject(TeleconsultPayments).pay({ id: '8', id_doctor: '5' }, '788');
  await vi.runAllTimersAsync();
  vi.useRealTimers();
  expect({ paid: await run, pages: open.mock.calls.length }).toEqual({ paid, pages: pages ? 1 : 0 });
  expect(toast.mock.calls.flat()).toEqual(toasts);
  // The agenda is told to renew itself after a payment alone, not after a refusal or a closed
  // page.
  expect(outdated.mock.calls).toEqual(paid ? [['/user-agenda']] : []);
  expect((JSON.parse((await device.get('User_telemed'))!.data) as TeleconsultRecord).payed).toBe(paid ? 1 : 0);
});

// The shown fee and the paying currency are chosen apart. The first row shows 20 in '978', as its
// currency says, yet is paid in '788', since prix is set. A prix of null, '' or '0' counts as none
// when prix_euro has a value, and then both are '978'. With neither there is no fee to show, and
// '788' remains.
it.each([
  [{ currency: 978, prix: 50, prix_euro: 20 }, { amount: 20, currency: '978' }, '788'],
  [{ currency: '788', prix: 50, prix_euro: 20 }, { amount: 50, currency: '788' }, '788'],
  [{ prix: null, prix_euro: 20 }, { amount: 20, currency: '978' }, '978'],
  [{ prix: '', prix_euro: 20 }, { amount: 20, currency: '978' }, '978'],
  [{ prix: '0', prix_euro: '20.5' }, { amount: '20.5', currency: '978' }, '978'],
  [{ prix: 50, prix_euro: 0 }, { amount: 50, currency: '788' }, '788'],
  [{ prix: null, prix_euro: null }, null, '788'],
])('the fees %o show as %o and are paid in %s', (fees, shown, currency) => {
  expect({ fee: feeOf(fees), currency: paidIn(fees) }).toEqual({ fee: shown, currency });
});
