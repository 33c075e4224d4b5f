import type { VideoRoomOptions } from '../records/video-room-options';
import type { BackButton } from './back-button';
import { avatar, eventOf, readMessage, roomPage, writeMessage } from './conference-server';
import { makeMovable } from './movable';

const style = `
  :host { position: fixed; inset: 0 0 var(--status-height, 0px); z-index: max(var(--layer-call), var(--over, 0)); display: block; background: #111; }
  :host(.small) { inset-block: calc(72px + env(safe-area-inset-top)) auto; inset-inline: auto 12px; z-index: var(--layer-small-call); width: 128px; height: 184px;
    overflow: hidden; border-radius: 16px; box-shadow: 0 4px 20px #0006; }
  /* The room's own buttons lie clear of the phone's. */
  iframe { position: absolute; inset: env(safe-area-inset-top) auto auto 0; width: 100%; height: calc(100% - env(safe-area-inset-top) - env(safe-area-inset-bottom)); border: 0; }
  :host(.small) iframe { inset-block-start: 0; width: 300%; height: 300%; transform: scale(calc(1 / 3)); transform-origin: 0 0; }
  button { position: absolute; min-width: 48px; min-height: 48px; border: 0; color: #fff; font: 600 22px/1 system-ui, sans-serif; cursor: pointer; }
  #shrink { inset-block-start: calc(64px + env(safe-area-inset-top)); inset-inline-start: 16px; border-radius: 24px; background: #0008; }
  #grow { inset: 0; width: 100%; background: none; }
  p { position: absolute; inset-inline: 16px; inset-block-start: calc(124px + env(safe-area-inset-top)); margin: 0 auto; inline-size: fit-content; padding: 10px 16px;
    border-radius: 16px; background: #000b; color: #fff; font: 600 16px/1.4 system-ui, sans-serif; text-align: center; pointer-events: none; }
  :host(.small) p { inset: auto 0 0; padding: 4px; border-radius: 0; font-size: 12px; }
  /* The small window that the phone keeps over other apps. */
  @media (max-width: 240px) {
    :host, :host(.small) { inset: 0; width: auto; height: auto; border-radius: 0; translate: none !important; }
    iframe { width: 300%; height: 300%; transform: scale(calc(1 / 3)); transform-origin: 0 0; }
    button { visibility: hidden; }
  }
  :host(.small) #shrink, :host(.small) span, :host(:not(.small)) #grow, [hidden] { display: none; }
`;

/** How long a server may take to show its room, on a slow connection too. */
const patience = 60_000;

export interface OpenRoom {
  leave(): void;
  /** Where the room allows it. */
  makeSmall(): void;
  makeWhole(): void;
}

/** Shows the room over the app; the app's chat and forms open beside it while it is small. */
export function openRoom(
  options: VideoRoomOptions,
  backButton: BackButton,
  onEvent: (json: string) => void,
  onError: (error: unknown) => void,
): OpenRoom {
  const arabic = document.documentElement.lang === 'ar';
  const panel = document.createElement('section');
  panel.setAttribute('aria-label', options.Subject);
  panel.dataset['conference'] = '';
  const root = panel.attachShadow({ mode: 'open' });

  const frame = document.createElement('iframe');
  frame.title = options.Subject;
  frame.allow = 'camera *; microphone *; autoplay *; display-capture *; fullscreen *; speaker-selection *';
  frame.src = roomPage(options);

  const button = (id: string, text: string, label: string, press: () => void) => {
    const element = document.createElement('button');
    Object.assign(element, { id, type: 'button', textContent: text, onclick: press });
    element.setAttribute('aria-label', label);
    return element;
  };
  // The room stays on a press of the back button: it becomes small where that is allowed.
  let releaseBack: (() => void) | undefined;
  const makeSmall = () => {
    if (options.pip) resize(true);
  };
  const makeWhole = () => resize(false);
  const resize = (small: boolean) => {
    panel.classList.toggle('small', small);
    panel.style.translate = '';
    // A panel that is open already must not hide the call; those that open later lie over it.
    const open = [...document.querySelectorAll<HTMLElement>('ion-modal, ion-popover')].map(({ style }) => Number(style.zIndex));
    panel.style.setProperty('--over', String(Math.max(0, ...open) + 1));
    releaseBack?.();
    releaseBack = small ? undefined : backButton.handle('over', makeSmall);
    document.dispatchEvent(new Event('conferenceresize'));
  };
  const shrink = button('shrink', '⌄', arabic ? 'تصغير المكالمة' : 'Réduire l’appel', () => resize(true));
  shrink.hidden = !options.pip;
  const grow = button('grow', '', arabic ? 'تكبير المكالمة' : 'Agrandir l’appel', makeWhole);
  // Small, it can be pushed aside from what it covers.
  makeMovable(panel, () => 'everywhere', grow);
  const note = document.createElement('p');
  note.setAttribute('role', 'status');
  note.lang = arabic ? 'ar' : 'fr';
  const say = (...words: (string | Node)[]) => {
    note.replaceChildren(...words);
    note.hidden = !words.length;
  };
  say(arabic ? 'جارٍ الاتصال…' : 'Connexion…');
  // Somebody who is left behind would wait in front of his own picture.
  const hint = document.createElement('span');
  hint.textContent = arabic ? ' يمكن للطرف الآخر أن ينضمّ إليك.' : ' Votre correspondant peut vous y rejoindre.';
  const alone = [arabic ? 'أنت وحدك في المكالمة.' : 'Vous êtes seul dans l’appel.', hint];
  let others = 0;
  const sheet = document.createElement('style');
  sheet.textContent = style;
  root.append(sheet, frame, note, shrink, grow);

  const leave = () => {
    if (!panel.isConnected) return;
    clearTimeout(silence);
    window.removeEventListener('message', hear);
    releaseBack?.();
    panel.remove();
    document.dispatchEvent(new Event('conferenceresize'));
    tell('onConferenceLeft');
  };
  // A room that stays silent would cover the app for ever.
  const silence = setTimeout(() => {
    onError(new Error('The video room does not answer'));
    leave();
  }, patience);
  let met = false;
  const hear = ({ source, data }: MessageEvent<unknown>) => {
    const message = source === frame.contentWindow ? readMessage(data) : null;
    if (!message) return;
    if (message.method === '__ready__') {
      // The room asks again and again until it has its own word back.
      const answer = (text: string) => frame.contentWindow?.postMessage(text, new URL(options.url).origin);
      answer(writeMessage('__ready__', message.params));
      // After a lost connection its page begins anew, and names whoever is still there again.
      while (others > 0) tell('onParticipantLeft');
      if (met) return;
      met = true;
      clearTimeout(silence);
      answer(avatar(options.userImg));
      say();
      tell('onConferenceWillJoin');
      return;
    }
    const eventName = eventOf(message);
    if (eventName === 'onConferenceLeft') leave();
    else if (eventName) tell(eventName);
  };
  const tell = (eventName: string) => {
    if (eventName === 'onParticipantJoined') others++;
    if (eventName === 'onParticipantLeft') others--;
    if (/Joined|Left/.test(eventName)) say(...(others > 0 ? [] : alone));
    if (eventName === 'onConferenceChatOpen' || eventName === 'onConferenceFichOpen') resize(true);
    onEvent(JSON.stringify({ eventName }));
  };
  window.addEventListener('message', hear);
  // Inside the app's root, so that alerts and pop-ups come to lie above the room.
  (document.querySelector('ion-app') ?? document.body).append(panel);
  makeWhole();
  return { leave, makeSmall, makeWhole };
}
