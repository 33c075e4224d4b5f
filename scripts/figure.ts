/** Something measured, and what it may be at most. */
export interface Figure { what: string; value: number; goal: number; unit: string }
