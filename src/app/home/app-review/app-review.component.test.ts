import { TestBed } from '@angular/core/testing';
import { AppStore } from '../../device/app-store';
import { DeviceStore } from '../../device/store';
import type { Fields } from '../../core/form';
import { PopUp, PopUps } from '../../core/pop-ups.service';
import { RequestFailed } from '../../core/request-failed';
import { Requests } from '../../core/requests.service';
import { Session } from '../../core/session.service';
import { AppReviewComponent } from './app-review.component';

async function open(send: (fields: Fields) => Promise<unknown>) {
  localStorage.clear();
  const sent: Fields[] = [];
  const popUp = { close: vi.fn().mockResolvedValue(undefined) };
  const review = vi.fn().mockResolvedValue(undefined);
  TestBed.configureTestingModule({
    providers: [
      { provide: Session, useValue: { isAuthenticated: () => false } },
      { provide: Requests, useValue: { write: (_: string, fields: Fields) => { sent.push(fields); return send(fields); } } },
      { provide: PopUp, useValue: popUp }, { provide: PopUps, useValue: { toast: () => Promise.resolve() } }, { provide: AppStore, useValue: { review } },
    ],
  });
  const fixture = TestBed.createComponent(AppReviewComponent);
  const prompt = fixture.componentInstance;
  await vi.waitFor(() => expect(prompt['carousel']()?.swiperRef()).toBeTruthy(), { timeout: 4000 });
  const actions = () => sent.map(({ action, id, comment }) => [action, id, comment]);
  return { prompt, actions, popUp, review, store: TestBed.inject(DeviceStore) };
}

it('sends the remark once the rating has its id', async () => {
  let reply: (value: unknown) => void = () => undefined;
  const { prompt, actions, popUp } = await open(({ action }) => (action === 'add' ? new Promise((resolve) => (reply = resolve)) : Promise.resolve(null)));
  prompt['rate'](3);
  await prompt['evaluate']();
  prompt['remarque'].set('Trop lent');
  const done = prompt['comment']();
  await Promise.resolve();
  expect(actions()).toEqual([['add', undefined, '']]);
  reply({ id: 12 });
  await done;
  expect(actions()).toEqual([['add', undefined, ''], ['update', '12', 'Trop lent']]);
  expect(popUp.close).toHaveBeenCalled();
});

it('sends the rating again with the remark when it failed', async () => {
  const { prompt, actions } = await open(() => Promise.reject(new RequestFailed()));
  prompt['rate'](1);
  await prompt['evaluate']();
  prompt['remarque'].set('Trop lent');
  await prompt['comment']();
  expect(actions()).toEqual([['add', undefined, ''], ['add', undefined, 'Trop lent']]);
});

it('hands a good rating to the store after closing, and is not offered again', async () => {
  const { prompt, popUp, review, store } = await open(() => Promise.resolve({ id: 1 }));
  prompt['rate'](4);
  await prompt['evaluate']();
  expect(popUp.close.mock.invocationCallOrder[0]).toBeLessThan(review.mock.invocationCallOrder[0]!);
  expect([await store.get('visite'), await store.get('rate')]).toEqual([-1, 4]);
});

it('counts again when it was closed without a face', async () => {
  const { prompt, store } = await open(() => Promise.resolve(null));
  prompt['late']();
  expect(await store.get('visite')).toBe(1);
});
