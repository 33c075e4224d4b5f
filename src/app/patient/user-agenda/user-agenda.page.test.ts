/*
 * Checks that the agenda page opens the appointment named in the address once the list arrives,
 * and that a later answer leaves it closed after the patient has closed it.
 */
import { ActivatedRoute, convertToParamMap } from '@angular/router';
import { of } from 'rxjs';
import { show } from '../../../testing/screen';
import { formOf, patient, TestApp } from '../../../testing/test-app';
import { UserAgendaPage } from './user-agenda.page';

it('opens the appointment for which somebody has come, though the app is only just coming back into view, and not again once he has closed it', async () => {
  // The parameters are emitted on subscription, before any list has been read, so card 57 has to
  // be opened by the list's answer.
  const app = new TestApp([], [{ provide: ActivatedRoute, useValue: { queryParamMap: of(convertToParamMap({ id: '57' })) } }]);
  await app.signIn(patient);
  HTMLElement.prototype.scrollIntoView = vi.fn();
  const screen = await show(UserAgendaPage);
  screen.fixture.componentInstance.ionViewWillEnter();
  document.dispatchEvent(new Event('visibilitychange'));
  const answer = async () => {
    await screen.rest();
    // Answers whatever requests are waiting, so the test does not depend on how many reads were
    // started.
    for (const request of app.requests('patient/rdv/'))
      request.flush({ appointment: [{ id_appointment: '57', id_doctor: '4', date_time: '2026-12-28 10:00', status_id: 0 }] });
    await screen.rest();
  };
  await answer();
  expect(app.requests('doctorDetails/').map((request) => formOf(request)['id'])).toEqual(['4']);

  // The list is being read anew meanwhile.
  screen.fixture.componentInstance.ionViewWillEnter();
  // The tap must follow `ionViewWillEnter`, which resets `tapped`. It sets the flag again, and
  // that keeps the pending answer from reopening 57.
  const [card] = screen.all('article button[aria-expanded=true]');
  card!.click();
  await answer();
  expect(card!.ariaExpanded).toBe('false');
  screen.fixture.componentInstance.ionViewWillLeave();
});
