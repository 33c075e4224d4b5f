import { type Endpoint, Refusal } from './call.ts';

/** Where and on what a session was opened. */
export const updateUserInfo: Endpoint = ({ world, form }) => {
  const session = world.sessionById(form.text('tokenid'));
  if (!session) throw new Refusal(401, 'No live session');
  session.ip = form.maybe('ip');
  session.device = form.maybe('device');
  return { response: 'success' };
};
