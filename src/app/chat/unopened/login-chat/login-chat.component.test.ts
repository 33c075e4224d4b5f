import { TestBed } from '@angular/core/testing';
import { MenuController } from '@ionic/angular/menu-controller';
import { patient, settled, TestApp, tokenOf } from '../../../../testing/test-app';
import { FirstScreen } from '../../../core/first-screen.service';
import { PopUp } from '../../../core/pop-ups.service';
import { LoginChatComponent } from './login-chat.component';

const dr = { id: '12', nom: 'Dr Ben Salah', img: '', specialite: 'Cardiologue' };

function open() {
  const enable = vi.fn();
  const close = vi.fn().mockResolvedValue(undefined);
  const app = new TestApp([], [{ provide: PopUp, useValue: { close } }, { provide: MenuController, useValue: { enable } }]);
  const fixture = TestBed.createComponent(LoginChatComponent);
  fixture.componentRef.setInput('doctor', dr);
  fixture.componentInstance.ionViewWillEnter();
  const submit = async () => {
    fixture.componentInstance['index'].set(1);
    await fixture.whenStable();
    (fixture.nativeElement as HTMLElement).querySelector('form')!.dispatchEvent(new Event('submit'));
    await settled();
    return app.requests('login/')[0]!;
  };
  return { app, fixture, enable, close, submit };
}

it('stays until the answer has come, and gives the side menu back to who leaves without a log-in', async () => {
  const { fixture, enable, close, submit } = open();
  (await submit()).flush('', { status: 401, statusText: 'Unauthorized' });
  await settled();
  expect([close.mock.calls, enable.mock.lastCall]).toEqual([[], [false, 'principal']]);
  fixture.destroy();
  expect(enable.mock.lastCall).toEqual([true, 'principal']);
});

it('takes a patient to the conversation with the doctor, on top of her home', async () => {
  const { app, close, submit } = open();
  TestBed.inject(FirstScreen).settled = Promise.resolve();
  (await submit()).flush({ response: { jwt: tokenOf(patient) } });
  await settled();
  expect(close).toHaveBeenCalledOnce();
  expect(app.panels).toEqual([expect.objectContaining(dr)]);
});
