import { signal } from '@angular/core';
import { TestBed } from '@angular/core/testing';
import { NavigationError, RouteConfigLoadStart, Router } from '@angular/router';
import { Subject } from 'rxjs';
import { show } from '../../../testing/screen';
import { Guide } from '../../core/guide.service';
import { Loading } from '../../core/loading.service';
import { SearchingSignComponent } from './searching-sign.component';

it('shows as long as the code of a page or a panel is on its way, also when it never arrives', async () => {
  const events = new Subject();
  TestBed.configureTestingModule({
    providers: [
      { provide: Guide, useValue: { searching: signal(false) } },
      { provide: Router, useValue: { events, navigated: true } },
    ],
  });
  const screen = await show(SearchingSignComponent);
  const isShown = async () => {
    await screen.rest();
    return !!screen.fixture.nativeElement.querySelector('p');
  };
  const seen = [await isShown()];
  events.next(new RouteConfigLoadStart({}));
  seen.push(await isShown());
  events.next(new NavigationError(1, '/', new Error('offline')));
  seen.push(await isShown());
  let fail: (reason: Error) => void = () => undefined;
  const fetched = TestBed.inject(Loading).fetch(() => new Promise((_, reject) => (fail = reject)));
  seen.push(await isShown());
  fail(new Error('offline'));
  await fetched.catch(() => undefined);
  seen.push(await isShown());
  expect(seen).toEqual([false, true, false, true, false]);
});
