import { readOptionalNumber, readPath } from '@kovani/platform/read';

/** The seconds of special classes that are still free today. Without a limit in the response, all are. */
export function readFreeSeconds(response: unknown): number {
  const limit = readOptionalNumber(readPath(response, 'data.daily_watch_limit'));
  const watched = readOptionalNumber(readPath(response, 'data.today_watch_time')) ?? 0;
  return limit === undefined ? Number.POSITIVE_INFINITY : (limit - watched) * 60;
}
