/*
 * Drives the booking panel from typed digits to the requests it sends, then answers those by hand
 * to see what becomes of the stored draft, the panel and the status message. Every test begins
 * with open(), which builds the app, stores the draft and enters the panel; the other helpers need
 * what it sets up. type() fills the code boxes, bookings() picks up what the component sent, the
 * test flushes an answer, and rest() waits for its consequences. The mocks close and taken outlive
 * a single test: open() clears the calls of close, but an answer given to taken lasts until a test
 * puts it back.
 */
import { ComponentFixture, TestBed } from '@angular/core/testing';
import { NEVER } from 'rxjs';
import { speakFrench } from '../../../testing/screen';
import { broken, formOf, liveAt, patient, settled, TestApp } from '../../../testing/test-app';
import { PatientAccount } from '../../core/patient-account.service';
import { PopUp } from '../../core/pop-ups.service';
import { StatusMessages } from '../../core/status-messages';
import { DeviceStore } from '../../device/store';
import { TextMessages } from '../../device/text-messages';
import { DoctorProfiles } from '../../doctors/doctor-profiles.service';
import type { BookingDraft } from '../../records/booking-draft';
import { BookingCode } from '../booking-code.service';
import { BookingDrafts } from '../booking-draft.service';
import { UserRdvVerifComponent } from './user-rdv-verif.component';

/**
 * The date is day first, so this is 5 February 2026. With telemed at 0 the booking goes to
 * addRdv/, with 1 to Teleconsult/. A motif whose id_motif is 0 counts as the patient's own words
 * and is sent as text, not as a number.
 */
const draft = {
  date: '05-02-2026',
  time: '09:30',
  doctor: { id: '4', name: 'Salma', speciality: 'Cardiologue' },
  verif: 1,
  phone: '20123456',
  email: '',
  tun: true,
  telemed: 0,
  name: 'Awa',
  for: null,
  motif: { id_motif: 0, motif: 'Vertiges', motif_ar: 'Vertiges' },
};

let app: TestApp;
let fixture: ComponentFixture<UserRdvVerifComponent>;
const close = vi.fn(() => Promise.resolve());
/**
 * By default only 10:00 is taken, so the draft's 09:30 is free and a refusal is not put down to
 * the time.
 */
const taken = vi.fn(() => Promise.resolve(['10:00']));
const page = () => fixture.nativeElement as HTMLElement;
const stored = () => TestBed.inject(DeviceStore).get('RdvNonConfirm');
/**
 * The tests count on a request being handed over once: after a flush, the next call's first entry
 * is a newer one. Spreading copies own properties only, so flush is named here and bound to the
 * request it belongs to.
 */
const bookings = () => app.requests('addRdv/').map((one) => ({ ...one, fields: formOf(one), flush: one.flush.bind(one) }));

async function rest(): Promise<void> {
  await settled();
  await fixture.whenStable();
}

/**
 * Types one digit per box, beginning at the box with index from: type('8', 3) changes only the
 * fourth. It waits after each digit so that the component has reacted before the next one comes.
 */
async function type(digits: string, from = 0): Promise<void> {
  const boxes = page().querySelectorAll<HTMLInputElement>('app-code-boxes input');
  for (const [nth, data] of [...digits].entries()) {
    const box = boxes[from + nth]!;
    // A script can write into a read-only box where a patient can't. Without this line the tests
    // of a locked code would pass digits that nobody could type.
    if (box.readOnly) continue;
    box.value = data;
    box.dispatchEvent(new InputEvent('input', { data }));
    await fixture.whenStable();
  }
}

/**
 * The change reaches the component's input but not the device's store, which holds the plain
 * draft. That is why tests compare stored() with draft itself.
 */
async function open(change: Partial<BookingDraft> = {}): Promise<void> {
  close.mockClear();
  app = new TestApp(
    [],
    [
      { provide: PopUp, useValue: { close } },
      { provide: DoctorProfiles, useValue: { taken } },
      { provide: TextMessages, useValue: { appHash: () => Promise.resolve(''), next: () => NEVER } },
    ],
  );
  await speakFrench();
  await TestBed.inject(DeviceStore).set('RdvNonConfirm', draft);
  fixture = TestBed.createComponent(UserRdvVerifComponent);
  fixture.componentRef.setInput('draft', { ...draft, ...change });
  fixture.detectChanges();
  // Ionic calls this hook when it shows a page, and createComponent() doesn't. Without it the
  // panel would not listen for the code from a text message.
  fixture.componentInstance.ionViewDidEnter();
  await rest();
}

