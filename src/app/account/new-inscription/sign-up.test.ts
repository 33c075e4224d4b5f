import { TestBed } from '@angular/core/testing';
import { NavController } from '@ionic/angular';
import type { Fields } from '../../core/form';
import { LanguageService } from '../../core/language.service';
import { PopUps } from '../../core/pop-ups.service';
import { RequestFailed } from '../../core/request-failed';
import { Requests } from '../../core/requests.service';
import { Session } from '../../core/session.service';
import { StatusMessages } from '../../core/status-messages';
import type { LocationRecord } from '../../records/doctor-search';
import { Places } from '../place-choice/places';
import { ThirdPartyApiService } from '../third-party-api.service';
import { SignUp } from './sign-up';

/**
 * The names differ by language, so a test can see which one was used.
 */
const place = (id_location: string): LocationRecord => ({ id_location, name: `Lieu ${id_location}`, name_ar: `مكان ${id_location}` });

/**
 * One `send` serves `list`, `read` and `write`, so all requests reach `answer` and are counted
 * together. `answer` may return a value or a promise, also a rejected one.
 */
function setUp(answer: (fields: Fields) => unknown, lang = 'fr') {
  const send = vi.fn(async (_endpoint: string, fields: Fields) => answer(fields));
  const login = vi.fn((_fields: Fields) => Promise.resolve());
  const rediraction = vi.fn();
  TestBed.configureTestingModule({
    providers: [
      Places,
      SignUp,
      { provide: Requests, useValue: { list: send, read: send, write: send } },
      { provide: Session, useValue: { login } },
      {
        provide: LanguageService,
        useValue: {
          arabic: () => lang === 'ar',
          local: (one: LocationRecord | null) => (lang === 'ar' ? one?.name_ar : one?.name) ?? '',
          section: () => () => ({}),
        },
      },
      { provide: ThirdPartyApiService, useValue: { rediraction } },
      { provide: NavController, useValue: {} },
      { provide: PopUps, useValue: {} },
    ],
  });
  return { signUp: TestBed.inject(SignUp), send, login, rediraction };
}

it('offers only the delegations of the governorate chosen last', async () => {
  // Replaced as soon as the request for A is made; calling it then delivers the reply.
  let answerA: (places: LocationRecord[]) => void = () => undefined;
  const { signUp } = setUp(({ parent }) => {
    if (parent === 'A') return new Promise((resolve) => (answerA = resolve));
    return parent === 'B' ? [place('B1')] : [];
  });
  const slow = signUp.places.changeloc(place('A'));
  await signUp.places.changeloc(place('B'));
  // A's reply arrives after B's and must not push B's delegations out.
  answerA([place('A1')]);
  await slow;
  expect(signUp.places.delegations()).toEqual([place('B1')]);
  // C has no delegations, and B's must not remain in the list.
  await signUp.places.changeloc(place('C'));
  expect(signUp.places.delegations()).toEqual([]);
});

it('asks for places when they are wanted, and again after a failure', async () => {
  let works = false;
  const {
    signUp: { places },
    send,
  } = setUp(({ parent }) => (works ? [place(`${parent}1`)] : Promise.reject(new Error('offline'))));
  expect(send).not.toHaveBeenCalled();
  const wants = async () => {
    // The governorates are asked for twice at the same moment, which should cost one request.
    await Promise.all([places.getLocation(), places.getLocation(), places.getDelegation()]);
    return [places.gouvernorats().length, places.delegations().length, places.missing()];
  };
  await places.changeloc(place('A'));
  expect(await wants()).toEqual([0, 0, true]);
  works = true;
  expect(await wants()).toEqual([1, 1, false]);
  const { length } = send.mock.calls;
  await wants();
  // One request for choosing A, then two in the failing round and two in the working one make 5.
  // The last round adds none, as both lists are there by then.
  expect([length, send.mock.calls.length]).toEqual([5, 5]);
});

it('goes on only with the address that was checked', async () => {
  let answer: (reply: object) => void = () => undefined;
  const { signUp } = setUp(({ action }) => (action === 'check' ? new Promise((resolve) => (answer = resolve)) : []));
  signUp.form1().value.set({ nom: 'A', prenom: 'B', email: 'free@vantu.tn', pwd: 'c' });
  const checked = signUp.next();
  // The address changes while the check is still on its way, so the reply concerns one that is no
  // longer in the form.
  signUp.form1.email().value.set('taken@vantu.tn');
  answer({ Exist: '0' });
  await checked;
  expect(signUp.index()).toBe(0);
});

