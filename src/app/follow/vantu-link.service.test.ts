/*
 * Runs `VantuLinkService` against a test app in which the camera, the page browser and the
 * incoming links are replaced, while the device store is used to set up and check what is kept. A
 * test starts a call without awaiting it, answers its requests one after the other, and then looks
 * at the panels, the opened pages, the sent forms or the store. The order matters, because a call
 * such as `addFavoris` sends its next request only after the previous reply. Tests of scanning set
 * `code` before they call `scan`.
 */
import { TestBed } from '@angular/core/testing';
import { firstValueFrom, NEVER, Subject } from 'rxjs';
import { environment } from '../../environments/environment';
import { broken, formOf, patient, settled, TestApp } from '../../testing/test-app';
import { Session } from '../core/session.service';
import { Links } from '../device/links';
import { PageBrowser } from '../device/page-browser';
import { QrScanner } from '../device/qr-scanner';
import { DeviceStore } from '../device/store';
import { VantuLinkService } from './vantu-link.service';

describe('VantuLinkService', () => {
  let app: TestApp;
  let follows: VantuLinkService;
  let device: DeviceStore;
  /** What the camera sees. */
  let code: string | null;
  /** The addresses at which hidden pages arrive. */
  let loads: Subject<string>;
  // Both mocks live outside `beforeEach` so that the tests can inspect them; their calls are
  // cleared before each test.
  const openPage = vi.fn();
  const closePage = vi.fn();

  beforeEach(async () => {
    vi.clearAllMocks();
    loads = new Subject();
    // `scan` reads `code` at the moment of the call, so a test may set it after this setup.
    // `NEVER` keeps the hidden page from being closed by anyone but the service.
    app = new TestApp(
      [],
      [
        { provide: QrScanner, useValue: { scan: () => Promise.resolve(code) } },
        { provide: PageBrowser, useValue: { open: openPage.mockImplementation(() => ({ loads, closed: NEVER, close: closePage })) } },
        { provide: Links, useValue: { opened: NEVER } },
      ],
    );
    device = TestBed.inject(DeviceStore);
    // `congratulate` returns without a word while no language is stored, so the tests about panels
    // need one.
    await device.set('lang', 'fr');
    await app.signIn(patient);
    follows = TestBed.inject(VantuLinkService);
    // Drops what signing in has opened, so that later checks see only the pages a test has caused.
    app.opened.length = 0;
  });

  // Replies to the first waiting request of an endpoint. The wait before lets the service get as
  // far as sending it, the wait after lets it act on the reply; a request must be waiting, or the
  // index finds nothing.
  async function answer(endpoint: string, reply: object): Promise<void> {
    await settled();
    app.requests(endpoint)[0]!.flush(reply);
    await settled();
  }

  it('presents itself at the first follow, and later says in short that a doctor was added', async () => {
    void follows.addFavoris('4', 'app');
    await answer('patientFollows/', { response: 'success' });
    // The card takes the first phone number and the last part of the picture's path, here `a.jpg`.
    await answer('doctorDetails/', { id: '4', name: 'Dr Ben Salah', phones: ['71000000'], imgx2: 'https://x/thumb/a.jpg' });
    expect(app.panels).toEqual([
      expect.objectContaining({
        followedDoctor: expect.objectContaining({ id_doctor: '4', firstname: 'Dr Ben Salah', phone: '71000000', photo: 'a.jpg' }),
      }),
    ]);
    // Subscribed before the second follow, because a Subject does not repeat an event to those who
    // come late.
    const changed = firstValueFrom(follows.favoris);
    void follows.addFavoris('5', 'app');
    await answer('patientFollows/', { response: 'success' });
    expect(app.panels.at(-1)).toMatchObject({ kind: 'added' });
    expect(await changed).toEqual({ doctor: '5' });
  });

  it('presents itself another time to a patient who has gone on meanwhile', async () => {
    void follows.addFavoris('4', 'app');
    await answer('patientFollows/', { response: 'success' });
    document.body.append(document.createElement('button'));
    // This click, made while the doctor's details are still awaited, is what counts as having gone
    // on.
    document.querySelector('button')!.click();
    await answer('doctorDetails/', { id: '4', name: 'Dr Ben Salah' });
    expect(app.panels).toEqual([expect.objectContaining({ kind: 'added' })]);
    // The flag stays unset, so the next follow tries the presentation again.
    expect(await device.get('vantulink-activated')).toBeNull();
  });

  it('says that a doctor was added when it has no card of him to show, and presents itself the next time', async () => {
    // Doctor 4 gets the short alert because his details fail, which leaves `vantulink-activated`
    // unset; that is why doctor 5 gets the full card.
    for (const [doctor, failure, shown] of [
      ['4', true, { kind: 'added' }],
      ['5', false, { followedDoctor: { id_doctor: '5' } }],
    ] as const) {
      void follows.addFavoris(doctor, 'app');
      await answer('patientFollows/', { response: 'success' });
      const [request] = app.requests('doctorDetails/');
      if (failure) request!.flush('', broken);
      else request!.flush({ id: doctor, name: 'Dr Ben Salah' });
      await settled();
      expect(app.panels.at(-1)).toMatchObject(shown);
    }
  });

  it('stays where it is when a scanned doctor is already followed, and leads home with a new one', async () => {
    code = `${location.origin}/profile/18qb6mAp`;
    // Emptied by `splice` in each round, so each reply must cause exactly one event of its own.
    const changes: unknown[] = [];
    follows.favoris.subscribe((change) => changes.push(change));
    // `exist` makes `scan` give false and opens nothing; `success` gives true and opens the home.
    for (const [reply, led] of [
      [{ exist: true }, false],
      [{ response: 'success' }, true],
    ] as const) {
      const scan = follows.scan();
      await answer('patientFollows/', reply);
      expect([await scan, app.opened.map(({ path }) => path)]).toEqual(led ? [true, ['/user-dashbord']] : [false, []]);
      // Either way the home shows the doctor.
      expect(changes.splice(0)).toEqual([{ doctor: '1001' }]);
    }
  });

  // The forms of the requests not yet taken: one that was answered or listed before does not come
  // up again, which the mute test below relies on.
  const sent = (endpoint: string) => app.requests(endpoint).map(formOf);

  it('follows the doctor of a scanned code, without opening a page', async () => {
    code = `${location.origin}/profile/18qb6mAp?src=QR`;
    // Not awaited, since the follow request is never answered here.
    void follows.scan();
    await settled();
    expect(sent('patientFollows/')).toEqual([expect.objectContaining({ action: 'add', i_doctor: '1001', id_patient: '7', src: 'qr' })]);
    expect(openPage).not.toHaveBeenCalled();
  });

  // Among these are a foreign address that merely carries this host in its query, and an address
  // of this host that names no doctor.
  it.each([[`https://elsewhere.example/?${location.host}/`], [`${location.origin}/web/inscription`], ['Bonjour'], [''], [null]])(
    'does nothing for the text %j',
    async (text) => {
      code = text;
      await follows.scan();
      expect({ pages: openPage.mock.calls, follows: sent('patientFollows/'), opened: app.opened }).toEqual({
        pages: [],
        follows: [],
        opened: [],
      });
    },
  );

  it('sees where a short link leads, and follows once', async () => {
    code = `${environment.shortLinks}Ab3`;
    void follows.scan();
    await settled();
    expect(openPage).toHaveBeenCalledExactlyOnceWith(code, { hidden: true, fresh: true });
    // The short link itself names nobody, the second address names the doctor, and its repetition
    // must not follow him again.
    for (const address of [code, `${location.origin}/profile/18qb6mAp`, `${location.origin}/profile/18qb6mAp`]) loads.next(address);
    await settled();
    expect(sent('patientFollows/')).toHaveLength(1);
    expect(closePage).toHaveBeenCalledOnce();
  });

  it('gives up a short link that names nobody for 20 seconds', async () => {
    vi.useFakeTimers();
    code = `${environment.shortLinks}Ab3`;
    const scan = follows.scan();
    // One millisecond past the limit. No address ever arrives, so only the timer can end the scan.
    await vi.advanceTimersByTimeAsync(20_001);
    await scan;
    vi.useRealTimers();
    expect(closePage).toHaveBeenCalledOnce();
    expect(sent('patientFollows/')).toEqual([]);
  });

  it.each([
    [24, 1],
    [undefined, 0],
  ])('a doctor silenced for %s hours is heard again by %i request after 25', async (hours, requests) => {
    // Only the clock is faked; real timers go on running, so waiting for the app to settle still
    // works.
    vi.useFakeTimers({ toFake: ['Date'], now: new Date('2026-12-22T09:00:00Z') });
    // Loading the followed doctors also starts `endMutes`; what is returned are the requests sent
    // after the list has arrived.
    const load = async () => {
      void follows.getFollowers();
      await answer('patientFollows/', [{ id_doctor: '4' }]);
      return sent('patientFollows/');
    };
    void follows.MuteNotifications('4', 1, hours);
    await answer('patientFollows/', { response: 'success' });
    expect(await load()).toEqual([]);
    // The clock moves on by 25 hours, one hour past the end of a 24-hour mute. Without hours no
    // end was noted, so nothing is due.
    vi.setSystemTime(new Date('2026-12-23T10:00:00Z'));
    expect(await load()).toEqual(Array(requests).fill(expect.objectContaining({ action: 'update', i_doctor: '4', mute: '0' })));
    // The first due load has already taken the entry out of the store, so a further load sends
    // nothing.
    expect(await load()).toEqual([]);
    vi.useRealTimers();
  });

  it('knows whom the patient follows by an id of either kind', async () => {
    void follows.getFollowers();
    await answer('patientFollows/', [{ id_doctor: 4 }, { id_doctor: '5' }, { id_doctor: null }]);
    // The number 4 becomes the string '4', and the record without an id is dropped.
    expect(follows.favorisList().map(({ id_doctor }) => id_doctor)).toEqual(['5', '4']);
  });

  it('ends no mute of a patient who has left in the name of the next', async () => {
    // Both ended a second ago, so both are taken out of the store together, though their requests
    // go out one at a time.
    const times = ['40', '41'].map((id) => ({ patient: '7', doctor: id, until: Date.now() - 1000 }));
    await device.set('follow-mutes', times);
    void follows.getFollowers();
    await answer(
      'patientFollows/',
      times.map(({ doctor: id }) => ({ id_doctor: id, mute: '1' })),
    );
    // Only the request for doctor 40 is waiting; doctor 41 would follow after its reply, by which
    // time another patient is signed in.
    const [first] = app.requests('patientFollows/');
    await TestBed.inject(Session).logout();
    await app.signIn({ ...patient, id_login: '32', id_patient: '8', id_token: 'other-secret' });
    first!.flush({ response: 'success' });
    await settled();
    // Nothing is sent for patient 8, and both entries are back for patient 7 in their old order.
    expect([sent('patientFollows/'), await device.get('follow-mutes')]).toEqual([[], times]);
  });

  it('forgets the first doctor when he is no longer followed, and only him', async () => {
    await device.set('Premium-follower', { id_doctor: '4' });
    // Removing doctor 5 leaves the stored first doctor alone; removing doctor 4 clears it.
    for (const [id, first] of [
      ['5', { id_doctor: '4' }],
      ['4', null],
    ] as const) {
      void follows.removeFavoris(id);
      await answer('patientFollows/', { response: 'success' });
      expect(await device.get('Premium-follower')).toEqual(first);
    }
  });

  it('keeps a doctor whom the server does not let go', async () => {
    await device.set('Premium-follower', { id_doctor: '4' });
    // The expectation is attached before the reply comes, so the rejection has a handler when it
    // happens.
    const refused = expect(follows.removeFavoris('4')).rejects.toThrow();
    await answer('patientFollows/', { error: 'x' });
    await refused;
    expect(await device.get('Premium-follower')).toEqual({ id_doctor: '4' });
  });
});
