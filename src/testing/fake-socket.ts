type Handler = (...values: unknown[]) => void;

/** Plays one connection to the real-time server: it connects at once and keeps what was sent. */
export class FakeSocket {
  connected = false;
  id: string | undefined;
  sent: [event: string, payload?: unknown][] = [];
  /** What is still on its way to the server; `once` waits for its arrival. */
  readonly io = { engine: { writeBuffer: [] as unknown[], once: (event: string, handler: Handler) => this.on(event, handler) } };
  private readonly handlers = new Map<string, Handler[]>();
  private any: Handler = () => undefined;

  on(event: string, handler: Handler): void {
    this.handlers.set(event, [...(this.handlers.get(event) ?? []), handler]);
  }

  onAny(handler: Handler): void {
    this.any = handler;
  }

  off(): void {
    this.handlers.clear();
  }

  offAny(): void {
    this.any = () => undefined;
  }

  emit(event: string, ...payload: unknown[]): void {
    this.sent.push([event, ...payload] as [string, unknown?]);
  }

  connect(): this {
    if (this.connected) return this;
    this.connected = true;
    this.id = `socket-${Math.random()}`;
    this.fire('connect');
    return this;
  }

  disconnect(): this {
    this.connected = false;
    return this;
  }

  /** The server tells the app something. */
  hear(event: string, payload?: unknown): void {
    this.any(event, payload);
  }

  /** The connection breaks and, after failed attempts, comes back. */
  breakOff(): void {
    this.connected = false;
    this.id = undefined;
    this.fire('disconnect', 'transport close');
    this.fire('connect_error', new Error('unreachable'));
  }

  /** All that was sent has arrived. */
  arrive(): void {
    this.fire('drain');
  }

  /** What was sent since the last look, by event. */
  take(): string[] {
    return this.sent.splice(0).map(([event]) => event);
  }

  private fire(event: string, ...values: unknown[]): void {
    for (const handler of this.handlers.get(event) ?? []) handler(...values);
  }
}
