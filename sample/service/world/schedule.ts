/*
 * Builds the schedule of a course from the course's own fields and seeded choices, and tells where
 * its items stand at the clock's present time. scheduleOf builds a schedule once per course
 * object; findScheduleItem gets back to an item from the course number and rank within its uid.
 * The items themselves don't change as time passes: phaseOf, endOf and courseTimes work out the
 * state at each call, and classes ended by hand are looked up in the clock.
 */
import { type Clock, MINUTE, type Moment } from './clock';
import { type Course, courseOfNumber, PROGRAMME_TYPES } from './courses';
import { choices } from './random';
import { plannedFields } from './testPlans';

/** One entry of a course's schedule: a class, or a quiz or test. */
export interface ScheduleItem {
  readonly uid: string;
  readonly type: 'post' | 'quiz';
  readonly course: Course;
  readonly rank: number;
  /** Counts the course's classes, and its tests by themselves. */
  readonly number: number;
  readonly week: number;
  readonly title: string;
  readonly begins: Moment;
  readonly seconds: number;
  readonly is_cancelled: boolean;
  readonly is_recorded: boolean;
  readonly num_questions: number;
}

/** Long enough for a class that began half an hour ago to be live until "now" moves on. */
const TODAYS_SECONDS = 7200;

/**
 * Handing out the same item objects each time also lets other caches use an item as their key.
 */
const schedules = new Map<Course, readonly ScheduleItem[]>();

export function scheduleOf(course: Course): readonly ScheduleItem[] {
  const schedule = schedules.get(course) ?? makeSchedule(course);
  schedules.set(course, schedule);
  return schedule;
}

const TEST_KINDS = ['Basics', 'Problem Solving', 'Past Exam Questions', 'Speed Round', 'Revision'];

function makeSchedule(course: Course): ScheduleItem[] {
  const isTestSeries = course.programme_type === PROGRAMME_TYPES.testSeries;
  const is_recorded = course.programme_type === PROGRAMME_TYPES.recorded;
  const concepts = course.topic.children.map(({ name }) => name);
  const items: ScheduleItem[] = [];
  for (let week = 1; week <= course.weeks; week++) {
    const sessions = course.classes_a_week + Number(course.has_weekly_quiz);
    for (let session = 0; session < sessions; session++) {
      const rank = items.length + 1;
      // Each item has its own key, so its draws don't depend on other items. Within an item,
      // length, cancellation and number of questions take their numbers in that order; moving
      // those fields would change the results.
      const chosen = choices(`${course.uid} ${rank}`);
      // Sessions count from 0, so with three classes a week, session 3 is the weekly quiz.
      const isQuiz = isTestSeries || session === course.classes_a_week;
      const day = course.first_day + (week - 1) * 7 + session;
      // Day 0 is today. Its start is given in minutes, the only form that bringForward moves.
      const begins = day === 0 ? { minutes: course.todays_class } : { day, hour: course.hour };
      // Spreads the concepts evenly over the weeks: with 8 weeks and 4 concepts, week 3 gives 2 /
      // 8 * 4 = 1, the second concept. A topic without children uses its own name.
      const concept =
        concepts[Math.floor(((week - 1) / course.weeks) * concepts.length)] ?? course.topic.name;
      const type = isQuiz ? 'quiz' : 'post';
      const sameKind = items.filter((item) => item.type === type);
      const part = 1 + sameKind.filter(({ title }) => title.startsWith(concept)).length;
      // The sixth test on a concept begins a second round and is called "Basics 2".
      const round = Math.ceil(part / TEST_KINDS.length);
      const testKind = `${TEST_KINDS[(part - 1) % TEST_KINDS.length]}${round > 1 ? ` ${round}` : ''}`;
      const quizKind = isTestSeries ? testKind : `Quiz of Week ${week}`;
      const title = isQuiz ? `${concept}: ${quizKind}` : `${concept} - Part ${part}`;
      const uid = `${isQuiz ? 'QUZ' : 'CLS'}${String(course.number).padStart(4, '0')}${String(rank).padStart(3, '0')}`;
      // plannedFields is spread last, so what it returns for this uid replaces the values above
      // it.
      items.push({
        uid,
        type,
        course,
        rank,
        number: sameKind.length + 1,
        week,
        title: course.is_special ? course.name : title,
        begins: is_recorded ? { day: -400 + day, hour: course.hour } : begins,
        seconds:
          day === 0
            ? TODAYS_SECONDS
            : isQuiz
              ? chosen.one([1800, 3600, 10_800])
              : chosen.integer(10, 24) * 300,
        is_cancelled: day === 0 ? course.is_todays_class_cancelled : !isQuiz && chosen.likely(0.03),
        is_recorded,
        num_questions: isQuiz ? chosen.one([5, 10, 20]) : 0,
        ...plannedFields(uid),
      });
    }
  }
  return items;
}

