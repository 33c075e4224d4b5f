/** An appointment that somebody has made, or opened by its link, and that waits for his account. */
export interface VisitorAppointment {
  /** "TC57" for a teleconsultation. */
  id: string;
  /** "YYYY-MM-DD" */
  day: string;
  /** The phone number or address to which the code went. */
  contact?: string;
  /** When it was booked. */
  bookedAt?: number;
  /** Who has signed in from where it was shown: nobody else gets it. */
  login?: string;
}
