import { inject, Service } from '@angular/core';
import { environment } from '../../environments/environment';
import { NetworkService } from '../core/network.service';
import { RemoteConfigService } from '../core/remote-config.service';
import { Session } from '../core/session.service';
import { Awake } from '../device/awake';
import { stopCaptures } from '../device/capture';
import { Conference } from '../device/conference';
import type { VideoRoomOptions } from '../records/video-room-options';

const roomEvents = [
  'onConferenceWillJoin',
  'onConferenceJoined',
  'onConferenceLeft',
  'onConferenceChatOpen',
  'onConferenceFichOpen',
  'onParticipantJoined',
  'onParticipantLeft',
] as const;
export type RoomHandlers = Partial<Record<(typeof roomEvents)[number], () => void>>;

export interface RoomEntry {
  room: string;
  subject: string;
  name: string;
  image?: string | null;
  pipmode: boolean;
  audio: boolean;
  video: boolean;
  audioOnly?: boolean;
}

/** Opens a video room of the conference server that the configuration names now. */
@Service()
export class VideoRoom {
  private readonly awake = inject(Awake);
  private readonly conference = inject(Conference);
  private readonly config = inject(RemoteConfigService);
  private readonly auth = inject(Session);
  private readonly network = inject(NetworkService);

  constructor() {
    // Whoever signs in next must not find himself in a call.
    this.auth.ending.subscribe(() => this.close());
  }

  open(entry: RoomEntry, handlers: RoomHandlers): void {
    const ends = [this.network.spare(), this.awake.stay({ call: true }), this.auth.hold()];
    // The room needs camera and microphone, and nothing else hears what is said there.
    stopCaptures();
    this.conference.join(
      roomOptions(this.config.server('telemed_url_serveur'), entry, handlers),
      (json) => {
        const { eventName } = JSON.parse(json) as { eventName?: string };
        const known = roomEvents.find((name) => name === eventName);
        if (known) handlers[known]?.();
        if (known === 'onConferenceLeft') for (const end of ends) end();
      },
      (error) => console.error(error),
    );
  }

  /** Closes the room that is open, if any. */
  close(): void {
    this.conference.destroy().catch(console.error);
  }
}

function roomOptions(
  server: string,
  { room, subject, name, image, pipmode, audio, video, audioOnly = false }: RoomEntry,
  handlers: RoomHandlers,
): VideoRoomOptions {
  return {
    // A name that comes from a link must not change the server's path or options.
    url: server + encodeURIComponent(room),
    Subject: subject,
    roomName: room,
    userName: name,
    userImg: image || environment.logo,
    pip: pipmode,
    chat: true,
    // Whoever opens a room says by what he handles what it offers.
    appChat: !!handlers.onConferenceChatOpen,
    file: !!handlers.onConferenceFichOpen,
    invite: false,
    calendar: false,
    audioOnly,
    AudioMuted: !audio,
    VideoMuted: !video,
    callIntegrationEnable: false,
    closeCaptionsEnable: true,
    callVoixEnable: audioOnly,
    callUIVoixEnable: false,
    iosRecordingEnable: false,
    liveStreamingEnable: false,
    meetingNameEnable: true,
    meetingPasswordEnable: false,
    raiseHandEnable: false,
    recordingEnable: false,
    tileViewEnable: true,
    toolboxEnable: true,
    videoShareEnable: false,
    conferenceTimeEnable: true,
  };
}
