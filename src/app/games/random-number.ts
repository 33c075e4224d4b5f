/** A random whole number between two others, both included. */
export const randomNumber = (from: number, to: number): number => from + Math.floor(Math.random() * (to - from + 1));
