/*
 * Drives `EndpointService` against a fake HTTP backend and looks at what each reply does to the
 * promise, the message on screen, the session and the phone's storage. A test signs somebody in,
 * lets `checkToken` take up the session, starts a request and only then flushes its reply. That
 * gap lets some tests change the user while an answer is still on its way.
 */
import { HttpTestingController } from '@angular/common/http/testing';
import { TestBed } from '@angular/core/testing';
import { doctor, formOf, patient, settled, TestApp, tokenOf } from '../../testing/test-app';
import { DeviceStore } from '../device/store';
import type { SessionIdentity } from '../records/session';
import { EndpointService } from './endpoint.service';
import { LanguageService } from './language.service';
import { StoreService } from './store.service';

const errorTexts = { session: 'Session expirée', noDispo: 'Congé', blocked: 'Déjà pris', wifi: 'Réessayez', login: 'Refusé' };

describe('EndpointService', () => {
  let app: TestApp;
  let auth: EndpointService;
  let device: DeviceStore;

  beforeEach(async () => {
    // Every fetch gets these texts, whatever its address. The stub has to stand before a language
    // is chosen below, or the messages compared later would not be there.
    vi.stubGlobal('fetch', () => Promise.resolve({ json: () => Promise.resolve({ 'Erreur-status': errorTexts }) }));
    app = new TestApp();
    auth = TestBed.inject(EndpointService);
    device = TestBed.inject(DeviceStore);
    await TestBed.inject(LanguageService).choose('fr');
  });

  it.each<[SessionIdentity, number, string]>([
    [patient, 401, errorTexts.session],
    [patient, 400, errorTexts.blocked],
    [doctor, 402, errorTexts.noDispo],
    [patient, 500, errorTexts.wifi],
  ])('says once what went wrong (%o, %i)', async (identity, status, text) => {
    await app.signedIn(identity);
    await auth.checkToken(true);
    // The expectation is attached before the reply is flushed: a promise that rejects while nobody
    // listens would be reported as an unhandled error.
    const failure = expect(auth.send('doctors/', { page: 0, ville: undefined })).rejects.toThrow();
    const [request] = app.requests('doctors/');
    // Page 0 is sent as "0" and not dropped as empty, while the undefined `ville` is left out.
    expect(formOf(request!)).toEqual({ page: '0', api_key: 'sandbox', os: 'android' });
    request!.flush('', { status, statusText: 'Refused' });
    await failure;
    expect(auth.dialogServiceData().text).toBe(text);
    await settled();
    expect(auth.isAuthenticated()).toBe(status !== 401);
  });

  it('takes the message of a failure away when another try works, and no newer one', async () => {
    const answer = async (action: string, status: number) => {
      const reply = auth.send('patient/rdv/', { action }).catch(() => null);
      app.requests('patient/rdv/')[0]!.flush({}, { status, statusText: '-' });
      await reply;
      return auth.PopUpShow.value;
    };
    // The awaits run in order: a failed "cancel" shows the message, a successful "get" at the same
    // endpoint leaves it, and only a successful "cancel" takes it away.
    expect([await answer('cancel', 500), await answer('get', 200), await answer('cancel', 200)]).toEqual([true, true, false]);
    await answer('cancel', 500);
    // This newer message replaces that of the failure, so the success that follows has nothing of
    // its own to take away.
    auth.showNotifs('Agenda', 'agenda', false, 'success');
    expect(await answer('cancel', 200)).toBe(true);
  });

  it('says that a change was not confirmed, until another try is', async () => {
    await app.signedIn(patient);
    await auth.checkToken(true);
    const change = async (reply: object) => {
      const done = auth.change('patientInfo/', { action: 'edit' }).catch(() => 'failed');
      await settled();
      app.requests('patientInfo/')[0]!.flush(reply);
      return [await done, auth.PopUpShow.value];
    };
    // Both replies arrive with status 200; it is the `error` field that makes the first a failure.
    // The second resolves to the content of `response` and removes the message.
    expect(await change({ error: 'no' })).toEqual(['failed', true]);
    expect(await change({ response: 'ok' })).toEqual(['ok', false]);
  });

  it.each([[null, false], [{ error: 'no' }, false], [{ response: 'x' }, true], [['7'], true]])('takes the answer %j to a question that was asked as done: %s', async (reply, done) => {
    await app.signedIn(patient);
    await auth.checkToken(true);
    const asked = auth.write('PatientQuestions/', { action: 'Add' }).then(() => true, () => false);
    await settled();
    app.requests('PatientQuestions/')[0]!.flush(reply);
    expect([await asked, auth.PopUpShow.value]).toEqual([done, !done]);
  });

  it('does not end a new session for what an earlier one is refused', async () => {
    await app.signedIn(patient);
    await auth.checkToken(true);
    const late = expect(auth.send('doctors/', {})).rejects.toThrow();
    await auth.logout();
    await app.signedIn(doctor);
    await auth.checkToken(true);
    // The patient's request is refused only now, with the doctor signed in. A 401 ends the session
    // it was sent in, not the present one.
    app.requests('doctors/')[0]!.flush('', { status: 401, statusText: 'Refused' });
    await late;
    await settled();
    expect(auth.isAuthenticatedMedecin()).toBe(doctor.id_doctor);
    expect(auth.PopUpShow.value).toBe(false);
  });

  it.each([{ response: 'ok' }, { response: { jwt: 'abc' } }, { response: { jwt: tokenOf({ ...patient, id_patient: '' }) } }, null])(
    'opens no session for the log-in reply %j',
    async (reply) => {
      const login = vi.fn();
      // Both outcomes go to one mock, so a single call with an Error proves that the log-in failed
      // once and never succeeded as well.
      auth.login({ email: 'a', password: 'b' }).subscribe({ next: login, error: login });
      app.requests('login/')[0]!.flush(reply);
      await settled();
      expect(login).toHaveBeenCalledExactlyOnceWith(expect.any(Error));
      expect(auth.dialogServiceData().text).toBe(errorTexts.wifi);
      expect(auth.isAuthenticated()).toBe(false);
      expect(await device.get('access_token')).toBeNull();
    },
  );

  it('starts as a visitor when the stored token can’t be read, in French when the stored language is none', async () => {
    await device.set('access_token', 'abc');
    await device.set('lang', '../data/country');
    await auth.checkToken(false);
    expect(await device.get('access_token')).toBeNull();
    expect(TestBed.inject(LanguageService).langDetect()).toBe('fr');
    expect(app.opened).toEqual([{ path: '/user-dashbord', query: {} }]);
  });

  it('keeps the address of a log-in to itself once that session is over', async () => {
    auth.login({ email: 'a', password: 'b' }).subscribe();
    app.requests('login/')[0]!.flush({ response: { jwt: tokenOf(patient) } });
    await settled();
    // The log-in has asked for the phone's address by itself. The request is taken here and
    // answered after the log-out, when nothing may be passed on any more.
    const [echo] = TestBed.inject(HttpTestingController).match(({ url }) => url.endsWith('/outside/ip'));
    await auth.logout();
    echo!.flush({ ip: '1.2.3.4' });
    await settled();
    expect(app.requests('updateUserInfo/')).toEqual([]);
  });

  it('gives nobody the answer to what somebody else had asked', async () => {
    await app.signedIn(doctor);
    await auth.checkToken(true);
    const refused = expect(auth.sendPersonal('inbox/', {})).rejects.toThrow();
    await settled();
    const [request] = app.requests('inbox/');
    await auth.logout();
    await app.signedIn(patient);
    await auth.checkToken(true);
    // The reply is a success, yet it must reject: it was meant for the doctor, and a patient is
    // signed in by now.
    request!.flush([]);
    await refused;
  });

  it('leaves nothing of the former user behind', async () => {
    await app.signedIn(patient);
    await auth.checkToken(true);
    const bus = TestBed.inject(StoreService);
    bus.favorisList.next([{ id_doctor: '4' }]);
    bus.ChatLogin.next(true);
    await auth.logout();
    expect([bus.favorisList.value, bus.ChatLogin.value]).toEqual([[], false]);
    expect(formOf(app.requests('fcmNotif/')[0]!)).toEqual({ id_login: '31', action: 'delete', api_key: 'sandbox', os: 'android' });
    expect(app.opened.at(-1)?.path).toBe('/new-login');
  });

  // She shares the doctor's `id_doctor` and differs in `id_login` and `id_secretary`, so equal
  // doctor ids alone must not make her the same person.
  const secretary = { ...doctor, id_login: '13', id_secretary: '2' };
  it.each([
    ['a patient and then a doctor', patient, doctor, false, []],
    ['a doctor and then a patient', doctor, patient, false, []],
    ['a doctor and then his secretary', doctor, secretary, false, []],
    ['a secretary and then, after her session expired, a patient', secretary, patient, true, []],
    ['the same patient again', patient, patient, false, ['docFavoris']],
    ['the same doctor, whose session expired', doctor, doctor, true, ['code', 'docFavoris']],
  ])('keeps on a phone used by %s what belongs to who is there', async (_, first, next, expired, found) => {
    // `kept` filters this list and so keeps its order, in which the expected keys have to be
    // written too.
    const own = ['RdvNonConfirm', 'User_telemed', 'code', 'docFavoris', 'dr4', 'googleUser', 'pt7'];
    const kept = () => own.filter((key) => localStorage.getItem(`CapacitorStorage.${key}`) !== null);
    for (const key of own) localStorage.setItem(`CapacitorStorage.${key}`, '"private"');
    await app.signedIn(first);
    await auth.checkToken(true);
    await auth.logout({ expired });
    // Who comes next isn't known yet: the favourites stay after either kind of log-out, `code`
    // only after an expired session. The next log-in decides whether they remain.
    expect(kept()).toEqual(expired ? ['code', 'docFavoris'] : ['docFavoris']);
    auth.login({}).subscribe();
    app.requests('login/')[0]!.flush({ response: { jwt: tokenOf(next) } });
    await settled();
    // What was kept survives only for the same person. The language stays in each case, as it
    // doesn't depend on who is signed in.
    expect([auth.isAuthenticated(), kept(), await device.get('lang')]).toEqual([true, found, 'fr']);
  });
});
