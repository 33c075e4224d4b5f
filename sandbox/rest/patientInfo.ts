/*
 * Shows a patient's profile and changes it or the password. One `edit` does one or the other: when
 * `newpwd` is present, the profile fields in the same form are ignored.
 */
import { isoDay } from '../world/dates.ts';
import { isPassword } from '../world/passwords.ts';
import { patientProfileRecord } from '../world/views/patient.ts';
import { byAction, type Call } from './call.ts';

function setPassword(call: Call) {
  const { world, form } = call;
  const login = call.login();
  // A login without a password sets its first one without `oldpwd`.
  if (login.password && !isPassword(form.text('oldpwd'), login.password)) return { response: 'pwd incorrect' };
  world.setPassword(login, form.text('newpwd'), call.session());
  return { response: 'success' };
}

/** The patient's own account. */
export const patientInfo = byAction({
  '': (call) => patientProfileRecord(call.patient('id')),
  edit: (call) => {
    const { form } = call;
    const patient = call.patient('id');
    if (form.has('newpwd')) return setPassword(call);
    const birth = form.date('birthdate');
    // A missing or unknown place keeps the present value, so this form cannot clear a place.
    const place = (field: string, now: number | null): number | null => call.world.locations.get(form.text(field))?.id ?? now;
    patient.governorate = place('pat_gouvernorat', patient.governorate);
    patient.delegation = place('pat_delegation', patient.delegation);
    if (form.has('firstname')) patient.name = form.text('firstname');
    if (form.has('lastname')) patient.givenName = form.text('lastname');
    // An absent field leaves the phone alone, while a blank or "null" clears it; `location` works
    // likewise.
    if (form.has('phone')) patient.phone = form.maybe('phone');
    if (form.has('location')) patient.address = form.maybe('location');
    if (birth) patient.birthDate = isoDay(birth);
    return { response: 'success' };
  },
});
