import type { Server as HttpServer } from 'node:http';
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
  const forget = () => {
    rooms.clear();
    lines.clear();
  };
  // Whoever is connected when the world starts afresh comes back by himself and joins anew.
  world.events.on('reset', () => {
    forget();
    for (const socket of io.sockets.sockets.values()) socket.conn.close();
  });
  const closeChannel = registerChatChannel(server, world);
  return async () => {
    forget();
    closeChannel();
    await io.close();
  };
}
