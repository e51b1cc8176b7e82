/*
 * Turns a course into the short texts of its header: one summary line, or a list of titled details
 * with icons. Both exported functions rely on `isRecordedOnly` to withhold dates from a course
 * that has nothing live to start. Each detail builder returns null when it has nothing to show,
 * and `courseDetails` drops those while keeping the order of dates, lessons and practice.
 */
import type Programme from '@kovani/app/models/course/Programme';
import { DateTimeUtils } from '@kovani/app/utils/DateTimeUtils';
import { formatUtils } from '@kovani/app/utils/formatUtils';
import type { KvGlyph } from '@kovani/platform/ui/iconFont';

/** Recorded lessons, with or without live classes. */
export const HYBRID_COURSE_PROGRAM_TYPE = 11;

const isHybrid = ({ programmeType }: Programme) => programmeType === HYBRID_COURSE_PROGRAM_TYPE;

const isRecordedOnly = (course: Programme) => isHybrid(course) && !course.isLiveClassPresent;

/** One line with the lesson count and dates. */
export function summaryText(course: Programme, hideLessonsCount = false): string {
  const lessons = course.getItemsText();
  // Returns before `hideLessonsCount` is looked at, so recorded lessons keep their count even when
  // the caller asks to hide it.
  if (isRecordedOnly(course)) return lessons;
  // Empty parts are removed before joining, so no separator is left dangling when the count or the
  // time is missing.
  return [hideLessonsCount ? '' : lessons, course.getTimeDisplayText()].filter(Boolean).join('  •  ');
}

interface Detail {
  readonly icon: KvGlyph;
  readonly title: string;
  readonly text?: string;
}

/** The details shown to a learner who is deciding whether to enrol. */
export function courseDetails(course: Programme, weeks = 0): readonly Detail[] {
  return [datesOf(course, weeks), lessonsOf(course), practiceOf(course)].filter((detail) => detail !== null);
}

function datesOf(course: Programme, weeks: number): Detail | null {
  const { startsAt, endsAt } = course;
  if (!startsAt || isRecordedOnly(course)) return null;
  const days = [startsAt, endsAt].map((time) => DateTimeUtils.formatDateMonth(time)).filter(Boolean);
  // The caller supplies the weeks; they are not worked out from the dates. With 8 the text becomes
  // "2 Apr - 28 May  •  8 weeks", and with the default 0 the length is left out.
  const length = weeks > 0 ? `  •  ${formatUtils.pluralize(weeks, 'week')}` : '';
  return {
    icon: 'calendar-filled',
    title: course.getTimeDisplayText(true),
    text: days.join(' - ') + length,
  };
}

function lessonsOf(course: Programme): Detail | null {
  const icon = 'play-circle';
  const title = isHybrid(course) ? course.getRecordedItemText() : course.getItemsText();
  if (!title) return null;
  // A hybrid course has the bare count as its title, so the noun goes into the text below: "1"
  // with "Lesson". Other courses already carry the noun in the title, as in "12 lessons".
  return isHybrid(course) ? { icon, title, text: title === '1' ? 'Lesson' : 'Lessons' } : { icon, title };
}

function practiceOf({ practiceDppCount }: Programme): Detail | null {
  if (practiceDppCount === 0) return null;
  const title = formatUtils.pluralize(practiceDppCount, 'practice');
  return { icon: 'thunder', title, text: 'Curated by educator' };
}
