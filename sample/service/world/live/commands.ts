import { readNumber, readRecord, readText, type UnknownRecord } from '@kovani/platform/read';
import type { World } from '../index';
import type { LiveRoom } from './LiveRoom';
import { FRIENDS_QUIZ_CODE } from './plans';
import { liveServerOf } from './rooms';

type Command = (room: LiveRoom, details: UnknownRecord, server: ReturnType<typeof liveServerOf>) => void;

const milliseconds = ({ seconds }: UnknownRecord) => readNumber(seconds) * 1000;

const COMMANDS: Readonly<Record<string, Command>> = {
  show() {},
  start: (room) => room.start(),
  startIn(room, details, server) {
    room.startsAt = server.now() + milliseconds(details);
  },
  skip: (room, { to }) => (to ? room.skipTo(readText(to)) : room.skip()),
  /** Sets the length of every section. Use it before the start. */
  pace(room, details) {
    const time = milliseconds(details);
    room.timing = { INIT_TICKER: time, QUESTION: time, ANSWER: time, LEADERBOARD: time, ROUND_SUMMARY: time };
  },
  fill: (room, { players }) => room.fill(readNumber(players)),
  /** Puts the server's clock ahead of the phones'. The rooms stay where they are. */
  shift(_room, details, server) {
    server.shift += milliseconds(details);
    for (const room of server.rooms) room.startsAt += milliseconds(details);
  },
};

/**
 * Runs a live quiz or contest from outside; without `code` it concerns ABC123. Failures are ordinary faults.
 *
 *   POST /__quiz   {"command": "skip", "to": "LEADERBOARD"}
 *   POST /__quiz   {"command": "startIn", "seconds": 30, "code": "VAN123"}
 */
export function runQuizCommand(world: World, body: unknown) {
  const details = readRecord(body);
  const name = readText(details.command);
  const server = liveServerOf(world);
  const room = server.find(readText(details.code, FRIENDS_QUIZ_CODE));
  if (!room || !Object.hasOwn(COMMANDS, name)) {
    const message = room ? `The commands are: ${Object.keys(COMMANDS).join(', ')}` : 'There is no such quiz';
    return { status: 400, text: JSON.stringify({ message }) };
  }
  COMMANDS[name]?.(room, details, server);
  return { status: 200, text: JSON.stringify({ uid: room.plan.uid, ...room.current }) };
}
