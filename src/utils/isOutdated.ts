const MAX_AGE = 3 * 60_000;

/** Whether a response from that time should be requested again once the learner opens its page. */
export const isOutdated = (receivedAt = 0): boolean =>
  // A phone's clock can also be put back.
  Math.abs(Date.now() - receivedAt) > MAX_AGE;
