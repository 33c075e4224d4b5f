/*
 * Drives the three steps of the forgotten password through the DOM, with the requests replaced by
 * an answer that each test supplies. `open` gets past the mail step, so a test starts at the code;
 * `fill` and `submit` then act as the user would. The overlay is the real one, which lets the last
 * test watch it.
 */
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

/**
 * Texts go to the inputs by position; an empty or absent one leaves its box as it was, so `['',
 * '9']` changes the second box alone.
 */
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

/**
 * The mail is sent in here, so `answer` is called first with fields that hold no code and must
 * return a token for it.
 */
async function open(answer: (fields: Fields) => unknown) {
  const send = vi.fn(async (_endpoint: string, fields: Fields) => answer(fields));
  const [close, success] = [vi.fn(), vi.fn()];
  // The same few words serve for every section; `retour` has to be among them, since the component
  // renders nothing without it.
  TestBed.configureTestingModule({
    providers: [
      { provide: FirstScreen, useValue: {} },
      { provide: Requests, useValue: { write: send } },
      {
        provide: LanguageService,
        useValue: { section: () => signal({ retour: 'Retour', Codeinvalide: 'Code invalide', refuse: 'Refusé' }) },
      },
      { provide: PopUp, useValue: { close } },
      { provide: PopUps, useValue: { success } },
    ],
  });
  const fixture = TestBed.createComponent(ResetPwdComponent);
  await fixture.whenStable();
  await fill(fixture, ['a@b.tn']);
  await submit(fixture);
  return { fixture, send, close, success };
}

beforeEach(() => localStorage.clear());

it('sends the code as it stands in the boxes when the button is tapped', async () => {
  // An `error` key counts as a refusal here even with null as its value.
  const { fixture, send } = await open(({ code }) => (code === '12345' ? { error: null } : { token: 't' }));
  await fill(fixture, ['1', '2', '3', '4', '5']);
  // No button was tapped: filling the last box sends the code by itself.
  expect(send).toHaveBeenLastCalledWith('resetpwd/', { code: '12345', token: 't' });
  expect(host(fixture).textContent).toContain('Code invalide');
  await fill(fixture, ['', '9']);
  // The two calls are the mail and the first code; correcting 12345 to 19345 sends nothing until
  // the form is submitted.
  expect(send).toHaveBeenCalledTimes(2);
  await submit(fixture);
  expect(send).toHaveBeenLastCalledWith('resetpwd/', { code: '19345', token: 't' });
});

it('says that a new password was refused, and takes another', async () => {
  // Mail and code get the same reply; after that 'secret12' is refused and another password
  // accepted.
  const { fixture, send, close, success } = await open(({ password }) =>
    password ? { [password === 'secret12' ? 'error' : 'response']: 'x' } : { token: 't', id_doctor: null, id_patient: '4' },
  );
  // The button for another code counts down the seconds until it can be used.
  expect(host(fixture).textContent).toContain('(59)');
  await fill(fixture, ['1', '2', '3', '4', '5']);
  await fill(fixture, ['secret12 ', 'secret12']);
  await submit(fixture);
  // The null `id_doctor` of the reply goes out as an empty string, and the blank after the
  // password is gone.
  expect(send).toHaveBeenLastCalledWith('resetpwd/', { id_doctor: '', id_patient: '4', token: 't', password: 'secret12' });
  expect([host(fixture).querySelector('[role=alert]')?.textContent, success.mock.calls.length]).toEqual(['Refusé', 0]);
  await fill(fixture, ['secret34', 'secret34']);
  await submit(fixture);
  expect([success.mock.calls.length, close.mock.calls.length]).toEqual([1, 1]);
});

it('covers the app while an answer is under way, and keeps the code for whoever goes back', async () => {
  // Does nothing until the code is sent; from then on it is the resolver of that pending request.
  let answer = (_reply: object): void => undefined;
  const { fixture } = await open(({ code }) => (code ? new Promise<object>((resolve) => (answer = resolve)) : { token: 't' }));
  const covered = TestBed.inject(Loading).shown;
  expect(covered()).toBe(false);
  await fill(fixture, ['1', '2', '3', '4', '5']);
  expect(covered()).toBe(true);
  answer({ id_patient: '4' });
  // The reply passes through several awaits before the next step is drawn, hence the waiting.
  await vi.waitFor(() => expect([covered(), host(fixture).querySelectorAll('input[type=password]').length]).toEqual([false, 2]));
  host(fixture).querySelector<HTMLElement>('ion-buttons ion-button')?.click();
  await fixture.whenStable();
  expect([...host(fixture).querySelectorAll('input')].map(({ value }) => value)).toEqual(['1', '2', '3', '4', '5']);
});
