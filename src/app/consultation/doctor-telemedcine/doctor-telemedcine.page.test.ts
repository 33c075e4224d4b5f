/*
 * Checks which cards can be tapped for settings that are absent, incomplete, or present with empty
 * values.
 */
import { TestBed } from '@angular/core/testing';
import { show } from '../../../testing/screen';
import { TestApp } from '../../../testing/test-app';
import { DoctorAccount } from '../../core/doctor-account.service';
import { DoctorTelemedcinePage } from './doctor-telemedcine.page';

// Only null locks the cards: 0 and '' count as set, and so does a doctor whose data is not there
// yet.
it.each([
  [null, 'everything'],
  [{ price_telemed: 50, duration_telemed: null }, 'the settings alone'],
  [{ price_telemed: 0, duration_telemed: '' }, 'everything'],
])('with the settings %o leads to %s', async (settings, open) => {
  new TestApp();
  TestBed.inject(DoctorAccount).medecinData.set(settings);
  const screen = await show(DoctorTelemedcinePage);
  expect(screen.texts('.card:enabled')).toEqual(open === 'everything' ? screen.texts('.card') : ['Configuration']);
});
