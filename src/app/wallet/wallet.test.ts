/*
 * Checks the doctor's side of the wallet: asking for a payout, the list of payouts, the settings,
 * and the sums and texts made from amounts. Tests that need a screen begin with `open`, which
 * signs a doctor in, renders the component and resets the shared `toast` and `panels`. From there
 * a test plays the server: it answers the waiting requests by hand, in the order in which the code
 * sends them, and lets the screen come to rest before it looks. The remaining tests call plain
 * functions directly.
 */
import { Type } from '@angular/core';
import { TestBed } from '@angular/core/testing';
import { show } from '../../testing/screen';
import { broken, doctor, formOf, openedPanel, TestApp } from '../../testing/test-app';
import { DoctorAccount } from '../core/doctor-account.service';
import { PopUp, PopUps } from '../core/pop-ups.service';
import { StatusMessages } from '../core/status-messages';
import type { DoctorProfileRecord } from '../records/doctor-profile';
import type { TransactionRecord, TransferRecord } from '../records/wallet';
import { SettingsFormComponent } from './doctor-telemed-setting/settings-form.component';
import { ListTransactionComponent } from './list-transaction/list-transaction.component';
import { movementsOf, written } from './movements';
import { RoomWalletComponent } from './room-wallet/room-wallet.component';
import { TransactionRequestComponent } from './transaction-request/transaction-request.component';
import { total } from './transactions';

/**
 * Shared by the tests, so `open` clears its calls; `mockClear` keeps the implementation, which
 * still returns a promise that callers can await.
 */
const toast = vi.fn(() => Promise.resolve());
/** The inputs of the panels that were opened. */
let panels: object[];

/**
 * The sign-in and the doctor's record come before `show`, so that the component finds both when it
 * is created.
 */
async function open<T>(component: Type<T>, inputs: object = {}, record: DoctorProfileRecord = {}) {
  toast.mockClear();
  panels = [];
  // Notes the inputs and leaves the loader uncalled, so a test sees what a panel would be given
  // without rendering it.
  const modal = (_load: unknown, given: object) => {
    panels.push(given);
    return openedPanel(undefined);
  };
  const app = new TestApp(
    [],
    [
      { provide: PopUp, useValue: { close: vi.fn() } },
      { provide: PopUps, useValue: { toast, modal } },
    ],
  );
  await app.signIn(doctor);
  TestBed.inject(DoctorAccount).medecinData.set(record);
  return { app, screen: await show(component, inputs) };
}

it('asks for a payout once, and goes on only with one that exists', async () => {
  const { app, screen } = await open(TransactionRequestComponent, { solde: 300, rs: 10, trans: null });
  await screen.type('montant', '200');
  // Both taps start before any answer, as with an impatient finger. The single '200' expected
  // below shows that they lead to one request.
  await Promise.all([screen.tap('Envoyer'), screen.tap('Envoyer')]);
  /** Answers the next request with these payouts, or with this balance. */
  const list = async (...payouts: object[]) => {
    app.requests('virement/')[0]!.flush(payouts);
    await screen.rest();
  };
  // The empty list says that no payout is in course; the request that carries the amount goes out
  // after this answer.
  await list();
  const requests = app.requests('virement/');
  expect(requests.map((request) => formOf(request)['amount'])).toEqual(['200']);
  // A refusal shows the failure message and leaves the typed amount in its field for another try.
  requests[0]!.flush({ response: 'refused' });
  await screen.rest();
  expect({ failed: TestBed.inject(StatusMessages).PopUpShow.value, typed: screen.find('montant').value }).toEqual({
    failed: true,
    typed: '200',
  });
  // The balance that is left tells why.
  await list({ sold: 250, rs: 10 });
  // The balance has gone from 300 to 250, and the text gives it with three decimals. The 200 still
  // fits, so the same amount can be sent again.
  expect(screen.element.textContent).toContain('Vous avez 250.000 TND');
  await screen.tap('Envoyer');
  await list();
  // The request breaks off, which leaves open whether the server took it. The payouts are
  // therefore read again: '200.000' equals the 200 asked for once both are numbers, so payout 5
  // counts as the one just made, and no failure is shown.
  app.requests('virement/')[0]!.flush('', broken);
  await screen.rest();
  await list({ id_virement: '5', amount: '200.000', status: 'PENDING', upload: '', date_time: '2026-12-01 09:00:00' });
  expect(TestBed.inject(StatusMessages).PopUpShow.value).toBe(false);
  expect(screen.element.textContent).toContain('Vous devez télécharger');
});

