import type { WireId } from '@kovani/class-player/socket/ClassSocketClient';
import type { LeaderBoardEntry } from '@kovani/class-player/store/slices/poll';
import { isSameId } from '@kovani/class-player/utils/isSameId';

export interface PollChoiceData {
  readonly id: WireId;
  /** The label on its button; the correct answer is named by it. */
  readonly answer: string;
  readonly percentage: number;
}

interface AnswerRecord extends LeaderBoardEntry {
  readonly choiceId: WireId;
}

export type BannerKind = 'correct' | 'inCorrect' | 'timesUp' | 'tooLate';

const TIMERS = ['reset', 'autoClose', 'hideSummary', 'hideBanner', 'requestRank', 'requestShares'] as const;

type Timer = (typeof TIMERS)[number];

interface Shares {
  readonly choices: readonly PollChoiceData[];
  /** The counts are known. */
  readonly hasStats: boolean;
}

interface Question extends Shares {
  readonly id: WireId;
  /** The label of the correct choice; empty if there is none. */
  readonly answer: string;
  readonly totalBaseTime: number;
  readonly selectedChoiceId?: WireId;
}

/** All times are on one steady clock. */
export interface Poll extends Question {
  readonly endsAt: number;
  /** Since when a recorded poll has stood still with its video. */
  readonly pausedAt?: number;
  /** The closing display is running. */
  readonly isClosed: boolean;
  readonly banner?: BannerKind;
  readonly showPollSummary: boolean;
  readonly toppers: readonly LeaderBoardEntry[];
  readonly userStats?: AnswerRecord;
  /** The room hasn't confirmed the learner's choice. */
  readonly isUnconfirmed?: boolean;
  /** It is over, and waits for the ranks. */
  readonly isEnded?: boolean;
  /** When each pending timer is due. Unless the poll is paused, one of them leads to its end. */
  readonly timers: Readonly<Partial<Record<Timer, number>>>;
}

export type PollEvent =
  | ({ readonly type: 'open'; readonly secondsLeft: number } & Question)
  | ({ readonly type: 'shares'; readonly id: WireId } & Shares)
  | {
      readonly type: 'extend';
      readonly id: WireId;
      readonly secondsLeft: number;
      readonly totalBaseTime: number;
    }
  | { readonly type: 'record'; readonly id: WireId; readonly record: AnswerRecord }
  /** The learner's choice counts. A live room says so with the record. */
  | { readonly type: 'counted'; readonly id: WireId }
  /** The educator ended it; the ranks are to be asked for after `spread` milliseconds. */
  | { readonly type: 'ended'; readonly id: WireId; readonly spread: number }
  | {
      readonly type: 'close';
      readonly id: WireId;
      readonly toppers?: readonly LeaderBoardEntry[];
      readonly rank?: number;
    }
  | { readonly type: 'choose'; readonly choice: PollChoiceData }
  /** The phone slept, and its clock with it. */
  | { readonly type: 'slept'; readonly milliseconds: number }
  /** What remains takes `factor` times as long, because the recording changed its speed. */
  | { readonly type: 'stretch'; readonly factor: number }
  | { readonly type: 'dismissSummary' | 'seek' | 'classEnded' | 'tick' | 'pause' | 'resume' };

export type PollEffect = 'opened' | 'answered' | 'requestShares' | 'requestRank';

interface PollStep {
  readonly poll: Poll | undefined;
  readonly effects?: readonly PollEffect[];
}

const GRACE = 5000;
/** On a slow network, how long the ranks may take that tell whether an answer still counted. */
const RANKS_LIMIT = 15_000;
const SHARES_PERIOD = 2000;
const BANNER_TIME = 2000;
const SHARES_TIME = 3000;
const SUMMARY_TIME = 5000;
const SLIDE_OUT_TIME = 400;

export const canChoose = (poll: Poll): boolean => !poll.isClosed && poll.selectedChoiceId === undefined;

export const correctChoiceOf = ({ choices, answer }: Poll): PollChoiceData | undefined =>
  answer ? choices.find((choice) => choice.answer === answer) : undefined;

const isRight = (poll: Poll) => isSameId(poll.selectedChoiceId, correctChoiceOf(poll)?.id);

