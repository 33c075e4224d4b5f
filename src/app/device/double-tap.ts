const apart = 1000;
let last = { way: '', at: -apart };

/** Whether the same way out of the app was taken just before: two quick taps lead there once. */
export function doubleTap(way: string): boolean {
  const now = performance.now();
  const double = way === last.way && now - last.at < apart;
  if (!double) last = { way, at: now };
  return double;
}
