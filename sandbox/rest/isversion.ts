/*
 * Answers 0 below `OLDEST`, else 1; the first differing part decides: "2.9" gives 2 < 3, so 0.
 */
import type { Endpoint } from './call.ts';

const OLDEST = [3, 0, 0];

/** The number 0 offers an update. */
export const isVersion: Endpoint = ({ form }) => {
  const parts = form.text('version').split('.').map(Number);
  const first = OLDEST.findIndex((part, index) => (parts[index] ?? 0) !== part);
  return { version: first >= 0 && (parts[first] ?? 0) < (OLDEST[first] ?? 0) ? 0 : 1 };
};
