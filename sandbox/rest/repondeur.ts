/*
 * Lists the calls that a doctor's answering line has taken, with the appointments tied to them,
 * and lets the practice mark a call as called back or pause a device. Reads go through the doctor
 * that the form names, while the two writes find a record by its id and check that it belongs to
 * the caller's doctor before changing it. Booleans leave as the texts 0 and 1.
 */
import { dayTimeSeconds } from '../world/dates.ts';
import type { AnsweringCall } from '../world/entities.ts';
import { publicId } from '../world/happenings.ts';
import { phoneDigits } from '../world/logins.ts';
import { pageOf } from '../world/search.ts';
import type { World } from '../world/world.ts';
import { byAction, type Call } from './call.ts';

const flag = (value: boolean): '0' | '1' => (value ? '1' : '0');

function answeringCallRecord(world: World, call: AnsweringCall) {
  // An id whose appointment is no longer found becomes an empty list, which `flatMap` drops, so
  // the record goes out without it.
  const appointments = call.appointments.flatMap((id) => world.appointments.get(id) ?? []);
  return {
    id: String(call.id),
    caller: call.number,
    date: dayTimeSeconds(call.at),
    device: world.companions.get(call.device)?.name ?? null,
    received: flag(call.messageSent),
    recalled: flag(call.calledBack),
    appointments: appointments.map((one) => ({
      id_appointment: publicId(one),
      is_confirm: one.status === 'requested' ? null : '1',
      appname: one.given.name,
      date_time: dayTimeSeconds(one.start),
    })),
  };
}

/** The doctor's calls, newest first. */
function calls(call: Call): AnsweringCall[] {
  const doctor = call.doctor('id_doctor');
  return call.world.answeringCalls.where((one) => one.doctor === doctor.id).sort((one, other) => other.at.getTime() - one.at.getTime());
}

/** Calls to the practice's own phone, as the companion app on it reports them. */
export const repondeur = byAction({
  get: (call) => {
    const page = pageOf(calls(call), call.form.page());
    // Null, not an empty list, tells the reader that there are no more pages.
    return page.length ? page.map((one) => answeringCallRecord(call.world, one)) : null;
  },
  /** The calls of one number. */
  histo: (call) => {
    // Both numbers go through `phoneDigits`, so the comparison doesn't depend on how either was
    // typed.
    const number = phoneDigits(call.form.text('caller'));
    return calls(call)
      .filter((one) => phoneDigits(one.number) === number)
      .map((one) => ({ date: dayTimeSeconds(one.at) }));
  },
  recalled: (call) => {
    const { world, form } = call;
    // `owned` runs before the assignment, so a refused call stays unmarked.
    call.owned(world.answeringCalls.get(form.text('id')), (one) => one.doctor === call.doctor().id).calledBack = true;
    return { response: 'success' };
  },
  getDevises: (call) => {
    const doctor = call.doctor('id_doctor');
    return call.world.companions
      .where((one) => one.doctor === doctor.id)
      .map((one) => ({ id: String(one.id), device: one.name, actif: flag(one.active), createdAt: dayTimeSeconds(one.created) }));
  },
  setState: (call) => {
    const { world, form } = call;
    call.owned(world.companions.get(form.text('id')), (one) => one.doctor === call.doctor().id).active = form.flag('active');
    return { response: 'success' };
  },
});
