import { HttpClient, HttpErrorResponse } from '@angular/common/http';
import { inject, Service } from '@angular/core';
import { firstValueFrom, Observable, retry, Subject, throwError, timeout, timer } from 'rxjs';
import type { SessionIdentity } from '../records/session';
import type { RecordId } from '../records/teleconsult';
import { answerIn, isDone, namesError, refusesCode, requestKind, taskOf } from './done';
import { Fields, holdsFile, listOf, recordOf, toForm } from './form';
import { personal, stillHere } from './personal';
import { RemoteConfigService } from './remote-config.service';
import { Refused, RequestFailed } from './request-failed';
import { sessionFields } from './session-fields';
import { StatusMessages } from './status-messages';

export interface Quiet {
  /** Nobody has asked for it: a failure is nothing to tell, and gives null. */
  quiet: true;
}

/** Finds what a request has done whose answer got lost. */
type Arrived = () => Promise<unknown>;

/** What the server has, by the id that it gave it. */
interface Stored {
  id?: RecordId;
}

export const idsOf = (stored: readonly Stored[]): ReadonlySet<string> => new Set(stored.map(({ id }) => String(id)));

/**
 * The way to the platform's server. Screens name an endpoint and their own fields; a failure is shown once, in the status
 * bar, before it reaches them.
 */
@Service()
export class Requests {
  private readonly http = inject(HttpClient);
  private readonly config = inject(RemoteConfigService);
  private readonly statusBar = inject(StatusMessages);

  // Read once: a configuration replaced while the app runs counts from the next start.
  private readonly start = this.config.getCurrentAppRemoteConfigStatus();
  private readonly url = this.config.server('TARGET_URL');

  /** Who is signed in, as `Session` says. */
  caller: (SessionIdentity & { jwt: string }) | null = null;
  /** The server doesn't know the caller any more; true where somebody waits for the answer. */
  readonly expired = new Subject<boolean>();
  /** For each wish of `once` that has no answer yet: the ids of what the server had before. */
  private readonly unanswered = personal(() => new Map<string, ReadonlySet<string>>());

  /** Asks for something that changes nothing, and gives the reply as it is. */
  async read(endpoint: string, fields: Fields = {}, options?: Quiet): Promise<unknown> {
    return (await this.ask(endpoint, fields, () => true, options))?.reply ?? null;
  }

  /**
   * Asks for a list, which may stand under `response`, or stands `under` a name of its own. Whatever else the server answers, a word or nothing
   * at all, says that there is none, unless it names an error.
   */
  list<T extends object>(endpoint: string, fields: Fields, options?: { under: string; quiet?: never }): Promise<T[]>;
  list<T extends object>(endpoint: string, fields: Fields, options?: Partial<Quiet> & { under?: string }): Promise<T[] | null>;
  async list<T extends object>(
    endpoint: string,
    fields: Fields,
    { under = 'response', ...options }: Partial<Quiet> & { under?: string } = {},
  ): Promise<T[] | null> {
    const answer = await this.ask(endpoint, fields, (_kind, reply) => !namesError(answerIn(reply)), options);
    return (
      answer
      && listOf<T>(recordOf<Record<string, unknown>>(answer.reply)?.[under] ?? answer.reply).filter((entry) => !('response' in entry))
    );
  }

  /** Has something done, and gives what the server says of it; {} when that is nothing. An answer that names an error is a failure, see `isDone`. */
  write<T = unknown>(endpoint: string, fields: Fields): Promise<T>;
  write(endpoint: string, fields: Fields, options: Quiet | { arrived: Arrived }): Promise<unknown>;
  async write(endpoint: string, fields: Fields, options?: Quiet | { arrived: Arrived }): Promise<unknown> {
    const answer = await this.ask(endpoint, fields, isDone, options);
    if (!answer) return null;
    const said = answerIn(answer.reply);
    // A stored file is answered with its name alone.
    return recordOf(said) ?? (endpoint === 'uploadfile/' ? said : {});
  }

