/*
 * Feeds unusable log-in replies to the real service through a mocked server, then checks that the
 * caller's promise rejects, nothing is stored and nobody counts as signed in.
 */
import { provideHttpClient } from '@angular/common/http';
import { HttpTestingController, provideHttpClientTesting } from '@angular/common/http/testing';
import { TestBed } from '@angular/core/testing';
import { provideRouter } from '@angular/router';
import { provideIonicAngular } from '@ionic/angular';
import { firstValueFrom } from 'rxjs';
import { DeviceStore } from '../device/store';
import { EndpointService } from './endpoint.service';

/**
 * Builds a token of three dotted parts, of which only the middle one carries the claims, under
 * `data`.
 */
const token = (data: object) => `e30.${btoa(JSON.stringify({ data }))}.x`;

function setUp() {
  localStorage.clear();
  TestBed.configureTestingModule({ providers: [provideHttpClient(), provideHttpClientTesting(), provideRouter([]), provideIonicAngular()] });
  return { auth: TestBed.inject(EndpointService), device: TestBed.inject(DeviceStore), server: TestBed.inject(HttpTestingController) };
}

// The replies go wrong ever deeper: no object, then a `jwt` without three parts, then a readable
// one whose `id_patient` is empty.
it.each([{ response: 'ok' }, { response: { jwt: 'x' } }, { response: { jwt: token({ id_login: '1', id_patient: '' }) } }])('opens no session for the log-in reply %j', async (reply) => {
  const { auth, device, server } = setUp();
  // Subscribing sends the request, so this precedes `expectOne`; awaiting it before `flush` would
  // hang.
  const answer = firstValueFrom(auth.login({ email: 'a', password: 'b' }));
  server.expectOne(`${auth.url}/login/`).flush(reply);
  await expect(answer).rejects.toThrow();
  expect(await device.get('access_token')).toBeNull();
  expect(auth.isAuthenticated()).toBe(false);
  expect(auth.dialogServiceData().status).toBe('wifi');
});
