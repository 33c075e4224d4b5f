/** A text message that asks a patient to come again. */
export interface ReminderRecord {
  id_remind: string | number;
  remname: string;
  /** Without the dial code. */
  remphone: string;
  /** Begins with "YYYY-MM-DD". */
  remdatetime: string;
  /** "C": it has been sent. */
  remstatus: string;
}