// The day before the appointment, so that book() doesn't take the time for over unless a test
// moves the clock on.
liveAt('2026-02-04T08:00:00Z');

// The last column is the status of the message shown. Where it is empty, book() got a reply
// without an id and marks the code as wrong; with 'wifi' or 'session' the call itself failed,
// book() ended early, and the boxes stay locked with the same code.
it.each<[string, object | null, number, string]>([
  ['a server’s own word', { response: 'Code incorrect' }, 200, ''],
  ['an error', { error: 'code' }, 200, ''],
  ['a status of its own', { error: 'code' }, 403, ''],
  ['another one', null, 422, ''],
  ['an empty answer', null, 200, 'wifi'],
  ['too many tries', null, 429, 'wifi'],
  ['an earlier request without an answer', null, 400, 'session'],
])('takes only a reply with an id for a booking, and %s for what it is', async (_, reply, status, said) => {
  const wrongCode = !said;
  await open();
  await type('1234');
  bookings()[0]?.flush(reply, { status, statusText: '-' });
  await rest();
  expect({ closed: close.mock.calls.length, draft: await stored(), motives: app.requests('insertMotif/').length }).toEqual({
    closed: 0,
    draft,
    motives: 0,
  });
  // A wrong code can be corrected at once; after any other failure the same one goes again.
  expect({
    wrong: page().textContent!.includes('Code invalide'),
    locked: page().querySelector<HTMLInputElement>('app-code-boxes input')!.readOnly,
    said: TestBed.inject(StatusMessages).dialogServiceData().status,
  }).toEqual({ wrong: wrongCode, locked: !wrongCode, said });
});

it('says that the time is taken in whatever word a server refuses it, but believes one that refuses the code', async () => {
  await open();
  const drafts = TestBed.inject(BookingDrafts);
  // A name in the form's data shows later that giving up the time empties the draft but keeps the
  // person.
  drafts.person.update((person) => ({ ...person, nom: 'Youssef' }));
  // The patient may have taken it himself: only the answer got lost.
  taken.mockResolvedValue(['10:00', '09:30']);
  // "Code expiré" contains "code", so isTaken() says no before it looks at the taken times,
  // although 09:30 is now among them.
  await type('1234');
  bookings()[0]?.flush({ response: 'Code expiré' });
  await rest();
  expect([page().textContent.includes('Code invalide'), close.mock.calls.length]).toEqual([true, 0]);
  // "refusé" doesn't mention the code, so this time the taken times are asked for. 09:30 is among
  // them, and the panel closes.
  await type('5678');
  bookings()[0]?.flush({ response: 'refusé' });
  await rest();
  // The mock is shared and open() doesn't reset it: left as it was, 09:30 would look taken in the
  // tests that follow.
  taken.mockResolvedValue(['10:00']);
  expect(taken).toHaveBeenLastCalledWith('4', '2026-02-05', { quiet: true });
  // The next time is for the same person.
  expect({ closed: close.mock.calls.length, draft: await stored(), name: drafts.person().nom }).toEqual({
    closed: 1,
    draft: null,
    name: 'Youssef',
  });
  expect(TestBed.inject(StatusMessages).dialogServiceData().text).toContain("n'est plus disponible");
});

it('books once, with the code as typed, whatever the phone reads meanwhile', async () => {
  await open();
  await type('1234');
  // The booking is still unanswered, so the subscription in ionViewDidEnter() drops these digits.
  // Otherwise the same code would book a second time.
  TestBed.inject(BookingCode).SmsReciverCode.next([...'1234']);
  await rest();
  const [booking, ...more] = bookings();
  expect(more).toEqual([]);
  expect(booking?.fields).toEqual(
    expect.objectContaining({ action: 'rdv', date: '05-02-2026', time: '09:30', code: '1234', idd: '4', tocall: '1', notified: '1' }),
  );
  // A visitor has no patient number, and the field must be absent rather than sent empty.
  expect(booking?.fields).not.toHaveProperty('idp');
  booking?.flush({ id: '900' });
  await rest();
  expect(close).toHaveBeenCalledWith({ DissmisAll: true });
  // For a visitor the success screen opens on tab 0 and the login page comes next; a signed-in
  // patient would get tab 2 and his agenda.
  expect({ draft: await stored(), screens: app.opened.map(({ path }) => path), panels: app.panels }).toEqual({
    draft: null,
    screens: ['/new-login'],
    panels: [{ doctor: draft.doctor, id: '900', activeTabIndex: 0 }],
  });
  const [motive] = app.requests('insertMotif/');
  expect(formOf(motive!)).toEqual(expect.objectContaining({ i_appointment: '900', i_motif: '', autre: 'Vertiges' }));
  // The reason is sent apart from the booking, after it has succeeded. When it is refused, the
  // patient is only told to write to the doctor, and the appointment stands.
  motive!.flush({ error: 'x' });
  await settled();
  expect(TestBed.inject(StatusMessages).dialogServiceData().text).toContain('précisez-le-lui dans un message');
});

