/** A smaller offset is within the error of the measurement. */
const MIN_OFFSET = 500;

/** Server time minus device time, from a server time that was read between two device times. */
export function clockOffset(serverTime: number, sentAt: number, arrivedAt: number): number {
  const offset = serverTime - (sentAt + arrivedAt) / 2;
  return Math.abs(offset) >= MIN_OFFSET ? offset : 0;
}

/** Longer requests say too little about when the server read its clock, or the phone's own was moved meanwhile. */
const MAX_REQUEST_TIME = 10_000;

/** How far `serverNow` can be off, in milliseconds: the header has whole seconds, so a smaller offset says nothing. */
export const CLOCK_ERROR = 2000;

let phoneOffset = 0;
let latestTime = 0;

/**
 * Takes over the servers' time from a response's `Date` header. Phones can be hours off. The response to a GET can come
 * from Android's HTTP cache, with the date of its first arrival, which is no later than the latest.
 */
export function noteServerTime(
  header: string | null,
  sentAt: number,
  arrivedAt: number,
  method = 'get',
): void {
  const time = Date.parse(header ?? '');
  const isCached = method.toLowerCase() === 'get' && time <= latestTime;
  if (Number.isNaN(time) || isCached || Math.abs(arrivedAt - sentAt) > MAX_REQUEST_TIME) return;
  latestTime = time;
  // A slow request can't tell its way there from its way back, so it mustn't move a clock that it agrees with.
  if (sentAt + phoneOffset < time + 1000 && arrivedAt + phoneOffset >= time) return;
  const offset = clockOffset(time + 500, sentAt, arrivedAt);
  phoneOffset = Math.abs(offset) < CLOCK_ERROR ? 0 : offset;
}

/** @internal Tests put the clock back. */
export function forgetServerTime(): void {
  phoneOffset = 0;
  latestTime = 0;
}

/** Server time minus device time, in milliseconds, as far as responses have told. */
export const serverOffset = () => phoneOffset;

/** The present on the servers' clock, in milliseconds. Compare the times in responses with it. */
export const serverNow = () => Date.now() + phoneOffset;

export const SERVER_CLOCK = { now: serverNow };
