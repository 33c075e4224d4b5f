/*
 * Checks that `post` parses a JSON reply even when it is labelled as HTML.
 */
import { TestBed } from '@angular/core/testing';
import { OutsideRequests } from './outside-requests';

it.each(['application/json', 'text/html'])('reads a reply that calls itself %s', async (type) => {
  // In a browser `CapacitorHttp` goes through `fetch`, so this stub supplies its reply.
  vi.stubGlobal('fetch', () => Promise.resolve(new Response('[{"data":{"id":"g1"}}]', { headers: { 'content-type': type } })));
  expect(await TestBed.inject(OutsideRequests).post('https://calendar.example/event/insert', {})).toEqual([{ data: { id: 'g1' } }]);
});
