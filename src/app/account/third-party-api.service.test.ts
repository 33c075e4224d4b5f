/*
 * Checks ThirdPartyApiService at both ends of a log-in: the social sign-ins must report a failure
 * or pass the account on, and rediraction must lead from a stored record to the right screen. Each
 * case sets up its own TestBed with fakes for the session, the navigation and the pop-ups, and
 * only then injects the service. Panels and DoctorProfiles are not replaced, so what they do is
 * seen at the fakes beneath them.
 */
import { TestBed } from '@angular/core/testing';
import { NavController } from '@ionic/angular';
import { of, Subject } from 'rxjs';
import { CurrentValue } from '../core/current-value';
import { FirstScreen } from '../core/first-screen.service';
import { PopUps } from '../core/pop-ups.service';
import { Session } from '../core/session.service';
import { StatusMessages } from '../core/status-messages';
import { SocialSignIn } from '../device/social-sign-in';
import type { FollowLink } from '../follow/follow-link';
import { VantuLinkService } from '../follow/vantu-link.service';
import type { LoginReturn } from '../records/session';
import { ThirdPartyApiService } from './third-party-api.service';

/**
 * The query parameters that the record '{"id":"7"}' has to end in: backToDoctor reads the id out
 * of the JSON, and DoctorProfiles navigates from there.
 */
const doctor = { data: '{"id":"7"}', index: 0 };

// A row holds a title, the stored record and the steps expected after the home. What `room` means
// depends on `from`: the key of a teleconsultation, '1' for the question panel, or a doctor as
// JSON. An empty `room` counts as none, so the row with route 'rdv' ends at the menu.
it.each<[string, LoginReturn | null, unknown[]]>([
  ['nothing', null, []],
  ['the teleconsultation', { from: 'user-telemed-menu', route: 'start' }, [['/user-telemedcine', { route: 'start' }]]],
  ['the menu of teleconsultations', { from: 'user-telemed-menu', room: '', route: 'rdv' }, [['/user-telemed-menu', {}]]],
  ['the key of a teleconsultation', { from: 'user-telemed-menu', room: 'k', route: '' }, [['/user-telemedcine', { room: 'k' }]]],
  ['the scan of a doctor’s code', { from: 'vantulink' }, ['scan']],
  ['a doctor to follow', { from: 'deep-vantulink', doctor: '7', source: 'sms' }, ['follow 7 sms']],
  ['a question to ask', { from: 'user-question', room: '1' }, ['panel']],
  ['the questions', { from: 'user-question' }, [['/user-question', { from: 'new-login' }]]],
  ['a doctor', { from: 'user-doctor-detais', room: '{"id":"7"}' }, [['/user-doctor-detais', doctor]]],
  [
    'a message',
    { lead: () => TestBed.inject(NavController).navigateForward('/user-chat', { queryParams: { id: '7' } }) },
    [['/user-chat', { id: '7' }]],
  ],
])('after a log-in for %s, that lies over the home', async (_, record, expected) => {
  const steps: unknown[] = [];
  // The step is pushed at the call itself, not when the promise is awaited. rediraction does not
  // wait for followLink, and that step must be in the list all the same.
  const note = (step: unknown) => Promise.resolve(void steps.push(step));
  TestBed.configureTestingModule({
    providers: [
      { provide: Session, useValue: { ending: new Subject(), telekey: null, isAuthenticatedMedecin: () => '' } },
      { provide: FirstScreen, useValue: { settled: Promise.resolve(), home: () => note('/user-dashbord') } },
      {
        provide: NavController,
        useValue: {
          navigateRoot: note,
          navigateForward: (path: string, { queryParams }: { queryParams: unknown }) => note([path, queryParams]),
        },
      },
      { provide: PopUps, useValue: { modal: () => note('panel') } },
      {
        provide: VantuLinkService,
        useValue: { scan: () => note('scan'), followLink: ({ doctor, src }: FollowLink) => note(`follow ${doctor} ${src}`) },
      },
    ],
  });
  const service = TestBed.inject(ThirdPartyApiService);
  service.loginFromRequired.set(record);
  await service.rediraction();
  // Equal strings in a row are folded into one, so a home opened twice running counts once; the
  // pairs of path and parameters are separate arrays and stay. toEqual ignores undefined keys, so
  // { room: undefined, route: 'start' } matches { route: 'start' }.
  expect(steps.filter((step, at) => step !== steps[at - 1])).toEqual(['/user-dashbord', ...expected]);
});

it.each([
  ['GoogleLogin', 'Erreur lors de la connexion avec google account.'],
  ['facebookLogin', 'Erreur lors de la connexion avec Facebook account.'],
] as const)('a cancelled %s says: %s', async (signIn, text) => {
  // This rejects while the account is being fetched, before the server is asked. For Facebook the
  // expected text tells the two stages apart: a capital F here, a small one when the server
  // refuses.
  const cancel = () => Promise.reject(Object.assign(new Error('cancelled'), { code: 'USER_CANCELLED' }));
  const login = vi.fn();
  TestBed.configureTestingModule({
    providers: [
      { provide: Session, useValue: { ending: new Subject(), login } },
      { provide: SocialSignIn, useValue: { google: cancel, facebook: cancel } },
      { provide: FirstScreen, useValue: {} },
      { provide: NavController, useValue: {} },
      { provide: PopUps, useValue: {} },
      { provide: VantuLinkService, useValue: {} },
    ],
  });
  expect(await TestBed.inject(ThirdPartyApiService)[signIn]()).toBe(false);
  expect([TestBed.inject(StatusMessages).dialogServiceData().text, login.mock.calls]).toEqual([text, []]);
});

it.each([
  ['google', 'GoogleLogin', { userId: '7', email: 'a@b.tn', displayName: 'A B', familyName: 'B', givenName: 'A' }],
  ['facebook', 'facebookLogin', { id: '7', name: 'A B', first_name: 'A' }],
] as const)('a sign-in with %s hands the platform the service’s own proof', async (client, signIn, account) => {
  // An observable that emits once and completes, so that signIn gets past its wait and goes on to
  // remember the account.
  const login = vi.fn(() => of({}));
  const give = () => Promise.resolve({ ...account, token: 'signed' });
  TestBed.configureTestingModule({
    providers: [
      { provide: Session, useValue: { ending: new Subject(), Loading: new CurrentValue(false), login } },
      { provide: SocialSignIn, useValue: { google: give, facebook: give } },
      { provide: FirstScreen, useValue: {} },
      { provide: NavController, useValue: {} },
      { provide: PopUps, useValue: {} },
      { provide: VantuLinkService, useValue: {} },
    ],
  });
  expect(await TestBed.inject(ThirdPartyApiService)[signIn]()).toBe(true);
  // The two services name their fields differently: Facebook's `id` must arrive as `userId`, and
  // either one's `token` as `provider_token`. Fields that only one of them fills are left out of
  // the comparison.
  expect(login).toHaveBeenCalledExactlyOnceWith(expect.objectContaining({ client, userId: '7', provider_token: 'signed' }), 'sociallogin/');
});
