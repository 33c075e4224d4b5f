/*
 * Keeps the links between patients and the doctors they follow, and sends doctors' broadcasts
 * along them. The patient's actions work on the single link between one patient and one doctor. A
 * broadcast is stored once and then reaches each follower who has not muted the doctor, as a
 * notification and as a push. Muting keeps the link and only stops these deliveries.
 */
import type { Follow } from '../world/entities.ts';
import { notify } from '../world/happenings.ts';
import { broadcastRecord, followRecord } from '../world/views/follow.ts';
import { patientProfileRecord } from '../world/views/patient.ts';
import { byAction, type Call } from './call.ts';

/**
 * Undefined when the patient does not follow the doctor; `remove` and `update` then change nothing
 * and still answer success.
 */
function known(call: Call): Follow | undefined {
  const patient = call.patient('id_patient');
  return call.world.follows.find((one) => one.patient === patient.id && one.doctor === call.form.id('i_doctor'));
}

/** Who follows whom, and what doctors tell their followers. */
export const patientFollows = byAction({
  get: (call) => {
    const patient = call.patient('id_patient');
    const follows = call.world.follows.where((one) => one.patient === patient.id);
    // An empty result is null here, not an empty list; `followsDoctor` does the same.
    return follows.length ? follows.map((one) => followRecord(call.world, one)) : null;
  },
  add: (call) => {
    const { world, form } = call;
    const doctor = world.doctors.get(form.text('i_doctor'));
    // Keeps one link per patient and doctor. It stands before the test for an active doctor, so an
    // existing link to an inactive one answers `exist` and not an error.
    if (known(call)) return { exist: true };
    if (!doctor?.active) return { error: 'invalid' };
    world.follows.add({ patient: call.patient().id, doctor: doctor.id, muted: false, source: form.maybe('src'), since: new Date() });
    return { response: 'success' };
  },
  remove: (call) => {
    const follow = known(call);
    if (follow) call.world.follows.remove(follow);
    return { response: 'success' };
  },
  update: (call) => {
    const follow = known(call);
    // Only "1" mutes; leaving `mute` out turns deliveries on again.
    if (follow) follow.muted = call.form.flag('mute');
    return { response: 'success' };
  },
  followsDoctor: (call) => {
    const { world } = call;
    const doctor = call.doctor('i_doctor');
    const followers = world.follows.where((one) => one.doctor === doctor.id);
    return followers.length ? followers.map((one) => patientProfileRecord(world.patients.at(one.patient))) : null;
  },
  GetBroadcasts: (call) => {
    const doctor = call.doctor('i_doctor');
    return {
      response: call.world.broadcasts
        .where((one) => one.doctor === doctor.id)
        .sort((one, other) => other.sent.getTime() - one.sent.getTime())
        .map(broadcastRecord),
    };
  },
  BroadcastNotification: (call) => {
    const { world, form } = call;
    const doctor = call.doctor('i_doctor');
    const [title, text] = [form.text('title'), form.text('body')];
    if (!title && !text) return { error: 'empty' };
    // Stored even when nobody follows the doctor, so `GetBroadcasts` lists it regardless of how
    // many were reached.
    world.broadcasts.add({ doctor: doctor.id, title, text, sent: new Date() });
    for (const follow of world.follows.where((one) => one.doctor === doctor.id && !one.muted)) {
      const { login } = world.patients.at(follow.patient);
      notify(world, login, 'other', doctor.id, world.nameOf(doctor.login), `${title}\n${text}`);
      world.sendPush(login, title, text, '/user-notification', { id: String(doctor.id) });
    }
    return { response: 'success' };
  },
});
