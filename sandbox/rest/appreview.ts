/*
 * Stores a star rating for the app, from signed-in and anonymous callers alike; `add` returns the
 * id by which `update` later finds the review to replace its comment.
 */
import { byAction } from './call.ts';

/** Stars for the app, and a comment that follows. */
export const appReview = byAction({
  add: (call) => {
    const { world, form } = call;
    const review = world.appReviews.add({
      login: call.maybeSession()?.login ?? null,
      stars: form.number('star') ?? 0,
      comment: form.maybe('comment'),
    });
    return { id: String(review.id) };
  },
  update: ({ world, form }) => {
    const review = world.appReviews.get(form.text('id'));
    if (review) review.comment = form.maybe('comment');
    return review ? { response: 'success' } : { error: 'unknown' };
  },
});