it('asks for none beside one that another phone has asked for meanwhile, and shows that', async () => {
  const { app, screen } = await open(TransactionRequestComponent, { solde: 300, rs: 10, trans: null });
  await screen.type('montant', '200');
  await screen.tap('Envoyer');
  // Its 90 differs from the 200 typed here, so it can't be taken for this phone's own request.
  const payout = { id_virement: '5', amount: '90.000', status: 'PENDING', upload: 'a.png', date_time: '2026-12-01 09:00:00' };
  app.requests('virement/')[0]!.flush([payout]);
  await screen.rest();
  expect(toast).toHaveBeenLastCalledWith(expect.stringContaining('déjà en cours'), 5000);
  // Nothing was sent after the list had been read, and the step for the amount has given way to
  // the payout that exists.
  expect({ sent: app.requests('virement/'), amount: screen.all('app-amount-step').length }).toEqual({ sent: [], amount: 0 });
});

it('hands the balance of this moment to the next payout, and offers none before the answer', async () => {
  const { app, screen } = await open(ListTransactionComponent, { solde: 300, rs: 10 });
  // The balance and the payouts are asked for at the same address, so the form's `action` tells
  // them apart. Null makes the balance fail while the payouts still arrive.
  const answer = async (sold: number | null) => {
    for (const request of app.requests('virement/')) {
      if (formOf(request)['action'] === 'listtransfer') request.flush([]);
      else if (sold === null) request.flush('', broken);
      else request.flush([{ sold, rs: 10 }]);
    }
    await screen.rest();
  };
  const offered = () => screen.all('[aria-label="Nouvelle demande"]').length;
  expect(offered()).toBe(0);
  await answer(100);
  await screen.tap('Nouvelle demande');
  // The panel gets the 100 just answered, not the 300 that the component was opened with. Once it
  // has been opened, the button is gone, and the failed balance below doesn't bring it back.
  expect({ panels, offered: offered() }).toEqual({ panels: [{ solde: 100, rs: 10, trans: null }], offered: 0 });
  await answer(null);
  expect(offered()).toBe(0);
});

describe('the settings', () => {
  const record = { price_telemed: '50', duration_telemed: '20', rib: 'TN5908006035183598478815' };

  /** Saves, when a colleague's phone has left the record like this. */
  const save = async ({ app, screen }: Awaited<ReturnType<typeof open>>, now: DoctorProfileRecord = record) => {
    // Saving takes two requests: the first reads the record again, the second writes. The second
    // is returned unanswered, so that the test decides how it ends.
    await screen.tap('Enregistrer');
    app.requests('doctorInfos/')[0]!.flush([now]);
    await screen.rest();
    return app.requests('doctorInfos/')[0]!;
  };

  it('send an account back as it is now, and count only what was saved', async () => {
    const { app, screen } = await open(SettingsFormComponent, { record }, record);
    const known = TestBed.inject(DoctorAccount).medecinData;
    await screen.type('Honoraires', '60,5');
    // The price is what was typed, with its comma turned into a point. Duration and account come
    // from the record as just read, 30 and the colleague's account, not from the older one the
    // form was opened with.
    const refused = await save({ app, screen }, { ...record, duration_telemed: 30, rib: '10006035183598478831' });
    expect(formOf(refused)).toMatchObject({ price_telemed: '60.5', duration_telemed: '30', rib: '10006035183598478831', is_telemed: '1' });
    refused.flush({ error: 'x' });
    await screen.rest();
    // After the refusal there is no toast, and the record in memory is still the former one.
    expect({ told: toast.mock.calls.length, record: known() }).toEqual({ told: 0, record });
    const saved = await save({ app, screen });
    // Typed while the save is under way: the record must take over the 60.5 that was sent, not the
    // 70 now in the field.
    await screen.type('Honoraires', '70');
    saved.flush({ response: 'success' });
    await screen.rest();
    expect({ told: toast.mock.calls.length, price: known()?.price_telemed }).toEqual({ told: 1, price: 60.5 });
  });

  it('save nothing over a record that could not be read', async () => {
    const { app, screen } = await open(SettingsFormComponent, { record }, record);
    await screen.tap('Enregistrer');
    // An empty answer holds no record to merge the fields into, so no write follows and the
    // failure is shown.
    app.requests('doctorInfos/')[0]!.flush([]);
    await screen.rest();
    expect({ sent: app.requests('doctorInfos/'), told: TestBed.inject(StatusMessages).PopUpShow.value }).toEqual({ sent: [], told: true });
  });

  // The first account has 20 digits and is still refused, so the length alone doesn't decide; the
  // second has 19. In both cases the saved account is sent in its place and the doctor is told to
  // check. Spaces are taken out of the third, and an empty field is accepted and sent empty.
  it.each([
    ['08006035183598478831', record.rib, 'vérifier votre RIB'],
    ['1000603518359847883', record.rib, 'vérifier votre RIB'],
    ['10 006 035 1835984788 31', '10006035183598478831', 'avec succès'],
    ['', '', 'avec succès'],
  ])('send the account %j as %j', async (typed, rib, told) => {
    const { app, screen } = await open(SettingsFormComponent, { record }, record);
    await screen.type('(RIB)', typed);
    const request = await save({ app, screen });
    expect(formOf(request)['rib']).toBe(rib);
    request.flush({});
    await screen.rest();
    expect(String(toast.mock.calls)).toContain(told);
    // The field keeps the text as typed, spaces and refused digits included.
    expect(screen.find('(RIB)').value).toBe(typed);
  });
});

