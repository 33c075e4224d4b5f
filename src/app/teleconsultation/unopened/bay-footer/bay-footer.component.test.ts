/*
 * Runs the payment button through four endings and checks two things: what the modal is closed
 * with, and whether the server was asked. The payment page is replaced by a list of addresses that
 * load one after the other, and the server by a mock with one fixed reply.
 */
import { TestBed } from '@angular/core/testing';
import { EMPTY, of } from 'rxjs';
import { environment } from '../../../../environments/environment';
import { show } from '../../../../testing/screen';
import { PopUp, PopUps } from '../../../core/pop-ups.service';
import { Requests } from '../../../core/requests.service';
import { PageBrowser } from '../../../device/page-browser';
import { BayFooterComponent } from './bay-footer.component';

const at = (path: string) => `${environment.webHost}${path}`;

// Each row holds the addresses loaded, the server's reply and the arguments expected for `close`.
// A null reply also means that no request is expected: a refusal by the bank needs no check. The
// last row guards the comparison of whole paths: `/payment_ok/more` is no ending, so the modal
// isn't closed at all.
it.each([
  ['paid', [at('/start'), at('/payment_ok?id=1')], [{ response: 'paid' }], [[true]]],
  ['not paid for the server', [at('/payment_ok')], [{ response: 'unpaid' }], [[false]]],
  ['refused by the bank', [at('/payment_ko?id=1')], null, [[false]]],
  ['closed before the end', [at('/payment_ok/more')], null, []],
])('a payment that is %s', async (_, pages, reply, results) => {
  const close = vi.fn();
  const send = vi.fn().mockResolvedValue(reply);
  TestBed.configureTestingModule({
    providers: [
      { provide: PageBrowser, useValue: { open: () => ({ loads: pages.length ? of(...pages) : EMPTY, close: vi.fn() }) } },
      { provide: Requests, useValue: { read: send, expired: EMPTY } },
      { provide: PopUp, useValue: { close } },
      { provide: PopUps, useValue: { toast: vi.fn() } },
    ],
  });
  const screen = await show(BayFooterComponent, { rdv: { id: '8', id_doctor: '5' } });
  // The tap isn't awaited, because waits inside the payment stand still until the fake timers are
  // run below.
  vi.useFakeTimers();
  void screen.tap('Effectuer le paiment');
  await vi.runAllTimersAsync();
  vi.useRealTimers();
  expect(close.mock.calls).toEqual(results);
  // Compares the first two arguments alone. `id` is the doctor's, 5, and `id_teleconsult` is the
  // teleconsultation's, 8.
  expect(send.mock.calls.map(([endpoint, fields]: unknown[]) => [endpoint, fields])).toEqual(
    reply ? [['teleconsult/', { action: 'checkPaid', id: '5', id_teleconsult: '8' }]] : [],
  );
});
