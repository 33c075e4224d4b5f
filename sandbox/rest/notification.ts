import { pageOf } from '../world/search.ts';
import { doctorNotificationRecord } from '../world/views/notification.ts';
import { type Endpoint, Refusal } from './call.ts';

/** Patients' requests, as the bell of the doctor or of his secretary lists them: the newest first. The app asks for one page only. */
export const notification: Endpoint = (call) => {
  const { world, form } = call;
  const login = call.login('id');
  if (login.role === 'patient') throw new Refusal(403, 'For doctors and secretaries only');
  const own = world.notifications
    .where((one) => one.login === login.id)
    .sort((one, other) => other.created.getTime() - one.created.getTime());
  return pageOf(
    own.flatMap((one) => doctorNotificationRecord(world, one) ?? []),
    form.page(),
    50,
  );
};
