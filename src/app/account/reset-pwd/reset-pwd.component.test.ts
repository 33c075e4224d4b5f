import { signal } from '@angular/core';
import { ComponentFixture, TestBed } from '@angular/core/testing';
import { FirstScreen } from '../../core/first-screen.service';
import type { Fields } from '../../core/form';
import { LanguageService } from '../../core/language.service';
import { Loading } from '../../core/loading.service';
import { PopUp, PopUps } from '../../core/pop-ups.service';
import { Requests } from '../../core/requests.service';
import { ResetPwdComponent } from './reset-pwd.component';

const host = (fixture: ComponentFixture<unknown>) => fixture.nativeElement as HTMLElement;

async function fill(fixture: ComponentFixture<unknown>, texts: string[]) {
  host(fixture)
    .querySelectorAll('input')
    .forEach((box, nth) => {
      const data = texts[nth];
      if (!data) return;
      box.value = data;
      box.dispatchEvent(new InputEvent('input', { data }));
    });
  await fixture.whenStable();
}

async function submit(fixture: ComponentFixture<unknown>) {
  host(fixture).querySelector('form')?.dispatchEvent(new Event('submit'));
  await fixture.whenStable();
}

async function open(answer: (fields: Fields) => unknown) {
  const send = vi.fn(async (_endpoint: string, fields: Fields) => answer(fields));
  const [close, success, toast] = [vi.fn(), vi.fn(), vi.fn()];
  TestBed.configureTestingModule({
    providers: [
      { provide: FirstScreen, useValue: {} },
      { provide: Requests, useValue: { write: send } },
      {
        provide: LanguageService,
        useValue: { section: () => signal({ retour: 'Retour', Codeinvalide: 'Code invalide', invalide: 'E-mail invalide' }) },
      },
      { provide: PopUp, useValue: { close } },
      { provide: PopUps, useValue: { success, toast } },
    ],
  });
  const fixture = TestBed.createComponent(ResetPwdComponent);
  await fixture.whenStable();
  await fill(fixture, ['a@b.tn']);
  await submit(fixture);
  return { fixture, send, close, success, toast };
}

it('sends the code as it stands in the boxes when the button is tapped', async () => {
  const { fixture, send } = await open(({ code }) => (code === '12345' ? { error: null } : { token: 't' }));
  await fill(fixture, ['1', '2', '3', '4', '5']);
  expect(send).toHaveBeenLastCalledWith('resetpwd/', { code: '12345', token: 't' });
  expect(host(fixture).textContent).toContain('Code invalide');
  await fill(fixture, ['', '9']);
  expect(send).toHaveBeenCalledTimes(2);
  await submit(fixture);
  expect(send).toHaveBeenLastCalledWith('resetpwd/', { code: '19345', token: 't' });
});

it('says so when neither the password nor another code is accepted', async () => {
  let known = true;
  const { fixture, toast } = await open(({ password, email }) => (password || (email && !known) ? { error: 'refused' } : { token: 't' }));
  await fill(fixture, ['1', '2', '3', '4', '5']);
  known = false;
  await fill(fixture, ['secret12', 'secret12']);
  await submit(fixture);
  expect([host(fixture).querySelector('[role=alert]')?.textContent, toast.mock.calls.length]).toEqual(['E-mail invalide', 0]);
});

it.each([
  [{ error: 'expired' }, 'too late: a new code is sent'],
  [{ response: 'success' }, 'changed'],
])('the answer %j means %s', async (last, outcome) => {
  const { fixture, send, close, success, toast } = await open(({ password }) =>
    password ? last : { token: 't', id_doctor: null, id_patient: '4' },
  );
  await fill(fixture, ['1', '2', '3', '4', '5']);
  await fill(fixture, ['secret12 ', 'secret12']);
  await submit(fixture);
  expect(send).toHaveBeenCalledWith('resetpwd/', { id_doctor: '', id_patient: '4', token: 't', password: 'secret12' });
  const changed = outcome === 'changed';
  expect({ success: success.mock.calls.length, closed: close.mock.calls.length, told: toast.mock.calls.length }).toEqual(
    changed ? { success: 1, closed: 1, told: 0 } : { success: 0, closed: 0, told: 1 },
  );
  if (changed) return;
  expect(send).toHaveBeenLastCalledWith('resetpwd/', { email: 'a@b.tn' });
  expect(host(fixture).querySelector('app-code-boxes')).not.toBeNull();
});

it('covers the app while an answer is under way, and keeps the code for whoever goes back', async () => {
  let answer = (_reply: object): void => undefined;
  const { fixture } = await open(({ code }) => (code ? new Promise<object>((resolve) => (answer = resolve)) : { token: 't' }));
  const covered = TestBed.inject(Loading).shown;
  expect(covered()).toBe(false);
  await fill(fixture, ['1', '2', '3', '4', '5']);
  expect(covered()).toBe(true);
  answer({ id_patient: '4' });
  await vi.waitFor(() => expect([covered(), host(fixture).querySelectorAll('input[type=password]').length]).toEqual([false, 2]));
  host(fixture).querySelector<HTMLElement>('ion-buttons ion-button')?.click();
  await fixture.whenStable();
  expect([...host(fixture).querySelectorAll('input')].map(({ value }) => value)).toEqual(['1', '2', '3', '4', '5']);
});
