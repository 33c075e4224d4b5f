import type { IncomingMessage, Server as HttpServer, ServerResponse } from 'node:http';
import { Server } from 'socket.io';
import type { World } from '../world/world.ts';
import { registerChatChannel } from './chat-channel.ts';
import { PhoneLines } from './phone-lines.ts';
import { WaitingRooms } from './waiting-rooms.ts';

/** How long a connection that was cut off may take to come back, in milliseconds. */
const patience = 4000;

/** The real-time server and the chat channel, on the sandbox's own port. The returned function ends their connections. */
export function registerRealtime(server: HttpServer, world: World, anotherServer = false): () => Promise<void> {
  // Phones that haven't been updated speak the protocol's former generation, and send credentials.
  const io = new Server(server, { allowEIO3: true, cors: { origin: true, credentials: true }, serveClient: false });
  const rooms = new WaitingRooms(io, world, patience, anotherServer);
  const lines = new PhoneLines(io, world, patience);
  io.on('connection', (socket) => {
    rooms.connect(socket);
    lines.connect(socket);
  });
  const ended = answerLatePolls(io);
  const forget = () => {
    ended.clear();
    rooms.clear();
    lines.clear();
  };
  // Cuts off every phone: it comes back by itself and joins anew. One that hears nothing of the end learns it at its next request.
  const breakOff = (unheard = false) => {
    for (const socket of io.sockets.sockets.values()) socket.conn.close(unheard);
  };
  world.events.on('breakdown', () => breakOff(true));
  world.events.on('reset', () => {
    forget();
    breakOff();
  });
  const closeChannel = registerChatChannel(server, world);
  return async () => {
    forget();
    closeChannel();
    await io.close();
  };
}

/**
 * A phone that leaves may have asked for news just before, and that request can come after its good-bye.
 * It is answered like the request that was waiting: a refusal would stand in the browser's console.
 */
function answerLatePolls(io: Server): Set<string> {
  const ended = new Set<string>();
  io.engine.on('connection', (connection: { id: string; on(event: 'close', heard: (reason: string) => void): void }) => {
    connection.on('close', (reason: string) => reason === 'transport close' && ended.add(connection.id));
  });
  io.engine.use((request: IncomingMessage, response: ServerResponse, next: () => void) => {
    const id = new URL(request.url ?? '', 'http://localhost').searchParams.get('sid');
    if (id && ended.delete(id)) response.end('6');
    else next();
  });
  return ended;
}
