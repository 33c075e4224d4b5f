/** A browser may show the app in several windows. The others know that this one is at something, until the returned function is called or the window has gone. */
export function occupy(task: string): () => void {
  let release = () => undefined as void;
  const released = new Promise<void>((resolve) => (release = resolve));
  if ('locks' in navigator) void navigator.locks.request(task, () => released);
  return release;
}

export async function isOccupied(task: string): Promise<boolean> {
  const held = 'locks' in navigator ? (await navigator.locks.query()).held : [];
  return !!held?.some(({ name }) => name === task);
}
