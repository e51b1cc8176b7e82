/*
 * Records a paid order, a new email address and the progress of a lesson for the learner.
 */
import { HOST_PATHS } from '../world/hostPaths';
import { quote, subscribe } from '../world/purchases';
import { type Endpoint, found, post, Refusal } from './endpoint';

/** Seconds before its end at which a recording counts as watched. */
const NEARLY_OVER = 10;

export const hostEndpoints: readonly Endpoint[] = [
  post(HOST_PATHS.payment, { plan_uid: 'text', code: 'text', amount: 'number' }, (request) => {
    const { plan_uid, code, amount } = request.body;
    const order = found(quote(request, plan_uid, code), plan_uid);
    // The amount has to match the quoted total before subscribe runs, so a wrong one subscribes to
    // nothing.
    if (amount !== order.total) throw new Refusal(400, `This order costs ${order.total}`);
    subscribe(request, order.plans);
    return { success: true };
  }),
  post(HOST_PATHS.email, { email: 'text' }, ({ body, state }) => {
    state.learner = { ...state.learner, email: body.email };
    return { success: true };
  }),
  // A live class has no duration yet, and leaves no position to resume from.
  post(
    HOST_PATHS.watched,
    { lesson_uid: 'text', seconds: 'number', position: 'number', duration: 'number' },
    ({ body: { lesson_uid, seconds, position, duration }, state }) => {
      // Seconds add up over the reports, while the position below is replaced.
      if (seconds > 0)
        state.watchedToday.set(lesson_uid, (state.watchedToday.get(lesson_uid) ?? 0) + seconds);
      if (duration > 0) {
        // Of 600 seconds, position 300 gives 0.5, position 590 still about 0.98, and 591 gives 1.
        const share = position > duration - NEARLY_OVER ? 1 : position / duration;
        state.positions.set(lesson_uid, { position, share });
      }
      return { success: true };
    },
  ),
];
