import { HttpInterceptorFn } from '@angular/common/http';
import { inject } from '@angular/core';
import { from, switchMap } from 'rxjs';
import { environment } from '../../environments/environment';
import { PhonePlatform } from '../device/platform';
import { Pushes } from '../device/pushes';
import { DeviceStore } from '../device/store';

/** Adds the fields that every form carries, unless the caller already gave them. */
export const RequestInterceptor: HttpInterceptorFn = (request, next) => {
  const form = request.body;
  if (form instanceof FormData) {
    const common = { os: 'android', fcm_token: inject(Pushes).fcm_token, version: inject(PhonePlatform).AppVersion };
    for (const [name, value] of Object.entries(common)) {
      if (value && !form.has(name)) form.append(name, value);
    }
  }
  return next(request);
};

/** Attaches the stored token to requests bound for the API's own host, and to no other. */
export const TokenInterceptor: HttpInterceptorFn = (request, next) => {
  if (new URL(request.url, location.href).host !== environment.apiDomain) return next(request);
  return from(inject(DeviceStore).get('access_token')).pipe(
    switchMap((token) => next(token ? request.clone({ setHeaders: { Authorization: `Bearer ${token}` } }) : request)),
  );
};
