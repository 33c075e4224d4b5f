/*
 * Checks the games' rules about time, chance and tokens: the countdown to the next tokens, the
 * prize wheel's arithmetic and movement, the purses of both games, and the slot machine's draws
 * and reels. Clocks are faked where hours or animations matter, so results can be compared to the
 * millisecond. The purse tests write to the device's store and read it back, because what survives
 * there between two visits is the rule under test.
 */
import { TestBed } from '@angular/core/testing';
import { show } from '../../testing/screen';
import { TestApp } from '../../testing/test-app';
import { PopUp } from '../core/pop-ups.service';
import { RemoteConfigService } from '../core/remote-config.service';
import { DeviceStore } from '../device/store';
import { untilRefill } from './hour';
import { PrizeWheel, WheelHost } from './prize-wheel/prize-wheel';
import { backOut, endRotation, fills, landingSegment, setUpError, WheelDefinition } from './prize-wheel/wheel';
import { Reels } from './slot-machine/reels';
import { SlotPurse } from './slot-machine/slot-purse';
import { drawStops } from './slot-machine/spins';
import { SpinWheelComponent } from './spin-wheel/spin-wheel.component';
import { WheelPurse } from './spin-wheel/wheel-purse';

/**
 * A wheel whose segments tell their own index as `resultText`, so that a reported message names
 * the segment that was hit. Even ones win. The cast lets the drawing's fields be left out, which
 * the movement doesn't read.
 */
const definition = (more: Partial<WheelDefinition> = {}, segments = 8) =>
  ({
    segmentValuesArray: Array.from({ length: segments }, (_, index) => ({
      type: 'string',
      value: '',
      win: index % 2 === 0,
      resultText: String(index),
    })),
    spinDestinationArray: [],
    numSpins: 10,
    clickToSpin: true,
    minSpinDuration: 6,
    invalidSpinText: 'Encore !',
    ...more,
  }) as unknown as WheelDefinition;

it.each([
  ['14:20:00.3', '39:58'],
  ['14:59:58.5', '00:00'],
  ['14:59:59.4', '59:59'],
  ['15:00:00.0', '59:59'],
])('at %s the tokens come back in %s', (time, shown) => {
  expect(untilRefill(new Date(`2026-05-12T${time}`))).toBe(shown);
});

describe('the prize wheel', () => {
  // With 8 segments a step is 45 degrees, and a negative rotation brings up higher numbers: -2205
  // leaves -45, thus segment 1, while +45 counts as 315, thus 7. At -350 the division gives 7.8,
  // rounded to 8, which must wrap to 0.
  it.each([
    [-2205, 1],
    [45, 7],
    [-4320, 0],
    [-350, 0],
  ])('turned by %i it shows segment %i', (rotation, segment) => {
    expect(landingSegment(rotation, 8)).toBe(segment);
  });

  it('ends exactly, after a little more, and colours every segment', () => {
    // Two steps of 45 and 1080 for each of the 2 turns: -90 - 2160.
    expect(endRotation(2, 45, 2)).toBe(-2250);
    expect(endRotation(0, 45, 4)).toBe(-4320);
    expect(backOut(0)).toBe(0);
    expect(backOut(1)).toBe(1);
    // At 0.95 the value is 1.00035: the wheel runs slightly past its end before it comes back to
    // exactly 1.
    expect(backOut(0.95) > 1).toBe(true);
    expect(fills(['a', 'b', 'c'], 5)).toEqual(['a', 'b', 'c', 'a', 'b']);
  });

  // Landings count from 1, so 0 is refused and 8 would be the last one allowed. An empty list
  // means random landings and passes, as long as there are two segments.
  it.each<[number[], number, RegExp]>([
    [[0], 8, /^Invalid/],
    [[9], 8, /^Invalid/],
    [[3, 1], 8, /^$/],
    [[], 1, /^Not enough/],
    [[], 2, /^$/],
  ])('with landings %j and %i segments it says %s', (spinDestinationArray, segments, said) => {
    expect(setUpError(definition({ spinDestinationArray }, segments))).toMatch(said);
  });

  describe('moving', () => {
    const calls: string[] = [];
    let rotation = 0;
    const host: WheelHost = {
      // Keeps the latest angle only; `calls` keeps everything else in the order in which it was
      // told, except the flicks.
      turn: (now) => (rotation = now),
      flick: () => undefined,
      onResult: ({ msg, spinCount }) => calls.push(`${spinCount}:${msg}`),
      onError: (message) => calls.push(message),
      onGameEnd: () => calls.push('end'),
    };

    beforeEach(() => {
      // Emptied in place, since `host` writes to this very array.
      calls.length = 0;
      vi.useFakeTimers();
    });
    afterEach(() => vi.useRealTimers());

    it('stops where its definition wants it, tells so once, and ends the game', () => {
      // Two fixed landings also make a game of two, whatever `numSpins` says. Place 3 is index 2
      // and ends at -90 - 2160 = -2250; place 1 is index 0 with 4 turns, at -4320. The messages
      // read "landings before:index".
      const wheel = new PrizeWheel(definition({ spinDestinationArray: [3, 1] }), host);
      wheel.start();
      // Ignored, because the wheel is already moving; otherwise a second landing would be
      // reported.
      wheel.start();
      // A throw takes 6 seconds from its first frame, not from `start`, so a little more has to
      // pass.
      vi.advanceTimersByTime(6100);
      expect({ rotation, calls }).toEqual({ rotation: -2250, calls: ['0:2'] });
      wheel.start();
      vi.advanceTimersByTime(6100);
      expect({ rotation, calls }).toEqual({ rotation: -4320, calls: ['0:2', '1:0', 'end'] });
    });

    it('is silent once it was stopped', () => {
      const wheel = new PrizeWheel(definition(), host);
      wheel.start();
      vi.advanceTimersByTime(1000);
      wheel.stop();
      vi.advanceTimersByTime(9000);
      // No timer left means that the pending frame was cancelled too, not merely that its result
      // was dropped.
      expect({ calls, timers: vi.getTimerCount() }).toEqual({ calls: [], timers: 0 });
    });

    it('can be thrown by a finger, but not too weakly', () => {
      const wheel = new PrizeWheel(definition({ clickToSpin: false }), host);
      wheel.hold(0, 0);
      wheel.pull(-5, 100);
      // Too weak despite its speed of -50 degrees a second: the finger rested for 400 ms after its
      // last move, and more than 100 counts as no throw. The wheel then settles within 0.3
      // seconds.
      wheel.release(500);
      vi.advanceTimersByTime(400);
      expect(calls).toEqual(['Encore !']);
      wheel.hold(0, 1000);
      // 40 degrees in 50 ms are -800 a second. Over a third of the 6 seconds that leads to -40 -
      // 1600 = -1640, rounded to the nearest middle of a segment, -1620.
      wheel.pull(-40, 1050);
      wheel.release(1060);
      vi.advanceTimersByTime(6100);
      // The remainder takes the sign of the negative rotation, and `toEqual` tells -0 from 0. The
      // two calls are the earlier refusal and this landing.
      expect({ calls: calls.length, offCentre: rotation % 45, farEnough: rotation < -900 }).toEqual({
        calls: 2,
        offCentre: -0,
        farEnough: true,
      });
    });
  });
});

