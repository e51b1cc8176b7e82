import type { WireId } from '@kovani/class-player/socket/ClassSocketClient';
import { readLeaderBoardEntry } from '@kovani/class-player/store/slices/poll';
import type { PollRecord } from '@kovani/class-player/timeline/EventLists';
import { isSameId } from '@kovani/class-player/utils/isSameId';
import { CLOCK_ERROR, serverNow } from '@kovani/platform/network/serverTime';
import {
  readFlag,
  readNumber,
  readRecord,
  readRecords,
  readText,
  type UnknownRecord,
} from '@kovani/platform/read';
import { checkFields, optional } from '@kovani/platform/requiredFields';
import { toPercentages } from '@kovani/platform/toPercentages';
import type { PollChoiceData, PollEvent } from './pollMachine';

/** Ids go back to the server as they came. */
const readId = (value: unknown): WireId => (typeof value === 'number' ? value : readText(value));

function getPollChoices(list: unknown, choiceStats?: unknown): readonly PollChoiceData[] {
  const choices = readRecords(list);
  const stats = readRecords(choiceStats);
  const counts = choices.map((choice) =>
    readNumber(
      stats.find(({ choice_id }) => isSameId(readId(choice_id), readId(choice.id)))?.count ??
        optional(choice).count,
    ),
  );
  const percentages = toPercentages(counts);
  return choices.map(({ id, answer }, at) => ({
    id: readId(id),
    answer: readText(answer),
    percentage: percentages[at] ?? 0,
  }));
}

function readShares(message: UnknownRecord) {
  const { choice_stats } = optional(message);
  return {
    choices: getPollChoices(message.choices, choice_stats),
    hasStats: readRecords(choice_stats).length > 0,
  };
}

/** What is left of an opened poll if its message came late. An impossible time, or one within the clock's error, says nothing. */
function withoutDelay(secondsLeft: number, totalSeconds: number, openedAt: number): number {
  const left = totalSeconds - (serverNow() - openedAt) / 1000;
  return left > 0 && left < secondsLeft - CLOCK_ERROR / 1000 ? left : secondsLeft;
}

/**
 * Undefined for a message that concerns no single poll, or another learner's answer. `sentAt` is its server time, or 0.
 */
export function readPollMessage(
  message: UnknownRecord,
  userId: string | undefined,
  sentAt = 0,
): PollEvent | undefined {
  checkFields(`poll ${message.action}`, message, (poll) => readPollMessage(poll, userId, sentAt));
  const extras = optional(message);
  const id = readId(extras.id);
  const pollId = readId(extras.poll_id);
  const secondsLeft = readNumber(extras.poll_timer);
  const totalBaseTime = Math.max(readNumber(extras.time), secondsLeft);
  switch (message.action) {
    case 'OPEN_POLL': {
      if (!readFlag(message.active)) return undefined;
      const selectedChoiceId = readId(extras.choice_id) || undefined;
      return {
        type: 'open',
        id,
        secondsLeft: withoutDelay(secondsLeft, totalBaseTime, sentAt),
        totalBaseTime,
        answer: readText(message.answer),
        selectedChoiceId,
        ...readShares(message),
      };
    }
    case 'GET_POLL':
      return { type: 'shares', id, ...readShares(message) };
    case 'INCREASE_TIMER':
      return { type: 'extend', id, secondsLeft, totalBaseTime };
    case 'RESPOND_POLL': {
      const record = { ...readLeaderBoardEntry(message), choiceId: readId(extras.choice_id) };
      return record.uid === userId ? { type: 'record', id: pollId, record } : undefined;
    }
    case 'CLOSE_POLL':
      return { type: 'ended', id, spread: randomSpread() };
    case 'POLL_LEADERBOARD_MY_RANK': {
      const toppers = readRecords(message.leader_board).slice(0, 3).map(readLeaderBoardEntry);
      return { type: 'close', id: pollId, toppers, rank: readNumber(readRecord(message.my_stats).rank) };
    }
    default:
      return undefined;
  }
}

/** Keeps a whole class from asking for its ranks in the same instant. */
export const randomSpread = (): number => 500 + Math.floor(Math.random() * 500);

/** A recorded poll opens only if the recording also holds its close, and only until it has been answered. */
export function convertPollDataEvent(
  id: string,
  record: PollRecord | undefined,
  playbackSpeed: number,
): PollEvent | undefined {
  if (!record?.pollId || !record.pollChoices || record.isAnswered) return undefined;
  const { answer, pollChoices } = record;
  const seconds = record.totalDuration / playbackSpeed;
  return {
    type: 'open',
    id,
    secondsLeft: seconds,
    totalBaseTime: seconds,
    answer: readText(answer),
    choices: getPollChoices(pollChoices),
    hasStats: true,
  };
}
