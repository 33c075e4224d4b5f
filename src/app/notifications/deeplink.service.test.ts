/*
 * Runs the link service inside a test app and reads the outcome from the pages opened, the panels,
 * the requests and the mocks of the browser and the conference. Links enter through the subject
 * `opened`, which keeps nothing for late listeners, while the service listens only once the
 * session is ready. So each test calls `start` first, then `follow`, and answers the requests
 * itself, letting the app settle between the steps.
 */
import { TestBed } from '@angular/core/testing';
import { Router } from '@angular/router';
import { NEVER, Subject } from 'rxjs';
import { environment } from '../../environments/environment';
import { serveTexts } from '../../testing/screen';
import { doctor, formOf, patient, settled, TestApp } from '../../testing/test-app';
import { Session } from '../core/session.service';
import { StatusMessages } from '../core/status-messages';
import { Conference } from '../device/conference';
import { Links } from '../device/links';
import { PageBrowser } from '../device/page-browser';
import { DeviceStore } from '../device/store';
import { DeeplinkService } from './deeplink.service';

const { alphabet, doctorOffset, appointmentOffset } = environment.linkKeys;
/**
 * Writes a number from 0 up in base 62, highest digit first. 125n is 2 × 62 + 1, so it gives
 * `alphabet[2]` followed by `alphabet[1]`. Division of bigints drops the remainder, so nothing
 * needs rounding.
 */
const key = (value: bigint): string => (value < 62n ? '' : key(value / 62n)) + alphabet[Number(value % 62n)];
const site = location.origin;

