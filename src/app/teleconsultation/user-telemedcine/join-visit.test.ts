/*
 * Plays a patient's way through `JoinVisit` against faked requests, from the key to the waiting
 * room. Each test starts with a signed-in patient and a phone that reads the text message at once;
 * some then change the session, the stored visit or the message. A call that needs a reply is
 * started without `await`, and `answer` then finds its request by the `action` field, replies and
 * lets the promises run on. What is checked is mostly the signals of the visit, the stored session
 * and the pages opened.
 */
import { TestBed } from '@angular/core/testing';
import { NEVER, of } from 'rxjs';
import { show } from '../../../testing/screen';
import { broken, formOf, liveAt, patient, settled, TestApp } from '../../../testing/test-app';
import { ThirdPartyApiService } from '../../account/third-party-api.service';
import { Session } from '../../core/session.service';
import { DeviceStore } from '../../device/store';
import { TextMessages } from '../../device/text-messages';
import { TelemedService } from '../../live/telemed.service';
import type { TeleconsultRecord } from '../../records/teleconsult';
import { DeviceCheck } from '../device-check';
import { IdentityStepComponent } from './identity-step.component';
import { JoinVisit, Step } from './join-visit';

const record: TeleconsultRecord = {
  id: '8',
  id_doctor: '5',
  key: 'abcdefghij',
  datetime: '2026-12-23 10:00',
  status: 'confirm',
  payed: 0,
  doctor: 'Dr Salma',
  patient: { id_patient: '7', name: 'Amal', phone: null },
};
liveAt('2026-12-23T08:00:00Z');

let app: TestApp;
let visit: JoinVisit;
let auth: Session;

beforeEach(() => {
  app = new TestApp(
    [],
    [
      DeviceCheck,
      JoinVisit,
      { provide: TextMessages, useValue: { appHash: () => Promise.resolve('a+b+c'), next: () => of('13579 est votre code') } },
    ],
  );
  auth = TestBed.inject(Session);
  auth.medecin.set({ data: patient });
  auth.authenticationState.next(true);
  visit = TestBed.inject(JoinVisit);
});

/** Answers the one request of this action; an error status answers with a failure. */
async function answer(action: string, reply: object | number): Promise<Record<string, FormDataEntryValue>> {
  // The request goes out only after the promises before it have run.
  await settled();
  const asked = app.requests('Teleconsult/').map((one) => ({ one, fields: formOf(one) }));
  const found = asked.filter(({ fields }) => fields['action'] === action);
  // Exactly one: this also catches a second tap that sends its request again.
  expect(found.length, action).toBe(1);
  const { one, fields } = found[0]!;
  if (typeof reply === 'number') one.flush(null, { status: reply, statusText: 'no' });
  else one.flush([reply]);
  await settled();
  return fields;
}

/**
 * The stored key decides whether `Verif` asks the server at once or first wants a name: only the
 * same key counts as known.
 */
const store = (telekey: string) => TestBed.inject(DeviceStore).set('User_telemed', { telekey, name: 'Amal', data: '{}' });

it('lets a patient in by the code of the text message, and the link is used up', async () => {
  TestBed.inject(ThirdPartyApiService).telekey.set('abcdefghij');
  // Can be awaited, since no name is known yet: `Verif` asks for one and sends nothing.
  await visit.begin('abcdefghij');
  expect(visit.step()).toBe(Step.Identity);
  visit.name.set('Amal');
  void visit.Verif();
  // Dropped by `alone`, as the first call of the same visit is still busy.
  void visit.Verif();
  expect(await answer('verif', { response: 'sent', phone: '20123456', code: 'ticket' })).toMatchObject({
    telekey: 'abcdefghij',
    name: 'Amal',
    id_patient: '7',
  });
  // Nobody types here: the digits read from the message start `join` through the subscription in
  // the constructor.
  expect(await answer('check', record)).toMatchObject({ telecode: '13579' });
  expect({ step: visit.step(), link: TestBed.inject(ThirdPartyApiService).telekey() }).toEqual({ step: Step.Payment, link: null });
  expect(await TestBed.inject(DeviceStore).get('User_telemed')).toEqual({
    telekey: 'abcdefghij',
    name: 'Amal',
    code: '13579',
    data: JSON.stringify(record),
  });
});

