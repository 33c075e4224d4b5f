import { type Endpoint, Refusal } from './call.ts';

/** A push from one user to another: doctors announce a message, patients a missed call. */
export const sendNotif: Endpoint = (call) => {
  const { world, form } = call;
  const type = form.text('type');
  if (type !== (world.logins.at(call.session().login).role === 'patient' ? '/vantu-phone' : '/user-chat'))
    throw new Refusal(403, `Not yours to send: ${type}`);
  const to = call.owned(world.logins.get(form.text('i_login')), () => true);
  const option = form.has('option') ? { option: form.text('option') } : {};
  world.sendPush(to.id, form.text('title'), form.text('desc'), type, { id: form.text('id'), ...option });
  return { response: 'success' };
};