it('books no time that has passed while the panel lay open', async () => {
  await open();
  // 09:00 UTC is 10:00 in Tunis, half an hour past the draft's 09:30. book() then answers itself
  // with 'not_available', so nothing is sent and the panel closes as for a taken time.
  vi.setSystemTime(new Date('2026-02-05T09:00:00Z'));
  await type('1234');
  await rest();
  expect({ sent: bookings().length, closed: close.mock.calls.length, draft: await stored() }).toEqual({ sent: 0, closed: 1, draft: null });
  expect(TestBed.inject(StatusMessages).dialogServiceData().text).toContain("n'est plus disponible");
});

it('finishes a booking whose panel was left', async () => {
  await open({ telemed: 1, pays: 'ma' });
  await type('1234');
  // Leaving ends the wait for text messages, but not the booking under way: its promise goes on,
  // and complete() still clears the draft and opens the success screen.
  fixture.componentInstance.ionViewWillLeave();
  fixture.destroy();
  const [booking] = app.requests('Teleconsult/');
  expect(formOf(booking!)).toEqual(expect.objectContaining({ action: 'new', telecountry: 'MA', code: '1234' }));
  booking?.flush({ id: 901 });
  await settled();
  expect({ draft: await stored(), panels: app.panels }).toEqual({ draft: null, panels: [expect.objectContaining({ id: 901 })] });
});

// The last column holds the numbers that the account is asked to take over. A Tunisian booking is
// compared by phone, another by e-mail, where capitals make no difference; a teleconsultation's
// number gets "TC" in front.
it.each<[string, Partial<BookingDraft>, string[]]>([
  ['by his phone number', {}, ['900']],
  ['by his address', { tun: false, phone: '', email: 'Awa@example.tn' }, ['900']],
  ['by another’s address', { tun: false, phone: '', email: 'ali@example.tn' }, []],
  ['by video', { telemed: 1 }, ['TC900']],
])('ties a booking made %s to the account of a visitor who signs in before the answer', async (_, contact, asked) => {
  await open(contact);
  await type('1234');
  const [booking] = [...bookings(), ...app.requests('Teleconsult/')];
  // book() notes whether he is a visitor before it sends. Signing in afterwards therefore still
  // leaves the booking to be tied to the account, while the page that opens at the end is already
  // the patient's.
  await app.signIn(patient);
  TestBed.inject(PatientAccount).medecinData.set({ phone: '+216 20 123 456', email: 'awa@example.tn' });
  booking!.flush({ id: '900' });
  await settled();
  const linked = app.requests('patient/rdv/');
  expect(linked.map((one) => formOf(one)['idrdv'])).toEqual(asked);
  for (const one of linked) one.flush({});
  await settled();
  expect(app.opened.map(({ path }) => path)).toEqual(['/user-agenda']);
});

