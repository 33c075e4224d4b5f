import { setTimeout as wait } from 'node:timers/promises';

/** A fault that a test or a person asks for: the next matching replies are held back, slow, broken, refused or lost. */
export interface Fault {
  endpoint: string;
  /** The form's `action`, or its `view` where an endpoint has no action. */
  action?: string;
  /** How many replies; 1 when left out. */
  times?: number;
  status?: number;
  /** Milliseconds. */
  delay?: number;
  /** The reply stays away until the faults are taken back. */
  held?: boolean;
  /** A text goes out as it is, JSON or not; anything else as JSON. */
  body?: unknown;
  /** The call takes effect, but its reply never arrives whole. */
  lost?: boolean;
}

export class Faults {
  private list: Fault[] = [];
  private end = Promise.withResolvers<void>();

  add(fault: Fault): void {
    this.list.push({ ...fault, endpoint: fault.endpoint.replace(/^\/|\/$/g, ''), times: fault.times ?? 1 });
  }

  /** Settles when the present faults are taken back. */
  get over(): Promise<void> {
    return this.end.promise;
  }

  /** Waits until a call has met each fault that holds a reply back. */
  async met(): Promise<void> {
    while (this.list.some(({ held }) => held)) await wait(10);
  }

  clear(): void {
    this.list = [];
    this.end.resolve();
    this.end = Promise.withResolvers();
  }

  /** The fault for this call, counted as used. */
  take(endpoint: string, action: string): Fault | undefined {
    const fault = this.list.find((one) => `${one.endpoint}/` === endpoint && (one.action === undefined || one.action === action));
    if (fault && --(fault as { times: number }).times < 1) this.list = this.list.filter((one) => one !== fault);
    return fault;
  }
}
