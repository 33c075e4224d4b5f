import type { Dayjs } from 'dayjs';

export const viewNames = ['minute', 'hour', 'day', 'month', 'year'] as const;
/** From the finest to the coarsest. */
export type ViewName = (typeof viewNames)[number];

export interface Cell {
  display: string;
  ariaLabel: string;
  /** The first moment of what the cell stands for, in milliseconds. */
  value: number;
  classes: Record<string, boolean>;
}

export interface Navigation {
  value: number;
  ariaLabel: string;
}

const link =
  (ariaLabel: string) =>
  (to: Dayjs): Navigation => ({ value: to.valueOf(), ariaLabel });
/** The arrows keep their names, wherever they lead: quick taps mean the same one. */
export const [before, after] = [link('Précédent'), link('Suivant')];

export interface ViewModel {
  viewName: ViewName;
  viewLabel: string;
  /** The moment of the cell that holds the keyboard's focus. */
  activeDate: number;
  leftButton: Navigation;
  upButton: Navigation;
  rightButton: Navigation;
  rowLabels?: readonly string[];
  rows: { cells: Cell[] }[];
}

export const moves = ['goLeft', 'goRight', 'goUp', 'goDown', 'pageUp', 'pageDown', 'goHome', 'goEnd'] as const;
export type Move = (typeof moves)[number];

type BuildView = (moment: number, value?: number | null) => ViewModel;

/** Draws the period that holds a moment, or the one that a move leads to from there. */
export type ModelProvider = Record<'getModel' | Move, BuildView>;

/** Where a move leads from a moment. */
export type Steps = Record<Move, (from: number) => number>;

export function providerOf(getModel: BuildView, steps: Steps): ModelProvider {
  const shifted = moves.map((move) => [move, (from: number, value?: number | null) => getModel(steps[move](from), value)] as const);
  return { getModel, ...(Object.fromEntries(shifted) as Record<Move, BuildView>) };
}

export function rowsOf(cells: readonly Cell[], columns: number): { cells: Cell[] }[] {
  return Array.from({ length: Math.ceil(cells.length / columns) }, (_row, row) => ({
    cells: cells.slice(row * columns, (row + 1) * columns),
  }));
}
