/** A message between two people. */
export interface InboxMessageRecord {
  id_inbox: string;
  from_i_login: string;
  to_i_login?: string;
  from_name?: string;
  to_name?: string;
  /** Null when it holds documents alone. A few texts stand for something else: see `messageKind`. */
  message: string | null;
  /** The kinds of its documents, "png,pdf"; nothing without any. */
  is_attach?: string | null;
  /** "1" once its recipient has read it. */
  is_read?: string | null;
  /** "YYYY-MM-DD HH:mm:ss" */
  date_time?: string;
  /** The public question that it continues. */
  qid?: string | null;
  /** The appointment that it is about. */
  appid?: string | null;
}

/** All messages with one partner, the latest first. */
export interface ConversationRecord {
  /** The partner's log-in. */
  id: string;
  user: { name: string | null; name_ar?: string | null; img?: string | null };
  message: InboxMessageRecord[];
}

export interface SecretaryRecord {
  id_secretary: string;
  id_login: string;
  name: string;
  /** The secretary and the doctor have written to each other. */
  discuss?: unknown;
}

/** Somebody to write to, named by his log-in. */
export interface ChatPartner {
  id: string;
  nom: string;
  specialite: string;
  img: string;
  /** The partner's place in the doctor's inbox, if he was chosen there. */
  index?: number;
}
