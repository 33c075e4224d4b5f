/*
 * Hands `AppErrors` a series of errors, with router, phone and crash service replaced by stubs,
 * and compares the texts that reach the crash service.
 */
import { HttpErrorResponse } from '@angular/common/http';
import { TestBed } from '@angular/core/testing';
import { Router } from '@angular/router';
import { settled } from '../../testing/test-app';
import { FirebaseCrashlyticsService } from '../core/firebase-crashlytics.service';
import { RequestFailed } from '../core/request-failed';
import { PhonePlatform } from '../device/platform';
import { AppErrors } from './app-errors';

it('reports each fault once, with the version and the page, and neither failed requests nor what somebody has written', async () => {
  // The base `ErrorHandler` logs each error to the console, which would clutter the test's output.
  vi.spyOn(console, 'error').mockReturnValue();
  const reports: string[] = [];
  TestBed.configureTestingModule({
    providers: [
      AppErrors,
      { provide: Router, useValue: { url: '/user-chat?id=501&nom=Amira' } },
      { provide: PhonePlatform, useValue: { version: () => Promise.resolve('4.1') } },
      { provide: FirebaseCrashlyticsService, useValue: { LogCrash: (text: string) => reports.push(text) } },
    ],
  });
  const errors = TestBed.inject(AppErrors);
  // Handed in twice below: its text, stack included, is the same both times, so the second is
  // dropped.
  const fault = new TypeError('x is undefined');
  for (const one of [
    fault,
    new RequestFailed(),
    fault,
    new HttpErrorResponse({ status: 0 }),
    new SyntaxError('Unexpected token \'A\', "Amira has a"... is not valid JSON'),
    'a word',
  ])
    errors.handleError(one);
  // Reports wait for the version, so they arrive only after `handleError` has returned.
  await settled();
  // `[^m]*` lets no "m" stand before the ellipsis, so the pattern fails if "Amira" is still there.
  // The plain string has no stack and is reported as it is.
  expect(reports).toEqual([
    expect.stringMatching(/^4\.1 \/user-chat TypeError: x is undefined\n +at .*app-errors/),
    expect.stringMatching(/^4\.1 \/user-chat SyntaxError: [^m]*"…"/),
    '4.1 /user-chat a word',
  ]);
});
