import { show } from '../../../testing/screen';
import { patient, TestApp } from '../../../testing/test-app';
import { PopUp } from '../../core/pop-ups.service';
import { UserTelemedRdvComponent } from './user-telemed-rdv.component';

it('shows a teleconsultation that was moved while the patient read its file at its new time', async () => {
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
  await screen.tap('Dr Ben Salah');
  await answer('2099-12-26 16:20');
  expect(screen.texts('app-rdv-row')).toEqual([expect.stringMatching(/26.*16:20/)]);
});