it('creates the account as typed, signs in with the same password and leaves an empty form', async () => {
  const { signUp, send, login, rediraction } = setUp(({ action }) => (action === 'check' ? { Exist: 0 } : { Erreur: null }), 'ar');
  // The blank after the password is deliberate: it must be missing both from the account and from
  // the log-in.
  signUp.form1().value.set({ nom: 'Alami', prenom: 'Driss', email: 'a..b@c.ma', pwd: 'secret12 ' });
  await signUp.next();
  expect(signUp.index()).toBe(1);
  signUp.form2.set({ naissance: '', tel: '98 123 456' });
  await signUp.places.changeloc(place('A'));
  // No gender is chosen yet, so this must neither create an account nor sign in.
  await signUp.inscription();
  expect(login).not.toHaveBeenCalled();

  signUp.sexe.set('H');
  // Two taps at once must lead to one account and one log-in.
  await Promise.all([signUp.inscription(), signUp.inscription()]);
  // A request to this endpoint with an `action` is the check of the address; the one without
  // creates the account.
  const sent = send.mock.calls.filter(([endpoint, fields]) => endpoint === 'inscription/' && !fields['action']).map(([, fields]) => fields);
  // The phone number has lost its blanks. `location` joins place and delegation with a blank,
  // which stays at the end when no delegation is chosen.
  expect(sent).toEqual([
    {
      parent: '0',
      gender: 'H',
      name: 'Alami',
      lname: 'Driss',
      birthdate: '',
      ville: 'مكان A',
      delegation: '',
      location: 'مكان A ',
      phone: '98123456',
      email: 'a..b@c.ma',
      password: 'secret12',
    },
  ]);
  expect(login).toHaveBeenCalledExactlyOnceWith({ email: 'a..b@c.ma', password: 'secret12' });
  expect(rediraction).toHaveBeenCalledOnce();
  expect(signUp.form1().value()).toEqual({ nom: '', prenom: '', email: '', pwd: '' });
});

it.each(['the answer', 'the log-in'])('at another try takes the account for his own when only %s had got lost', async (lost) => {
  // The replies to the two attempts at creating the account. The second is an error because the
  // first attempt did create it.
  const replies = [lost === 'the answer' ? Promise.reject(new RequestFailed()) : {}, { Erreur: 'x' }];
  // `Exist` follows the replies used up: 2 - 2 = 0 before the first creation, 2 - 1 = 1 after it.
  // A request without an address is one for places and gets an empty list.
  const { signUp, login } = setUp(({ action, email }) =>
    action === 'check' ? { Exist: 2 - replies.length } : email ? replies.shift() : [],
  );
  signUp.form1().value.set({ nom: 'A', prenom: 'B', email: 'a@b', pwd: 'c' });
  signUp.sexe.set('F');
  // Fails once; the second log-in succeeds.
  if (lost === 'the log-in') login.mockRejectedValueOnce(new RequestFailed());
  for (let attempt = 0; attempt < 2; attempt++) {
    // Also when the patient has looked at the first slide again.
    signUp.index.set(0);
    // On the second round the check reports the address as taken, yet the patient must get on to
    // the second step.
    await signUp.next();
    expect(signUp.index()).toBe(1);
    await signUp.inscription();
  }
  // An emptied form is the sign of a finished sign-up.
  expect({ taken: signUp.mail_exite(), signedIn: signUp.form1().value().email === '' }).toEqual({ taken: false, signedIn: true });
});

// Differs from the test above in the log-in: the address belongs to somebody else, so the typed
// password is refused.
it('says that the address is taken when the account of the first try was never made', async () => {
  const replies = [Promise.reject(new RequestFailed()), { Erreur: 'x' }];
  const { signUp, login } = setUp(({ action, email }) => (action === 'check' ? { Exist: 0 } : email ? replies.shift() : []));
  signUp.form1().value.set({ nom: 'A', prenom: 'B', email: 'a@b', pwd: 'c' });
  signUp.sexe.set('F');
  // Raises the message for a wrong log-in before it fails, so that the test can see whether it is
  // taken away again.
  login.mockImplementation(() => {
    TestBed.inject(StatusMessages).showWrongLogin();
    return Promise.reject(new RequestFailed());
  });
  await signUp.next();
  for (let attempt = 0; attempt < 2; attempt++) await signUp.inscription();
  // The patient asked for an account, not for a log-in: he is led back to the address, and the
  // message about the log-in is gone.
  expect({ step: signUp.index(), taken: signUp.mail_exite(), told: TestBed.inject(StatusMessages).PopUpShow.value }).toEqual({
    step: 0,
    taken: true,
    told: false,
  });
});

// The server can refuse at the check or, with `action` undefined, at the creation after a check
// that let the address pass.
it.each([{ action: 'check' }, { action: undefined }])(
  'says that the address is taken when the server does at %j',
  async ({ action: refusing }) => {
    const { signUp, login } = setUp(({ action }) => (action === refusing ? { Exist: 1, Erreur: 'x' } : {}));
    signUp.form1().value.set({ nom: 'A', prenom: 'B', email: 'a@b', pwd: 'c' });
    signUp.sexe.set('F');
    await signUp.next();
    // In the other case `next` has already met the refusal.
    if (!refusing) await signUp.inscription();
    // No earlier try got lost, so there is no reason to try the password on an account that
    // exists: the log-in isn't called.
    expect({ step: signUp.index(), taken: signUp.mail_exite(), logins: login.mock.calls.length }).toEqual({
      step: 0,
      taken: true,
      logins: 0,
    });
  },
);
