/*
 * Stands in for the log-ins of Facebook and Google: fetches a list of accounts, lets the person
 * choose from it, and resolves with the chosen one.
 */
import type { FacebookProfile, GoogleAccount, GoogleCalendarAccess } from '../social-sign-in';
import { choose } from './screen';

/** The person picks one of the service's test accounts. */
async function account<T>(service: string, label: (account: T) => string): Promise<T> {
  const reply = await fetch(`/outside/social/${service.toLowerCase()}/accounts`);
  if (!reply.ok) throw new Error(`The sandbox answered ${reply.status}`);
  const accounts = (await reply.json()) as T[];
  const chosen = accounts[await choose(`Compte ${service}`, accounts.map(label))];
  // An index with no account behind it ends like a cancelled log-in, so the caller gets a
  // rejection instead of undefined.
  if (!chosen) throw Object.assign(new Error('Cancelled'), { code: 'USER_CANCELLED' });
  return chosen;
}

export const facebookProfile = () => account<FacebookProfile>('Facebook', ({ name, email }) => `${name}, ${email ?? 'sans e-mail'}`);

export const googleAccount = () =>
  account<GoogleAccount & GoogleCalendarAccess>('Google', ({ displayName, email }) => `${displayName}, ${email}`);
