import { isPassword } from '../world/passwords.ts';
import { type Endpoint, Refusal } from './call.ts';

/** Opens a session by e-mail or phone number and password. */
export const login: Endpoint = ({ world, form }) => {
  const name = form.text('email').toLowerCase();
  const phone = name.replace(/^(\+|00)216|\s/g, '');
  const found = world.logins.find((one) => name && (one.email?.toLowerCase() === name || one.phone === phone));
  if (!found || !isPassword(form.password(), found.password)) throw new Refusal(401, 'Unknown account or wrong password');
  return { response: { jwt: world.openSession(found).token } };
};