export function findScheduleItem(uid: string): ScheduleItem | undefined {
  const [, number, rank] = /^(?:CLS|QUZ)(\d{4})(\d{3})$/.exec(uid) ?? [];
  const course = courseOfNumber(Number(number));
  const item = course && scheduleOf(course)[Number(rank) - 1];
  // The comparison rejects a uid with the right numbers but the wrong kind, such as "CLS0012003"
  // where the third item is a quiz.
  return item?.uid === uid ? item : undefined;
}

export const endOf = ({ uid, begins, seconds }: ScheduleItem, clock: Clock) =>
  clock.endedClasses.get(uid) ?? clock.at(begins) + seconds * 1000;

type Phase = 'toCome' | 'live' | 'over' | 'cancelled';

/**
 * The order of the checks matters. A class ended by hand is over whatever its times say, and a
 * cancelled one still counts as to come until its start has passed.
 */
export function phaseOf(item: ScheduleItem, clock: Clock): Phase {
  if (clock.endedClasses.has(item.uid)) return 'over';
  const begins = clock.at(item.begins);
  if (begins > clock.now()) return 'toCome';
  if (item.is_cancelled) return 'cancelled';
  return clock.now() < endOf(item, clock) ? 'live' : 'over';
}

/** Whoever opens one of today's classes too early needn't wait long: it moves to within ten minutes. */
export function bringForward({ begins }: ScheduleItem, clock: Clock): void {
  const soon = clock.now() + 8 * MINUTE;
  // Only ever moves a class to an earlier time: one that begins in five minutes stays where it is.
  if ('minutes' in begins && clock.at(begins) > soon) clock.move(begins, soon);
}

/** From the end of a class until its recording is ready. */
export const RECORDING_TIME = 120 * MINUTE;

/**
 * A class ended by hand has its recording at once. Others wait: one that ends at 12:00 has it from
 * 14:00. Quizzes that simply run out, and cancelled classes, get none.
 */
export function hasRecording(item: ScheduleItem, clock: Clock): boolean {
  if (clock.endedClasses.has(item.uid)) return true;
  const sinceEnd = clock.now() - endOf(item, clock);
  return item.type === 'post' && phaseOf(item, clock) === 'over' && sinceEnd >= RECORDING_TIME;
}

export interface CourseTimes {
  readonly begins: number;
  readonly ends: number;
  readonly phase: 'upcoming' | 'ongoing' | 'completed';
  readonly live: ScheduleItem | undefined;
  readonly next: ScheduleItem | undefined;
  readonly previous: ScheduleItem | undefined;
}

/** When a course runs and where it stands. */
export function courseTimes(course: Course, clock: Clock): CourseTimes {
  const schedule = scheduleOf(course);
  const [first, last] = [schedule[0], schedule.at(-1)];
  const begins = clock.at(first?.begins ?? { day: course.first_day, hour: course.hour });
  // Relies on the items being in order of time. Without items, a course ends as it begins and goes
  // straight from upcoming to completed.
  const ends = last ? endOf(last, clock) : begins;
  return {
    begins,
    ends,
    phase: begins > clock.now() ? 'upcoming' : ends > clock.now() ? 'ongoing' : 'completed',
    live: schedule.find((item) => phaseOf(item, clock) === 'live'),
    next: schedule.find((item) => phaseOf(item, clock) === 'toCome'),
    previous: schedule.findLast((item) => phaseOf(item, clock) === 'over'),
  };
}
