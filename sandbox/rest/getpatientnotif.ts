/*
 * Serves a login its own notifications, the counts of what is unread, and the marking as seen. The
 * shared lookup takes the login from `i_login` and keeps only the rows addressed to it.
 */
import { patientNotificationRecord } from '../world/views/notification.ts';
import { byAction, type Call } from './call.ts';

const own = (call: Call) => {
  const login = call.login('i_login').id;
  return { login, notifications: call.world.notifications.where((one) => one.login === login) };
};

export const getPatientNotif = byAction({
  /** The notices, oldest first: the app turns the list round. */
  '': (call) => own(call).notifications.map((one) => patientNotificationRecord(call.world, one)),
  count: (call) => {
    const { login, notifications } = own(call);
    return {
      notif: notifications.filter((one) => !one.seen).length,
      msg: call.world.messages.where((message) => message.to === login && !message.read).length,
    };
  },
  // Marks the whole list, so `notif` then counts 0; `msg` is untouched.
  setView: (call) => {
    for (const notification of own(call).notifications) notification.seen = true;
    return { response: 'success' };
  },
});
