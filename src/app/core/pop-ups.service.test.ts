/*
 * Checks how `PopUps` opens, refuses, replaces and closes panels, with fake controllers and a fake
 * back key. `setUp` gives modals and popovers one shared `create` mock, which records the `PopUp`
 * and `canDismiss` of each overlay it makes. Tests then close a panel through that `PopUp`, ask
 * `canDismiss` as a swipe or tap beside it would, or run the handlers that `PopUps` registered for
 * the back key. Presented overlays are real elements in the body, so queries and clicks find them,
 * and the body is emptied after each test.
 */
import { Component, Injector } from '@angular/core';
import { TestBed } from '@angular/core/testing';
import { Router } from '@angular/router';
import { ModalController } from '@ionic/angular/modal-controller';
import { PopoverController } from '@ionic/angular/popover-controller';
import { ToastController } from '@ionic/angular/toast-controller';
import { BackButton } from '../device/back-button';
import { Occupied } from './occupied.service';
import { PopUp, PopUps } from './pop-ups.service';

@Component({ template: '' })
class Panel {}

@Component({ selector: 'app-other', template: '' })
class Other {}

/** Pop-ups that stay open until they are dismissed, and the phone's back key. */
function setUp() {
  const handlers: { run: () => void; applies: () => boolean }[] = [];
  // In order of creation, so index 0 is the first overlay made. A popover passes no `canDismiss`,
  // and its entry holds undefined there.
  const panels: { popUp: PopUp; canDismiss: (data: unknown, role?: string) => Promise<boolean> }[] = [];
  const create = vi.fn(({ injector, canDismiss }: { injector: Injector; canDismiss: () => Promise<boolean> }) => {
    const overlay = document.createElement('ion-modal');
    let dismissed: (detail: { data: unknown }) => void = () => undefined;
    // The promise runs its callback at once, so `dismissed` is the real resolver before anybody
    // can call `dismiss`.
    const closing = new Promise<{ data: unknown }>((resolve) => (dismissed = resolve));
    panels.push({ popUp: injector.get(PopUp), canDismiss });
    return Promise.resolve(
      Object.assign(overlay, {
        onWillDismiss: () => closing,
        onDidDismiss: () => closing,
        // It slides in.
        present: () =>
          new Promise((resolve) => {
            // The element is in the page at once, but `present` settles only in a later timer
            // task. Between the two the panel counts as still sliding in.
            document.body.append(overlay);
            setTimeout(resolve);
          }),
        // It closes without asking `canDismiss`; tests that care about the answer call that
        // themselves.
        dismiss: (data: unknown) => {
          overlay.remove();
          dismissed({ data });
          return Promise.resolve(true);
        },
      }),
    );
  });
  const handle = (_: string, run: () => void, applies: () => boolean) => {
    const handler = { run, applies };
    handlers.push(handler);
    return () => handlers.splice(handlers.indexOf(handler), 1);
  };
  const unused = [ToastController].map((provide) => ({ provide, useValue: {} }));
  TestBed.configureTestingModule({
    providers: [
      { provide: ModalController, useValue: { create } },
      { provide: PopoverController, useValue: { create } },
      { provide: BackButton, useValue: { handle } },
      ...unused,
    ],
  });
  // Created here, before any test clicks, because its constructor adds the click listener that
  // remembers the last tapped control.
  const popUps = TestBed.inject(PopUps);
  return {
    create,
    panels,
    handlers,
    open: (blocker = false) => popUps.modal(() => Promise.resolve(Panel), {}, { blocker }),
    // The newest handler that applies wins; with none, the key does nothing.
    pressBack: () =>
      handlers
        .filter(({ applies }) => applies())
        .at(-1)
        ?.run(),
  };
}

afterEach(() => document.body.replaceChildren());

it('somebody is occupied from his tap on: by a page until it is there, by a panel until it has closed', async () => {
  const { open, panels } = setUp();
  const [occupied, router] = [TestBed.inject(Occupied), TestBed.inject(Router)];
  router.resetConfig([{ path: '**', children: [] }]);
  const steps: boolean[] = [];
  // Expected in turn: idle false, navigating true, arrived false, panel asked for true, panel open
  // true, panel closed false.
  const look = () => steps.push(occupied.now({ panels: true }));
  look();
  const page = router.navigateByUrl('/pharmacie');
  look();
  await page;
  look();
  const panel = open();
  look();
  await panel;
  look();
  await panels[0]!.popUp.close();
  await panel.closed;
  look();
  expect(steps).toEqual([false, true, false, true, true, false]);
});

it('opens one panel for a double tap, and another one later', async () => {
  const { create, open, panels } = setUp();
  // No click lies between the two calls, so only the same component, found among those still
  // opening, marks the second as surplus.
  const taps = [open(), open()] as const;
  expect(await taps[1].closed).toBeUndefined();
  await taps[0];
  await panels[0]!.popUp.close('chosen');
  expect(create).toHaveBeenCalledOnce();
  expect(await taps[0].closed).toBe('chosen');
  // The first has left the set of opening pop-ups by now, so the same component may come again.
  await open();
  expect(create).toHaveBeenCalledTimes(2);
});