it.each<[string, number, string]>([
  ['a visit', 0, '900'],
  ['a teleconsultation', 1, 'TC900'],
])('finds %s that was booked though the answer got lost', async (_, telemed, id_appointment) => {
  await open({ telemed });
  // Only a signed-in patient's booking goes through once(), which can look among his appointments
  // for one whose answer got lost.
  await app.signIn(patient);
  await type('1234');
  const [booking] = [...bookings(), ...app.requests('Teleconsult/')];
  booking!.flush('', broken);
  await rest();
  // The look at his appointments fails too, so it stays unknown whether the booking was made, and
  // the next try has to find out first.
  app.requests('patient/rdv/')[0]!.flush('', broken);
  await rest();
  // He has another code sent.
  page().querySelector<HTMLElement>('ion-button[fill=clear]')!.click();
  await rest();
  // Codes are requested at addRdv/ as well, with another action. That is why bookings() finds this
  // request even for a teleconsultation.
  bookings()[0]!.flush({});
  await rest();
  await type('5678');
  const other = { id_appointment: '899', id_doctor: '4', date_time: '2026-02-05 09:30', status_id: 4 };
  // Both entries have the right doctor and time, but the one with status_id 4 comes first and must
  // be passed over. booked() takes "TC" off the other, so TC900 and 900 both open as 900.
  app.requests('patient/rdv/')[0]!.flush({ appointment: [other, { ...other, id_appointment, status_id: 0 }] });
  await rest();
  expect({ again: [...bookings(), ...app.requests('Teleconsult/')], panels: app.panels }).toEqual({
    again: [],
    panels: [expect.objectContaining({ id: '900' })],
  });
});

it.each([
  ['refuses it', 400],
  ['has nothing to say to it', 200],
])('a patient’s booking stays unfinished when the server %s', async (_, status) => {
  await open();
  await app.signIn(patient);
  await type('1234');
  // send() notes the draft as sent before the request leaves. After an answer that makes no
  // appointment, the store must hold the plain draft again.
  bookings()[0]!.flush(null, { status, statusText: '-' });
  await rest();
  expect(await stored()).toEqual(draft);
});

it('sends a refused code again only once it has been corrected', async () => {
  await open();
  await type('1234');
  bookings()[0]?.flush({ response: 'invalid_code' });
  await rest();
  // With another digit in its middle the code is complete again, and may still be wrong at its end.
  await type('', 1);
  // 1234 becomes 1534. The code is complete, yet it waits for the patient to submit the form.
  await type('5', 1);
  expect(bookings().length).toBe(0);
  page().querySelector('form')!.requestSubmit();
  const [tapped] = bookings();
  expect(tapped?.fields['code']).toBe('1534');
  tapped?.flush({ response: 'invalid_code' });
  await rest();
  expect(page().textContent).toContain('Code invalide');
  // The boxes now read 5674, which is complete but half corrected: the error goes away, and
  // nothing is sent until the last box is typed in.
  await type('567');
  expect(page().textContent).not.toContain('Code invalide');
  expect(bookings().length).toBe(0);
  await type('8', 3);
  const [corrected] = bookings();
  expect(corrected?.fields['code']).toBe('5678');
  corrected?.flush({ response: 'invalid_code' });
  await rest();
  // The text message comes after all.
  TestBed.inject(BookingCode).SmsReciverCode.next([...'9012']);
  // No call is under way now, so the digits from the message replace the typed ones and are sent
  // without a tap.
  await rest();
  const [read] = bookings();
  expect(read?.fields['code']).toBe('9012');
  read?.flush({ response: 'invalid_code' });
  await rest();
  // A new one finds the boxes empty.
  page().querySelector<HTMLElement>('ion-button[fill=clear]')!.click();
  await rest();
  bookings()[0]?.flush({ response: 'success' });
  await rest();
  expect([...page().querySelectorAll<HTMLInputElement>('app-code-boxes input')].map(({ value }) => value).join('')).toBe('');
  expect(page().textContent).not.toContain('Code invalide');
});

it('takes a new code after a booking call without an answer: one for two taps, for the number’s own country', async () => {
  await open({ pays: 'ma' });
  await type('1234');
  bookings()[0]?.flush('', broken);
  await rest();
  // After a call without an answer the boxes are locked, so this digit goes nowhere and no other
  // code can be sent.
  await type('5');
  expect(bookings()).toHaveLength(0);
  const again = page().querySelector<HTMLElement>('ion-button[fill=clear]')!;
  again.click();
  // The first tap starts the waiting time before anything is sent, so the second one finds it
  // running and stops there.
  again.click();
  await rest();
  const [code, ...more] = bookings();
  expect(more).toEqual([]);
  // The draft's own country goes before the one the country service knows.
  expect(code?.fields).toEqual(expect.objectContaining({ action: 'code', phone: '20123456', pays: 'ma' }));
  code?.flush({ response: 'success' });
  await rest();
  await type('5678');
  again.click();
  expect(bookings().map(({ fields }) => fields)).toEqual([expect.objectContaining({ action: 'rdv', code: '5678', pays: 'ma' })]);
});
