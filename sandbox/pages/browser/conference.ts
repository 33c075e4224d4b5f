/**
 * Runs a video room in the browser: it takes camera and microphone, joins through a WebSocket at
 * the page's own address and links the guests over WebRTC. `enter` starts it, and the people lists
 * that come in drive `meet`, which adds and removes tiles and connections. Offers, answers and
 * candidates then pass between the `describe` and `hear` of two guests. `peers` and `tiles` are
 * both keyed by the person's id, and `own` has to be known before a list is handled. The page
 * around the room learns of all this through `report`, and `leave` ends it.
 */
interface Person {
  id: string;
  name: string;
}
interface Signal {
  description?: RTCSessionDescriptionInit;
  candidate?: RTCIceCandidateInit;
}
interface Frame {
  you?: string;
  people?: Person[];
  from?: string;
  signal?: Signal;
  line?: string;
}

const find = <T extends HTMLElement>(id: string): T => document.getElementById(id) as T;

// Settings come behind "#", each as JSON.
const settings = new URLSearchParams(location.hash.slice(1));
/**
 * A missing setting reads as null, so callers put their default behind `??`. Text must come with
 * its JSON quotes: a bare word makes JSON.parse throw.
 */
const setting = (name: string): unknown => JSON.parse(settings.get(name) ?? 'null');
find('subject').textContent = String(setting('config.subject') ?? 'Consultation');

/**
 * In a frame the host is the parent; in a window of its own, where the parent is the window
 * itself, it is the opener. Without an opener it is null, and `say` does nothing.
 */
const host = window.parent === window ? (window.opener as Window | null) : window.parent;
/** As a Jitsi Meet server speaks to the page around a room. */
const say = (method: string, params: unknown) =>
  host?.postMessage(
    JSON.stringify({ postis: true, scope: `jitsi_meet_external_api_${String(setting('jitsi_meet_external_api_id'))}`, method, params }),
    '*',
  );
/** The room keeps its events until the page around it has answered its first word. */
const heard = new Promise<void>((resolve) => {
  window.addEventListener('message', ({ source, data }) => {
    if (source === host && String(data).includes('"__ready__"')) resolve();
  });
});
/**
 * Events wait for `heard`, then go out in the order they were reported. `enter` sends its first
 * word through `say` instead, because here it would wait for an answer to itself.
 */
const report = (name: string, more: object = {}) => void heard.then(() => say('message', { type: 'event', data: { name, ...more } }));

const peers = new Map<string, RTCPeerConnection>();
const tiles = new Map<string, HTMLElement>();
let media: MediaStream | undefined;
let socket: WebSocket | undefined;
let own = '';
let left = false;
/**
 * Zero until the first people list arrives, then the moment of entry in milliseconds. Both `meet`
 * and the clock read zero as "not in the room yet".
 */
let started = 0;

function tile({ id, name: label }: Person): HTMLElement {
  const known = tiles.get(id);
  if (known) return known;
  const figure = document.createElement('figure');
  const [initials, caption] = [document.createElement('i'), document.createElement('figcaption')];
  // "Salma Ben Youssef" gives "SBY", cut to "SB"; a single name gives one letter.
  initials.textContent = label
    .split(/\s+/)
    .map((word) => word.charAt(0))
    .join('')
    .slice(0, 2)
    .toUpperCase();
  caption.textContent = id === own ? `${label} (vous)` : label;
  figure.append(initials, caption);
  tiles.set(id, figure);
  find('people').append(figure);
  return figure;
}

function show(figure: HTMLElement, stream: MediaStream, muted: boolean): void {
  // A stream with sound and picture raises `ontrack` once per track, so a video element that is
  // already there is used again.
  const video = figure.querySelector('video') ?? document.createElement('video');
  Object.assign(video, { srcObject: stream, autoplay: true, playsInline: true, muted });
  figure.querySelector('i')?.after(video);
}

const send = (frame: object) => socket?.send(JSON.stringify(frame));

/** The connection with one other guest; the one who came later makes the offer. */
function peer(id: string): RTCPeerConnection {
  const known = peers.get(id);
  if (known) return known;
  const connection = new RTCPeerConnection();
  peers.set(id, connection);
  // The tracks have to be in place before an offer or answer is made, or it would not announce
  // them. A guest without devices adds none.
  for (const track of media?.getTracks() ?? []) connection.addTrack(track, media as MediaStream);
  connection.onicecandidate = ({ candidate }) => {
    // A null candidate only marks the end of the search and is not passed on.
    if (candidate) send({ to: id, signal: { candidate } });
  };
  connection.ontrack = ({ streams: [stream] }) => {
    const figure = tiles.get(id);
    if (figure && stream) show(figure, stream, false);
  };
  return connection;
}

async function describe(id: string, description: RTCSessionDescriptionInit): Promise<void> {
  await peer(id).setLocalDescription(description);
  send({ to: id, signal: { description } });
}

async function hear(id: string, { description, candidate }: Signal): Promise<void> {
  // For a guest who was already in the room, the newcomer's offer is what creates the connection.
  const connection = peer(id);
  if (candidate) await connection.addIceCandidate(candidate);
  if (!description) return;
  await connection.setRemoteDescription(description);
  // An offer needs an answer; an answer completes the exchange, so nothing more is sent.
  if (description.type === 'offer') await describe(id, await connection.createAnswer());
}

