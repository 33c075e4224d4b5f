/** The real-time server of the former generation has no types of its own. */
declare module 'socket.io-2' {
  import type { Server as HttpServer } from 'node:http';

  export interface OlderConnection {
    use(heard: (packet: [event: string, ...payload: unknown[]], next: () => void) => void): void;
    on(event: 'disconnect', heard: (reason: string) => void): void;
    emit(event: string, ...payload: unknown[]): void;
  }
  export default function listen(
    server: HttpServer,
    options: object,
  ): { on(event: 'connection', heard: (connection: OlderConnection) => void): void; close(): void };
}