describe('DeeplinkService', () => {
  let opened: Subject<string>;
  const browse = vi.fn();
  const join = vi.fn();
  let app: TestApp;
  let auth: Session;

  // Brings the app to the first screen, which the service waits for before it follows a link, and
  // then forgets the pages opened on the way there.
  async function start(): Promise<void> {
    await auth.checkToken();
    await TestBed.inject(Router).navigateByUrl('/first-screen');
    await settled();
    app.opened.length = 0;
  }

  // A path gets the site's own origin; anything else goes in as it stands, even text that is no
  // address.
  async function follow(link: string): Promise<void> {
    opened.next(link.startsWith('/') ? site + link : link);
    await settled();
  }

  beforeEach(async () => {
    opened = new Subject();
    // The two mocks outlive a test, unlike `opened`, `app` and `auth`, so their calls are cleared
    // here.
    browse.mockClear();
    join.mockClear();
    serveTexts();
    app = new TestApp(
      [{ path: '**', children: [] }],
      [
        { provide: Links, useValue: { launch: () => Promise.resolve(null), opened } },
        { provide: PageBrowser, useValue: { open: browse } },
        { provide: Conference, useValue: { join } },
      ],
    );
    await TestBed.inject(DeviceStore).set('lang', 'fr');
    auth = TestBed.inject(Session);
    // Injected for its constructor alone, which waits for the session to be ready.
    TestBed.inject(DeeplinkService);
  });

  it('follows a doctor once for each link, however often the session was checked', async () => {
    await app.signedIn(patient);
    // Readiness may be announced at each check; `take(1)` in the service keeps that from setting
    // up several listeners, each of which would follow the link.
    for (let check = 0; check < 3; check++) await start();
    for (const doctorId of [29417n, 29418n]) {
      await follow(`/profile/${key(doctorOffset + doctorId)}?src=QR`);
      const follows = app.requests('patientFollows/');
      expect(follows.map(formOf)).toEqual([
        expect.objectContaining({ action: 'add', i_doctor: String(doctorId), id_patient: '7', src: 'qr' }),
      ]);
      follows[0]!.flush({ response: 'success' });
      await settled();
    }
    expect(app.opened.at(-1)?.path).toBe('/user-dashbord');
    expect(await TestBed.inject(DeviceStore).get('Premium-follower')).toEqual({ id_doctor: '29418' });
  });

  it('leads where a short link leads, once, though the phone hands over that link too', async () => {
    await start();
    const [loads, close] = [new Subject<string>(), vi.fn()];
    // `loads` reports the addresses that the browser page goes through. As `closed` never fires,
    // the page can end only by the service's own `close`.
    browse.mockReturnValueOnce({ loads, closed: NEVER, close });
    await follow(`${environment.shortLinks}Ab3`);
    loads.next(`${environment.shortLinks}Ab3`);
    await settled();
    expect(app.opened).toEqual([]);
    // The same target comes from the phone, from the browser page and from the phone again; it may
    // open one page and close the browser once.
    for (const hear of [opened, loads, opened]) hear.next(`${site}/telemed/AbCdEfGhIj`);
    await settled();
    expect(app.opened).toEqual([{ path: '/user-telemedcine', query: { room: 'AbCdEfGhIj', route: 'start' } }]);
    expect([browse.mock.calls.length, close.mock.calls.length]).toEqual([1, 1]);
  });

  it('asks a visitor to sign in before he follows', async () => {
    await start();
    await follow(`/profile/${key(doctorOffset + 4n)}?id=TC91`);
    // Nobody is signed in, so the doctor is read first and the panel waits for this answer. The
    // code 'TC91' arrives there in lower case.
    app.requests('doctorDetails/')[0]!.flush({ id: '4', name: 'Dr Ben Salah' });
    await settled();
    expect(app.panels).toEqual([{ doctor: expect.objectContaining({ id: '4', name: 'Dr Ben Salah' }), link: { doctor: '4', id: 'tc91' } }]);
    expect(app.requests('patientFollows/')).toEqual([]);
  });

  // The first row is recognised by 'teleconsult:', after which ten characters are kept, just the
  // length of 'AbCdEfGhIj'; the second goes through the table of links. '/praticien/agenda' ends
  // at the log-in because no doctor is signed in.
  it.each([
    ['/app?mode=teleconsult:AbCdEfGhIj', '/user-telemedcine', { room: 'AbCdEfGhIj', route: 'start' }],
    ['/telemed/AbCdEfGhIj', '/user-telemedcine', { room: 'AbCdEfGhIj', route: 'start' }],
    ['/question-medicale-maroc', '/user-question', {}],
    ['/magazine-medical', '/user-magasin', {}],
    ['/pharmacie/jour/tunis', '/pharmacie', {}],
    ['/medecin', '/user-speciality', {}],
    ['/app?mode=pharmacie', '/pharmacie', {}],
    ['/praticien/agenda', '/new-login', {}],
  ])('opens %s', async (link, path, query) => {
    await start();
    await follow(link);
    expect(app.opened.at(-1)).toEqual({ path, query });
  });

  it('does not take a doctor out of his account for a teleconsultation', async () => {
    await app.signedIn(doctor);
    await start();
    await follow('/telemed/AbCdEfGhIj');
    expect(app.opened).toEqual([]);
    expect(TestBed.inject(StatusMessages).dialogServiceData().status).toBe('deeplink');
  });

  it('opens the doctors of a town, and the choice of a governorate when the link names none that exists', async () => {
    await start();
    const governorates = [{ id_location: '1', name: 'Tunis' }];
    for (const [link, path, query] of [
      ['/medecin/cardiologue/tunis/la-marsa', '/user-doctor', { id: '5', ville: JSON.stringify(governorates[0]), search: 'la marsa' }],
      ['/medecin/cardiologue/nulle-part', '/user-gouv', { id: '5' }],
    ] as const) {
      await follow(link);
      // The speciality is answered before the governorates are looked for, and both are asked
      // again for the second link.
      app.requests('specialities/')[0]!.flush([{ id_speciality: '5', title: 'Cardiologue', title_ar: 'قلب' }]);
      await settled();
      app.requests('locations/')[0]!.flush(governorates);
      await settled();
      expect(app.opened.at(-1)).toMatchObject({ path, query });
    }
  });

  it('opens the doctor whose page was shared', async () => {
    await start();
    await follow(`${environment.webHost}/medecin/cardiologue-salma-ben-youssef-12.html`);
    app.requests('doctorDetails/')[0]!.flush({ id: '12', is_hide_plus: 0 });
    await settled();
    expect(app.opened.at(-1)).toMatchObject({ path: '/user-doctor-detais', query: { data: '{"id":"12"}' } });
  });

  it('shows the appointment of a text message, or says that it is gone', async () => {
    await start();
    // 'Annulé' is among the statuses that count as gone, and a reply without any status means that
    // there is no appointment; both end in the same message.
    for (const [reply, panel] of [
      [{ status: 'Confirmé' }, { rdv: { status: 'Confirmé' } }],
      [{ status: 'Annulé' }, { kind: 'expired' }],
      [{ response: 'none' }, { kind: 'expired' }],
    ] as const) {
      await follow(`/app/${key(doctorOffset + 4n)}/${key(appointmentOffset + 912345678n)}`);
      const request = app.requests('patient/rdv/')[0]!;
      expect(formOf(request)['appointement_id']).toBe('912345678');
      request.flush(reply);
      await settled();
      expect(app.panels.at(-1)).toMatchObject(panel);
    }
  });

  it('takes only a language that the app has', async () => {
    await start();
    // The second value is no known language, so 'ar' from the first round has to stay.
    for (const [lang, stored] of [
      ['ar', 'ar'],
      ['../data/country', 'ar'],
    ] as const) {
      await follow(`/avis-medical/x-3.html?lang=${lang}`);
      expect(await TestBed.inject(DeviceStore).get('lang')).toBe(stored);
    }
  });

  it('lets a guest into a room by its host alone, under its whole name', async () => {
    await start();
    await follow('/a%23b%3Fc');
    expect(join).not.toHaveBeenCalled();
    // The path decodes to 'a#b?c'. The address must keep the escapes, or '#' and '?' would cut the
    // name short.
    await follow(`https://${environment.guestRoomHost}/a%23b%3Fc`);
    expect(join.mock.calls[0]![0]).toMatchObject({
      roomName: 'a#b?c',
      url: expect.stringMatching(/\/a%23b%3Fc$/),
      VideoMuted: true,
      AudioMuted: false,
    });
  });

  it('leaves pages that it does not know to the browser', async () => {
    await start();
    for (const link of ['/question-medicale/c', '/inscription', 'https://elsewhere.example/profile/x', 'no address']) await follow(link);
    // Four links but three calls: 'no address' can't be read as an address and leads nowhere.
    expect(browse.mock.calls.map(([address]) => address as string)).toEqual([
      `${site}/question-medicale/c`,
      `${site}/inscription`,
      'https://elsewhere.example/profile/x',
    ]);
    expect(app.opened).toEqual([]);
  });
});
