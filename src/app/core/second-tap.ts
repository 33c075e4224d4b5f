import { watchCards } from './moved-cards';

/** So soon after the last tap, a person still means what lay there then. */
export const soon = 800;
/** Whoever goes on at the same place is quicker, from a calendar's hour to its times, from the agenda's "+" to its first entry; and so is one who taps in bursts. */
const soonOnward = 450;
/** A finger that lands so soon after something has come by itself had set out before. */
const onItsWay = 600;
/** Within a finger's width it is the same place. */
const finger = 40;

/** What answers a finger. */
export const controls = 'button, a, label, .ion-activatable';

/** What stays where it is, whatever moves beside it: bars, tabs, and the agenda's "+". */
const fixed = 'header, [role=navigation], [role=tab], app-action-button';

let changedAt = -soon;

/** The screen has changed by itself where people tap: the next moment's taps were meant for what lay there before. */
export function screenChangedByItself(): void {
  changedAt = performance.now();
}

/** The control that a finger hits, or whatever else lies there. */
function controlOf(hit: EventTarget | null): Element | null {
  return hit instanceof Element ? (hit.closest(controls) ?? hit) : null;
}

const leadsOnward = (control: Element | null): boolean => !!control?.closest('[role=grid], app-action-button');

/** What a control says that it does: the same button can become another one. */
function actionOf(control: Element): string {
  const icons = [...control.querySelectorAll<HTMLElement & { icon?: string }>('ion-icon')].map(({ icon }) => icon);
  return [control.ariaLabel, control.textContent, ...icons].join();
}

/**
 * People tap twice. A tap at the place of the last one that would hit another control than that did, because something else has
 * appeared there meanwhile, does nothing. The same control can be tapped as quickly as one likes, and so can its neighbours.
 * A tap that was on its way when the screen changed by itself, or when other cards came or went, does nothing either.
 *
 * Of browser tests only double clicks and `e2e/fingers.ts` meet this: other clicks are dated a second after the last one (`e2e/sandbox.ts`).
 */
export function ignoreSecondTaps(): void {
  let last = { x: 0, y: 0, at: -soon, control: new WeakRef<Element>(document.body), action: '', onward: false };
  let ignored = false;

  const isElsewhere = ({ clientX, clientY }: MouseEvent | Touch) => Math.hypot(clientX - last.x, clientY - last.y) > finger;
  const isSecond = (event: MouseEvent): boolean => {
    const { timeStamp, target } = event;
    const [before, control] = [last.control.deref(), controlOf(target)];
    const patience = last.onward && leadsOnward(control) ? soonOnward : soon;
    if (timeStamp - last.at > patience || isElsewhere(event)) return false;
    return control && control === before
      ? actionOf(control) !== last.action
      : controlOf(document.elementFromPoint(last.x, last.y)) !== before;
  };
  const movedAt = watchCards(soon);
  /** Something else lies where the finger wanted another control: the screen has changed by itself, or other cards have come or gone. */
  const isMiss = ({ timeStamp, target }: MouseEvent): boolean => {
    const control = controlOf(target);
    if (!control || control === last.control.deref()) return false;
    return timeStamp - Math.max(control.closest(fixed) ? -soon : changedAt, movedAt(control)) < onItsWay;
  };
  const remember = ({ clientX: x, clientY: y, timeStamp: at, target }: MouseEvent) => {
    const control = controlOf(target);
    if (control) last = { x, y, at, control: new WeakRef(control), action: actionOf(control), onward: leadsOnward(control) };
  };

  // It comes once for each tap, right before the click, and would move the focus.
  addEventListener(
    'mousedown',
    (event) => {
      const since = event.timeStamp - last.at;
      const repeated = ignored && since < soon;
      const missed = isMiss(event);
      ignored = missed || isSecond(event);
      if (!ignored) return remember(event);
      event.preventDefault();
      // Who taps once more still means the same, and so does a whole burst. Who calmly goes on means what lies there by now.
      if (missed || !repeated || since < soonOnward) last = { ...last, x: event.clientX, y: event.clientY, at: event.timeStamp };
    },
    true,
  );
  // Whoever has moved something wants what lies there now. A finger that only slips has moved nothing.
  addEventListener('touchmove', ({ touches }) => [...touches].some(isElsewhere) && (last.at = -soon), { capture: true, passive: true });
  // A busy button hears of no click, but it was tapped.
  addEventListener(
    'pointerup',
    (event) => {
      if (controlOf(event.target)?.matches(':disabled')) remember(event);
    },
    true,
  );
  addEventListener(
    'click',
    (event) => {
      // Keyboards and screen readers point with nothing.
      if (!ignored || !(event as PointerEvent).pointerType) return;
      event.preventDefault();
      event.stopImmediatePropagation();
    },
    true,
  );
}
