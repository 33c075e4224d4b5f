import { TestBed } from '@angular/core/testing';
import { EMPTY, of } from 'rxjs';
import { environment } from '../../../../environments/environment';
import { PageBrowser } from '../../../device/page-browser';
import { PopUp, PopUps } from '../../../core/pop-ups.service';
import { Requests } from '../../../core/requests.service';
import { BayFooterComponent } from './bay-footer.component';

const at = (path: string) => `${environment.webHost}${path}`;

it.each([
  ['paid', [at('/start'), at('/payment_ok?id=1')], [{ response: 'paid' }], [[true]]],
  ['not paid for the server', [at('/payment_ok')], [{ response: 'unpaid' }], [[false]]],
  ['refused by the bank', [at('/payment_ko?id=1')], null, [[false]]],
  ['closed before the end', [at('/payment_ok/more')], null, []],
])('a payment that is %s', async (_, pages, reply, results) => {
  vi.useFakeTimers();
  const close = vi.fn();
  const send = vi.fn().mockResolvedValue(reply);
  TestBed.configureTestingModule({
    providers: [
      { provide: PageBrowser, useValue: { open: () => ({ loads: pages.length ? of(...pages) : EMPTY, close: vi.fn() }) } },
      { provide: Requests, useValue: { read: send, expired: EMPTY } },
      { provide: PopUp, useValue: { close } }, { provide: PopUps, useValue: { toast: vi.fn() } },
    ],
  });
  const fixture = TestBed.createComponent(BayFooterComponent);
  fixture.componentRef.setInput('rdv', { id: '8', id_doctor: '5' });
  const done = fixture.componentInstance['lancerPay']();
  await vi.runAllTimersAsync();
  await done;
  vi.useRealTimers();
  expect(close.mock.calls).toEqual(results);
  expect(send.mock.calls).toEqual(reply ? [['teleconsult/', { action: 'checkPaid', id: '5', id_teleconsult: '8' }]] : []);
});
