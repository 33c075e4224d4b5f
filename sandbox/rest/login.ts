import { loginByName } from '../world/logins.ts';
import { isPassword } from '../world/passwords.ts';
import { type Endpoint, Refusal } from './call.ts';

/** Opens a session by e-mail or phone number and password. */
export const login: Endpoint = ({ world, form }) => {
  const found = loginByName(world, form.text('email'));
  if (!found || !isPassword(form.text('password'), found.password)) throw new Refusal(401, 'Unknown account or wrong password');
  return { response: { jwt: world.openSession(found).token } };
};
