import { isRight, makeCode } from '../world/codes.ts';
import { loginByName } from '../world/logins.ts';
import type { Call, Endpoint } from './call.ts';

// A caller takes the mere presence of `error` for a refusal: a success must not hold one.
const refused = (error: string) => ({ error });

function sendCode({ world, form }: Call) {
  const login = loginByName(world, form.text('email'));
  if (!login?.email) return refused('unknown');
  const code = makeCode(world, 'password', String(login.id));
  world.sendEmail(
    login.email,
    'Mot de passe oublié',
    `${code.digits} est votre code pour choisir un nouveau mot de passe Vantu.`,
    login.id,
  );
  return { token: code.ticket };
}

function confirm({ world, form }: Call) {
  const code = world.codes.find((one) => one.purpose === 'password' && one.ticket === form.text('token'));
  if (!isRight(code, form.text('code'))) return refused('invalid_code');
  code.confirmed = true;
  const login = Number(code.owner);
  return { id_doctor: String(world.doctorOf(login)?.id ?? ''), id_patient: String(world.patientOf(login)?.id ?? '') };
}

/** The account is the confirmed token's, whatever ids the form names. */
function setPassword({ world, form }: Call) {
  const code = world.codes.find((one) => one.purpose === 'password' && one.ticket === form.text('token'));
  const password = form.text('password');
  if (!code?.confirmed || code.expires.getTime() < Date.now() || !password) return refused('expired');
  world.codes.remove(code);
  world.setPassword(world.logins.at(Number(code.owner)), password);
  return { response: 'success' };
}

/** A forgotten password, in three steps that their fields tell apart. */
export const resetPwd: Endpoint = (call) =>
  call.form.has('password') ? setPassword(call) : call.form.has('code') ? confirm(call) : sendCode(call);
