import { inject } from '@angular/core';
import { CanActivateFn, Router } from '@angular/router';
import { Session } from '../core/session.service';

/** May the current session open this address? A refusal is silent; a visitor who asks for the doctor's home is sent to log in. */
export const AuthGuard: CanActivateFn = (_route, { url }) => {
  const auth = inject(Session);
  if (!auth.isAuthenticated()) {
    if (url.includes('/doctor-dash')) return inject(Router).parseUrl('/new-login');
    return url.includes('/new-login') || url === '/user-dashbord';
  }
  if (url === '/user-profil') return true;
  if (url.includes('/doctor-dash')) return auth.isAuthenticatedMedecin() !== '';
  return url === '/user-dashbord' && auth.isAuthenticatedPatient() !== '';
};

/** For whoever is signed in; a visitor is sent to log in. */
export const SignedInGuard: CanActivateFn = () => inject(Session).isAuthenticated() || inject(Router).parseUrl('/new-login');

/** The practice's own pages, which show nothing to anybody else: a patient stays where he is, a visitor is sent to log in. */
export const PracticeGuard: CanActivateFn = () => {
  const auth = inject(Session);
  return auth.isAuthenticated() ? auth.isAuthenticatedMedecin() !== '' : inject(Router).parseUrl('/new-login');
};
