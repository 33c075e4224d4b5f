import { TestBed } from '@angular/core/testing';
import { MenuController } from '@ionic/angular/menu-controller';
import { show } from '../../../../testing/screen';
import { patient, TestApp, tokenOf } from '../../../../testing/test-app';
import { FirstScreen } from '../../../core/first-screen.service';
import { PopUp } from '../../../core/pop-ups.service';
import { LoginChatComponent } from './login-chat.component';

const dr = { id: '12', nom: 'Dr Ben Salah', img: '', specialite: 'Cardiologue' };

async function open() {
  const enable = vi.fn();
  const close = vi.fn().mockResolvedValue(undefined);
  const app = new TestApp(
    [],
    [
      { provide: PopUp, useValue: { close } },
      { provide: MenuController, useValue: { enable } },
    ],
  );
  const screen = await show(LoginChatComponent, { doctor: dr });
  screen.fixture.componentInstance.ionViewWillEnter();
  const logIn = async () => {
    await screen.tap('Continuez avec votre compte');
    await screen.tap('Se connecter');
    return app.requests('login/')[0]!;
  };
  return { app, screen, enable, close, logIn };
}

it('stays until the answer has come, and gives the side menu back to who leaves without a log-in', async () => {
  const { screen, enable, close, logIn } = await open();
  (await logIn()).flush('', { status: 401, statusText: 'Unauthorized' });
  await screen.rest();
  expect(close).not.toHaveBeenCalled();
  expect(enable).toHaveBeenLastCalledWith(false, 'principal');
  screen.fixture.destroy();
  expect(enable).toHaveBeenLastCalledWith(true, 'principal');
});

it('takes a patient to the conversation with the doctor, on top of her home', async () => {
  const { app, screen, close, logIn } = await open();
  TestBed.inject(FirstScreen).settled = Promise.resolve();
  (await logIn()).flush({ response: { jwt: tokenOf(patient) } });
  await screen.rest();
  expect(close).toHaveBeenCalledOnce();
  expect(app.panels).toEqual([expect.objectContaining(dr)]);
});
