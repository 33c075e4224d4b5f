/*
 * Runs the preview of an appointment in a test app and checks where a log-in from it leads, when a
 * cancellation is sent, and whether a signed-in patient can cancel here. Replies are given by hand
 * with flush(), so each test has to trigger a request before it answers it.
 */
import { show } from '../../../testing/screen';
import { doctor, formOf, patient, TestApp } from '../../../testing/test-app';
import { ThirdPartyApiService } from '../../account/third-party-api.service';
import { PopUp } from '../../core/pop-ups.service';
import { RdvPreviewComponent } from './rdv-preview.component';

it.each([
  [patient, '/user-agenda'],
  [doctor, '/doctor-dash'],
])('leads %o, who signs in from the appointment of a text message, to %s', async (identity, path) => {
  const close = vi.fn(() => Promise.resolve());
  // May name `app` before its declaration, since it is called only at the tap, when `app` has been
  // set.
  const GoogleLogin = () => app.signIn(identity).then(() => true);
  const app = new TestApp(
    [],
    [
      { provide: PopUp, useValue: { close } },
      { provide: ThirdPartyApiService, useValue: { GoogleLogin } },
    ],
  );
  const screen = await show(RdvPreviewComponent, { rdv: { id_appointment: '1', date_time: '23-12-2026 09:00' } });
  await screen.tap('Continuez avec Google');
  // The preview navigates first and closes afterwards, so once close() has been called the path is
  // already among those opened.
  await vi.waitFor(() => expect(close).toHaveBeenCalledOnce());
  expect(app.opened.at(-1)?.path).toBe(path);
});

it.each([
  ['a visit', {}, {}, 'cancel'],
  ['a paid teleconsultation', { payed: 1 }, {}, 'cancel'],
  ['one that was moved', {}, { date_time: '2026-12-24 10:00' }, undefined],
  ['one that was called off', {}, { status_id: 4 }, undefined],
])('cancels %s by the link of a text message only as it was seen', async (_, more, change, action) => {
  const app = new TestApp([], [{ provide: PopUp, useValue: {} }]);
  const rdv = { id_appointment: '1', date_time: '2026-12-23 09:00', status_id: 1, ...more };
  const screen = await show(RdvPreviewComponent, { rdv });
  await screen.tap('Annuler rendez-vous');
  // Answers the look that precedes a cancellation. With `date_time` moved from 09:00 to 10:00, or
  // `status_id` changed from 1 to 4, it no longer matches what was shown.
  app.requests('patient/rdv/')[0]!.flush({ ...rdv, ...change });
  await screen.rest();
  // The look has been answered, so the first entry is the request that followed it; undefined
  // means that none was sent.
  expect(app.requests('patient/rdv/').map((request) => formOf(request)['action'])[0]).toBe(action);
});

it.each([
  ['holds it', [{ id_appointment: '1' }], 0],
  ['lacks it, as when it is her child’s', [], 1],
])('a patient whose agenda %s can cancel there, or here', async (_, appointment, here) => {
  const app = new TestApp([], [{ provide: PopUp, useValue: {} }]);
  await app.signIn(patient);
  const screen = await show(RdvPreviewComponent, { rdv: { id_appointment: '1', date_time: '2026-12-23 09:00' } });
  // Answers isForeign(): an empty list makes it true, and the cancel button then appears here.
  app.requests('patient/rdv/')[0]!.flush({ appointment });
  await screen.rest();
  expect(screen.texts('[color=danger]')).toHaveLength(here);
});
