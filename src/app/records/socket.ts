import type { SessionIdentity } from './session';
import type { RecordId, TeleconsultPatient, TeleconsultRecord } from './teleconsult';

/** "pt" and a patient's id, or "dr" and a doctor's id. */
export type SocketPeerId = `pt${string}` | `dr${string}`;

/** Somebody came into the waiting room or left it. */
export interface PresenceChange<User = TeleconsultRecord> {
  event?: string;
  user?: User;
}

/** How the patient answers a call from the waiting room. */
export interface CallSignal {
  data: TeleconsultRecord | null;
  /** The doctor's socket id, as it came with the call. */
  SenderSocket: string | null;
  ReciverSocket: string | null;
}

/** The end of the ringing (`jitsi` false), or of what came after it: somebody has left the video room. */
export interface CallEndSignal {
  user: SocketPeerId;
  from?: SocketPeerId;
  SenderSocket?: string | null;
  jitsi: boolean;
  /** The doctor has closed this consultation. Older apps don't know this. */
  closed?: RecordId;
}

/** A doctor's call to a waiting patient. */
export interface RoomCall {
  from?: Partial<SessionIdentity>;
  to?: TeleconsultPatient;
  ioSocket?: string;
}

/** Who calls over the phone line. */
export interface PhoneCaller {
  id_patient: string;
  name: string;
  phone: string;
}

export interface CalledDoctor {
  id: RecordId;
  img: string;
  speciality: string;
  name: string;
}

/** A call over the phone line. The called side's copy has no `to`. */
export interface PhoneCallRequest {
  id: RecordId;
  from: PhoneCaller;
  to?: CalledDoctor;
  ioSocket?: string;
}

/** A stored line of the waiting-room chat. */
export interface SocketChatEntry {
  from: string;
  to: string;
  msg: string;
}

/** A line on its way to the other party, and as it arrives there. */
export interface SentLine {
  user: SocketPeerId;
  from: SocketPeerId;
  msg: string;
}
export interface ReceivedLine {
  from: string;
  msg: string;
  /** ISO time in UTC. */
  created: string;
}

/** A change of the doctor's waiting list. */
export interface WaitingRoomChange {
  action: 'connect' | 'left';
  user: Pick<TeleconsultRecord, 'id' | 'patient'>;
}

/** What the server tells, by event. */
export interface HeardEvents {
  'user-changed': PresenceChange | '';
  'doctor-changed': PresenceChange<unknown>;
  receive_msg: ReceivedLine;
  'user-call': RoomCall;
  /** Whom it is about isn't always said. */
  user_will_join_call: CallSignal | undefined;
  user_accept_call: CallSignal;
  cancel_call: CallEndSignal;
  /** The other side has hung up; of a phone-line call, a server may say which one it was. */
  close_jitsi: Partial<PhoneCallRequest> | undefined;
  'call-doctor': PhoneCallRequest;
  doctor_accept_call: PhoneCallRequest;
  call_missed: PhoneCallRequest;
  checked: boolean;
}

/** What the app tells, by event. */
export interface SentEvents {
  join: TeleconsultRecord;
  jointocall: SessionIdentity | PhoneCaller;
  join_doctor: SessionIdentity;
  make_call: RoomCall;
  call_on_join: CallSignal;
  call_will_join: CallSignal;
  accept_call: CallSignal;
  end_call: CallEndSignal;
  end_call_jitsi: CallEndSignal;
  send_msg: SentLine;
  patient_make_call: PhoneCallRequest;
  patient_call_will_join: PhoneCallRequest;
  patient_call_disconnect: PhoneCallRequest | null;
  patient_call_cancel: PhoneCallRequest;
  checkconnectivity: { to_check: string; checker: string };
  closeChecker: { patient: SocketPeerId; doctor: SocketPeerId };
  disconnect_from_call: undefined;
}
