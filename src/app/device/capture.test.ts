/*
 * Stubs getUserMedia to check that stopCaptures ends a stream already granted as well as one
 * granted only afterwards.
 */
import { Capture, stopCaptures } from './capture';

it('turns off what is on, and what is allowed only after the screen was left', async () => {
  const tracks = [{ stop: vi.fn() }, { stop: vi.fn() }];
  const answers: (() => void)[] = [];
  const getUserMedia = () =>
    new Promise((resolve) => {
      // Chosen before the push, so the first capture gets track 0 and the second track 1.
      const track = tracks[answers.length];
      answers.push(() => resolve({ getTracks: () => [track] }));
    });
  vi.stubGlobal('navigator', { mediaDevices: { getUserMedia } });
  const [seen, late] = [new Capture('video'), new Capture('video')];
  answers[0]?.();
  expect(await seen.stream).not.toBeNull();
  stopCaptures();
  answers[1]?.();
  expect(await late.stream).toBeNull();
  expect(tracks.map(({ stop }) => stop.mock.calls.length)).toEqual([1, 1]);
});
