import { TestBed } from '@angular/core/testing';
import { show } from '../../../testing/screen';
import type { Fields } from '../../core/form';
import { PopUp, PopUps } from '../../core/pop-ups.service';
import { RequestFailed } from '../../core/request-failed';
import { Requests } from '../../core/requests.service';
import { Session } from '../../core/session.service';
import { AppStore } from '../../device/app-store';
import { DeviceStore } from '../../device/store';
import { AppReviewComponent } from './app-review.component';

async function open(answer: (fields: Fields) => Promise<unknown>) {
  // Clears what an earlier test may have left, since ratings and visit counts outlast a component.
  localStorage.clear();
  const sent: Fields[] = [];
  const popUp = { close: vi.fn().mockResolvedValue(undefined) };
  const review = vi.fn().mockResolvedValue(undefined);
  TestBed.configureTestingModule({
    providers: [
      { provide: Session, useValue: { isAuthenticated: () => false } },
      {
        provide: Requests,
        useValue: {
          write: (_: string, fields: Fields) => {
            // Recorded before the answer, so that requests which fail or are still waiting count
            // too.
            sent.push(fields);
            return answer(fields);
          },
        },
      },
      { provide: PopUp, useValue: popUp },
      { provide: PopUps, useValue: { toast: () => Promise.resolve() } },
      { provide: AppStore, useValue: { review } },
    ],
  });
  const screen = await show(AppReviewComponent);
  // Both sections have a button with the same text, so the section has to be named as well: the
  // first holds the rating, the last the remark.
  const send = async (step: 'first' | 'last') => {
    screen.find('Envoyer', `section:${step}-of-type ion-button`).click();
    await screen.rest();
  };
  const rate = async (face: number) => {
    await screen.tap(`${face} / 5`);
    await send('first');
  };
  const remark = async (text: string) => {
    await screen.type('Votre remarque', text);
    await send('last');
  };
  const actions = () => sent.map(({ action, id, comment }) => ({ action, id, comment }));
  return { screen, rate, remark, actions, popUp, review, store: TestBed.inject(DeviceStore) };
}

it('sends the remark once the rating has its id; a finger may be quicker than the carousel', async () => {
  // Takes over the `resolve` of the waiting `add`, so that the test decides when the rating gets
  // its id.
  let reply: (value: unknown) => void = () => undefined;
  const { screen, rate, remark, actions, popUp } = await open(({ action }) =>
    action === 'add' ? new Promise((resolve) => (reply = resolve)) : Promise.resolve(null),
  );
  await rate(3);
  // The carousel moves in real time, so this polls for up to four seconds until the remark's
  // section is the active one.
  await vi.waitFor(() => expect(screen.all('section:last-of-type.swiper-slide-active')).toHaveLength(1), { timeout: 4000 });
  await remark('Trop lent');
  // The remark was submitted, but without an id there is nothing to update yet, so only the rating
  // has gone out.
  expect(actions()).toEqual([{ action: 'add', id: undefined, comment: '' }]);
  // The id arrives as the number 12 and is expected in the update as the text "12".
  reply({ id: 12 });
  await screen.rest();
  expect(actions()).toEqual([
    { action: 'add', id: undefined, comment: '' },
    { action: 'update', id: '12', comment: 'Trop lent' },
  ]);
  expect(popUp.close).toHaveBeenCalled();
});

it('sends the rating again with the remark when it failed', async () => {
  // Each request fails, so no id ever arrives and the remark has to go out with a second `add`
  // instead of an `update`.
  const { rate, remark, actions } = await open(() => Promise.reject(new RequestFailed()));
  await rate(1);
  await remark('Trop lent');
  expect(actions()).toEqual([
    { action: 'add', id: undefined, comment: '' },
    { action: 'add', id: undefined, comment: 'Trop lent' },
  ]);
});

it('hands a good rating to the store after closing, and is not offered again', async () => {
  const { rate, popUp, review, store } = await open(() => Promise.resolve({ id: 1 }));
  await rate(4);
  // Vitest numbers the calls of all mocks in one sequence, so the smaller number was called first:
  // closing comes before the store's review.
  expect(popUp.close.mock.invocationCallOrder[0]).toBeLessThan(review.mock.invocationCallOrder[0]!);
  expect({ visits: await store.get('visite'), rating: await store.get('rate') }).toEqual({ visits: -1, rating: 4 });
});

it('counts again when it was closed without a face', async () => {
  const { screen, store } = await open(() => Promise.resolve(null));
  await screen.tap('Fermer');
  // Without a rating the count stands at 1, not at the -1 that a rating leaves behind.
  expect(await store.get('visite')).toBe(1);
});
