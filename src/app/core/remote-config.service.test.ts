/*
 * Checks the comparison of versions, and a start on a phone whose fetch of the remote
 * configuration fails or never ends. In both cases `Init` has to finish with the held values and
 * choose the servers from them.
 */
import { TestBed } from '@angular/core/testing';
import { PhonePlatform } from '../device/platform';
import { RemoteConfiguration } from '../device/remote-configuration';
import { isNewerThanStore, RemoteConfigService } from './remote-config.service';

it.each([
  ['3.1.10', '3.1.9', true],
  ['3.1.9', '3.1.10', false],
  ['3.1.9', '3.1.9', false],
  ['3.1.9', undefined, false],
])('an installed %s beside the store’s %s counts as a beta: %s', (installed, store, beta) => {
  expect(isNewerThanStore(installed, store)).toBe(beta);
});

it.each([
  ['is refused', () => Promise.reject(new Error('throttled'))],
  ['gets no answer', () => new Promise<void>(() => undefined)],
])('starts with what the phone still holds when it %s, and finds the servers of newer versions', async (_what, fetchAndActivate) => {
  // The fake clock must be in place before `Init` sets its timeout, or advancing it would not end
  // the wait.
  vi.useFakeTimers();
  const held = {
    TARGET_URL: 'https://api',
    TARGET_URL_beta: 'https://beta',
    telemed_socket_io: 'https://live',
    telemed_socket_io_beta: '',
    app_android_version: '3.1.6',
  };
  TestBed.configureTestingModule({
    providers: [
      {
        provide: PhonePlatform,
        useValue: { native: true, os: 'android', ready: () => Promise.resolve(), version: () => Promise.resolve('3.1.7') },
      },
      { provide: RemoteConfiguration, useValue: { fetchAndActivate, text: () => Promise.resolve(JSON.stringify(held)) } },
    ],
  });
  const config = TestBed.inject(RemoteConfigService);
  const started = config.Init();
  await vi.advanceTimersByTimeAsync(3000);
  await started;
  vi.useRealTimers();
  // Installed 3.1.7 against the store's 3.1.6 makes this a beta, so `TARGET_URL` is answered from
  // `TARGET_URL_beta`.
  expect([config.server('TARGET_URL'), config.server('telemed_socket_io')]).toEqual(['https://beta', 'https://live']);
});
