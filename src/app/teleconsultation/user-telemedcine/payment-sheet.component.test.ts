/*
 * Checks that a payment survives a change of the appointment's time, both between choosing a
 * currency and paying and during the payment itself. JoinVisit and the payment service are
 * replaced by plain objects, with real signals where the component reacts to changes.
 */
import { computed, signal } from '@angular/core';
import { TestBed } from '@angular/core/testing';
import { show } from '../../../testing/screen';
import type { TeleconsultRecord } from '../../records/teleconsult';
import { DrawerState } from '../../ui/panels/bottom-sheet/bottom-sheet.component';
import { TeleconsultPayments } from '../payments.service';
import { JoinVisit, Step } from './join-visit';
import { PaymentSheetComponent } from './payment-sheet.component';

it('a consultation that is moved while the patient chooses and pays is paid as he chose, and he goes on', async () => {
  const record = signal({ id: '8', datetime: '2026-12-23 10:00' } as TeleconsultRecord);
  // Builds a new object with the same id, so a comparison by reference would take it for another
  // consultation.
  const move = () => record.update((before) => ({ ...before, datetime: '2026-12-24 10:00' }));
  const visit = {
    record,
    rdv: computed(() => record() && { prix: 50, prix_euro: 20 }),
    step: signal(Step.Payment),
    drawerState: signal(DrawerState.Docked),
    paid: vi.fn(),
  };
  // The record changes after `lancerPay` has taken its copy and before the payment resolves.
  const pay = vi.fn(() => {
    move();
    return Promise.resolve(true);
  });
  TestBed.configureTestingModule({
    providers: [
      { provide: JoinVisit, useValue: visit },
      { provide: TeleconsultPayments, useValue: { pay } },
    ],
  });
  const screen = await show(PaymentSheetComponent);
  await screen.tap('20 €');
  // `rdv` is computed anew here with equal fees; the tick must stay on euros all the same.
  move();
  await screen.tap('Effectuer le paiement');
  expect(pay).toHaveBeenCalledWith(expect.objectContaining({ id: '8' }), '978');
  expect(visit.paid).toHaveBeenCalledOnce();
});
