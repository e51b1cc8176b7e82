export {
  clockOffset,
  noteServerTime,
  serverNow,
  serverOffset,
} from '@kovani/platform/network/serverTime';

/** Milliseconds until a time on the server's clock; negative once it has passed. */
export const getRemainingTimeForCurrentSection = (target: number, timeDiffServer: number) =>
  target - Date.now() - timeDiffServer;
