import { readAccount } from '../world/provider-tokens.ts';
import { type Endpoint, Refusal } from './call.ts';

/** Opens a session by a Google or Facebook account; an unknown one becomes a new patient. Only the firm's signed token proves who it is. */
export const socialLogin: Endpoint = ({ world, form }) => {
  const outside = readAccount(form.text('client'), form.text('provider_token'));
  if (!outside) throw new Refusal(401, 'No proof of the outside account');
  const { email } = outside;
  const account = `${outside.firm}:${outside.userId}`;
  const known =
    world.logins.find((one) => one.social.includes(account)) ?? world.logins.find((one) => email && one.email?.toLowerCase() === email);
  const login = known ?? world.logins.add({ role: 'patient', email, phone: null, password: null, social: [] });
  if (!login.social.includes(account)) login.social.push(account);
  if (!known) {
    const [first = '', ...rest] = form.text('displayName').split(' ');
    world.patients.add({
      login: login.id,
      name: form.text('familyName') || rest.join(' '),
      givenName: form.text('givenName') || first,
      gender: null,
      birthDate: null,
      phone: null,
      country: 'tn',
      email,
      address: null,
      governorate: null,
      delegation: null,
    });
  }
  return { response: { jwt: world.openSession(login).token } };
};