it('opens one panel for quick taps on two controls, but lets a call come', async () => {
  const { create, open } = setUp();
  const [filter, card] = [document.createElement('button'), document.createElement('button')];
  // A click on a detached button would never reach the listener on the window, and both calls
  // would seem to come from the same control.
  document.body.append(filter, card);
  filter.click();
  const first = open();
  card.click();
  const second = TestBed.inject(PopUps).modal(() => Promise.resolve(Other));
  // `Other` isn't a duplicate here: the second call was turned away before it was noted as
  // opening. The differing control doesn't count against a blocker.
  const call = TestBed.inject(PopUps).modal(() => Promise.resolve(Other), {}, { blocker: true });
  expect(await second.closed).toBeUndefined();
  await Promise.all([first, call]);
  expect(create.mock.calls.map(([options]) => (options as unknown as { component: unknown }).component)).toEqual([Panel, Other]);
});

it('opens another one for a tap in a panel that is still sliding in', async () => {
  const { create, open } = setUp();
  const first = open();
  // It waits on microtasks alone, so the timer that ends `present` can't fire between the
  // element's arrival and the click.
  while (!document.querySelector('ion-modal')) await Promise.resolve();
  document.querySelector('ion-modal')!.click();
  // The tapped element lies in the first overlay, which therefore blocks neither call. The second
  // of the two is still a duplicate of the one before it: two creations in all, not three.
  await Promise.all([open(), open(), first]);
  expect(create).toHaveBeenCalledTimes(2);
});

it('never shows a panel that was on its way when all were sent away', async () => {
  const { open, pressBack } = setUp();
  const late = open();
  // This raises the count of clearings, which `late` had read when it was asked for. The mismatch
  // makes it remove its overlay before presenting it.
  await TestBed.inject(PopUps).closeAll();
  expect(await late.closed).toBeUndefined();
  expect(document.querySelector('ion-modal')).toBeNull();
  await open();
  expect(document.querySelector('ion-modal')).not.toBeNull();
  pressBack();
});

it('does on the back key what the panel’s own cross does, one panel at a time', async () => {
  const { handlers, open, panels, pressBack } = setUp();
  const [below, above] = [await open(), await open()];
  const cross = vi.fn();
  panels[1]!.popUp.cross = cross;
  pressBack();
  expect(cross).toHaveBeenCalledOnce();
  // Refused, because the cross has taken over the decision; asking has called it a second time.
  expect(await panels[1]!.canDismiss(undefined, 'backdrop')).toBe(false);
  expect(cross).toHaveBeenCalledTimes(2);
  // Closing by the returned handle goes past the cross, which would leave the panel open.
  await above.close();
  await above.closed;
  pressBack();
  await below.closed;
  expect(handlers).toEqual([]);
});

it('opens a panel in place of an older one about the same, and of what lies over that', async () => {
  const { panels } = setUp();
  const popUps = TestBed.inject(PopUps);
  const open = (about?: string, blocker = false) => popUps.modal(() => Promise.resolve(Panel), {}, { about, blocker });
  for (const about of ['article 1', 'article 2', undefined]) await open(about);
  await open(undefined, true);
  // Shown are article 1, article 2, a plain panel and the blocker. The new article 2 closes
  // everything from index 1 on except blockers, so indexes 0 and 3 remain.
  const [first, , , lock] = [...popUps.shown];
  await open('article 2');
  expect([...popUps.shown]).toEqual([first, lock, expect.objectContaining({ about: 'article 2' })]);
  for (const { popUp } of panels) await popUp.close();
});

it('keeps a blocker on the screen until it closes itself', async () => {
  const { open, panels, pressBack } = setUp();
  await open(true);
  pressBack();
  expect({
    shown: document.querySelectorAll('ion-modal').length,
    byBackdrop: await panels[0]!.canDismiss(undefined, 'backdrop'),
    byItself: await panels[0]!.canDismiss(undefined),
  }).toEqual({ shown: 1, byBackdrop: false, byItself: true });
  await panels[0]!.popUp.close();
});

it('holds panels back while the app is locked, and drops them when the lock closes unopened', async () => {
  const { create, panels } = setUp();
  const popUps = TestBed.inject(PopUps);
  for (const opened of [false, true]) {
    create.mockClear();
    const lock = popUps.modal(() => Promise.resolve(Panel), {}, { lock: true });
    // From here on, whatever is no lock waits for this promise, which gives `opened` once the lock
    // has closed.
    popUps.holdBack(lock.closed.then(() => opened));
    const other = popUps.popover(() => Promise.resolve(Other));
    await lock;
    expect(create).toHaveBeenCalledOnce();
    // The popover waits uncreated, so the last panel is the lock, also in the second round, where
    // `panels` still holds the earlier ones.
    await panels.at(-1)!.popUp.close();
    await other;
    expect(create).toHaveBeenCalledTimes(opened ? 2 : 1);
  }
  // The hold has ended by itself, so this opens without a lock: the third creation since the mock
  // was last cleared.
  await popUps.modal(() => Promise.resolve(Other));
  expect(create).toHaveBeenCalledTimes(3);
});
