/** A mid-range phone takes this many times as long for the same work. */
const slowness = 4;

interface TraceEvent {
  name: string;
  ph: string;
  pid: number;
  tid: number;
  ts: number;
  dur?: number;
  tdur?: number;
  args: { data?: { url?: string; requestId?: string } };
}
interface Piece {
  from: number;
  to: number;
  work: number;
}

/** What a page did while the browser recorded it, with `performance.mark`s as points in time. All times are milliseconds of a phone. */
export class Trace {
  /** Recording more than this makes the page itself slower. */
  static readonly categories = ['toplevel', 'blink.user_timing'];
  private readonly events: TraceEvent[];
  /** The pieces in which the page's main thread worked, each with the thread's own time: other programs on this machine don't count. */
  private readonly pieces: Piece[] = [];

  constructor(trace: Buffer, mark: string) {
    ({ traceEvents: this.events } = JSON.parse(trace.toString()) as { traceEvents: TraceEvent[] });
    const { pid, tid } = this.named(mark)[0] ?? {};
    const own = this.events.filter((event) => event.ph === 'X' && event.pid === pid && event.tid === tid);
    let end = 0;
    for (const { ts, dur = 0, tdur = 0 } of own.sort((one, other) => one.ts - other.ts || (other.dur ?? 0) - (one.dur ?? 0))) {
      // What lies within another piece is a part of it.
      if (ts < end) continue;
      end = ts + dur;
      this.pieces.push({ from: ts, to: end, work: tdur });
    }
  }

  private named(name: string): TraceEvent[] {
    return this.events.filter((event) => event.name === name);
  }

  at(mark: string): number {
    return this.named(mark)[0]?.ts ?? NaN;
  }

  /** When the answer to a request had come. */
  answered(endpoint: string): number {
    const request = this.named('ResourceSendRequest').find(({ args }) => args.data?.url?.endsWith(endpoint))?.args.data?.requestId;
    return this.named('ResourceFinish').find(({ args }) => args.data?.requestId === request)?.ts ?? NaN;
  }

  /** From one point to another: the page's work, and its waits for anything else. */
  time(from: number, to: number): number {
    const work = this.work(from, to);
    const busy = this.pieces.reduce((sum, piece) => sum + Math.max(0, Math.min(piece.to, to) - Math.max(piece.from, from)), 0);
    return work + (to - from - busy) / 1000;
  }

  /** The same without the waits. */
  work(from: number, to: number): number {
    const within = this.pieces.filter((piece) => piece.to > from && piece.from < to);
    return (
      (within.reduce(
        (sum, piece) => sum + (piece.work * (Math.min(piece.to, to) - Math.max(piece.from, from))) / (piece.to - piece.from || 1),
        0,
      )
        * slowness)
      / 1000
    );
  }

  /** The longest time in which the page could draw nothing. */
  longestWork(): number {
    return (Math.max(...this.pieces.map(({ work }) => work)) * slowness) / 1000;
  }
}
