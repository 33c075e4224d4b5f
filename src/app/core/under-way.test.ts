import { createEnvironmentInjector, EnvironmentInjector, runInInjectionContext } from '@angular/core';
import { TestBed } from '@angular/core/testing';
import { Loading } from './loading.service';
import { RequestFailed, Undecided } from './request-failed';
import { StatusMessages } from './status-messages';
import { underWay } from './under-way';

function later() {
  let [resolve, reject]: [(answer: string) => void, (error: Error) => void] = [() => undefined, () => undefined];
  const promise = new Promise<string>((done, failed) => ([resolve, reject] = [done, failed]));
  return { promise, resolve, reject };
}

it('lets the second tap do nothing, and uncovers the app when the last task has ended', async () => {
  const [first, second] = TestBed.runInInjectionContext(() => [underWay({ cover: true }), underWay({ cover: true })]);
  const loading = TestBed.inject(Loading);
  const [one, other] = [later(), later()];
  const [answer, again, failed] = [
    first!.run(() => one.promise),
    first!.run(() => Promise.resolve('twice')),
    second!.run(() => other.promise),
  ];
  expect({ again: await again, first: first!(), second: second!(), covered: loading.shown() }).toEqual({
    again: undefined,
    first: true,
    second: true,
    covered: true,
  });
  one.resolve('done');
  expect({ answer: await answer, first: first!(), covered: loading.shown() }).toEqual({ answer: 'done', first: false, covered: true });
  other.reject(new RequestFailed());
  expect({ answer: await failed, second: second!(), covered: loading.shown() }).toEqual({
    answer: undefined,
    second: false,
    covered: false,
  });
});

it('hides no other fault, and can be used again after it', async () => {
  const sending = TestBed.runInInjectionContext(() => underWay());
  await expect(sending.run(() => Promise.reject(new TypeError('a fault of ours')))).rejects.toThrow('a fault of ours');
  expect(await sending.run(() => Promise.resolve('next'))).toBe('next');
});

it.each([false, true])(
  'takes what failed off the screen at the next try, in whatever words, unless each is about something else (%s)',
  async (each) => {
    const status = TestBed.inject(StatusMessages);
    const saving = TestBed.runInInjectionContext(() => underWay({ each }));
    status.showFailure('first words');
    await saving.run(() => Promise.reject(new RequestFailed('', 'first words')));
    expect(status.PopUpShow.value).toBe(true);
    await saving.run(() => Promise.resolve());
    expect(status.PopUpShow.value).toBe(each);
  },
);

it('speaks of a text that waits for a decision as long as its screen is there', async () => {
  const status = TestBed.inject(StatusMessages);
  const [screen, other] = [0, 1].map(() => createEnvironmentInjector([], TestBed.inject(EnvironmentInjector)));
  const [saving] = [screen!, other!].map((injector) => runInInjectionContext(injector, () => underWay()));
  await saving!.run(() => Promise.reject(new Undecided()));
  other!.destroy();
  expect(status.PopUpShow.value).toBe(true);
  screen!.destroy();
  expect(status.PopUpShow.value).toBe(false);
});
