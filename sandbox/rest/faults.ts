/** A fault that a test or a person asks for: the next matching replies are slow, broken, refused or lost. */
export interface Fault {
  endpoint: string;
  /** The form's `action`, or its `view` where an endpoint has no action. */
  action?: string;
  /** How many replies; 1 when left out. */
  times?: number;
  status?: number;
  /** Milliseconds. */
  delay?: number;
  /** A text goes out as it is, JSON or not; anything else as JSON. */
  body?: unknown;
  /** The call takes effect, but its reply never arrives whole. */
  lost?: boolean;
}

export class Faults {
  private list: Fault[] = [];

  add(fault: Fault): void {
    this.list.push({ ...fault, endpoint: fault.endpoint.replace(/^\/|\/$/g, ''), times: fault.times ?? 1 });
  }

  clear(): void {
    this.list = [];
  }

  /** The fault for this call, counted as used. */
  take(endpoint: string, action: string): Fault | undefined {
    const fault = this.list.find((one) => `${one.endpoint}/` === endpoint && (one.action === undefined || one.action === action));
    if (fault && --(fault as { times: number }).times < 1) this.list = this.list.filter((one) => one !== fault);
    return fault;
  }
}
