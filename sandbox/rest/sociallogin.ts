import { type Endpoint, Refusal } from './call.ts';

/** Opens a session by a Google or Facebook account; an unknown one becomes a new patient. */
export const socialLogin: Endpoint = ({ world, form }) => {
  const client = form.text('client');
  const userId = form.text('userId');
  if (!['google', 'facebook'].includes(client) || !userId) throw new Refusal(401, 'No outside account');
  const account = `${client}:${userId}`;
  const email = form.maybe('email')?.toLowerCase() ?? null;
  const known = world.logins.find((one) => one.social.includes(account)) ?? world.logins.find((one) => email && one.email?.toLowerCase() === email);
  const login = known ?? world.logins.add({ role: 'patient', email, phone: null, password: null, social: [] });
  if (!login.social.includes(account)) login.social.push(account);
  if (!known) {
    const [first = '', ...rest] = form.text('displayName').split(' ');
    world.patients.add({
      login: login.id, name: form.text('familyName') || rest.join(' '), givenName: form.text('givenName') || first, gender: null, birthDate: null,
      phone: null, country: 'tn', email, address: null, governorate: null, delegation: null,
    });
  }
  return { response: { jwt: world.openSession(login).token } };
};
