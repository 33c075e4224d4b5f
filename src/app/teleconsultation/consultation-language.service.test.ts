/*
 * Runs the real language choice against faked requests and records every language it switches to.
 * Two links followed on one page, then a change of page, must leave only the switches that still
 * count.
 */
import { TestBed } from '@angular/core/testing';
import { serveTexts } from '../../testing/screen';
import { formOf, settled, TestApp } from '../../testing/test-app';
import { LanguageService } from '../core/language.service';
import { ConsultationLanguage } from './consultation-language.service';

it('is spoken from the wizard to the waiting room with no other in between, and by the latest link alone', async () => {
  const app = new TestApp();
  serveTexts();
  const spoken = TestBed.inject(ConsultationLanguage);
  const use = vi.spyOn(TestBed.inject(LanguageService), 'use');
  const [wizard, room] = [{}, {}];
  void spoken.speak(wizard, 'former');
  void spoken.speak(wizard, 'latest');
  await settled();
  // Answered latest first: 'ar' is used, and the 'en' that follows belongs to an outdated speaker.
  for (const request of app.requests('Teleconsult/').reverse())
    request.flush([{ lang: formOf(request)['telekey'] === 'latest' ? 'ar' : 'en' }]);
  await settled();

  let tellKey: (key: string) => void = () => undefined;
  // A page is left right before the next one comes.
  void spoken.leave(wizard);
  // The room becomes the speaker before its key is known, so the leave still reading the stored
  // language finds it and doesn't switch to 'fr' in between.
  void spoken.speak(room, new Promise((resolve) => (tellKey = resolve)));
  await settled();
  tellKey('latest');
  await settled();
  app.requests('Teleconsult/')[0]!.flush([{ lang: 'ar' }]);
  await settled();
  await spoken.leave(room);
  expect(use.mock.calls.flat()).toEqual(['ar', 'ar', 'fr']);
});