/** When the next `tick` is due; infinite for a paused poll that waits for nothing else. */
export const nextDeadline = ({ timers }: Poll): number =>
  Math.min(...Object.values(timers).map((due) => due ?? Number.POSITIVE_INFINITY));

const change = (poll: Poll, fields: Partial<Poll>, timers: Poll['timers'] = {}): Poll => ({
  ...poll,
  ...fields,
  timers: { ...poll.timers, ...timers },
});

function skipTime(poll: Poll, milliseconds: number): Poll {
  const timers = Object.entries(poll.timers).map(([name, due]) => [name, due && due - milliseconds]);
  return { ...poll, endsAt: poll.endsAt - milliseconds, timers: Object.fromEntries(timers) };
}

export function stepPoll(poll: Poll | undefined, event: PollEvent, now: number): PollStep {
  if (event.type === 'open') {
    const { type: _, secondsLeft, ...question } = event;
    if (secondsLeft <= 0) return { poll };
    const endsAt = now + secondsLeft * 1000;
    if (poll && isSameId(question.id, poll.id)) return { poll: rejoin(poll, event, endsAt, now) };
    // An answer from before a rejoin: the shares keep moving as they did then.
    const requestShares = question.selectedChoiceId === undefined ? undefined : now + SHARES_PERIOD;
    const timers = { autoClose: endsAt + GRACE, requestShares };
    return {
      poll: { ...question, endsAt, isClosed: false, showPollSummary: false, toppers: [], timers },
      effects: ['opened'],
    };
  }
  if (!poll || ('id' in event && !isSameId(event.id, poll.id))) return { poll };

  switch (event.type) {
    case 'shares': {
      const choices = event.choices.length > 0 ? event.choices : poll.choices;
      const banner = poll.timers.hideBanner === undefined ? undefined : poll.banner;
      return { poll: change(poll, { choices, hasStats: event.hasStats, banner }) };
    }
    case 'extend': {
      if (event.secondsLeft <= 0 || poll.isClosed) return { poll };
      const endsAt = now + event.secondsLeft * 1000;
      return {
        poll: change(poll, { endsAt, totalBaseTime: event.totalBaseTime }, { autoClose: endsAt + GRACE }),
      };
    }
    case 'record':
      return { poll: change(count(poll, now), { userStats: event.record }) };
    case 'counted':
      return { poll: count(poll, now) };
    case 'ended': {
      if (poll.isClosed) return { poll };
      const autoClose = poll.isUnconfirmed ? now + RANKS_LIMIT : poll.timers.autoClose;
      return { poll: change(poll, { isEnded: true }, { requestRank: now + event.spread, autoClose }) };
    }
    case 'close':
      return close(poll, now, event.toppers, event.rank);
    case 'choose':
      return choose(poll, event.choice, now);
    case 'dismissSummary':
      return { poll: poll.showPollSummary ? hideSummary(poll, now) : poll };
    case 'seek':
      return { poll: poll.isClosed ? poll : undefined };
    case 'classEnded':
      return { poll: undefined };
    case 'slept':
      return { poll: skipTime(poll, event.milliseconds) };
    case 'stretch': {
      if (poll.isClosed) return { poll };
      const since = poll.pausedAt ?? now;
      const endsAt = since + (poll.endsAt - since) * event.factor;
      const autoClose = poll.timers.autoClose && endsAt + GRACE;
      return {
        poll: change(poll, { endsAt, totalBaseTime: poll.totalBaseTime * event.factor }, { autoClose }),
      };
    }
    case 'pause':
      if (poll.isClosed || poll.pausedAt !== undefined) return { poll };
      return { poll: change(poll, { pausedAt: now }, { autoClose: undefined }) };
    case 'resume': {
      if (poll.isClosed || poll.pausedAt === undefined) return { poll };
      const endsAt = poll.endsAt + now - poll.pausedAt;
      return { poll: change(poll, { endsAt, pausedAt: undefined }, { autoClose: endsAt + GRACE }) };
    }
    case 'tick':
      return tick(poll, now);
  }
}

