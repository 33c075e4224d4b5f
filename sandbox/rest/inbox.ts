/*
 * Sends messages between logins, lists them by partner and marks them as read. No conversation is
 * stored as such: the lists regroup the message rows on each call. Access to a single message goes
 * through one check that accepts its sender or its recipient, while marking as read touches
 * received messages only.
 */
import type { Message } from '../world/entities.ts';
import { dataAddresses, storeSent } from '../world/files.ts';
import { sendMessage } from '../world/happenings.ts';
import { pageOf } from '../world/search.ts';
import { conversationRecord, inboxMessageRecord } from '../world/views/message.ts';
import { byAction, type Call, type Endpoint } from './call.ts';

/** The caller's messages by partner; conversations and their messages newest first. */
function conversations({ world }: Call, login: number): [number, Message[]][] {
  // Sorting comes before grouping because `Map.groupBy` keeps the order in which it meets keys and
  // items. The partner of the newest message thus comes first, and each group stays newest first.
  // The higher id wins when two were sent at the same moment.
  const own = world.messages
    .where((one) => one.from === login || one.to === login)
    .sort((one, other) => other.sent.getTime() - one.sent.getTime() || other.id - one.id);
  return [...Map.groupBy(own, ({ from, to }) => (from === login ? to : from))];
}

/** A message that the caller wrote or received. */
function ownMessage(call: Call, field: string): Message {
  const { id } = call.login('id');
  return call.owned(call.world.messages.get(call.form.text(field)), (one) => one.from === id || one.to === id);
}

const send: Endpoint = (call) => {
  const { world, form } = call;
  const from = call.login('id').id;
  // The condition rules out the caller as recipient of the message.
  const to = call.owned(world.logins.get(form.text('to')), (login) => login.id !== from).id;
  // Stored before the emptiness check, which counts the files that `storeSent` returned and not
  // what the form claimed to attach.
  const files = storeSent(world, 'inbox', form.json('attach'), from);
  const text = form.text('msg');
  if (!text && files.length === 0) return { error: 'empty' };
  const message = sendMessage(world, {
    from,
    to,
    files,
    text: text || null,
    appointment: world.appointments.get(form.text('appid'))?.id ?? null,
    question: world.questions.get(form.text('qid'))?.id ?? null,
  });
  return { id: String(message.id) };
};

/** Messages between two logins. */
export const inbox = byAction({
  newget: (call) => {
    const { form, world } = call;
    const all = conversations(call, call.login('id').id);
    const partner = form.id('idu');
    // A partner outranks `page`. A partner without messages gives an empty list; the "No Record
    // Find!" object is kept for a caller with no conversation at all.
    const chosen = partner ? all.filter(([login]) => login === partner) : form.has('page') ? pageOf(all, form.page()) : all;
    if (!partner && !all.length) return { response: 'No Record Find!' };
    return chosen.map(([login, messages]) => conversationRecord(world, login, messages));
  },
  /** An older form: one object, keyed by partner. */
  get: (call) => [
    Object.fromEntries(
      conversations(call, call.login('id').id).map(([login, messages]) => [
        login,
        messages.map((message) => inboxMessageRecord(call.world, message)),
      ]),
    ),
  ],
  getmsg: (call) => [inboxMessageRecord(call.world, ownMessage(call, 'id_inbox'))],
  /** The attached files themselves as "data:" addresses: some screens take the bytes after the comma. */
  attachment: (call) => [dataAddresses(call.world, ownMessage(call, 'idi').files)],
  send,
  // Takes the one message in `idi`, or else everything the login `from` has sent to anybody. The
  // test on `to` in the loop is therefore needed: it spares messages to other people and those the
  // caller wrote.
  setread: (call) => {
    const { id } = call.login('id');
    const read = call.form.has('idi') ? [ownMessage(call, 'idi')] : call.world.messages.where((one) => one.from === call.form.id('from'));
    for (const message of read) if (message.to === id) message.read = true;
    return { response: 'success' };
  },
  secretary: (call) => {
    const { world } = call;
    const doctor = call.doctor('id');
    // True only when both sides have written: three messages from the secretary without a reply
    // still give false.
    const talked = (login: number): boolean =>
      world.messages.find((one) => one.from === login && one.to === doctor.login) !== undefined
      && world.messages.find((one) => one.from === doctor.login && one.to === login) !== undefined;
    return world.secretaries
      .where((one) => one.doctor === doctor.id)
      .map((one) => ({ id_secretary: String(one.id), id_login: String(one.login), name: one.name, discuss: talked(one.login) }));
  },
  /** Which doctor stands behind a login, for everybody. */
  doctor: (call) => {
    const doctor = call.world.doctorOf(call.form.id('id'));
    return doctor ? { id_doctor: String(doctor.id) } : { response: 'No Record Find!' };
  },
});
