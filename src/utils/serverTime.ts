/** A smaller offset is within the error of the measurement. */
const MIN_OFFSET = 500;

/** Server time minus device time, from a server time that was read between two device times. */
export function clockOffset(serverTime: number, sentAt: number, arrivedAt: number): number {
  const offset = serverTime - (sentAt + arrivedAt) / 2;
  return Math.abs(offset) >= MIN_OFFSET ? offset : 0;
}

/** Milliseconds until a time on the server's clock; negative once it has passed. */
export const getRemainingTimeForCurrentSection = (target: number, timeDiffServer: number) =>
  target - Date.now() - timeDiffServer;
