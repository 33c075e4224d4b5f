/** How the reels turn. */
export interface ReelTurn {
  /** Milliseconds of the loops that every reel makes before it may stop. */
  time: number;
  loops?: number;
  /** The item on which each reel stops, counted from 1. */
  stops: readonly number[];
  /** Each waits for the one before it; otherwise they all slow down together. */
  order?: 'leftToRight' | 'rightToLeft';
  onEnd?: (stop: number) => void;
  onFinish?: () => void;
}

/** The soft start and end of a reel's last slide. */
const swing = 'cubic-bezier(0.37, 0, 0.63, 1)';

/** Milliseconds of the last slide: the further it has to go, the longer. */
export function lastSlide(loopTime: number, items: number, stop: number): number {
  return (1.5 * loopTime * items) / stop;
}

/**
 * Turns reels: lists of equally high items, shown through a window as high as one. A copy of the first item ends each list,
 * so that a loop joins the next without a jump.
 */
export class Reels {
  private readonly moving = new Set<Animation>();
  private turning = false;
  private stopped = false;

  constructor(private readonly lists: readonly HTMLElement[]) {}

  /** Nothing happens while they turn. */
  async turnReels(turn: ReelTurn): Promise<void> {
    if (this.turning) return;
    this.turning = true;
    const reels = this.lists.map((list, index) => ({ list, stop: turn.stops[index] }));
    if (turn.order === 'rightToLeft') reels.reverse();
    const ends: Promise<void>[] = [];
    for (const { list, stop } of reels) ends.push(this.turnReel(list, turn, stop, turn.order && ends.at(-1)).then(turn.onEnd));
    try {
      await Promise.all(ends);
    } catch (error) {
      if (this.stopped) return;
      throw error;
    } finally {
      this.turning = false;
    }
    turn.onFinish?.();
  }

  /** Ends everything where it is; nothing more is heard of it. */
  stop(): void {
    this.stopped = true;
    for (const animation of this.moving) animation.cancel();
  }

  private async turnReel(list: HTMLElement, { time, loops = 6 }: ReelTurn, wanted = 1, before?: Promise<void>): Promise<number> {
    const items = list.children.length - 1;
    const stop = wanted >= 1 && wanted <= items ? wanted : 1;
    const show = (item: number): Keyframe => ({ transform: `translateY(${(-100 * (item - 1)) / (items + 1)}%)` });
    const slide = (to: number, options: KeyframeAnimationOptions) => this.slide(list, [show(items + 1), show(to)], options);
    let free = !before;
    void before?.then(
      () => (free = true),
      () => undefined,
    );

    await slide(1, { duration: time / loops, iterations: loops });
    while (!free) await slide(1, { duration: time / loops });
    await slide(stop, { duration: lastSlide(time / loops, items, stop), easing: swing });
    return stop;
  }

  private async slide(list: HTMLElement, frames: Keyframe[], options: KeyframeAnimationOptions): Promise<void> {
    if (this.stopped) throw new Error('Stopped');
    const animation = list.animate(frames, { ...options, fill: 'forwards' });
    this.moving.add(animation);
    // A cancelled one is rejected.
    await animation.finished.finally(() => this.moving.delete(animation));
  }
}
