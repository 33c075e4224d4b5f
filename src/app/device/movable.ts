/** A shorter way is a tap with an unsteady finger. */
const threshold = 8;

/** Lets a finger on the handle move an element about inside the window; a tap there still counts as one. */
export function makeMovable(element: HTMLElement, way: () => 'everywhere' | 'vertically', handle = element): void {
  let grip: { x: number; y: number; offset: number[]; box: DOMRect } | null = null;
  let moved = false;
  handle.style.touchAction = 'none';
  handle.addEventListener('pointerdown', ({ clientX, clientY }) => {
    moved = false;
    grip = { x: clientX, y: clientY, offset: element.style.translate.split(' ').map((part) => parseFloat(part) || 0), box: element.getBoundingClientRect() };
  });
  handle.addEventListener('pointermove', ({ clientX, clientY, pointerId }) => {
    if (!grip) return;
    const { x, y, offset: [before = 0, above = 0], box } = grip;
    const across = way() === 'everywhere' ? clamp(clientX - x, -box.left, innerWidth - box.right) : 0;
    const down = clamp(clientY - y, -box.top, innerHeight - box.bottom);
    if (!moved && Math.hypot(across, down) < threshold) return;
    if (!moved) handle.setPointerCapture(pointerId);
    moved = true;
    element.style.translate = `${before + across}px ${above + down}px`;
  });
  for (const end of ['pointerup', 'pointercancel']) handle.addEventListener(end, () => (grip = null));
  handle.addEventListener('dragstart', (event) => event.preventDefault());
  // The click that ends a move is none.
  handle.addEventListener('click', (event) => moved && event.stopImmediatePropagation(), { capture: true });
}

function clamp(value: number, least: number, most: number): number {
  return Math.min(Math.max(value, least), most);
}