/** The room still has the poll open. During the outage it may have been extended, or have got the answer. */
function rejoin(poll: Poll, event: Question, endsAt: number, now: number): Poll {
  if (poll.isClosed) return poll;
  const { totalBaseTime, selectedChoiceId = poll.selectedChoiceId } = event;
  const timers = { autoClose: endsAt + GRACE, requestRank: undefined };
  const open = change(poll, { endsAt, totalBaseTime, selectedChoiceId, isEnded: false }, timers);
  return event.selectedChoiceId === undefined ? open : count(open, now);
}

/** The verdict waits for this: a choice can come too late, or get lost. */
function count(poll: Poll, now: number): Poll {
  if (!poll.isUnconfirmed || poll.isClosed || !poll.answer) return change(poll, { isUnconfirmed: false });
  const banner = isRight(poll) ? 'correct' : 'inCorrect';
  return change(poll, { isUnconfirmed: false, banner }, { hideBanner: now + BANNER_TIME });
}

function choose(poll: Poll, choice: PollChoiceData, now: number): PollStep {
  if (!canChoose(poll)) return { poll };
  const timers = {
    requestShares: now + SHARES_PERIOD,
    // The ranks that were asked for tell whether this still counts.
    autoClose: poll.isEnded ? now + RANKS_LIMIT : poll.timers.autoClose,
  };
  return {
    poll: change(poll, { selectedChoiceId: choice.id, isUnconfirmed: true }, timers),
    effects: ['answered', 'requestShares'],
  };
}

/** The room confirms each answer that it counts before it closes the poll, and ranks each right one. */
const isTooLate = (poll: Poll, rank = 0) => poll.isUnconfirmed === true && !rank && isRight(poll);

function close(open: Poll, now: number, ranked?: Poll['toppers'], rank = 0): PollStep {
  if (open.isClosed) return { poll: open };
  const toppers = ranked ?? [];
  const isLate = ranked !== undefined && isTooLate(open, rank);
  const userStats = open.userStats && { ...open.userStats, rank: rank || open.userStats.rank };
  const showPollSummary = toppers.length === 3 || userStats !== undefined;
  const poll = change(
    open,
    { isClosed: true, toppers, userStats, showPollSummary },
    {
      autoClose: undefined,
      requestRank: undefined,
      hideSummary: showPollSummary ? now + SUMMARY_TIME : undefined,
    },
  );
  if (poll.selectedChoiceId !== undefined && !isLate)
    return { poll: showPollSummary && correctChoiceOf(poll) ? poll : undefined };
  const timers = { hideBanner: now + BANNER_TIME, requestShares: now + SHARES_PERIOD };
  const banner = isLate ? 'tooLate' : 'timesUp';
  return { poll: change(poll, { banner }, timers), effects: ['requestShares'] };
}

const hideSummary = (poll: Poll, now: number) =>
  change(
    poll,
    { showPollSummary: false },
    { hideSummary: undefined, hideBanner: undefined, reset: now + SLIDE_OUT_TIME },
  );

/** Runs the earliest timer, if it is due. */
function tick(waiting: Poll, now: number): PollStep {
  const due = nextDeadline(waiting);
  const timer = TIMERS.find((name) => waiting.timers[name] === due);
  if (!timer || due > now) return { poll: waiting };
  const poll = change(waiting, {}, { [timer]: undefined });
  switch (timer) {
    case 'autoClose':
      // After a cut, only the ranks tell whether a right answer still counted.
      if (isTooLate(poll) && !poll.isEnded)
        return stepPoll(poll, { type: 'ended', id: poll.id, spread: 0 }, now);
      return close(poll, now);
    case 'requestShares':
      return { poll: change(poll, {}, { requestShares: now + SHARES_PERIOD }), effects: ['requestShares'] };
    case 'requestRank':
      return { poll, effects: ['requestRank'] };
    case 'hideSummary':
      return { poll: hideSummary(poll, now) };
    case 'reset':
      return { poll: undefined };
    case 'hideBanner':
      if (poll.isClosed && !poll.showPollSummary) {
        return {
          poll: poll.hasStats ? change(poll, { banner: undefined }, { reset: now + SHARES_TIME }) : undefined,
        };
      }
      // Without shares there is nothing to uncover: the banner stays until they arrive.
      return { poll: poll.hasStats || poll.isClosed ? change(poll, { banner: undefined }) : poll };
  }
}
