/** The client of the former generation has no types of its own. */
declare module 'socket.io-client-2/dist/socket.io.slim.js' {
  export interface OlderSocket {
    /** Set from connecting until it is disconnected on purpose. */
    subs?: unknown;
  }
  export default function io(address: string, options: object): OlderSocket;
}
