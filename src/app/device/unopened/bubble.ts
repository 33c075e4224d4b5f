import { Service } from '@angular/core';

export interface BubbleOptions {
  badge: number;
  label: string;
  details: string;
}

/** A bubble with notifications that floats over other apps. No phone of ours has the plug-in for it yet. */
@Service()
export class Bubble {
  create(_options: BubbleOptions): Promise<'shown' | 'unavailable'> {
    return Promise.resolve('unavailable');
  }
}
