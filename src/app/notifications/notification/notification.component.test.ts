/*
 * Renders the list with three requests and compares the French sentence that the page shows for
 * each.
 */
import { signal } from '@angular/core';
import { show } from '../../../testing/screen';
import { TestApp } from '../../../testing/test-app';
import { PopUp } from '../../core/pop-ups.service';
import { NotificationComponent } from './notification.component';

it('names the day of a request, and its hour where there is one', async () => {
  new TestApp([], [PopUp]);
  // The three dates are the three cases: a time gives day and hour, midnight counts as a day
  // without an hour, and null leaves out both. The patient's name arrives in capitals and is shown
  // as "Amira".
  const requests = ['2026-12-29 16:00', '2026-12-30 00:00', null].map((date, id) => ({
    id: String(id),
    date: null,
    calendar: { id_app: '1', date, patient: 'AMIRA' },
  }));
  const screen = await show(NotificationComponent, { data: signal(requests) });
  expect(screen.texts('.text > span')).toEqual([
    'Amira a demandé un rendez-vous le 29/12/2026 à 16:00',
    'Amira a demandé un rendez-vous le 30/12/2026',
    'Amira a demandé un rendez-vous',
  ]);
});