it('sends the text message once more, and takes the code that the patient types', async () => {
  // The message never arrives on the phone, which leaves typing the code.
  vi.spyOn(TestBed.inject(TextMessages), 'next').mockReturnValue(NEVER);
  await store('abcdefghij');
  // Awaiting this would hang, as it ends only after the reply given below.
  void visit.begin('abcdefghij');
  await answer('verif', { response: 'sent', phone: '20123456', code: 'ticket' });
  // The plus signs of the hash 'a+b+c' are sent as %2B. The phone and the code are the ticket from
  // the reply to 'verif', due again with each request for the message.
  const asked = { sms_code: 'a%2Bb%2Bc', phone: '20123456', code: 'ticket' };
  expect(await answer('code', { response: 'sent' })).toMatchObject(asked);
  // A minute passes.
  vi.setSystemTime(Date.now() + 60_000);
  // The clock has jumped, but the countdown shows it only at its next tick.
  await vi.waitFor(() => expect(visit.sms.timer$()).toBe(0), 5000);
  const screen = await show(IdentityStepComponent);
  // After a failure he may ask again at once.
  for (const reply of [{ error: 'x' }, { response: 'sent' }]) {
    // The button is in the page only at 0, so the second round also proves that the failure has
    // put the countdown back.
    await screen.tap('Renvoyer le code');
    expect(await answer('code', reply)).toMatchObject(asked);
  }
  expect([visit.step(), visit.sms.timer$()]).toEqual([Step.SmsCode, 59]);
  void visit.join([...'24680']);
  expect(await answer('check', record)).toMatchObject({ telecode: '24680' });
});

// The word alone decides nothing: the 'detail' request that follows does. If it finds the record,
// the name was wrong; if not, the key.
it.each([
  ['error', record, { step: Step.Identity, name: true, key: false }],
  ['No Record Find!', record, { step: Step.Identity, name: true, key: false }],
  ['No Record Find!', { response: 'No Record Find!' }, { step: Step.Key, name: false, key: true }],
])('refused with the word "%s", the patient hears whether his name or the key is wrong', async (response, known, told) => {
  await store('abcdefghij');
  void visit.begin('abcdefghij');
  await answer('verif', { response });
  await answer('detail', known);
  expect({ step: visit.step(), name: visit.erreur(), key: visit.wrongKey() }).toEqual(told);
});

it('goes on with a link although another teleconsultation is stored', async () => {
  await store('otherother');
  await visit.begin('abcdefghij');
  expect({ step: visit.step(), room: visit.room() }).toEqual({ step: Step.Identity, room: 'abcdefghij' });
  // The name 'Amal' came from the stored visit, and this key has now been asked about, so this
  // second call goes to the server.
  void visit.Verif();
  expect(await answer('verif', { ...record, payed: 2, response: 'confirm' })).toMatchObject({ telekey: 'abcdefghij' });
  expect(visit.step()).toBe(Step.Checklist);
});

it('keeps the way back into the room where the patient waits until the other one opens, with the patient’s name', async () => {
  await store('otherother');
  const back = async () => TestBed.inject(DeviceStore).get('User_telemed');
  // Connected to the other room, the patient counts as waiting there, and `enter` leaves the
  // stored session alone.
  TestBed.inject(TelemedService).connectSocket('join', { ...record, id: '1', key: 'otherother' });
  await visit.begin('abcdefghij');
  void visit.Verif();
  await answer('verif', { ...record, response: 'confirm' });
  expect((await back())?.telekey).toBe('otherother');
  // A record read later may lack the patient. The waiting room gets the one from the admission,
  // with only `payed` taken from the current record.
  visit.record.set({ ...record, patient: { id_patient: '', name: '', phone: null } });
  visit.paid();
  await visit.openWaitingRoom();
  const { telekey, data } = (await back())!;
  expect([telekey, JSON.parse(data)]).toEqual(['abcdefghij', expect.objectContaining({ patient: record.patient, payed: 1 })]);
});

