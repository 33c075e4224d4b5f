/*
 * Tests the magazine's screens and categories against held requests and a mocked assistant.
 * `setUp` builds the app with the assistant enabled; a test then answers the requests itself,
 * which lets it decide what happens between a question and its reply. Much here is about that gap:
 * quick taps, a doctor who fails to load, a screen left too early, a search overtaken by another
 * choice.
 */
import { TestBed } from '@angular/core/testing';
import { show } from '../../testing/screen';
import { broken, formOf, patient, settled, TestApp } from '../../testing/test-app';
import { FirstScreen } from '../core/first-screen.service';
import { PopUp } from '../core/pop-ups.service';
import { RemoteConfigService } from '../core/remote-config.service';
import { OutsideRequests } from '../device/outside-requests';
import { DeviceStore } from '../device/store';
import { DeeplinkService } from '../notifications/deeplink.service';
import type { PicturedArticle } from '../records/article';
import { MagazineCategories } from './magazine-categories.service';
import { SimilarContentComponent } from './similar-content/similar-content.component';
import { UserArticleComponent } from './user-article/user-article.component';
import { UserMagasinPage } from './user-magasin/user-magasin.page';

const article: PicturedArticle = { id_mag: '12', category: '1', title: 'Bien manger', lang: 'fr', nb_view: 3, video: '', img: '' };
/**
 * Has the id of its doctor but no `doctor`, so that opening it needs a preview first.
 */
const question = (id: string, i_doctor: string) => ({ id, title: `Question ${id}`, question: '', reply: 'Oui.', i_doctor });
/**
 * Stands for the assistant's replies; tests that show similar content set the one they need.
 */
const json = vi.fn<(url: string) => Promise<unknown>>();

function setUp(): TestApp {
  const app = new TestApp(
    [],
    [
      { provide: OutsideRequests, useValue: { json } },
      { provide: DeeplinkService, useValue: {} },
      { provide: FirstScreen, useValue: {} },
      PopUp,
    ],
  );
  // While the assistant is off, similar content asks for nothing, and the tests below would wait
  // for requests that never come.
  TestBed.inject(RemoteConfigService).publish('{"vantuAi_enabled": true}');
  return app;
}

it('names a category in the language of the article, and only one of the same type', async () => {
  const app = setUp();
  const categories = TestBed.inject(MagazineCategories);
  void categories.load();
  await settled();
  // The id is a string like the article's `category`, because `nameOf` compares with `===`: a
  // number 1 would not match.
  app.requests('magazine/')[0]!.flush([{ id: '1', title: 'Nutrition', title_ar: 'التغذية' }]);
  await settled();
  expect(categories.nameOf(article)).toBe('Nutrition');
  expect(categories.nameOf({ ...article, lang: 'ar' })).toBe('التغذية');
  expect(categories.nameOf({ ...article, category: '9' })).toBe('No cat');
  expect(categories.nameOf({ ...article, category: '9' }, 'Santé')).toBe('Santé');
});

it('keeps an article among the favourites once, however quick the taps', async () => {
  setUp();
  json.mockRejectedValue(new Error('offline'));
  const screen = await show(UserArticleComponent, { id: article });
  const stored = () => TestBed.inject(DeviceStore).get('magFavoris');
  // The second tap starts before the first is done and must undo it: added, then removed, leaves
  // an empty list. If both read the list before either wrote, the article would stay in it. The
  // third tap then adds it again.
  await Promise.all([screen.tap('Favori'), screen.tap('Favori')]);
  expect(await stored()).toEqual([]);
  await screen.tap('Favori');
  expect(await stored()).toEqual([article]);
});

it('opens a similar question with the doctor who answered it, also when he had failed to come', async () => {
  const app = setUp();
  await app.signedIn(patient);
  json.mockResolvedValue({ magazines: [], questions: [question('5', '12'), question('6', '40')] });
  const screen = await show(SimilarContentComponent, { id: '12', from: 'magazine_similar' });
  const [first] = app.requests('getPreviewDoctor/');
  // One request asks for both doctors, each id followed by a dash.
  expect(formOf(first!)['doctors_id']).toBe('12-40-');
  // The questions stay on show without their doctors, so the tap below has to ask again.
  first!.flush(null, broken);
  await screen.rest();
  screen.all('.answer')[0]!.click();
  await screen.rest();
  // No panel may open before the doctor is there.
  expect(app.panels).toEqual([]);
  app.requests('getPreviewDoctor/')[0]!.flush({ 12: { id: '12', name: 'Salma' } });
  await settled();
  expect(app.panels).toEqual([{ id: expect.objectContaining({ id: '5', doctor: { id: '12', name: 'Salma' } }) }]);
});

it('takes questions of the speciality when the assistant has none, but not the one on show', async () => {
  const app = setUp();
  json.mockResolvedValue({ magazines: [], questions: [] });
  const screen = await show(SimilarContentComponent, { id: 5, from: 'question_similar', speciality: { id: '13', name: 'Cardiologue' } });
  // The screen's id is the number 5 and the question's the string "5"; they must still count as
  // the same, so of these two only question 7 is listed.
  app.requests('PatientQuestions/')[0]!.flush([question('5', '12'), question('7', '12')]);
  await screen.rest();
  expect(screen.all('article')).toHaveLength(1);
  expect(screen.texts('h2 small')).toEqual(['(Cardiologue)']);
});

it('opens no question over a screen that its reader has left', async () => {
  const app = setUp();
  json.mockResolvedValue({ magazines: [], questions: [question('5', '12')] });
  const screen = await show(SimilarContentComponent, { id: '12', from: 'magazine_similar' });
  screen.all('.answer')[0]!.click();
  // The screen goes between the tap and the reply, so the answer that follows finds its tap
  // dropped.
  screen.fixture.destroy();
  for (const request of app.requests('getPreviewDoctor/')) request.flush({ 12: { id: '12', name: 'Salma' } });
  await settled();
  expect(app.panels).toEqual([]);
});

it('lists what was chosen last, a category or a word', async () => {
  const app = setUp();
  const screen = await show(UserMagasinPage);
  // Only requests for a page of articles count, which leaves out the one for the categories.
  const asked = () =>
    app
      .requests('magazine/')
      .map(formOf)
      .filter(({ page }) => page)
      .map(({ category, keyword }) => ({ category, keyword }));
  // Takes away what the screen asked for on opening, so that the last check sees only what was
  // chosen.
  asked();
  vi.useFakeTimers();
  onTestFinished(() => void vi.useRealTimers());
  void screen.type('Recherche', 'peau');
  // Tapped before the typed word was searched for, so the category wins and "peau" is not asked
  // for.
  void screen.tap('Nutrition');
  vi.advanceTimersByTime(1000);
  // Followed at once by "peau", so "pea" never becomes a request of its own.
  void screen.type('Recherche', 'pea');
  void screen.type('Recherche', 'peau');
  vi.advanceTimersByTime(1000);
  expect(asked()).toEqual([
    { category: '1', keyword: undefined },
    { category: undefined, keyword: 'peau' },
  ]);
});
