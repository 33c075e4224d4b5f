import { readDate } from '../world/dates.ts';
import { book, sendBookingCode } from './booking.ts';
import { byAction } from './call.ts';

/** A visit at the practice: first the code, then the booking that carries it. */
export const addRdv = byAction({
  code: sendBookingCode,
  rdv: (call) => {
    const { form } = call;
    return book(call, {
      doctor: form.text('idd'),
      start: readDate(`${form.text('date')} ${form.text('time') || '00:00'}`),
      name: form.text('appname'),
      phone: form.maybe('apphone'),
      email: form.maybe('email'),
      country: form.country('pays'),
      code: form.text('code'),
      patient: form.maybe('idp') ? call.patient('idp') : undefined,
    });
  },
});
