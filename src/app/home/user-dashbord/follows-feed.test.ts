/*
 * Tests FollowsFeed against a test app whose requests are answered by hand. A shared helper starts
 * a load and answers the request for the doctors, after which a test answers or inspects the
 * requests for questions and articles that follow from it. The cases cover the order of doctors,
 * refreshing on return, matching authors, empty and failing replies, and the blocks remembered for
 * the next start.
 */
import { TestBed } from '@angular/core/testing';
import { broken, formOf, patient, settled, TestApp } from '../../../testing/test-app';
import { DeviceStore } from '../../device/store';
import { FollowsFeed } from './follows-feed';

/**
 * Neither ascending nor descending by number, so that a changed order can be told from the
 * server's own.
 */
const follows = ['12', '40', '7'].map((id_doctor) => ({
  id_doctor,
  title: 'Dr',
  firstname: `F${id_doctor}`,
  lastname: `L${id_doctor}`,
  photo: '',
  gender: 'F',
}));

describe('FollowsFeed', () => {
  let app: TestApp;
  let feed: FollowsFeed;
  let device: DeviceStore;

  beforeEach(async () => {
    // The feed is declared with autoProvided: false, so it has to be handed over here.
    app = new TestApp([], [FollowsFeed]);
    await app.signIn(patient);
    device = TestBed.inject(DeviceStore);
    feed = TestBed.inject(FollowsFeed);
  });

  async function load(reply: object | null): Promise<void> {
    // Not awaited, because the call ends only after the reply that is flushed below; the pause
    // lets the request go out first.
    void feed.getFollowers();
    await settled();
    app.requests('patientFollows/')[0]!.flush(reply);
    await settled();
  }
  const asked = (endpoint: string, field: string) => app.requests(endpoint).map((request) => formOf(request)[field]);

  // The server sends 12, 40, 7. With nothing stored the list is reversed; a stored doctor moves to
  // the front whether its id is a number or a string, and the others keep their order; an unknown
  // id, 99, changes nothing.
  it.each([
    [null, ['7', '40', '12']],
    [{ id_doctor: 7 }, ['7', '12', '40']],
    [{ id_doctor: '7', firstname: 'F7' }, ['7', '12', '40']],
    [{ id_doctor: '99' }, ['12', '40', '7']],
  ])('with %j stored as first, the order is %j', async (first, order) => {
    if (first) await device.set('Premium-follower', first);
    await load(follows);
    expect(feed.favoris().map(({ id_doctor }) => id_doctor)).toEqual(order);
    expect(asked('PatientQuestions/', 'doctors')).toEqual([`(${order.join(',')})`]);
    expect(asked('magazine/', 'id_doctor')).toEqual([`(${order.join(',')})`]);
  });

  it('shows an appointment that was moved while the app was away, and keeps its cards when it can’t be asked', async () => {
    const visit = (date_time: string) => [{ ...follows[0], appointments: [{ date_time }] }];
    await load(visit('2026-12-22 10:00'));
    // The rounds build on each other: the first moves the appointment to the 23rd, the second
    // fails and must still find the 23rd.
    for (const [reply, options] of [
      [visit('2026-12-23 14:00'), {}],
      ['', broken],
    ] as const) {
      document.dispatchEvent(new Event('visibilitychange'));
      app.requests('patientFollows/')[0]!.flush(reply, options);
      await settled();
      expect(feed.favoris()).toMatchObject(visit('2026-12-23 14:00'));
    }
  });

  it('shows what followed doctors have published, each with its author', async () => {
    await load(follows);
    app.requests('PatientQuestions/')[0]!.flush([
      { id_publish: '3', i_doctor: '40', title: 'Toux' },
      { id_publish: '4', i_doctor: '999' },
    ]);
    // Doctor 12 is followed as well, but only the first article of the reply counts.
    app.requests('magazine/')[0]!.flush([
      { id_mag: '120', i_doctor: '7', lang: 'fr' },
      { id_mag: '121', i_doctor: '12' },
    ]);
    await settled();
    expect(feed.followsQuest()).toEqual([
      expect.objectContaining({ id: '3', doctor: expect.objectContaining({ id: '40', name: 'F40 L40' }) }),
    ]);
    expect(feed.magazineDoc()).toMatchObject({ id_mag: '120', doctor: { id_doctor: '7' } });
    expect(feed.magazineDoc()?.img).toMatch(/\/uploads\/magazine\/120\.jpg$/);
  });

  it.each([[null], [[]]])('empties everything when the reply is %j', async (reply) => {
    await load(follows);
    app.requests('PatientQuestions/')[0]!.flush([{ id_publish: '3', i_doctor: '40' }]);
    app.requests('magazine/')[0]!.flush([{ id_mag: '120', i_doctor: '7' }]);
    await load(reply);
    expect({ doctors: feed.favoris(), questions: feed.followsQuest(), article: feed.magazineDoc() }).toEqual({
      doctors: [],
      questions: [],
      article: null,
    });
    // With nobody followed, no publications are asked for.
    expect(app.requests('PatientQuestions/')).toEqual([]);
  });

  // Both replies end the waiting with an empty list and null instead of undefined, but only the
  // first counts as loaded.
  it.each([
    ['No Record Find!', true],
    ['error', false],
  ])('waits no more for publications when the first answer is "%s"', async (response, loaded) => {
    await load({ response });
    expect({ loaded: feed.loaded(), questions: feed.followsQuest(), article: feed.magazineDoc() }).toEqual({
      loaded,
      questions: [],
      article: null,
    });
  });

  it('keeps its doctors when a request fails or answers an error', async () => {
    await load(follows);
    await load({ error: 'x' });
    void feed.getFollowers();
    await settled();
    app.requests('patientFollows/')[0]!.flush('', broken);
    await settled();
    expect(feed.favoris()).toHaveLength(3);
  });

  it('goes by what the last start has shown, whatever comes, and leaves word for the next one', async () => {
    const nobody = { doctors: false, answers: false, article: false };
    // Has to be stored before the first load, since the feed reads it only while expected is still
    // undefined.
    await device.set('home-blocks', nobody);
    for (const reply of [null, follows]) {
      await load(reply);
      // After the null reply there are no such requests, hence the optional call.
      for (const endpoint of ['PatientQuestions/', 'magazine/']) app.requests(endpoint)[0]?.flush([]);
      await settled();
      expect(feed.expected()).toEqual(nobody);
    }
    // Three doctors arrived, while questions and articles were both answered with an empty list,
    // so only doctors turns true.
    expect(await device.get('home-blocks')).toEqual({ ...nobody, doctors: true });
  });
});
