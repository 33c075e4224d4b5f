/*
 * Checks that a reply whose single entry merely reports an empty result counts as no motives,
 * though the list it comes in isn't empty.
 */
import { TestBed } from '@angular/core/testing';
import { TestApp } from '../../testing/test-app';
import { Motives } from './motives.service';

it('an entry that only says that there is none is no motive', async () => {
  const app = new TestApp();
  const any = TestBed.inject(Motives).ask('4');
  app.requests('motifConfig/')[0]!.flush([{ response: 'No Record Find!' }]);
  expect(await any).toBe(false);
});
