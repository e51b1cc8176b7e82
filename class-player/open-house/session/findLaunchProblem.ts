import { readRecord, readText, type UnknownRecord } from '@kovani/platform/read';
import type { OPEN_HOUSE } from '../texts';

export type LaunchProblem = keyof typeof OPEN_HOUSE.LAUNCH_PROBLEMS;

/** Checks the launch properties without which no room can open. */
export function findLaunchProblem({ lessonData, user, apiHost }: UnknownRecord): LaunchProblem | undefined {
  if (!readText(readRecord(lessonData).uid)) return 'NO_ROOM';
  if (!readText(readRecord(user).uid)) return 'NO_LEARNER';
  const server = readText(apiHost);
  return server && !/^https?:\/\/[^/?#]/i.test(server) ? 'WRONG_SERVER' : undefined;
}
