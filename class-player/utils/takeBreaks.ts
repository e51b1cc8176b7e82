/** The longest that one piece of work may hold the script thread, in milliseconds. */
export const SLICE_TIME = 8;

/** For long work: await the returned function between its steps, so that the learner's touches get their turn. */
export function takeBreaks(): () => Promise<void> {
  let sliceEnd = Date.now() + SLICE_TIME;
  return async () => {
    if (Date.now() < sliceEnd) return;
    await new Promise<void>((resolve) => setTimeout(resolve, 0));
    sliceEnd = Date.now() + SLICE_TIME;
  };
}
