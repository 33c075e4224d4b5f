import { signal } from '@angular/core';
import { TestBed } from '@angular/core/testing';
import { Router } from '@angular/router';
import { show } from '../../../testing/screen';
import { Guide } from '../../core/guide.service';
import { Loading } from '../../core/loading.service';
import { SearchingSignComponent } from './searching-sign.component';

it('shows as long as a page or a panel’s code is on its way, also when it never arrives, but not over a question', async () => {
  const currentNavigation = signal<object | null>(null);
  TestBed.configureTestingModule({
    providers: [
      { provide: Guide, useValue: { searching: signal(false) } },
      { provide: Router, useValue: { currentNavigation, navigated: true } },
    ],
  });
  const screen = await show(SearchingSignComponent);
  const loading = TestBed.inject(Loading);
  const isShown = async () => {
    await screen.rest();
    return !!screen.fixture.nativeElement.querySelector('p');
  };
  const seen = [await isShown()];
  currentNavigation.set({});
  seen.push(await isShown());
  let answer: () => void = () => undefined;
  const asked = loading.asking(() => new Promise<void>((resolve) => (answer = resolve)));
  seen.push(await isShown());
  answer();
  await asked;
  currentNavigation.set(null);
  seen.push(await isShown());
  let fail: (reason: Error) => void = () => undefined;
  const fetched = loading.fetch(() => new Promise((_, reject) => (fail = reject)));
  seen.push(await isShown());
  fail(new Error('offline'));
  await fetched.catch(() => undefined);
  seen.push(await isShown());
  expect(seen).toEqual([false, true, false, false, true, false]);
});
