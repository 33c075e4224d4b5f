import { randomInt } from 'node:crypto';
import type * as E from './entities.ts';
import { Table } from './table.ts';

function sequence(first: number): () => number {
  let next = first;
  return () => next++;
}

/** Everything that the platform knows, one table for each kind of thing. */
export class Tables {
  readonly logins = new Table<E.Login>(sequence(501));
  readonly sessions = new Table<E.Session>();
  readonly pushDevices = new Table<E.PushDevice>();
  readonly codes = new Table<E.OneTimeCode>();

  // Receivers of in-app calls are doctors or secretaries: they share one sequence. Its numbers
  // have the same length, since a call's room is doctor id + patient id without a separator.
  private readonly staffId = sequence(1001);
  readonly doctors = new Table<E.Doctor>(this.staffId);
  readonly secretaries = new Table<E.Secretary>(this.staffId);
  readonly patients = new Table<E.Patient>(sequence(2001));
  readonly patientFiles = new Table<E.PatientFile>();

  readonly locations = new Table<E.Location>();
  readonly specialities = new Table<E.Speciality>();
  readonly acts = new Table<E.Act>();
  readonly motives = new Table<E.Motive>();
  readonly leaves = new Table<E.Leave>();
  readonly monthCounts = new Table<E.MonthCount>();

  // The number alone opens and cancels an appointment from a text message: not to be guessed.
  readonly appointments: Table<E.Appointment> = new Table<E.Appointment>(() => {
    for (;;) {
      const id = randomInt(100_000_000, 1_000_000_000);
      if (!this.appointments.get(id)) return id;
    }
  });
  readonly reminders = new Table<E.Reminder>();
  readonly payments = new Table<E.Payment>(sequence(700_101));
  readonly payouts = new Table<E.Payout>();
  readonly files = new Table<E.StoredFile>();

  private readonly questionId = sequence(301);
  readonly questions = new Table<E.Question>(this.questionId);
  readonly answers = new Table<E.Answer>(this.questionId);
  readonly questionCategories = new Table<E.QuestionCategory>();
  readonly articleCategories = new Table<E.ArticleCategory>();
  readonly articles = new Table<E.Article>();
  readonly videos = new Table<E.DoctorVideo>();

  readonly messages = new Table<E.Message>();
  readonly notifications = new Table<E.Notification>();
  readonly outbox = new Table<E.OutboxItem>();
  readonly follows = new Table<E.Follow>();
  readonly broadcasts = new Table<E.Broadcast>();
  readonly phoneCalls = new Table<E.PhoneCall>();
  readonly answeringCalls = new Table<E.AnsweringCall>();
  readonly companions = new Table<E.CompanionDevice>();

  readonly labs = new Table<E.Lab>();
  readonly medicineClasses = new Table<E.MedicineClass>();
  readonly medicines = new Table<E.Medicine>();
  readonly pharmacies = new Table<E.Pharmacy>();
  readonly prizeEntries = new Table<E.PrizeEntry>();
  readonly supportReports = new Table<E.SupportReport>();
  readonly appReviews = new Table<E.AppReview>();
  readonly bookingReviews = new Table<E.BookingReview>();
}
