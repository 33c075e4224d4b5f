/** Who is signed in. A member that the role does not have is an empty text. */
export interface SessionIdentity {
  id_login: string;
  id_token: string;
  id_patient: string;
  /** A secretary carries the id of the doctor she works for. */
  id_doctor: string;
  id_secretary: string;
}

export interface SessionToken {
  data: SessionIdentity;
}

/** Where to go after a log-in that a screen asked for. */
export interface LoginReturn {
  from?: string;
  route?: string;
  room?: string;
  quest?: string;
  doctor?: string;
  source?: string;
  /** Becomes the patient's with the doctor whom he follows. */
  appointment?: string;
  /** Leads on to what was tapped before the log-in. */
  lead?: () => Promise<unknown>;
}

/** A lock code as the phone keeps it: the digits themselves are nowhere. */
export interface LockCode {
  salt: string;
  hash: string;
  rounds: number;
}
