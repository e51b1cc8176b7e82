/*
 * Builds the short texts on course cards: status, dates, next lesson, progress and educator. The
 * functions are pure apart from reading the clock through the date helpers, so the same course can
 * read differently later. Missing values mostly become empty strings, which joinFacts drops, so a
 * card shows a shorter line rather than a broken one.
 */
import { isRunning } from '@kovani/app/models/course/classStates';
import { sessionStartTime } from '@kovani/app/models/course/ProgrammeSession';
import type { SyllabusCourse } from '@kovani/app/store/slices/syllabus';
import { readDate, shortMonth, twoDigits } from '@kovani/app/utils/calendar';
import { DateTimeUtils } from '@kovani/app/utils/DateTimeUtils';
import { formatUtils } from '@kovani/app/utils/formatUtils';

/**
 * The helpers are called without their object here, so they must not depend on "this".
 */
const { checkIfToday, checkIfTomorrow, checkPastTime, formatDateMonth, formatTime, timeAgoSinceDate } =
  DateTimeUtils;

/**
 * The states that courseStatus tells apart; any other value gets an empty label and line.
 */
const STATES = { UPCOMING: 7, ONGOING: 10, COMPLETED: 20 };

/**
 * Dropping empty facts first avoids a dangling separator: "12 lessons" and an empty date give just
 * "12 lessons".
 */
const joinFacts = (...facts: readonly string[]) => facts.filter(Boolean).join('  •  ');

/** "12 lessons"; empty if the number didn't come. */
export const lessonCount = ({ item_count }: SyllabusCourse) =>
  item_count === undefined ? '' : formatUtils.pluralize(item_count, 'lesson');

/** "Mar 05" */
function monthAndDay(time: string): string {
  const date = readDate(time);
  return date ? `${shortMonth(date)} ${twoDigits(date.getDate())}` : '';
}

/** "6:30 PM" */
const timeOfDay = (time: string) => formatTime(time).toUpperCase();

export type CourseListType =
  'COMPLETED_COURSES' | 'MORE_COURSES_PRE_SUBSCRIPTION' | 'MORE_COURSES_POST_SUBSCRIPTION';

interface CourseStatus {
  readonly label: string;
  readonly dateLine: string;
  /** A highlight style for the label. */
  readonly look?: 'completed' | 'upcoming';
}

/** A course's status label, and a line with its lessons and dates. */
export function courseStatus(course: SyllabusCourse, listType: CourseListType): CourseStatus {
  const { state, starts_at, ends_at, item_count } = course;
  // Comes first because the list outweighs the course's own state: state 10 in this list still
  // reads COMPLETED, with "Lessons 12/12".
  if (listType === 'COMPLETED_COURSES') {
    const dateLine =
      item_count === undefined
        ? ''
        : `Lesson${formatUtils.getPluralSuffix(item_count)} ${item_count}/${item_count}`;
    return { label: 'COMPLETED', dateLine, look: 'completed' };
  }
  const lineOf = (dates: string) => joinFacts(lessonCount(course), dates);
  if (state === STATES.COMPLETED) {
    const ended = checkIfToday(ends_at) ? 'Ended today' : timeAgoSinceDate(ends_at, true);
    return { label: 'COMPLETED', dateLine: lineOf(ended) };
  }
  // A course marked ongoing whose start lies ahead counts as upcoming. On 5 March, state 10 with a
  // start on 7 April gives "Starts on Apr 07, 6:30 PM". This must stay above the ongoing case,
  // which takes for granted that the start has passed.
  if (state === STATES.UPCOMING || (state === STATES.ONGOING && !checkPastTime(starts_at))) {
    const look = listType === 'MORE_COURSES_PRE_SUBSCRIPTION' ? 'upcoming' : undefined;
    return { label: 'UPCOMING', dateLine: lineOf(startText(starts_at)), look };
  }
  if (state !== STATES.ONGOING) return { label: '', dateLine: '' };
  const started = checkIfToday(starts_at) ? 'Started today' : `Started on ${monthAndDay(starts_at)}`;
  return { label: 'ONGOING', dateLine: lineOf(started) };
}

function startText(startsAt: string): string {
  const time = timeOfDay(startsAt);
  // Without a time there is no date text at all, and the status line keeps only the lesson count.
  if (!time) return '';
  if (checkIfToday(startsAt)) return `Starting today, ${time}`;
  if (checkIfTomorrow(startsAt)) return `Starts tomorrow, ${time}`;
  return `Starts on ${monthAndDay(startsAt)}, ${time}`;
}

/** "Started on 5 Mar", "Starting tomorrow, 6:30 pm", "Starts on 5 Mar" */
export function startLine(startsAt: string): string {
  if (!readDate(startsAt)) return '';
  // Checked before today, so a course that began this morning reads "Started on 5 Mar"; "today" is
  // kept for starts still to come.
  if (checkPastTime(startsAt)) return `Started on ${formatDateMonth(startsAt)}`;
  const isToday = checkIfToday(startsAt);
  if (isToday || checkIfTomorrow(startsAt)) {
    return `Starting ${isToday ? 'today' : 'tomorrow'}, ${formatTime(startsAt)}`;
  }
  return `Starts on ${formatDateMonth(startsAt)}`;
}

/** An enrolled course's next lesson, quiz or test, or how long ago it ended. */
export function nextLessonLine(course: SyllabusCourse): string {
  const { ends_at, next_session, is_live_now, is_test_series } = course;
  // An ended course shows its age even if it is flagged live or has a next session.
  if (checkPastTime(ends_at)) return timeAgoSinceDate(ends_at, true);
  const time = sessionStartTime(next_session);
  if (is_live_now || isRunning(time)) return 'Live now';
  const quiz = is_test_series ? 'test' : 'quiz';
  // A course without a next session is given the word "lesson", with dashes for the date and time.
  const word = next_session?.type === 'quiz' ? quiz : 'lesson';
  return `Next ${word} on ${formatDateMonth(time) || '-'}, ${formatTime(time) || '-'}`;
}

/** A course with no progress still shows a sliver of its bar. */
const MIN_PROGRESS = 1.5;

/** Undefined if a number didn't come. */
export function courseProgress({ lessons_completed, item_count }: SyllabusCourse) {
  // Compares with undefined because 0 is a valid count and must still produce a progress text.
  if (lessons_completed === undefined || item_count === undefined) return undefined;
  // 3 of 12 gives 25. With 0 of 12 the share is 0, and with no lessons the comparison is false;
  // both are falsy and fall back to the minimum.
  return {
    text: `${lessons_completed}/${formatUtils.pluralize(item_count, 'lesson')} completed`,
    percent: (item_count > 0 && (100 * lessons_completed) / item_count) || MIN_PROGRESS,
  };
}

/**
 * Filtering leaves no stray space when one of the names is missing.
 */
export const educatorName = ({ author }: SyllabusCourse) =>
  [author.first_name, author.last_name].filter(Boolean).join(' ');
