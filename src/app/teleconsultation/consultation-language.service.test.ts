import { TestBed } from '@angular/core/testing';
import { serveTexts } from '../../testing/screen';
import { formOf, settled, TestApp } from '../../testing/test-app';
import { LanguageService } from '../core/language.service';
import { ConsultationLanguage } from './consultation-language.service';

it('is spoken from the wizard to the waiting room with no other in between, and by the latest link alone', async () => {
  const app = new TestApp();
  serveTexts();
  const [spoken, language] = [TestBed.inject(ConsultationLanguage), TestBed.inject(LanguageService)];
  const use = vi.spyOn(language, 'use');
  const [wizard, room] = [{}, {}];
  void spoken.speak(wizard, 'former');
  void spoken.speak(wizard, 'latest');
  await settled();
  for (const request of app.requests('Teleconsult/').reverse()) request.flush([{ lang: formOf(request)['telekey'] === 'latest' ? 'ar' : 'en' }]);
  await settled();

  let tellKey: (key: string) => void = () => undefined;
  void spoken.speak(room, new Promise((resolve) => (tellKey = resolve)));
  void spoken.leave(wizard);
  await settled();
  tellKey('latest');
  await settled();
  app.requests('Teleconsult/')[0]!.flush([{ lang: 'ar' }]);
  await settled();
  expect(use.mock.calls).toEqual([['ar']]);
  await spoken.leave(room);
  expect(language.langDetect()).toBe('fr');
});
