import { storeBase64 } from '../world/files.ts';
import type { Endpoint } from './call.ts';

/** A report to technical support, with pictures. */
export const support: Endpoint = (call) => {
  const { world, form } = call;
  const login = call.maybeSession()?.login ?? null;
  const uploads = form.json('upload');
  const files = (Array.isArray(uploads) ? uploads : []).flatMap((one: { type?: unknown; data?: unknown }) =>
    typeof one?.data === 'string' ? [storeBase64(world, 'support', String(one.type), one.data, login).id] : []);
  world.supportReports.add({ text: form.text('message'), role: form.maybe('type'), login, files });
  return { response: 'success' };
};
