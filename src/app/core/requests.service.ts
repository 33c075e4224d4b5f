import { HttpClient, HttpErrorResponse } from '@angular/common/http';
import { inject, Service } from '@angular/core';
import { firstValueFrom, Observable, retry, Subject, throwError, timeout, timer } from 'rxjs';
import type { SessionIdentity } from '../records/session';
import { answerIn, isDone, kindOf, namesError, taskOf } from './done';
import { Fields, holdsFile, listOf, recordOf, toForm } from './form';
import { personal, stillHere } from './personal';
import { RemoteConfigService } from './remote-config.service';
import { Refused, RequestFailed } from './request-failed';
import { StatusMessages } from './status-messages';

export interface Quiet {
  /** Nobody has asked for it: a failure is nothing to tell, and gives null. */
  quiet: true;
}

/** Finds what a request has done whose answer got lost. */
type Arrived = () => Promise<unknown>;

/** For what is asked in nobody's name, whoever is signed in: the server answers in another way then. */
export const anonymous = { id_token: undefined, jwt: undefined } as const;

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

  /** Who is signed in, as `Session` says: each request is made in his name. */
  caller: (SessionIdentity & { jwt: string }) | null = null;
  /** The server doesn't know the caller any more. */
  readonly expired = new Subject<void>();
  /** What was asked for once without an answer, by its wish. */
  private readonly unanswered = personal(() => new Map<string, Arrived>());

  /** Asks for something that changes nothing, and gives the reply as it is. */
  async read(endpoint: string, fields: Fields = {}, options?: Quiet): Promise<unknown> {
    return (await this.ask(endpoint, fields, () => true, options, 2))?.reply ?? null;
  }

  /** Asks for a list, which may stand under `response`. Whatever else the server answers, a word or nothing at all, says that there is none, unless it names an error. */
  list<T extends object>(endpoint: string, fields: Fields): Promise<T[]>;
  list<T extends object>(endpoint: string, fields: Fields, options?: Quiet): Promise<T[] | null>;
  async list<T extends object>(endpoint: string, fields: Fields, options?: Quiet): Promise<T[] | null> {
    const answer = await this.ask(endpoint, fields, (_kind, reply) => !namesError(answerIn(reply)), options, 2);
    return (
      answer
      && listOf<T>(recordOf<{ response?: unknown }>(answer.reply)?.response ?? answer.reply).filter((entry) => !('response' in entry))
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
   * The same for what mustn't be done twice: when only its answer gets lost, `arrived` finds what was done, at once or before another try.
   * Another try has the same `wish`.
   */
  async once<T>(
    endpoint: string,
    fields: Fields,
    arrived: () => Promise<T | boolean | undefined>,
    wish = JSON.stringify([endpoint, fields]),
  ): Promise<T> {
    const unanswered = this.unanswered();
    const earlier = unanswered.get(wish);
    const look = earlier ?? arrived;
    unanswered.set(wish, look);
    const task = taskOf(endpoint, fields);
    let answer = await earlier?.();
    if (answer) this.statusBar.forgive(task);
    else answer = await this.write(endpoint, fields, { arrived: look });
    unanswered.delete(wish);
    return answer as T;
  }

  /** Null when a quiet request has failed: the reply itself may be null. */
  private async ask(
    endpoint: string,
    fields: Fields,
    isAnswer: (kind: string, reply: unknown) => boolean,
    { quiet, arrived }: Partial<Quiet & { arrived: Arrived }> = {},
    tries = 0,
  ): Promise<{ reply: unknown } | null> {
    const task = taskOf(endpoint, fields);
    // What goes out in nobody's name is refused to nobody: the session of whoever is signed in stands.
    const caller = 'jwt' in fields ? null : this.caller;
    // Nothing of somebody who has left shows to whoever signs in next.
    const here = stillHere();
    try {
      // A phone says that it is online a moment before it reaches anybody.
      const delay = (error: HttpErrorResponse) =>
        error.status === 0 && navigator.onLine && here() ? timer(1000) : throwError(() => error);
      const reply = await firstValueFrom(
        this.post(endpoint, { id_token: caller?.id_token, jwt: caller?.jwt, ...fields }).pipe(retry({ count: tries, delay })),
      );
      const kind = kindOf(endpoint, fields);
      if (!here() || !isAnswer(kind, reply)) throw new Refused('This is no answer to go on with.');
      // A list that comes takes the place of one that didn't. Of what was to be done, each thing counts by itself.
      this.statusBar.forgive(isAnswer === isDone ? task : kind);
      return { reply };
    } catch (error) {
      const status = error instanceof HttpErrorResponse ? error.status : 0;
      const refused = status === 400 || status === 402;
      const answered = error instanceof Refused || (status >= 400 && status < 500);
      const found = answered || !here() ? null : await arrived?.().catch(() => null);
      if (found) {
        this.statusBar.forgive(task);
        return { reply: found };
      }
      if (here()) {
        // Also a visitor who wants something has to sign in for it, unless he has done so meanwhile.
        if (status === 401 && (caller ?? !(quiet || this.caller))) this.expired.next();
        else if (refused && !quiet) this.statusBar.showRefusal(task, !!this.caller?.id_doctor);
        else if (!quiet) this.statusBar.showFailure(task);
      }
      if (quiet) return null;
      throw refused ? new Refused('The request was refused.') : new RequestFailed('The request failed.');
    }
  }

  /** Says that a reply is none to go on with, and passes it on like a failed request. */
  refuse(endpoint: string, fields: Fields): never {
    this.statusBar.showFailure(taskOf(endpoint, fields));
    throw new RequestFailed('The reply is none to go on with.');
  }

  /** Posts a form when listened to. What goes wrong is the listener's to tell. */
  post(endpoint: string, fields: Fields, patience = holdsFile(fields) ? 120_000 : 20_000): Observable<unknown> {
    return this.http.post<unknown>(`${this.url}/${endpoint}`, toForm({ ...fields, api_key: this.start.API_KEY })).pipe(timeout(patience));
  }

  /** GET of an address outside the API, or of a file of the app; a failure goes to the caller alone. */
  getExt<T = unknown>(address: string, params: Record<string, string> = {}): Promise<T> {
    return firstValueFrom(this.http.get<T>(address, { params }).pipe(timeout(20_000)));
  }
}
