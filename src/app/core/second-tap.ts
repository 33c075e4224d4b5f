/** How long after the first tap the second of a double tap comes. */
const doubleTap = 350;

/** The second of a double tap on a way back must not hit the way back of what appears under it. */
export function swallowSecondTap(): void {
  const cover = document.createElement('div');
  cover.className = 'second-tap';
  document.body.append(cover);
  setTimeout(() => cover.remove(), doubleTap);
}
