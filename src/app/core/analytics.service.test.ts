import { TestBed } from '@angular/core/testing';
import { doctor, TestApp } from '../../testing/test-app';
import { AnalyticsService } from './analytics.service';
import { Session } from './session.service';

it('names nobody any more once he has signed out', async () => {
  const hits: { userId?: string }[] = [];
  vi.stubGlobal('fetch', (_: string, { body }: { body: string }) => {
    hits.push(JSON.parse(body) as { userId?: string });
    return Promise.resolve();
  });
  const app = new TestApp();
  const analytics = TestBed.inject(AnalyticsService);
  await app.signIn(doctor);
  analytics.identifySegment('4', {});
  analytics.trackViewSegment();
  await TestBed.inject(Session).logout();
  analytics.trackViewSegment();
  await vi.waitFor(() => expect(hits.map(({ userId }) => userId)).toEqual(['4', '4', undefined]));
});
