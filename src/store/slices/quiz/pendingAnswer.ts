import { type AnswerRecord, readAnswerRecord } from '@kovani/app/models/quiz/QuizQuestion';
import { readOptionalNumber, readText, readTexts, type UnknownRecord } from '@kovani/platform/read';

/** A request without a response doesn't reach the server later than this. */
const MAX_DELAY_MS = 40_000;
/** After that, the learner may have gone on with another phone. */
const OLD_MS = 60_000;
/** How long to ask whether an answer that has arrived was overwritten, once the learner has left. */
const DOUBT_MS = 5 * 60_000;

const STAGES = [
  /** The server may not have it. */
  'waiting',
  /** It has arrived, but an earlier request without a response may still overwrite it. */
  'accepted',
  /** The server won't take it, and the learner hasn't heard to which question it belongs. */
  'refused',
  /** The learner has answered on another phone since, and hasn't heard yet that this answer doesn't count. */
  'replaced',
  'over',
] as const;

/** What has become of the answer to one question. Times are the phone's date, which also counts its sleep. */
export interface PendingAnswer {
  /** What the learner chose last. */
  readonly answer: AnswerRecord;
  readonly stage: (typeof STAGES)[number];
  /** What the server had when nothing was under way. */
  readonly before: string;
  /** What this phone has sent since, and may still arrive or have arrived. */
  readonly sent: readonly string[];
  /** When the answer was chosen, or last compared with the server's. */
  readonly checkedAt: number;
  /** When the latest request without a response ended. */
  readonly lostAt?: number;
  /** Failed requests since the last success. */
  readonly failures: number;
  /** Its batch has failed, and it may be the cause. */
  readonly goesAlone: boolean;
}

/** "unknown": the server has an answer, but doesn't say enough to tell which. */
export type SavedAnswer = AnswerRecord | 'unknown' | undefined;

export type AnswerEvent =
  /** `saved` is the server's answer, as the learner has seen it. */
  | { readonly type: 'chosen'; readonly answer: AnswerRecord; readonly saved?: AnswerRecord }
  | { readonly type: 'sent' }
  | { readonly type: 'accepted'; readonly answer: AnswerRecord }
  | { readonly type: 'lost'; readonly isSuspect?: boolean }
  | { readonly type: 'refused'; readonly answer: AnswerRecord }
  | { readonly type: 'compared'; readonly saved: SavedAnswer }
  /** The attempt is being finished, and there is no time to find out whether it was overwritten. */
  | { readonly type: 'repeated' }
  /** The learner has opened the attempt, and hears of a refusal this time. */
  | { readonly type: 'opened' }
  | { readonly type: 'told' };

type Given = Pick<AnswerRecord, 'attempt_list'>;

/** Numbers count by their value: the server may return "05.0" as "5". */
const versionOf = (answer: Given | undefined) =>
  JSON.stringify((answer?.attempt_list ?? []).map((text) => readOptionalNumber(text) ?? text).sort());

export const isSame = (one: Given | undefined, other: Given | undefined) =>
  versionOf(one) === versionOf(other);

/** Also true if the phone's date was changed meanwhile. */
const isPast = (time: number, now: number, duration: number) => Math.abs(now - time) > duration;

/** Whether a request without a response may still arrive. */
export const hasLateRequest = ({ lostAt }: PendingAnswer, now: number) =>
  lostAt !== undefined && !isPast(lostAt, now, MAX_DELAY_MS);

/** Whether it would overwrite the latest answer. */
const isInDoubt = (pending: PendingAnswer, now: number) =>
  hasLateRequest(pending, now) && pending.sent.some((each) => each !== versionOf(pending.answer));

/** Whether to ask the server what it has before this answer is sent, or counts as delivered. */
export const needsComparison = (pending: PendingAnswer, now: number) =>
  pending.stage === 'accepted'
    ? !isInDoubt(pending, now)
    : pending.stage === 'waiting' && isPast(pending.checkedAt, now, OLD_MS);

/** Whether the answer keeps its queue running. The server may never say what it has of an attempt that is over. */
export const isUnderWay = ({ stage, lostAt = 0 }: PendingAnswer, now: number) =>
  stage === 'waiting' || (stage === 'accepted' && !isPast(lostAt, now, DOUBT_MS));

/** The only place that decides what an event means for an answer. */
export function next(pending: PendingAnswer | undefined, event: AnswerEvent, now: number): PendingAnswer {
  if (event.type === 'chosen') {
    const { answer, saved } = event;
    const before = pending ?? { before: versionOf(saved), sent: [], failures: 0, goesAlone: false };
    return { ...before, answer, stage: 'waiting', checkedAt: now };
  }
  if (!pending) throw new Error('The question has no answer yet');
  const { answer, stage, before, sent } = pending;
  switch (event.type) {
    case 'sent':
      return { ...pending, sent: [...new Set([...sent, versionOf(answer)])] };
    case 'accepted': {
      const after = { ...pending, before: versionOf(event.answer), failures: 0, goesAlone: false };
      const settled = hasLateRequest(pending, now) ? after : { ...after, sent: [], lostAt: undefined };
      if (!isSame(event.answer, answer)) return settled;
      return { ...settled, stage: isInDoubt(pending, now) ? 'accepted' : 'over' };
    }
    case 'lost': {
      const goesAlone = pending.goesAlone || event.isSuspect === true;
      return { ...pending, lostAt: now, failures: pending.failures + 1, goesAlone };
    }
    case 'refused':
      return isSame(event.answer, answer) ? { ...pending, stage: 'refused' } : pending;
    case 'compared': {
      const { saved } = event;
      if (saved === 'unknown') return { ...pending, stage: 'waiting', checkedAt: now };
      if (isSame(saved, answer)) return next(pending, { type: 'accepted', answer }, now);
      if ([before, ...sent].includes(versionOf(saved)))
        return { ...pending, stage: 'waiting', checkedAt: now };
      // An answer that had arrived was simply changed later.
      return {
        ...pending,
        before: versionOf(saved),
        sent: [],
        stage: stage === 'accepted' ? 'over' : 'replaced',
      };
    }
    case 'repeated':
      return stage === 'accepted' ? { ...pending, stage: 'waiting' } : pending;
    case 'opened':
      return stage === 'refused' ? { ...pending, stage: 'waiting' } : pending;
    case 'told':
      return { ...pending, stage: 'over' };
  }
}

export const toStored = ({ answer, stage, before, sent }: PendingAnswer) => ({
  ...answer,
  stage,
  before,
  sent,
});

/** Reads what an earlier run has stored. Its last request may still be on its way. */
export function readStored(record: UnknownRecord, now: number): PendingAnswer {
  const answer = readAnswerRecord(record);
  return {
    answer,
    stage: STAGES.find((stage) => stage === record.stage) ?? 'waiting',
    before: readText(record.before),
    sent: [...new Set([...readTexts(record.sent), versionOf(answer)])],
    // Whoever closes the app may have gone on with another phone at once.
    checkedAt: 0,
    lostAt: now,
    failures: 0,
    goesAlone: false,
  };
}
