import { TestBed } from '@angular/core/testing';
import { doctor, openedPanel, settled, TestApp } from '../../../testing/test-app';
import { AgendaStart } from '../../agenda/agenda/agenda-start';
import { LanguageService } from '../../core/language.service';
import { Panels } from '../../core/panels';
import { Session } from '../../core/session.service';
import { AvisComponent } from '../avis/avis.component';
import { ParametrePage } from './parametre.page';

/** The page of a doctor whose record hasn't come yet, as a push message that launched the app finds it. */
async function launched(word?: string, providers: unknown[] = []) {
  vi.stubGlobal('fetch', () => Promise.resolve({ json: () => Promise.resolve({ controls: {}, 'load-failed': { again: 'Réessayer' } }) }));
  const app = new TestApp([], providers);
  await app.signedIn(doctor);
  await TestBed.inject(Session).checkToken(true);
  await TestBed.inject(LanguageService).use('fr');
  const fixture = TestBed.createComponent(ParametrePage);
  fixture.componentRef.setInput('pane', true);
  fixture.componentRef.setInput('rootNotification', word);
  fixture.detectChanges();
  await settled();
  return { app, page: fixture.nativeElement as HTMLElement };
}

afterEach(() => vi.unstubAllGlobals());

it('shares the profile of the session\'s doctor, and the spinner ends when that fails', async () => {
  const { app, page } = await launched('share');
  expect(page.querySelector('ion-spinner')).not.toBeNull();
  const [request] = app.requests('doctorDetails/');
  expect((request!.request.body as FormData).get('id')).toBe('4');
  request!.flush(null, { status: 500, statusText: 'Broken' });
  await settled();
  expect(page.querySelector('ion-spinner')).toBeNull();
});

it('asks for the reviews of the session\'s doctor, and again after a failure', async () => {
  const { app } = await launched('avis');
  expect(app.panels).toHaveLength(1);
  const fixture = TestBed.createComponent(AvisComponent);
  await settled();
  const [request] = app.requests('reviews/');
  expect((request!.request.body as FormData).get('id')).toBe('4');
  request!.flush({ response: 'No data' });
  await settled();
  (fixture.nativeElement as HTMLElement).querySelector<HTMLElement>('app-load-failed button')!.click();
  await settled();
  expect(app.requests('reviews/')).toHaveLength(1);
});

it.each([['constructor', 0], ['vantulink', 1]])('the word %s of a push message opens %s panels', async (word, panels) => {
  expect((await launched(word)).app.panels).toHaveLength(panels);
});

it.each([[{ change: true }, 1], [{ change: false }, 0], [undefined, 0]])('the profile editor that closed with %j leads to an agenda that is read anew: %i', async (result, times) => {
  const { app, page } = await launched(undefined, [{ provide: Panels, useValue: { profileEditor: () => openedPanel(result) } }]);
  const read = vi.spyOn(TestBed.inject(AgendaStart), 'getDetailsMedecin').mockResolvedValue(null);
  [...page.querySelectorAll('button')].find(({ textContent }) => textContent.includes('Configurer profil'))!.click();
  await settled();
  expect([read.mock.calls.length, app.opened.filter(({ path }) => path === '/doctor-dash').length]).toEqual([times, times]);
});
