/*
 * Speaks the server side of a hosted channel protocol over web sockets on an existing HTTP server.
 * A client connects, gets a greeting and subscribes to channels by name; a map from channel to
 * sockets remembers who listens. When the world emits a stored message, its receiver's id is the
 * name of the channel that hears of it, and only the message's id travels.
 */
import { randomInt } from 'node:crypto';
import type { Server } from 'node:http';
import type { WebSocket } from 'ws';
import { WebSocketServer } from 'ws';
import { fieldsOf } from '../world/fields.ts';
import type { World } from '../world/world.ts';
import { readFrame } from './payloads.ts';

/** The hosted channel service: each login's channel announces the messages that the platform stored for it. */
export function registerChatChannel(server: Server, world: World): () => void {
  // Without a server of its own it takes only the connections handed to it below.
  const sockets = new WebSocketServer({ noServer: true });
  const channels = new Map<string, Set<WebSocket>>();
  // The protocol carries data as JSON text inside the JSON of the frame.
  const send = (socket: WebSocket, event: string, data: unknown, channel?: string) =>
    socket.send(JSON.stringify({ event, channel, data: JSON.stringify(data) }));

  // Upgrades to other paths are left untouched, for whatever else listens on this server.
  server.on('upgrade', (request, connection, head) => {
    if (request.url?.startsWith('/pusher/app/')) {
      sockets.handleUpgrade(request, connection, head, (socket) => sockets.emit('connection', socket, request));
    }
  });

  sockets.on('connection', (socket) => {
    send(socket, 'pusher:connection_established', { socket_id: `${randomInt(1e6)}.${randomInt(1e6)}`, activity_timeout: 120 });
    socket.on('message', (frame: Buffer) => {
      const { event, data } = readFrame(frame);
      const channel = fieldsOf(data)['channel'];
      // A ping is answered before the check of the channel, since it needs none.
      if (event === 'pusher:ping') send(socket, 'pusher:pong', {});
      if (typeof channel !== 'string') return;
      if (event === 'pusher:subscribe') {
        // A set holds a socket once, so subscribing twice does not double the announcements.
        channels.set(channel, (channels.get(channel) ?? new Set()).add(socket));
        send(socket, 'pusher_internal:subscription_succeeded', {}, channel);
      }
      if (event === 'pusher:unsubscribe') channels.get(channel)?.delete(socket);
    });
    socket.on('close', () => {
      for (const members of channels.values()) members.delete(socket);
    });
  });

  world.events.on('message', ({ id, to }) => {
    for (const socket of channels.get(String(to)) ?? []) send(socket, 'chat', { message: String(id) }, String(to));
  });

  // Terminating skips the closing handshake, so a silent client cannot hold up the end.
  return () => {
    for (const socket of sockets.clients) socket.terminate();
  };
}
