/** jsdom has no server-sent events: the simulated phone hears nothing in unit tests. */
class SilentEventSource {
  onmessage: ((event: MessageEvent<string>) => void) | null = null;
  close(): void {
    this.onmessage = null;
  }
}
globalThis.EventSource ??= SilentEventSource as unknown as typeof EventSource;

// The checks run side by side: a test that waits for a processor is slow, not wrong.
vi.setConfig({ testTimeout: 20_000 });
