import type { VideoRoomOptions } from '../records/video-room-options';

/**
 * A page that opens a room of a Jitsi Meet server through the server's own script and tells its parent what happens there.
 * It has an origin of its own, so the script can't reach the app.
 */
export function roomServerPage(options: VideoRoomOptions): string {
  // The room's name stands escaped in the address, and is longer there.
  const server = options.url.slice(0, options.url.lastIndexOf('/'));
  const room = {
    roomName: options.roomName,
    userInfo: { displayName: options.userName },
    configOverwrite: {
      subject: options.Subject,
      startWithAudioMuted: options.AudioMuted,
      startWithVideoMuted: options.VideoMuted,
      startAudioOnly: options.audioOnly,
      prejoinConfig: { enabled: false },
      disableDeepLinking: true,
      disableInviteFunctions: !options.invite,
      hideConferenceSubject: !options.meetingNameEnable,
      hideConferenceTimer: !options.conferenceTimeEnable,
      toolbarButtons: [
        'microphone', 'camera', 'toggle-camera', 'hangup',
        ...(options.chat ? ['chat'] : []),
        ...(options.tileViewEnable ? ['tileview'] : []),
        ...(options.closeCaptionsEnable ? ['closedcaptions'] : []),
        ...(options.raiseHandEnable ? ['raisehand'] : []),
      ],
      buttonsWithNotifyClick: [{ key: 'chat', preventExecution: true }],
      customToolbarButtons: options.audioOnly ? [] : [{ id: 'file', text: 'Fiche', icon: fileIcon }],
    },
  };
  return `data:text/html;charset=utf-8,${encodeURIComponent(`<!doctype html>
<style>html, body { height: 100%; margin: 0; background: #111 }</style>
<body>
<script src="${attribute(server)}/external_api.js"></script>
<script>
  const tell = (message) => parent.postMessage(message, '*');
  const event = (eventName) => () => tell({ eventName });
  try {
    const api = new JitsiMeetExternalAPI(${script(server.replace('https://', ''))}, { ...${script(room)}, parentNode: document.body });
    api.executeCommand('avatarUrl', ${script(options.userImg)});
    api.addListener('videoConferenceJoined', event('onConferenceJoined'));
    api.addListener('videoConferenceLeft', event('onConferenceLeft'));
    api.addListener('readyToClose', event('onConferenceLeft'));
    api.addListener('participantJoined', event('onParticipantJoined'));
    api.addListener('participantLeft', event('onParticipantLeft'));
    api.addListener('toolbarButtonClicked', ({ key }) =>
      key === 'chat' ? tell({ eventName: 'onConferenceChatOpen' }) : key === 'file' && tell({ eventName: 'onConferenceFichOpen' }));
    tell({ eventName: 'onConferenceWillJoin' });
  } catch (error) {
    tell({ error: 'The video room cannot be opened: ' + error.message });
  }
</script>`)}`;
}

const fileIcon = `data:image/svg+xml,${encodeURIComponent(
  '<svg xmlns="http://www.w3.org/2000/svg" viewBox="0 0 24 24" fill="none" stroke="#fff" stroke-width="2"><path d="M6 3h8l4 4v14H6zM9 12h6M9 16h6"/></svg>',
)}`;

/** A value inside a script: it can't end the script element. */
const script = (value: unknown) => JSON.stringify(value).replaceAll('<', '\\u003c');
const attribute = (text: string) => text.replaceAll('&', '&amp;').replaceAll('"', '&quot;');
