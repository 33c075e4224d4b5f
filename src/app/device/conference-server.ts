import type { VideoRoomOptions } from '../records/video-room-options';

/** A Jitsi Meet server tells only those who name themselves by a number what happens in a room. */
const caller = 0;
const scope = `jitsi_meet_external_api_${caller}`;

/**
 * The address of a room's page. It must stand in a frame by itself: inside a page of ours that is kept apart from the app,
 * no browser gives it camera and microphone. The settings come behind the address, each as JSON, so no server logs the name.
 */
export function roomPage(options: VideoRoomOptions): string {
  const settings = {
    jitsi_meet_external_api_id: caller,
    'userInfo.displayName': options.userName,
    'config.subject': options.Subject,
    'config.startWithAudioMuted': options.AudioMuted,
    'config.startWithVideoMuted': options.VideoMuted,
    'config.startAudioOnly': options.audioOnly,
    'config.prejoinConfig': { enabled: false },
    'config.disableDeepLinking': true,
    'config.disableInviteFunctions': !options.invite,
    'config.hideConferenceSubject': !options.meetingNameEnable,
    'config.hideConferenceTimer': !options.conferenceTimeEnable,
    'config.toolbarButtons': [
      'microphone',
      'camera',
      'toggle-camera',
      'hangup',
      ...(options.chat ? ['chat'] : []),
      ...(options.tileViewEnable ? ['tileview'] : []),
      ...(options.closeCaptionsEnable ? ['closedcaptions'] : []),
      ...(options.raiseHandEnable ? ['raisehand'] : []),
    ],
    'config.buttonsWithNotifyClick': options.appChat ? [{ key: 'chat', preventExecution: true }] : [],
    'config.customToolbarButtons': !options.file ? [] : [{ id: 'file', text: 'Fiche', icon: fileIcon }],
  };
  return `${options.url}#${Object.entries(settings)
    .map(([name, value]) => `${name}=${encodeURIComponent(JSON.stringify(value))}`)
    .join('&')}`;
}

/** What the page of a room says to the app, and the app to it. */
interface Message {
  method: '__ready__' | 'message';
  params: unknown;
}

/** Null for what is no message of a room. */
export function readMessage(data: unknown): Message | null {
  try {
    const message = JSON.parse(String(data)) as (Message & { postis?: unknown; scope?: unknown }) | null;
    return message?.postis && message.scope === scope ? message : null;
  } catch {
    return null;
  }
}

export function writeMessage(method: Message['method'], params: unknown): string {
  return JSON.stringify({ postis: true, scope, method, params });
}

/** Has the room show the person's picture. */
export const avatar = (address: string): string =>
  writeMessage('message', { type: 'event', data: { name: 'avatar-url', data: [address] } });

const events = new Map(
  Object.entries({
    'video-conference-joined': 'onConferenceJoined',
    'video-conference-left': 'onConferenceLeft',
    'video-ready-to-close': 'onConferenceLeft',
    'participant-joined': 'onParticipantJoined',
    'participant-left': 'onParticipantLeft',
    'toolbar-button-clicked chat': 'onConferenceChatOpen',
    'toolbar-button-clicked file': 'onConferenceFichOpen',
  }),
);

/** The room's event as the app names it; undefined for those that don't concern it. */
export function eventOf({ params }: Message): string | undefined {
  const { name, key } = (params as { data?: { name?: string; key?: string } } | null)?.data ?? {};
  return events.get(key ? `${name} ${key}` : String(name));
}

const fileIcon = `data:image/svg+xml,${encodeURIComponent(
  '<svg xmlns="http://www.w3.org/2000/svg" viewBox="0 0 24 24" fill="none" stroke="#fff" stroke-width="2"><path d="M6 3h8l4 4v14H6zM9 12h6M9 16h6"/></svg>',
)}`;
