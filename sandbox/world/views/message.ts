/*
 * Turns stored messages into inbox records and wraps a list of them with the partner's name and
 * picture. `conversationRecord` keeps the order it is given, so the caller has to pass the
 * messages newest first.
 */
import { dayTimeSeconds } from '../dates.ts';
import type { Message } from '../entities.ts';
import { publicId } from '../happenings.ts';
import { titledAr, titledFr } from '../names.ts';
import type { World } from '../world.ts';
import { photoUrl } from './doctor.ts';

/** A message that is a file holds its whole address. Demo messages hold it without the host, which only a request tells. */
const shownText = (world: World, text: string | null): string | null => (text?.startsWith('/uploads/') ? `${world.web}${text}` : text);

export function inboxMessageRecord(world: World, message: Message) {
  // Both a message without an appointment and one whose appointment is not found end as undefined,
  // and so as a null `appid`.
  const appointment = message.appointment === null ? undefined : world.appointments.get(message.appointment);
  // `is_attach` has one word per file: 'a.pdf' and 'b.jpg' give 'pdf,png'. Anything not ending in
  // '.pdf', even a file that is not found, counts as 'png'.
  return {
    id_inbox: String(message.id),
    from_i_login: String(message.from),
    to_i_login: String(message.to),
    from_name: world.nameOf(message.from),
    to_name: world.nameOf(message.to),
    message: shownText(world, message.text),
    is_attach: message.files.map((id) => (world.files.get(id)?.name.endsWith('.pdf') ? 'pdf' : 'png')).join(','),
    is_read: message.read ? '1' : null,
    date_time: dayTimeSeconds(message.sent),
    qid: message.question === null ? null : String(message.question),
    appid: appointment ? publicId(appointment) : null,
  };
}

function partner(world: World, login: number) {
  // `doctorOf` also resolves a secretary's login to her doctor, so the conversation is headed by
  // the doctor, while `from_name` and `to_name` show the secretary's own name.
  const doctor = world.doctorOf(login);
  const name = world.nameOf(login);
  return doctor
    ? { name: titledFr(doctor), name_ar: titledAr(doctor), img: doctor.photo ? photoUrl(world, doctor) : '' }
    : { name, name_ar: name, img: '' };
}

/** All messages with one partner, newest first. */
export const conversationRecord = (world: World, login: number, messages: Message[]) => ({
  id: String(login),
  user: partner(world, login),
  message: messages.map((message) => inboxMessageRecord(world, message)),
});
