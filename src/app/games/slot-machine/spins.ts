import { randomNumber } from '../random-number';

/** Three of these win. */
export const winner = 6;

/** The ten symbols in a random order. */
export function generateProductsOrder(): number[] {
  const drawn = Array.from({ length: 10 }, (_, index) => ({ symbol: index + 1, place: Math.random() }));
  return drawn.sort((one, other) => one.place - other.place).map(({ symbol }) => symbol);
}

/** Where a reel shows the winning symbol, counted from 1. */
export const getWinnerIndex = (reel: readonly number[]): number => reel.indexOf(winner) + 1;

/** Where the reels would stop by themselves, and whether that wins. A reel that drew no place gets one, but never the one that would look like a win. */
export function drawStops(reels: readonly (readonly number[])[]): { stops: number[]; luck: boolean } {
  const wins = reels.map(getWinnerIndex);
  const looksWon = (stops: number[]) => stops.every((stop, index) => stop === wins[index]);
  const drawn = reels.map(() => randomNumber(0, 8));
  if (looksWon(drawn)) return { stops: drawn, luck: true };
  let stops: number[];
  do stops = drawn.map((stop) => stop || randomNumber(1, 10));
  while (looksWon(stops));
  return { stops, luck: false };
}