it('draws a wheel whose pictures lie elsewhere, though nobody has said where the game keeps its own', async () => {
  const segmentValuesArray = [1, 2].map((product) => ({
    type: 'image',
    value: `https://pictures.example/${product}.png`,
    win: true,
    resultText: '',
    wheelImageSize: 9,
  }));
  vi.stubGlobal('matchMedia', () => ({ matches: true }));
  // The stubbed global would otherwise outlast this test, even a failing one.
  onTestFinished(() => void vi.unstubAllGlobals());
  new TestApp([], [{ provide: PopUp, useValue: {} }]);
  const config = TestBed.inject(RemoteConfigService);
  config.publish('{"call": false}');
  vi.spyOn(config, 'GetRemoteConfig').mockResolvedValue(JSON.stringify({ ...definition(), colorArray: ['red'], segmentValuesArray }));
  const screen = await show(SpinWheelComponent);
  await screen.rest();
  expect(screen.all('.values image').map((picture) => picture.getAttribute('href'))).toEqual(segmentValuesArray.map(({ value }) => value));
});

it('gives five tokens in each hour of each day, and takes one for a spin', async () => {
  new TestApp();
  const device = TestBed.inject(DeviceStore);
  // A new purse on the same store, like a later visit to the game.
  const purse = () => TestBed.runInInjectionContext(() => new WheelPurse());
  // Only the date is faked; real timers go on, so nothing asynchronous waits for the test to
  // advance them.
  vi.useFakeTimers({ toFake: ['Date'], now: new Date('2026-05-12T14:10:00') });
  try {
    const first = purse();
    // Before `read` the purse can't say whether there is a token: neither true nor false.
    expect(first.take()).toBeUndefined();
    await first.read();
    for (let spin = 0; spin < 5; spin++) expect(first.take()).toBe(true);
    expect(first.take()).toBe(false);
    expect(await device.get('coins')).toEqual({ coins: 0, time: '14', date: '2026-05-12' });
    // Later in the same hour nothing is added. The same hour on the next day gives five again,
    // which is why the date is kept beside the hour.
    for (const [time, coins] of [
      ['2026-05-12T14:50:00', 0],
      ['2026-05-13T14:10:00', 5],
    ] as const) {
      vi.setSystemTime(new Date(time));
      const later = purse();
      await later.read();
      expect(later.coins()).toBe(coins);
    }
    // Kept by an earlier version, without its day.
    await device.set('coins', { coins: 2, time: '14' });
    const old = purse();
    await old.read();
    expect(old.coins()).toBe(2);
  } finally {
    vi.useRealTimers();
  }
});

