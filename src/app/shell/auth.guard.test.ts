/*
 * Runs the router through PracticeGuard for a doctor, a patient and a visitor, and compares the
 * address each ends at. The patient's refused navigation leaves the router at '/'.
 */
import { TestBed } from '@angular/core/testing';
import { Router } from '@angular/router';
import { doctor, patient, TestApp } from '../../testing/test-app';
import type { SessionIdentity } from '../records/session';
import { PracticeGuard } from './auth.guard';

it.each<[string, SessionIdentity | undefined, string]>([
  ['a doctor', doctor, '/inbox'],
  ['a patient', patient, '/'],
  ['a visitor', undefined, '/new-login'],
])('%s who is sent to a page of the practice arrives at his own', async (_who, identity, arrival) => {
  const app = new TestApp([
    { path: 'inbox', canActivate: [PracticeGuard], children: [] },
    { path: 'new-login', children: [] },
  ]);
  // Comes before the navigation, because the guard reads the session while the router runs it.
  if (identity) await app.signIn(identity);
  const router = TestBed.inject(Router);
  await router.navigateByUrl('/inbox');
  expect(router.url).toBe(arrival);
});
