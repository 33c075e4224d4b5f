// As in the app, our icon is there first: whichever file began, the framework would register its own, and ours be refused.
import './app/ui/pictures/icon-element';
import { startTestClock } from '../sandbox/world/clock';

/** Every test begins on the same Tuesday at nine, on a phone in Tunis. One about another day says so by `liveAt`, one about a phone abroad by its own `TZ`. */
const atHome = () => void vi.stubEnv('TZ', 'Africa/Tunis');
atHome();
afterEach(atHome);
startTestClock();

/** jsdom has no server-sent events: the simulated phone hears nothing in unit tests. */
class SilentEventSource {
  onmessage: ((event: MessageEvent<string>) => void) | null = null;
  close(): void {
    this.onmessage = null;
  }
}
globalThis.EventSource ??= SilentEventSource as unknown as typeof EventSource;

/** jsdom lays nothing out: nothing comes into view. */
class SilentObserver {
  observe(): void {}
  unobserve(): void {}
  disconnect(): void {}
}
globalThis.IntersectionObserver ??= SilentObserver as unknown as typeof IntersectionObserver;

/** jsdom plays nothing, and answers `play` with nothing instead of a promise. */
HTMLMediaElement.prototype.play = () => Promise.resolve();
HTMLMediaElement.prototype.pause = () => undefined;

// The checks run side by side: a test that waits for a processor is slow, not wrong.
vi.setConfig({ testTimeout: 20_000 });
const { waitFor } = vi;
vi.waitFor = (check, patience = 15_000) => waitFor(check, patience);
afterAll(() => void (vi.waitFor = waitFor));

// Files share a process: what one test puts in a global's place must not meet the next.
afterEach(() => void vi.unstubAllGlobals());

// A screen may still be fetching a part of itself: with the file's end nothing could come any more.
afterAll(() => vi.dynamicImportSettled());
