import { byAction } from './call.ts';

/** Which phone receives a login's pushes. */
export const fcmNotif = byAction({
  refresh: (call) => {
    call.login('id_login');
    // Every request with a push token has tied the phone to its login already.
    return { response: 'success' };
  },
  // A log-out has dropped the session token before: push token and login must fit together.
  delete: ({ world, form }) => {
    const device = world.pushDevices.find((one) => one.token === form.text('fcm_token') && one.login === form.id('id_login'));
    if (device) device.login = null;
    return { response: 'success' };
  },
});
