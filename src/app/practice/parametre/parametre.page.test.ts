import { TestBed } from '@angular/core/testing';
import { show } from '../../../testing/screen';
import { broken, doctor, formOf, openedPanel, TestApp } from '../../../testing/test-app';
import { AgendaStart } from '../../agenda/agenda/agenda-start';
import { Panels } from '../../core/panels';
import { AvisComponent } from '../avis/avis.component';
import { ParametrePage } from './parametre.page';

/** The page of a doctor whose record hasn't come yet, as a push message that launched the app finds it. */
async function launched(word?: string, providers: unknown[] = []) {
  // The providers have to be given before the page is made, because it injects its services while
  // it is constructed.
  const app = new TestApp([], providers);
  await app.signIn(doctor);
  return { app, screen: await show(ParametrePage, { pane: true, rootNotification: word }) };
}

it("shares the profile of the session's doctor, and the spinner ends when that fails", async () => {
  const { app, screen } = await launched('share');
  expect(screen.all('ion-spinner')).toHaveLength(1);
  const [request] = app.requests('doctorDetails/');
  expect(formOf(request!)['id']).toBe('4');
  // A failed read makes the page give up before its two-second wait for the share sheet, so the
  // spinner is gone once the screen rests.
  request!.flush(null, broken);
  await screen.rest();
  expect(screen.all('ion-spinner')).toEqual([]);
});

it("asks for the reviews of the session's doctor, and again after a failure", async () => {
  const { app } = await launched('avis');
  expect(app.panels).toHaveLength(1);
  const reviews = await show(AvisComponent);
  const [request] = app.requests('reviews/');
  expect(formOf(request!)['id']).toBe('4');
  request!.flush(null, broken);
  await reviews.rest();
  await reviews.tap('Réessayer');
  app.requests('reviews/')[0]!.flush({ response: 'No data' });
  await reviews.rest();
  expect(reviews.element.textContent).toContain('Aucun avis');
});

// Every plain object has a constructor, so a word looked up as an object key would find something.
// The case holds the page to the words it knows.
it.each([
  ['constructor', 0],
  ['vantulink', 1],
])('the word %s of a push message opens %s panels', async (word, panels) => {
  expect((await launched(word)).app.panels).toHaveLength(panels);
});

it.each([
  [{ change: true }, 1],
  [{ change: false }, 0],
  [undefined, 0],
])('the profile editor that closed with %j leads to an agenda that is read anew: %i', async (result, times) => {
  // This stands in for all of Panels, so the profile editor is the one panel that can be opened in
  // this test.
  const { app, screen } = await launched(undefined, [{ provide: Panels, useValue: { profileEditor: () => openedPanel(result) } }]);
  const read = vi.spyOn(TestBed.inject(AgendaStart), 'getDetailsMedecin').mockResolvedValue(null);
  await screen.tap('Configurer profil');
  // Both counts are compared together: a change must cause one read and one return, and closing
  // with no change, or with no result at all, neither of them.
  expect({ reads: read.mock.calls.length, returns: app.opened.filter(({ path }) => path === '/doctor-dash').length }).toEqual({
    reads: times,
    returns: times,
  });
});
