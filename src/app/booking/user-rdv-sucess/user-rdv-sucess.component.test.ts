import { show } from '../../../testing/screen';
import { TestApp } from '../../../testing/test-app';
import { ThirdPartyApiService } from '../../account/third-party-api.service';
import { PopUp } from '../../core/pop-ups.service';
import { UserRdvSucessComponent } from './user-rdv-sucess.component';

it('offers a first message to the doctor after a log-in with another account', async () => {
  new TestApp(
    [],
    [
      { provide: PopUp, useValue: {} },
      { provide: ThirdPartyApiService, useValue: { GoogleLogin: () => Promise.resolve(true) } },
    ],
  );
  const screen = await show(UserRdvSucessComponent, { doctor: { id: '4', name: 'Salma' }, id: '900', activeTabIndex: 0 });
  expect(screen.element.textContent).toContain('Connectez-vous');
  await screen.tap('Continuez avec Google');
  expect(screen.element.textContent).toContain('Contactez votre médecin');
});