it('adds up payments with their millimes', () => {
  // Counted in whole millimes: 40100 + 35500 + 20200 + 0 = 95800, divided by 1000. A price may be
  // a string, and null counts as 0.
  expect(total([40.1, '35.5', 20.2, null].map((price) => ({ rdv: { price: price as number, currency: 788, datetime: '' } })))).toBe(95.8);
});

it('lists payments and payouts, the newest first, and what has no date last', () => {
  const paid = (date_time_transaction: string) => ({ date_time_transaction }) as TransactionRecord;
  const payout = (transfer_datetime: string | null) => ({ transfer_datetime, amount: 120 }) as TransferRecord;
  const list = movementsOf(
    [paid('2026-12-01 09:00:00'), paid(''), paid('2026-12-03 09:00:00')],
    [payout('2026-12-02 10:00:00'), payout('2026-12-03 09:00:00')],
  );
  // Characters 8 and 9 of the date are the day, and `retail` marks a payout. On the 3rd a payment
  // and a payout share the same time, and the payment comes first; the empty date leaves just '
  // in' at the end.
  expect(list.map(({ date_time_transaction, retail }) => `${date_time_transaction.slice(8, 10)} ${retail ? 'out' : 'in'}`)).toEqual([
    '03 in',
    '03 out',
    '02 out',
    '01 in',
    ' in',
  ]);
});

// Whole part and millimes are written apart, with the sign on the whole part alone. 49.9996 shows
// that rounding has to come before the split: it carries over to 50 and 000.
it.each([
  [1234.5, '1234', '500'],
  [-12.5, '-12', '500'],
  [49.9996, '50', '000'],
])('writes %j as %s and %s', (sold, s1, s2) => {
  expect(written(sold)).toEqual([s1, s2]);
});

it('names euros in the wallet, and looks at it again when the payouts are closed', async () => {
  const { app, screen } = await open(RoomWalletComponent);
  // `answer` reads this when it runs, so changing it before the tap changes the next balance.
  let sold = 50;
  const answer = async (payments: object[], status = '') => {
    app.requests('teleconsult/')[0]!.flush(payments);
    for (const request of app.requests('virement/')) {
      // A balance of 0 is answered without a balance record, which the wallet has to show as
      // 0.000. The payout goes to the request without `is_done`; the one for paid payouts gets an
      // empty list.
      if (formOf(request)['action'] === 'sold') request.flush(sold ? [{ sold, rs: 10 }] : { response: 'No data' });
      else request.flush(status && !formOf(request)['is_done'] ? [{ status, amount: 50 }] : []);
    }
    await screen.rest();
  };
  const rdv = { price: 25, currency: '978', datetime: '2026-12-01 18:00' };
  await answer([{ num_transaction: '1', date_time_transaction: '2026-12-01 09:00:00', patient: { name: 'Amal' }, rdv }]);
  expect(screen.element.textContent).toMatch(/50\.000 TND.*Amal en euro afin.*25\.000€/s);
  sold = 0;
  await screen.tap('Demander un virement');
  // Closing the payouts makes the wallet load again. This round has no payments, nothing left and
  // one pending payout, and the text must show all three.
  await answer([{ response: 'No Record Find!' }], 'PENDING');
  expect(screen.element.textContent).toMatch(/0\.000 TND.*Débours non signé.*Mes demandes.*Aucun mouvement financier/s);
});