  /**
   * Has something done that would do harm if it were done twice, such as a booking. `same` lists the server's entries that hold just what is sent, or
   * null if it can't be reached. When an answer gets lost, an entry that wasn't there `before` proves that the request was carried out; another try,
   * known by the same `wish`, then sends nothing.
   */
  async once<T extends Stored>(
    endpoint: string,
    fields: Fields,
    same: () => Promise<readonly T[] | null>,
    { wish = JSON.stringify([endpoint, fields]), before }: { wish?: string; before?: ReadonlySet<string> } = {},
  ): Promise<T> {
    const unanswered = this.unanswered();
    const earlier = unanswered.get(wish);
    const now = before && !earlier ? [] : await same().catch(() => null);
    // Nobody knows whether the earlier try has arrived.
    if (earlier && !now) this.refuse(endpoint, fields);
    unanswered.delete(wish);
    const idsBefore = before ?? earlier ?? (now && idsOf(now));
    const newOne = (stored: readonly T[] | null) => idsBefore && stored?.find(({ id }) => !idsBefore.has(String(id)));
    const there = newOne(now);
    if (there) {
      this.statusBar.forgive(taskOf(endpoint, fields));
      return there;
    }
    const arrived = async () => {
      const found = newOne(await same().catch(() => null));
      if (idsBefore && !found) unanswered.set(wish, idsBefore);
      return found;
    };
    return (await this.write(endpoint, fields, { arrived })) as T;
  }

  /** Null when a quiet request has failed: the reply itself may be null. */
  private async ask(
    endpoint: string,
    fields: Fields,
    isAnswer: (kind: string, reply: unknown) => boolean,
    { quiet, arrived }: Partial<Quiet & { arrived: Arrived }> = {},
  ): Promise<{ reply: unknown } | null> {
    const task = taskOf(endpoint, fields);
    const kind = requestKind(endpoint, fields);
    const { caller } = this;
    const writes = isAnswer === isDone;
    // An answer for somebody who has signed out isn't shown to the next person.
    const here = stillHere();
    try {
      // A phone says that it is online a moment before it reaches anybody.
      const delay = (error: HttpErrorResponse) =>
        error.status === 0 && navigator.onLine && here() ? timer(1000) : throwError(() => error);
      const reply = await firstValueFrom(
        this.post(endpoint, { ...sessionFields(endpoint, fields, caller), ...fields }).pipe(retry({ count: writes ? 0 : 2, delay })),
      );
      if (!here() || !isAnswer(kind, reply)) throw new Refused('This is no answer to go on with.');
      // A list that comes takes the place of one that didn't. Of what was to be done, each thing counts by itself.
      this.statusBar.forgive(writes ? task : kind);
      return { reply };
    } catch (error) {
      const status = error instanceof HttpErrorResponse ? error.status : 0;
      const refused = status === 400 || status === 402;
      const answered = error instanceof Refused || (status >= 400 && status < 500);
      const looked = answered || !here() ? null : await arrived?.().catch(() => null);
      // Some servers refuse a booking's code by a status: {}, a booking without a number, tells the caller.
      const found = here() && refusesCode(kind, status) ? {} : looked;
      if (found) {
        this.statusBar.forgive(task);
        return { reply: found };
      }
      if (here()) {
        // A visitor has to sign in for what he wants, too. An answer to an earlier log-in says nothing of the present one.
        if (status === 401 && (caller ? caller === this.caller : !(quiet || this.caller))) this.expired.next(!quiet);
        else if (refused && !quiet) this.statusBar.showRefusal(task, !!this.caller?.id_doctor);
        else if (!quiet) this.statusBar.showFailure(task);
      }
      if (quiet) return null;
      throw here() && (refused || error instanceof Refused)
        ? new Refused('The request was refused.', task)
        : new RequestFailed('The request failed.', task);
    }
  }

  /** Says that a reply is none to go on with, and passes it on like a failed request. */
  refuse(endpoint: string, fields: Fields): never {
    const task = taskOf(endpoint, fields);
    this.statusBar.showFailure(task);
    throw new RequestFailed('The reply is none to go on with.', task);
  }

  /** Posts a form when listened to. What goes wrong is the listener's to tell. */
  post(endpoint: string, fields: Fields, patience = holdsFile(fields) ? 300_000 : 20_000): Observable<unknown> {
    return this.http.post<unknown>(`${this.url}/${endpoint}`, toForm({ ...fields, api_key: this.start.API_KEY })).pipe(timeout(patience));
  }

  /** GET of an address outside the API, or of a file of the app; a failure goes to the caller alone. */
  getExt<T = unknown>(address: string, params: Record<string, string> = {}): Promise<T> {
    return firstValueFrom(this.http.get<T>(address, { params }).pipe(timeout(20_000)));
  }
}