function meet(people: Person[]): void {
  // Read before `started` is set, because the loop over the people below still needs to know
  // whether this is the first list.
  const entering = !started;
  if (entering) {
    started = Date.now();
    find('hint').remove();
    report('video-conference-joined');
  }
  for (const [id, figure] of tiles) {
    // The list is the whole room, not a change to it: a tile whose id is absent belongs to someone
    // who has gone.
    if (people.some((person) => person.id === id)) continue;
    figure.remove();
    tiles.delete(id);
    peers.get(id)?.close();
    peers.delete(id);
    report('participant-left');
  }
  for (const person of people) {
    if (tiles.has(person.id)) continue;
    const figure = tile(person);
    if (person.id === own) {
      if (media?.getVideoTracks().length) show(figure, media, true);
      continue;
    }
    report('participant-joined');
    // With A and B inside, C's first list makes C offer to both, while A and B add a tile and
    // wait; if both sides offered, the offers would collide. Asking to receive both kinds lets a
    // guest without a camera still see the others.
    if (entering)
      void peer(person.id)
        .createOffer({ offerToReceiveAudio: true, offerToReceiveVideo: true })
        .then((offer) => describe(person.id, offer));
  }
}

/** Leaves once, whether the person hangs up, closes the window or the app closes the room. */
function leave(): void {
  // Closing the socket or the window below leads back here through `onclose` and `pagehide`, so
  // the flag is set before either happens.
  if (left) return;
  left = true;
  for (const connection of peers.values()) connection.close();
  for (const track of media?.getTracks() ?? []) track.stop();
  socket?.close();
  document.querySelector('nav')?.remove();
  find('people').innerHTML = '<p class="over">Vous avez quitté la consultation.</p>';
  report('video-conference-left');
  if (window.opener) window.close();
}

function toggle(kind: 'audio' | 'video', on?: boolean): void {
  const button = document.querySelector<HTMLElement>(`[data-action=${kind}]`);
  // Without `on` the button's state is reversed: "false" turns the tracks on, "true" turns them
  // off.
  const enabled = on ?? button?.ariaPressed === 'false';
  for (const track of media?.getTracks() ?? []) if (track.kind === kind) track.enabled = enabled;
  if (button) button.ariaPressed = String(enabled);
}

/** Whether the page around the room handles this button itself. */
const named = (name: string, key: string): boolean =>
  ((setting(name) ?? []) as { id?: string; key?: string }[]).some((one) => (one.id ?? one.key) === key);
if (!named('config.customToolbarButtons', 'file')) document.querySelector('[data-action=file]')?.remove();
find('chat').addEventListener('submit', (event) => {
  event.preventDefault();
  const field = find<HTMLInputElement>('line');
  // The line is not shown here; it enters the list when a frame brings a `line`.
  if (field.value) send({ line: field.value });
  field.value = '';
});

const actions: Record<string, () => void> = {
  audio: () => toggle('audio'),
  video: () => toggle('video'),
  chat: () => {
    if (named('config.buttonsWithNotifyClick', 'chat')) report('toolbar-button-clicked', { key: 'chat' });
    else find('chat').toggleAttribute('hidden');
  },
  file: () => report('toolbar-button-clicked', { key: 'file' }),
  end: leave,
};
for (const button of document.querySelectorAll<HTMLElement>('[data-action]')) {
  button.addEventListener('click', () => actions[button.dataset['action'] ?? '']?.());
}
// The buttons work from here on: before, a tap would have done nothing.
document.querySelector('nav')?.removeAttribute('inert');
window.addEventListener('message', ({ source, data }) => {
  if (source === host && data === 'destroy') leave();
});
window.addEventListener('pagehide', leave);
setInterval(() => {
  // Zero before entry and after leaving, which leaves the displayed time as it is. 125 seconds
  // show as "02:05", and an hour as "60:00".
  const seconds = started && !left ? Math.floor((Date.now() - started) / 1000) : 0;
  if (seconds) find('time').textContent = `${String(Math.floor(seconds / 60)).padStart(2, '0')}:${String(seconds % 60).padStart(2, '0')}`;
}, 1000);

async function enter(): Promise<void> {
  say('__ready__', 'room');
  const devices = navigator.mediaDevices as MediaDevices | undefined;
  // Falls back step by step: camera and microphone, then microphone alone, then nothing. The guest
  // joins in each case; without `mediaDevices` the whole chain gives undefined.
  media = await devices
    ?.getUserMedia({ audio: true, video: !setting('config.startAudioOnly') })
    .catch(() => devices.getUserMedia({ audio: true }))
    .catch(() => undefined);
  toggle('audio', Boolean(media) && !setting('config.startWithAudioMuted'));
  toggle('video', !setting('config.startWithVideoMuted'));
  if (!media?.getVideoTracks().length) document.querySelector('[data-action=video]')?.remove();
  if (left) return;
  // Turns http into ws and https into wss, and drops the settings behind "#", which are no part of
  // a socket's address.
  socket = new WebSocket(location.href.replace(/^http/, 'ws').replace(/#.*/, ''));
  socket.onopen = () => send({ name: setting('userInfo.displayName') });
  socket.onclose = leave;
  socket.onmessage = ({ data }: MessageEvent<string>) => {
    const { you, people, from, signal, line } = JSON.parse(data) as Frame;
    if (line) find('lines').appendChild(document.createElement('li')).textContent = line;
    // Has to come before `meet`, which compares ids with `own` to avoid connecting the guest to
    // themselves.
    if (you) own = you;
    if (people) meet(people);
    if (from && signal) void hear(from, signal).catch(() => undefined);
  };
}

void enter();
export {};
