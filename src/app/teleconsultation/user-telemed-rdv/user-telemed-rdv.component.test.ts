/*
 * Runs the whole list screen against flushed answers, to check that it follows changes from the
 * server and from the calendar. Both tests sign a patient in, answer the first list request and
 * then look at the rendered rows.
 */
import { show } from '../../../testing/screen';
import { liveAt, patient, TestApp } from '../../../testing/test-app';
import { PopUp } from '../../core/pop-ups.service';
import { UserTelemedRdvComponent } from './user-telemed-rdv.component';

liveAt('2026-12-31T20:00:00+01:00');

it('shows a teleconsultation that was moved while the patient read its file at its new time', async () => {
  // `PopUp` can be empty because neither test enters a waiting room, the one place where the
  // screen calls it.
  const app = new TestApp([], [{ provide: PopUp, useValue: {} }]);
  await app.signIn(patient);
  const screen = await show(UserTelemedRdvComponent);
  const answer = async (datetime: string) => {
    app
      .requests('teleconsult/')[0]!
      .flush([
        { id: '8', id_doctor: '4', key: 'k', datetime, status: 'confirm', payed: 1, doctor: 'Dr Ben Salah', patient: { id_patient: '7' } },
      ]);
    await screen.rest();
  };
  await answer('2099-12-23 18:20');
  // The tap runs `goDetail`, which reads the list again after the detail; the next answer serves
  // that second request.
  await screen.tap('Dr Ben Salah');
  await answer('2099-12-26 16:20');
  expect(screen.texts('app-rdv-row')).toEqual([expect.stringMatching(/26.*16:20/)]);
});

it.each(['', "Aujourd'hui"])(
  "puts yesterday's teleconsultations under the past ones once the phone has slept, with the chip '%s'",
  async (chip) => {
    const app = new TestApp([], [{ provide: PopUp, useValue: {} }]);
    await app.signIn(patient);
    const screen = await show(UserTelemedRdvComponent);
    const record = { id: '8', id_doctor: '4', key: 'k', datetime: '2026-12-31 18:20', status: 'confirm', payed: 1, doctor: 'Dr Ben Salah' };
    app.requests('teleconsult/')[0]!.flush([{ ...record, patient: { id_patient: '7' } }]);
    await screen.rest();
    // Rows per tab panel, the coming or found ones first and the past ones second.
    const rows = () => screen.all('.panel').map((panel) => panel.querySelectorAll('app-rdv-row').length);
    if (chip) screen.find(chip).click();
    await screen.rest();
    // 18:20 has gone by at 20:00, but the split goes by day, so the row still counts as coming.
    expect(rows()).toEqual([1, 0]);
    vi.setSystemTime(new Date('2027-01-01T08:00:00+01:00'));
    // Wakes the screen's clock as a return to the app would; moving the system time alone renders
    // nothing.
    document.dispatchEvent(new Event('visibilitychange'));
    await screen.rest();
    expect(rows()).toEqual([0, 1]);
  },
);
