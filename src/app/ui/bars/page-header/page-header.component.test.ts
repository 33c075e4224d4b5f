/*
 * Checks where the header's back button leads inside a panel and on a plain page, then that a
 * screen with `ownBack` gets the device key's press as its own `back` event. Fakes stand in for
 * the services, and only the panel case provides a `PopUp`.
 */
import { TestBed } from '@angular/core/testing';
import { show } from '../../../../testing/screen';
import { FirstScreen } from '../../../core/first-screen.service';
import { PopUp } from '../../../core/pop-ups.service';
import { BackButton } from '../../../device/back-button';
import { PageHeaderComponent } from './page-header.component';

it.each([
  ['a panel', true, { closed: 1, wentBack: 0 }],
  ['a page', false, { closed: 0, wentBack: 1 }],
])('leads back from %s; the phone’s key takes the way that the screen has chosen', async (_what, panel, calls) => {
  const [close, back, own] = [vi.fn(), vi.fn(), vi.fn()];
  const popUp: { close: () => void; cross?: () => unknown } = { close };
  let press: (() => unknown) | undefined;
  // Keeps the registered callback for later and, when pressed, runs it only if its condition holds
  // at that moment.
  const onPage = (_taker: string, run: () => unknown, applies: () => boolean) => (press = () => applies() && run());
  TestBed.configureTestingModule({
    providers: [
      { provide: FirstScreen, useValue: { back } },
      { provide: BackButton, useValue: { onPage } },
      ...(panel ? [{ provide: PopUp, useValue: popUp }] : []),
    ],
  });
  const screen = await show(PageHeaderComponent);
  await screen.tap('Retour');
  expect({ closed: close.mock.calls.length, wentBack: back.mock.calls.length }).toEqual(calls);
  screen.fixture.componentInstance.back.subscribe(own);
  // Set only after the tap, so that the counts above come from the default way.
  screen.fixture.componentRef.setInput('ownBack', true);
  // A handler set on the pop-up goes first; without one, the key's registered callback runs.
  await (popUp.cross ?? press)?.();
  expect(own).toHaveBeenCalledOnce();
});
