import { inject, Service } from '@angular/core';
import { Subject } from 'rxjs';
import type { Socket } from 'socket.io-client';
import type { OlderSocket } from 'socket.io-client-2/dist/socket.io.slim.js';
import { Countdown } from '../core/countdown';
import { FirstDrawing } from '../core/first-drawing.service';
import { RemoteConfigService } from '../core/remote-config.service';
import type { HeardEvents, SentEvents } from '../records/socket';

/** Loads the client that the server understands when the first connection is made: no first screen waits for it. */
@Service()
export class SocketLibrary {
  private readonly firstDrawing = inject(FirstDrawing);

  /** Rejects while the server can't be reached. */
  async create(address: string): Promise<Socket> {
    await this.firstDrawing.done;
    const options = { transports: ['polling'], autoConnect: false, forceNew: true, withCredentials: false };
    // Most servers are of our age: their client is there as soon as they have answered.
    const [older, { io }] = await Promise.all([isOlder(address), import('socket.io-client')]);
    return older ? asNewer((await import('socket.io-client-2/dist/socket.io.slim.js')).default(address, options)) : io(address, options);
  }
}

/** Servers of the generation before ours write the length before their greeting, and understand only clients of their age. */
async function isOlder(address: string): Promise<boolean> {
  const answer = await fetch(new URL('/socket.io/?EIO=4&transport=polling', address), {
    cache: 'no-store',
    signal: AbortSignal.timeout(20_000),
  });
  const greeting = /^(\d+:)?0\{/.exec(await answer.text());
  if (!greeting) throw new Error('This is no real-time server.');
  return !!greeting[1];
}

/** Adds to an older socket what is used here of a newer one. */
function asNewer(socket: OlderSocket): Socket {
  let heard: ((...event: unknown[]) => void) | null = null;
  return Object.defineProperties(socket as unknown as Socket, {
    active: { get: () => !!socket.subs },
    onAny: { value: (handler: typeof heard) => (heard = handler) },
    offAny: { value: () => (heard = null) },
    onevent: { value: ({ data }: { data: unknown[] }) => heard?.(...data) },
  });
}

/** A connection to the real-time server that comes back by itself after a gap. */
export abstract class LiveSocket {
  private readonly socketLibrary = inject(SocketLibrary);
  private readonly address = inject(RemoteConfigService).server('telemed_socket_io');
  private readonly handlers = new Map<string, Set<(payload: unknown) => void>>();
  private creation: Promise<void> | null = null;
  private socket: Socket | null = null;
  private wanted = false;
  private failed = false;
  private readonly pause = new Countdown();
  /** The connection has broken off: what is said until it is back goes by. */
  readonly gaps = new Subject<void>();

  /** The connection; its id is another one after each gap. */
  get ioSocket(): { id: string | undefined } {
    return { id: this.socket?.id };
  }

  /** Tells the server something now. Without a connection it is dropped: later it could reach people under another user. */
  emit<E extends keyof SentEvents>(event: E, payload?: SentEvents[E]): void {
    if (!this.socket?.connected) return;
    if (payload === undefined) this.socket.emit(event);
    else this.socket.emit(event, payload);
  }

  /** Calls the handler at each arrival of the event until the returned function is called. */
  on<E extends keyof HeardEvents>(event: E, handler: (payload: HeardEvents[E]) => void): () => void {
    const handlers = this.handlers.get(event) ?? new Set();
    const hear = (payload: unknown) => handler(payload as HeardEvents[E]);
    this.handlers.set(event, handlers.add(hear));
    return () => handlers.delete(hear);
  }

  /** Connected, also after a gap: the server knows nothing of what was said before. */
  protected abstract online(): void;
  /** The server could not be reached, or has closed the connection; the client keeps trying after a failed attempt. */
  protected offline(): void {
    // Nobody is told unless a client has something to take back.
  }
  /** Whether an event concerns this user's present session. */
  protected concerns<E extends keyof HeardEvents>(_event: E, _payload: HeardEvents[E]): boolean {
    return true;
  }

  /** Opens the connection; an open one stays, a broken one is tried again at once. */
  protected open(): void {
    this.wanted = true;
    if (this.socket) {
      if (this.failed) this.socket.disconnect();
      // Asked a second time while it connects, the library greets the server twice, which then hangs up.
      if (!this.socket.active) this.socket.connect();
      return;
    }
    this.creation ??= this.create().catch(() => {
      this.creation = null;
      this.offline();
      this.pause.start(5000, () => this.wanted && this.open());
    });
  }

  /** The next session gets a connection of its own. */
  protected close(): void {
    this.wanted = false;
    if (!this.socket) return;
    hangUp(this.socket);
    this.socket = null;
    this.creation = null;
  }

  private async create(): Promise<void> {
    const socket = await this.socketLibrary.create(this.address);
    socket.on('connect', () => {
      this.failed = false;
      this.online();
    });
    socket.on('connect_error', () => {
      this.failed = true;
      this.offline();
    });
    socket.on('disconnect', (reason) => {
      this.gaps.next();
      if (reason === 'io server disconnect') this.offline();
    });
    socket.onAny((event: keyof HeardEvents, payload: HeardEvents[keyof HeardEvents]) => {
      if (!this.concerns(event, payload)) return;
      for (const handler of [...(this.handlers.get(event) ?? [])]) handler(payload);
    });
    this.socket = socket;
    if (this.wanted) socket.connect();
  }
}

/** What reaches the server together with the good-bye isn't heard: the last words go out before it. */
function hangUp(socket: Socket): void {
  socket.off();
  socket.offAny();
  const { engine } = socket.io;
  if (!socket.connected || !engine.writeBuffer.length) return void socket.disconnect();
  for (const event of ['drain', 'close'] as const) engine.once(event, () => socket.disconnect());
}
