/*
 * Catches what the analytics service sends by replacing `fetch`, and follows one phone from before
 * sign-in until after sign-out. The user id goes with the session, while the phone's own id stays.
 */
import { TestBed } from '@angular/core/testing';
import { doctor, TestApp } from '../../testing/test-app';
import { AnalyticsService } from './analytics.service';
import { Session } from './session.service';

it('counts pages and events under the phone’s own id, and names nobody any more once he has signed out', async () => {
  const hits: { userId?: string; anonymousId?: string }[] = [];
  const pages: URLSearchParams[] = [];
  vi.stubGlobal('fetch', (address: string, { body }: { body?: string }) => {
    // Events carry a JSON body and page views only a query, which tells them apart.
    if (body) hits.push(JSON.parse(body) as object);
    else pages.push(new URL(address).searchParams);
    return Promise.resolve();
  });
  const app = new TestApp();
  const analytics = TestBed.inject(AnalyticsService);
  analytics.startTrackerWithId('G-1');
  analytics.trackView('App Mobile /user-doctor', '/user-doctor');
  await app.signIn(doctor);
  analytics.identifySegment('4', {});
  analytics.trackViewSegment();
  await TestBed.inject(Session).logout();
  analytics.trackViewSegment();
  // Hits leave only after the first drawing, hence the wait; their user id is fixed at the call,
  // so signing out doesn't empty the first two.
  await vi.waitFor(() => expect(hits.map(({ userId }) => userId)).toEqual(['4', '4', undefined]));
  const id = pages[0]?.get('cid');
  expect(Object.fromEntries(pages[0]!)).toMatchObject({ tid: 'G-1', dp: 'App Mobile /user-doctor', dt: '/user-doctor' });
  expect([id, ...hits.map(({ anonymousId }) => anonymousId)]).toEqual(Array(4).fill(localStorage.getItem('ga:clientId')));
});
