import { type Clock, DAY, MINUTE } from './clock';
import type { Course } from './courses';
import { simulatedAnswers } from './marking';
import { questionsOf, sectionsOf } from './questions';
import { type ScheduleItem, scheduleOf } from './schedule';
import { TEST_UIDS } from './testPlans';

/** One attempt of a test. */
export interface TestSession {
  readonly uid: string;
  readonly quiz_uid: string;
  readonly language: number;
  readonly started: number;
  readonly isLive: boolean;
  readonly choices: Map<string, readonly string[]>;
  readonly marked: Set<string>;
  /** In a timed test: the index of the ongoing section, and when it began. */
  section: { readonly index: number; readonly started: number };
  finished: boolean;
  /** Seconds from start to finish. */
  seconds: number;
}

export function startSession(
  test: ScheduleItem,
  number: number,
  started: number,
  isLive: boolean,
  language = 1,
): TestSession {
  return {
    uid: `SES${test.uid.slice(3)}${String(number).padStart(3, '0')}`,
    quiz_uid: test.uid,
    language,
    started,
    isLive,
    choices: new Map(),
    marked: new Set(),
    section: { index: 0, started },
    finished: false,
    seconds: 0,
  };
}

export const ongoingSectionOf = (test: ScheduleItem, session: TestSession) => {
  const section = sectionsOf(test)[session.section.index];
  return section?.minutes
    ? { ...section, ends: session.section.started + section.minutes * MINUTE }
    : undefined;
};

export const secondsLeft = (ends: number, clock: Clock) =>
  Math.max(0, Math.ceil((ends - clock.now()) / 1000));

export const endOf = (test: ScheduleItem, session: TestSession) => session.started + test.seconds * 1000;

export function finishSession(test: ScheduleItem, session: TestSession, clock: Clock): void {
  if (session.finished) return;
  session.finished = true;
  session.seconds = test.seconds - secondsLeft(endOf(test, session), clock);
}

/** An attempt that nobody finished is closed a while after its time is up. */
export function closeIfOverdue(test: ScheduleItem, session: TestSession, clock: Clock): void {
  if (clock.now() > endOf(test, session) + 5 * MINUTE) finishSession(test, session, clock);
}

/** Of one test series the learner took the first test twice, the latest tests, and the one that is still open. */
export function earlierAttempts(course: Course, clock: Clock): TestSession[] {
  if (course.uid !== 'TSR0000003') return [];
  const tests = scheduleOf(course).filter((test) => clock.at(test.begins) < clock.now());
  const attempt = (test: ScheduleItem, number: number): TestSession => ({
    ...startSession(test, number, clock.at(test.begins) + 5 * MINUTE + (number - 1) * 3 * DAY, number === 1),
    choices: simulatedAnswers(questionsOf(test), `${test.uid} ${number}`, 0.5 + number * 0.15),
    finished: true,
    seconds: Math.min(1140, test.seconds - 77 * number),
  });
  const repeated = tests.filter(({ uid }) => uid === TEST_UIDS.olderReports);
  return [
    ...repeated.flatMap((test) => [attempt(test, 1), attempt(test, 2)]),
    ...tests.slice(-4).map((test) => attempt(test, 1)),
  ];
}