// Only null, nothing stored, leads to the invitation. A stored false still means that someone has
// signed in here before.
it.each([
  [null, []],
  [false, ['/new-login']],
])('with "Auth" %j a link leads a visitor to %j: who has signed in before may have a password', async (before, opened) => {
  auth.medecin.set(null);
  auth.authenticationState.next(false);
  await TestBed.inject(DeviceStore).set('Auth', before);
  void visit.begin('abcdefghij');
  if (!opened.length) await answer('detail', record);
  await settled();
  expect({ invited: visit.step() === Step.Invitation, opened: app.opened.map(({ path }) => path) }).toEqual({
    invited: !opened.length,
    opened,
  });
});

it('shows the key for another try when its check fails', async () => {
  await store('abcdefghij');
  void visit.begin('abcdefghij');
  await settled();
  expect(visit.loaddata()).toBe(true);
  // `alone` swallows the failed request, so `begin` runs to its end and clears `loaddata`.
  await answer('verif', 500);
  expect({ loading: visit.loaddata(), step: visit.step(), room: visit.room() }).toEqual({
    loading: false,
    step: Step.Key,
    room: 'abcdefghij',
  });
});

it('drops the answer for a key that another link has replaced', async () => {
  await store('abcdefghij');
  void visit.begin('abcdefghij');
  await settled();
  // Taken before the second link, to be answered after it. Had the reply counted, 'confirm' would
  // have led on to Payment.
  const [late] = app.requests('Teleconsult/').filter((request) => formOf(request)['action'] === 'verif');
  void visit.begin('klmnopqrst');
  await settled();
  late!.flush([{ ...record, response: 'confirm' }]);
  await settled();
  expect({ step: visit.step(), room: visit.room() }).toEqual({ step: Step.Identity, room: 'klmnopqrst' });
});

it('says that the name is missing, and always leads out of the first tab', async () => {
  await visit.begin('');
  visit.room.set('abcdefghij');
  // The first call just asks for the name; only a second one for the same key calls it missing.
  await visit.Verif();
  expect({ step: visit.step(), nameMissing: visit.nameMissing() }).toEqual({ step: Step.Identity, nameMissing: false });
  visit.noSMS();
  expect(visit.back()).toBe(true);
  expect(visit.step()).toBe(Step.Key);
  await visit.Verif();
  expect({ step: visit.step(), nameMissing: visit.nameMissing() }).toEqual({ step: Step.Identity, nameMissing: true });
  visit.step.set(Step.Key);
  expect(visit.back()).toBe(false);
});

it('follows the practice that moves the consultation, or has got its fee, and leads home when it is called off', async () => {
  await store('abcdefghij');
  void visit.begin('abcdefghij');
  // The reply has no key. The visit fills in its own, with which the next 'detail' request is
  // sent.
  await answer('verif', { ...record, key: undefined, response: 'confirm' });
  void visit.renew();
  expect(await answer('detail', { ...record, datetime: '2026-12-24 11:00' })).toMatchObject({ telekey: 'abcdefghij' });
  expect([visit.record()?.datetime, visit.step(), app.opened]).toEqual(['2026-12-24 11:00', Step.Payment, []]);
  void visit.renew();
  await answer('detail', { ...record, payed: 1 });
  expect(visit.step()).toBe(Step.Checklist);
  // Its key has ended, which tells nothing yet.
  const look = async () => {
    void visit.renew();
    await answer('detail', { response: 'No Record Find!' });
    return app.requests('teleconsult/')[0]!;
  };
  (await look()).flush(null, broken);
  await settled();
  expect(app.opened).toEqual([]);
  (await look()).flush([{ ...record, status: 'Annulé' }]);
  await settled();
  expect(app.opened.at(-1)?.path).toBe('/user-dashbord');
});
