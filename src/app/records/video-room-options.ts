/** What a video room is opened with. */
export interface VideoRoomOptions {
  /** Server address followed by the room's name. */
  url: string;
  Subject: string;
  roomName: string;
  userName: string;
  userImg: string;
  pip: boolean;
  chat: boolean;
  /** The room's chat button opens the app's own conversation; otherwise the room has its own. */
  appChat: boolean;
  /** It has a button for the patient's file. */
  file: boolean;
  invite: boolean;
  calendar: boolean;
  audioOnly: boolean;
  AudioMuted: boolean;
  VideoMuted: boolean;
  callIntegrationEnable: boolean;
  closeCaptionsEnable: boolean;
  callVoixEnable: boolean;
  callUIVoixEnable: boolean;
  iosRecordingEnable: boolean;
  liveStreamingEnable: boolean;
  meetingNameEnable: boolean;
  meetingPasswordEnable: boolean;
  raiseHandEnable: boolean;
  recordingEnable: boolean;
  tileViewEnable: boolean;
  toolboxEnable: boolean;
  videoShareEnable: boolean;
  conferenceTimeEnable: boolean;
}
