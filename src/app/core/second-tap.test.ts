import { ignoreSecondTaps } from './second-tap';

let now = 1000;
ignoreSecondTaps();

it.each([
  ['soon after', 'main', 500, false, false],
  ['later', 'main', 850, false, true],
  ['soon after in a calendar', 'grid', 400, false, false],
  ['a little later in a calendar', 'grid', 500, false, true],
  ['right after a swipe', 'main', 100, true, true],
])('a tap on what has appeared under the finger, %s', (_, role, pause, swiped, taken) => {
  document.body.innerHTML = `<div role="${role}"><button>09</button><button>09:30</button></div>`;
  const [before, next] = document.querySelectorAll('button');
  const click = vi.fn();
  next!.addEventListener('click', click);
  const tap = (control: Element) => {
    document.elementFromPoint = () => control;
    for (const type of ['mousedown', 'click']) {
      const event = new MouseEvent(type, { bubbles: true, cancelable: true, clientX: 50, clientY: 50 });
      control.dispatchEvent(Object.defineProperties(event, { timeStamp: { value: now }, pointerType: { value: 'touch' } }));
    }
  };
  tap(before!);
  if (swiped) window.dispatchEvent(new Event('touchmove'));
  now += pause;
  tap(next!);
  now += 1000;
  expect(click).toHaveBeenCalledTimes(Number(taken));
});
