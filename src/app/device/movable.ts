/** A shorter way is a tap with an unsteady finger. */
const threshold = 8;

/** Lets a finger on the handle move an element about inside what holds it, as a rule the window; a tap there still counts as one. */
export function makeMovable(element: HTMLElement, way: () => 'everywhere' | 'vertically', handle = element): void {
  let grip: { x: number; y: number; offset: number[]; box: DOMRect; room: DOMRect } | null = null;
  let moved = false;
  handle.style.touchAction = 'none';
  handle.addEventListener('pointerdown', ({ clientX, clientY }) => {
    moved = false;
    const [box, room] = [element, element.offsetParent ?? document.documentElement].map((one) => one.getBoundingClientRect()) as [
      DOMRect,
      DOMRect,
    ];
    grip = { x: clientX, y: clientY, offset: element.style.translate.split(' ').map((part) => parseFloat(part) || 0), box, room };
  });
  handle.addEventListener('pointermove', ({ clientX, clientY, pointerId }) => {
    if (!grip) return;
    const {
      x,
      y,
      offset: [before = 0, above = 0],
      box,
      room,
    } = grip;
    const across = way() === 'everywhere' ? clamp(clientX - x, room.left - box.left, room.right - box.right) : 0;
    const down = clamp(clientY - y, room.top - box.top, room.bottom - box.bottom);
    if (!moved && Math.hypot(across, down) < threshold) return;
    if (!moved) handle.setPointerCapture(pointerId);
    moved = true;
    element.style.translate = `${before + across}px ${above + down}px`;
  });
  for (const end of ['pointerup', 'pointercancel']) handle.addEventListener(end, () => (grip = null));
  handle.addEventListener('dragstart', (event) => event.preventDefault());
  // The click that ends a move is no tap.
  handle.addEventListener('click', (event) => moved && event.stopImmediatePropagation(), { capture: true });
}

function clamp(value: number, least: number, most: number): number {
  return Math.min(Math.max(value, least), most);
}
