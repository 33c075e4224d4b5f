/*
 * Sends made-up taps through the page and counts which of them reach a button. All tests share one
 * clock, now, which moves forward by the pauses in the tables; each test ends by adding a second,
 * so that its taps don't hold back those of the next.
 */
import { ignoreSecondTaps, screenChangedByItself } from './second-tap';

// Long after whatever has led anybody on before.
let now = performance.now() + 1000;
ignoreSecondTaps();

/**
 * Mousedown and click carry the same time. Both timeStamp and pointerType are defined on the event
 * itself, because the MouseEvent constructor accepts neither.
 */
const tap = (control: Element) => {
  document.elementFromPoint = () => control;
  for (const type of ['mousedown', 'click']) {
    const event = new MouseEvent(type, { bubbles: true, cancelable: true, clientX: 50, clientY: 50 });
    control.dispatchEvent(Object.defineProperties(event, { timeStamp: { value: now }, pointerType: { value: 'touch' } }));
  }
};

// The columns are the roles around the first and second button, the pause in milliseconds, the
// pixels swiped and whether the second tap counts. The shorter wait needs a grid on both sides:
// 500 is enough from grid to grid, but not from main to grid.
it.each([
  ['soon after', 'main', 'main', 500, 0, false],
  ['later', 'main', 'main', 850, 0, true],
  ['soon after in a calendar', 'grid', 'grid', 400, 0, false],
  ['a little later in a calendar', 'grid', 'grid', 500, 0, true],
  ['as soon in a calendar that has just opened', 'main', 'grid', 500, 0, false],
  ['as soon where a calendar has just closed', 'grid', 'main', 500, 0, false],
  ['right after a swipe', 'main', 'main', 100, 60, true],
  ['right after the finger has slipped', 'main', 'main', 100, 20, false],
])('a tap on what has appeared under the finger, %s', (_, former, latter, pause, swiped, taken) => {
  document.body.innerHTML = `<div role="${former}"><button>09</button></div><div role="${latter}"><button>09:30</button></div>`;
  const [before, next] = document.querySelectorAll('button');
  const click = vi.fn();
  next!.addEventListener('click', click);
  tap(before!);
  if (swiped) window.dispatchEvent(Object.assign(new Event('touchmove'), { touches: [{ clientX: 50, clientY: 50 + swiped }] }));
  now += pause;
  tap(next!);
  now += 1000;
  expect(click).toHaveBeenCalledTimes(Number(taken));
});

it.each([
  ['in a burst confirm no other patient, until the finger has rested', [400, 400, 400, 850], [0, 0, 0, 1]],
  ['one by one confirm the next patient at the third try', [600, 600, 600], [0, 0, 1]],
])('taps %s', (_, pauses, expected) => {
  document.body.innerHTML = '<button>Confirmer</button>'.repeat(2);
  const [one, next] = document.querySelectorAll('button');
  const confirmed = vi.fn();
  next!.addEventListener('click', confirmed);
  tap(one!);
  one!.remove();
  // Gives the total of clicks after each tap. In the burst, the fourth tap passes for its own
  // pause of 850, not for the 1200 gone by before it.
  const after = pauses.map((pause) => {
    now += pause;
    tap(next!);
    return confirmed.mock.calls.length;
  });
  expect(after).toEqual(expected);
  now += 1000;
});

it.each([
  ['went on by itself', [200, 700, 700], 1, [0, 0, 1]],
  ['went on, and was seen', [650], 1, [1]],
  ['went on twice', [200, 400, 700, 700], 2, [0, 0, 0, 1]],
])('who repeats a tap that came too soon after the app %s means the same', (_, pauses, times, expected) => {
  document.body.innerHTML = '<button>Refuser</button>';
  const button = document.querySelector('button')!;
  const refused = vi.fn();
  button.addEventListener('click', refused);
  const after = pauses.map((pause, at) => {
    // Sets the clock to the moment of the change, so that the pause added below lies between the
    // change and the tap. The first taps, as many as times says, each follow such a change.
    vi.spyOn(performance, 'now').mockReturnValue(now);
    if (at < times) screenChangedByItself();
    now += pause;
    tap(button);
    return refused.mock.calls.length;
  });
  expect(after).toEqual(expected);
  now += 1000;
});
