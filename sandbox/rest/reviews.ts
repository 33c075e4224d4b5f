import { dayTime } from '../world/dates.ts';
import type { BookingReview } from '../world/entities.ts';
import type { World } from '../world/world.ts';
import type { Endpoint } from './call.ts';

/** The five answers by their question's number; one that was skipped is missing. */
function reviewRecord(world: World, { appointment, answers, reason, comment }: BookingReview) {
  const { given, start } = world.appointments.at(appointment);
  const review = answers.flatMap((reply, index) =>
    reply === null
      ? []
      : [[index + 1, { reply, ...(index === 0 && reason !== null ? { reply2: reason } : {}), ...(index === 0 ? { comment } : {}) }]],
  );
  return { name: given.name, date_time_rdv: dayTime(start), review: Object.fromEntries(review) as object };
}

/** What patients said of their bookings with the doctor, newest first. */
export const reviews: Endpoint = (call) => {
  const { world } = call;
  const doctor = call.doctor('id');
  return world.bookingReviews
    .where((one) => world.appointments.get(one.appointment)?.doctor === doctor.id)
    .reverse()
    .map((one) => reviewRecord(world, one));
};
