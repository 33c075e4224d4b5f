/** The short form of a number: 0.456 gives 45, 1.5 gives "1.50". */
export function getDistanceEnMin(value: number): number | string {
  return Math.trunc(value) === 0 ? Math.trunc(value * 100) : value.toFixed(2);
}
