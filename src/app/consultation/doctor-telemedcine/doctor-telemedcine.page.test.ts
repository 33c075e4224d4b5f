import { TestBed } from '@angular/core/testing';
import { TestApp } from '../../../testing/test-app';
import { Session } from '../../core/session.service';
import { DoctorTelemedcinePage } from './doctor-telemedcine.page';

it.each([
  [null, 7], [{ price_telemed: 50, duration_telemed: null }, 1], [{ price_telemed: 0, duration_telemed: '' }, 7],
])('with the settings %o leaves %i ways open', async (settings, open) => {
  new TestApp();
  TestBed.inject(Session).medecinData.set(settings);
  const fixture = TestBed.createComponent(DoctorTelemedcinePage);
  await fixture.whenStable();
  expect((fixture.nativeElement as HTMLElement).querySelectorAll('.card:enabled').length).toBe(open);
});
