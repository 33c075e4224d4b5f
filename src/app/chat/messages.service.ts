import { inject, Service, signal, type WritableSignal } from '@angular/core';
import { Subject } from 'rxjs';
import { isoDateTime, practiceTime } from '../core/dates';
import { DoctorAccount } from '../core/doctor-account.service';
import { type Fields, listOf, recordOf } from '../core/form';
import { alike } from '../core/meanwhile';
import { previewOf } from '../core/message-kind';
import { personal, stillHere } from '../core/personal';
import { Requests } from '../core/requests.service';
import { Session } from '../core/session.service';
import { NotificationsService } from '../notifications/notifications.service';
import type { ConversationRecord, InboxMessageRecord, SecretaryRecord } from '../records/inbox';
import type { RecordId } from '../records/teleconsult';

/** The messages that the platform keeps between two people. */
@Service()
export class Messages {
  private readonly doctorAccount = inject(DoctorAccount);
  private readonly auth = inject(Session);
  private readonly notifications = inject(NotificationsService);
  private readonly requests = inject(Requests);
  /** Each message that has gone out, from whichever screen. */
  readonly sent = new Subject<InboxMessageRecord>();

  private readonly drafts = personal(() => new Map<string, WritableSignal<string>>());

  /** What was written to a partner and not sent yet: it waits for the next visit to the conversation. */
  draft(partner: string): WritableSignal<string> {
    const draft = this.drafts().get(partner) ?? signal('');
    this.drafts().set(partner, draft);
    return draft;
  }

  /** Reads from `inbox/` for whoever is signed in. */
  ask(action: string, fields: Fields = {}): Promise<unknown> {
    return this.requests.read('inbox/', { action, id: this.auth.medecin()?.data.id_login, ...fields });
  }

  private list<T extends object>(action: string, fields: Fields): Promise<T[]> {
    return this.requests.list('inbox/', { action, id: this.auth.medecin()?.data.id_login, ...fields });
  }

  /** The conversations, the latest first: a page of ten, or all. Null stands for one without any message, which is none. */
  async conversations(page?: number): Promise<(ConversationRecord | null)[]> {
    const all = await this.list<ConversationRecord>('newget', { page });
    return all.map((one) => (listOf(one.message).length ? { ...one, id: String(one.id) } : null));
  }

  /** The messages with one partner, the latest first, and who he is: unknown before the first one. `index` is his place in the inbox, if he was chosen there. */
  async with(partner: string, index?: number): Promise<{ user?: ConversationRecord['user']; messages: InboxMessageRecord[] }> {
    const page = index === undefined ? undefined : Math.floor(index / 10);
    const [conversation] = await this.list<ConversationRecord>('newget', { idu: partner, page });
    const messages = listOf<InboxMessageRecord>(conversation?.message);
    // It may have moved to another page since the inbox was read.
    return messages.length || page === undefined ? { user: conversation?.user, messages } : this.with(partner);
  }

  /** Gives the new message's id. Rejects when it wasn't stored, which has then been said. With the messages `before` it, known or to be read, it never arrives twice. */
  async send(to: string, msg: string, more: Fields = {}, before?: ReadonlySet<string> | 'to be read'): Promise<string> {
    const fields = { action: 'send', id: this.auth.medecin()?.data.id_login, ...more, to, msg };
    const same = () => this.sameWords(to, msg);
    const { id } = await (before
      ? this.requests.once<{ id?: RecordId }>('inbox/', fields, same, before === 'to be read' ? {} : { before })
      : this.requests.write<{ id?: RecordId }>('inbox/', fields));
    const id_inbox = String(id ?? '');
    this.sent.next({
      id_inbox,
      from_i_login: fields.id ?? '',
      to_i_login: to,
      message: msg,
      is_attach: more['attach'] ? 'attach' : '',
      is_read: '0',
      qid: null,
      date_time: isoDateTime(practiceTime()),
    });
    return id_inbox;
  }

  /** The messages with the same words that a partner was sent before. */
  async sameWords(to: string, msg: string): Promise<{ id: RecordId }[]> {
    const { messages } = await this.with(to);
    return messages.filter((one) => alike(one.message, msg) && String(one.from_i_login) !== to).map((one) => ({ id: one.id_inbox }));
  }

  /** A practice's message also reaches a closed app, in these words if they are given. */
  async announce(to: string, message: string, words?: string): Promise<void> {
    const here = stillHere();
    const doctor = await this.doctorAccount.known();
    const id = this.auth.medecin()?.data.id_login;
    if (!doctor || !id) return;
    const colleague = await this.ownNameFor(to).catch(() => null);
    if (!here()) return;
    const name = colleague ?? [doctor.type, doctor.firstname, doctor.lastname].filter(Boolean).join(' ');
    const text = words ?? previewOf({ message })?.text ?? 'Pièce jointe';
    this.notifications.sendNotification(
      id,
      to,
      name,
      text,
      '/user-chat',
      colleague ? { name } : { speciality: doctor.speciality?.title, img: doctor.image, name },
    );
  }

  /** A secretary writes in her doctor's name, except to himself and to her colleagues; null when his name is the right one. */
  private async ownNameFor(to: string): Promise<string | null> {
    const { id_doctor, id_login, id_secretary } = this.auth.medecin()?.data ?? {};
    if (!id_secretary || (await this.doctorBehind(to)) !== id_doctor) return null;
    return (await this.practiceSecretaries()).find((one) => one.id_login === id_login)?.name ?? null;
  }

  /** All that this partner has written is read. */
  async markRead(from: string): Promise<void> {
    await this.requests.write('inbox/', { action: 'setread', id: this.auth.medecin()?.data.id_login, from });
  }

  /** The secretaries of the signed-in doctor; a secretary gets her colleagues. */
  async secretaries(): Promise<SecretaryRecord[]> {
    const own = this.auth.medecin()?.data.id_login;
    return (await this.practiceSecretaries()).filter((one) => one.id_login !== own);
  }

  private async practiceSecretaries(): Promise<SecretaryRecord[]> {
    return (await this.list<SecretaryRecord>('secretary', { id: this.doctorAccount.id })).map((one) => ({
      ...one,
      id_login: String(one.id_login),
    }));
  }

  /** When the practice sees this patient next; null without an appointment, and for patients themselves. */
  async nextVisit(i_patient: string): Promise<string | null> {
    const i_doctor = this.doctorAccount.id;
    const [next] = i_doctor ? await this.requests.list<{ date_time?: string | null }>('appointementPatient/', { i_doctor, i_patient }) : [];
    return next?.date_time ?? null;
  }

  /** The doctor behind a log-in, for a secretary's hers; null when there is none. */
  async doctorBehind(login: string): Promise<string | null> {
    const id = recordOf<{ id_doctor?: RecordId }>(
      await this.requests.read('inbox/', { action: 'doctor', id: login, id_login: login }),
    )?.id_doctor;
    return id ? String(id) : null;
  }
}

/** The conversation once its latest message has been read. */
export function asRead(conversation: ConversationRecord): ConversationRecord {
  const [latest, ...earlier] = conversation.message;
  return latest ? { ...conversation, message: [{ ...latest, is_read: '1' }, ...earlier] } : conversation;
}