describe('the slot machine', () => {
  it('never shows the winning symbols in a losing spin', () => {
    // The six stands first in the reel, so the expected stops of 6 are places, not symbols; three
    // sixes would be a win. The nine numbers are used up in order, three for each reel.
    const reel = [6, 1, 2, 3, 4, 5, 7, 8, 9, 10];
    // Each reel draws no place at first, then the one of the six, then another.
    const numbers = [0, 0, 0, 0, 0, 0, 0.5, 0.5, 0.5];
    const random = vi.spyOn(Math, 'random').mockImplementation(() => numbers.shift()!);
    expect(drawStops([reel, reel, reel])).toEqual({ stops: [6, 6, 6], luck: false });
    random.mockRestore();
  });

  it('wins when its countdown is over, and remembers what is left', async () => {
    new TestApp();
    const device = TestBed.inject(DeviceStore);
    vi.useFakeTimers({ toFake: ['Date'], now: new Date('2026-05-12T14:10:00') });
    try {
      // A countdown of 1 lets one spin lose and makes the next one win. The two takes below run
      // one after the other, and the coins are read after both.
      await device.set('quennaCoin', { nb: 2, day: '14', date: '2026-05-12', win: 1 });
      const purse = TestBed.inject(SlotPurse);
      await purse.getCoin();
      expect({ first: await purse.take(false), second: await purse.take(false), coins: purse.coins() }).toEqual({
        first: false,
        second: true,
        coins: 0,
      });
      // The win has set a new countdown, of ten at least.
      expect((await device.get('quennaCoin'))!.win).toBeGreaterThanOrEqual(10);
      await purse.refill();
      await purse.getCoin();
      expect(purse.coins()).toBe(5);
      vi.setSystemTime(new Date('2026-05-13T14:10:00'));
      // Same hour, but yesterday's: the coins are given anew, while the countdown of 4 goes on
      // from where it was.
      await device.set('quennaCoin', { nb: 0, day: '14', date: '2026-05-12', win: 4 });
      await purse.getCoin();
      expect({ coins: purse.coins(), countdown: (await device.get('quennaCoin'))!.win }).toEqual({ coins: 5, countdown: 4 });
    } finally {
      vi.useRealTimers();
    }
  });

  describe('its reels', () => {
    beforeEach(() => void vi.useFakeTimers());
    afterEach(() => vi.useRealTimers());

    /** Three lists of ten items and the copy; each slide lasts as long as it says. */
    const lists = () =>
      Array.from(
        { length: 3 },
        () =>
          ({
            children: { length: 11 },
            animate: (_frames: Keyframe[], { duration, iterations = 1 }: { duration: number; iterations?: number }) => {
              let cancel = () => {};
              const finished = new Promise<void>((resolve, reject) => {
                const timer = setTimeout(resolve, duration * iterations);
                // Like a real animation, a cancelled one rejects `finished`. Clearing the timer
                // lets the count of timers show whether each slide was cancelled.
                cancel = () => {
                  clearTimeout(timer);
                  reject(new Error('cancelled'));
                };
              });
              return { finished, cancel };
            },
          }) as unknown as HTMLElement,
      );

    it('stop one after another, at the items that they were given', async () => {
      const told: string[] = [];
      const reels = new Reels(lists());
      const begun = Date.now();
      const turn = {
        time: 3000,
        stops: [3, 11, 10],
        order: 'leftToRight' as const,
        onEnd: (stop: number) => told.push(`${stop}@${Date.now() - begun}`),
        onFinish: () => told.push('all'),
      };
      void reels.turnReels(turn);
      // The second call comes while the reels turn and must add nothing to what is told.
      void reels.turnReels(turn);
      await vi.advanceTimersByTimeAsync(20_000);
      // Stop 11 is the copy of the first item and is told as 1. `all` comes once, after the last
      // reel.
      expect(told).toEqual(['3@5500', '1@13000', '10@13750', 'all']);
    });

    it('are silent once they were stopped', async () => {
      const end = vi.fn();
      const reels = new Reels(lists());
      void reels.turnReels({ time: 3000, stops: [1, 1, 1], onEnd: end, onFinish: end });
      // Stopped in the middle of the turn, before a reel has told its end.
      await vi.advanceTimersByTimeAsync(3200);
      reels.stop();
      await vi.advanceTimersByTimeAsync(20_000);
      expect({ ended: end.mock.calls.length, timers: vi.getTimerCount() }).toEqual({ ended: 0, timers: 0 });
    });
  });
});
