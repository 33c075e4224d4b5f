/** A patient who follows the doctor. */
export interface FollowerRecord {
  name?: string | null;
  lname?: string | null;
}

/** What a doctor has written to all who follow him. */
export interface BroadcastRecord {
  title: string;
  body: string;
  /** "YYYY-MM-DD HH:mm:ss" */
  date_create: string;
}
