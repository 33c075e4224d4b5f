/*
 * Checks that `Reading` keeps its last value through retries and failures, and that only the
 * newest try may change its state. Each test gets a fresh instance, and `state` takes a snapshot
 * of its three signals.
 */
import { Reading } from './reading';

describe('Reading', () => {
  let reading: Reading<string>;
  const state = () => ({ value: reading.value(), busy: reading.busy(), failed: reading.failed() });
  beforeEach(() => (reading = new Reading()));

  it('keeps its value while it is read again, also when that fails, and forgets a failure with the next try', async () => {
    expect(await reading.read(Promise.resolve('first'))).toBe('first');
    const failing = reading.read(Promise.reject(new Error('no network')));
    // No await comes before this: `read` sets `busy` and clears `failed` synchronously, before it
    // waits for the answer.
    expect(state()).toEqual({ value: 'first', busy: true, failed: false });
    expect(await failing).toBeUndefined();
    expect(state()).toEqual({ value: 'first', busy: false, failed: true });
    const next = reading.read(Promise.resolve('second'));
    expect(state()).toEqual({ value: 'first', busy: true, failed: false });
    await next;
    expect(state()).toEqual({ value: 'second', busy: false, failed: false });
  });

  it('hears no late answer, neither of an earlier try nor after it was dropped', async () => {
    let answer = (_: string) => {};
    const asked = new Promise<string>((resolve) => (answer = resolve));
    // Both tries hang on one promise, one to succeed and one to fail. The newest read outdates
    // them before `answer` settles either, so neither the old value nor the failure may show.
    const [late, lateFailure] = [reading.read(asked), reading.read(asked.then(() => Promise.reject(new Error('late'))))];
    await reading.read(Promise.resolve('newest'));
    answer('old');
    expect(await Promise.all([late, lateFailure])).toEqual([undefined, undefined]);
    expect(state()).toEqual({ value: 'newest', busy: false, failed: false });
    const dropped = reading.read(Promise.resolve('dropped'));
    reading.drop();
    expect(await dropped).toBeUndefined();
    expect(state()).toEqual({ value: 'newest', busy: false, failed: false });
  });
});
