/*
 * Serves the page of a video room and relays messages between the people in it. The upgrade event
 * of the HTTP server hands a new socket to the host function, which files its guest under the
 * room's name in a map shared by all sockets. The first frame of a socket makes it a guest; later
 * frames carry either a chat line for the whole room or a signal for one guest, passed on as it
 * came.
 */
import type { Server } from 'node:http';
import type { Hono } from 'hono';
import { html, raw } from 'hono/html';
import type { WebSocket } from 'ws';
import { WebSocketServer } from 'ws';
import { page } from '../pages/page.ts';
import { readFrame } from '../realtime/payloads.ts';

interface Guest {
  id: string;
  name: string;
  socket: WebSocket;
}

const icons = {
  audio: '<path d="M12 3a3 3 0 0 0-3 3v5a3 3 0 0 0 6 0V6a3 3 0 0 0-3-3zM6 11a6 6 0 0 0 12 0M12 17v4"/>',
  video: '<path d="M3 7h12v10H3zM15 11l6-4v10l-6-4"/>',
  chat: '<path d="M4 5h16v11H9l-5 4z"/>',
  file: '<path d="M6 3h8l4 4v14H6zM9 12h6M9 16h6"/>',
  end: '<path d="M3 14c5-5 13-5 18 0l-2 3-4-2v-3c-2-.6-4-.6-6 0v3l-4 2z"/>',
};

/**
 * The icon and the extra attributes go in unescaped, so they must stay constants written in the
 * code; the label is escaped by the template.
 */
const control = (action: keyof typeof icons, label: string, more = '') =>
  html`<button type="button" data-action="${action}" class="${action}" aria-label="${label}" title="${label}" ${raw(more)}
    ><svg viewBox="0 0 24 24">${raw(icons[action])}</svg></button
  >`;

/** Tells the guests of a room who is there, and carries what two of them need to see and hear each other. */
function host(rooms: Map<string, Guest[]>, room: string, socket: WebSocket): void {
  // Sockets of one room hold the same array, so it is changed in place with push and splice and
  // never replaced.
  const guests = rooms.get(room) ?? [];
  rooms.set(room, guests);
  let own: Guest | undefined;
  // Everyone gets the same list but their own id in "you", which is how a page tells itself from
  // the others.
  const tell = () => {
    const people = guests.map(({ id, name }) => ({ id, name }));
    for (const guest of guests) guest.socket.send(JSON.stringify({ you: guest.id, people }));
  };
  socket.on('message', (frame: Buffer) => {
    const { name, to, signal, line } = readFrame(frame);
    // A line goes to its sender too. Without a line the frame counts as a signal, which is dropped
    // when nobody in the room has the id in "to".
    if (own && line) for (const guest of guests) guest.socket.send(JSON.stringify({ line: `${own.name} : ${String(line)}` }));
    else if (own) guests.find(({ id }) => id === to)?.socket.send(JSON.stringify({ from: own.id, signal }));
    else {
      // Whatever else the first frame holds is ignored: it only supplies the name.
      own = { id: crypto.randomUUID(), name: typeof name === 'string' && name ? name : 'Invité', socket };
      guests.push(own);
      tell();
    }
  });
  socket.on('close', () => {
    // A socket closed before its first frame was never listed; without this test indexOf would
    // give -1 and splice would remove the last guest.
    if (own) guests.splice(guests.indexOf(own), 1);
    if (guests.length) tell();
    else rooms.delete(room);
  });
}

/** The video rooms. The returned function empties them. */
export function registerConference(app: Hono, server: Server): () => void {
  app.get('/meet/:room', (context) =>
    context.html(
      page(
        'Consultation vidéo',
        html` <header><span id="subject">Consultation</span><time id="time">00:00</time></header>
          <div class="people" id="people"><p class="over" id="hint">Connexion à la salle…</p></div>
          <form class="chat" id="chat" hidden
            ><ul class="plain" id="lines"></ul><input id="line" aria-label="Message à tous" autocomplete="off"
          /></form>
          <nav inert>
            ${control('audio', 'Microphone', 'aria-pressed="true"')}${control('video', 'Caméra', 'aria-pressed="true"')}
            ${control('chat', 'Ouvrir la discussion')}${control('file', 'Ouvrir la fiche patient')}${control('end', 'Raccrocher')}
          </nav>`,
        { script: 'conference', layout: 'meet' },
      ),
    ),
  );

  // Opens no port of its own: connections come from the upgrade listener below.
  const sockets = new WebSocketServer({ noServer: true });
  const rooms = new Map<string, Guest[]>();
  server.on('upgrade', (request, connection, head) => {
    const room = /^\/meet\/([^/?]+)/.exec(request.url ?? '')?.[1];
    if (room) sockets.handleUpgrade(request, connection, head, (socket) => host(rooms, room, socket));
  });
  return () => {
    // Ends the connection without a closing handshake; the close handlers then take the guests out
    // of their rooms.
    for (const socket of sockets.clients) socket.terminate();
  };
}
