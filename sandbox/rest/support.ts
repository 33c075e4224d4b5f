/*
 * Takes a message even from a caller without a session: the login is then null, on the report and
 * for its files.
 */
import { storeSent } from '../world/files.ts';
import type { Endpoint } from './call.ts';

/** A report to technical support, with pictures. */
export const support: Endpoint = (call) => {
  const { world, form } = call;
  const login = call.maybeSession()?.login ?? null;
  world.supportReports.add({
    text: form.text('message'),
    role: form.maybe('type'),
    login,
    files: storeSent(world, 'support', form.json('upload'), login),
  });
  return { response: 'success' };
};
