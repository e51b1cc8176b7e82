import { DateTimeUtils } from '@kovani/app/utils/DateTimeUtils';

interface CourseTimes {
  readonly startsAt: string;
  readonly endsAt: string;
  readonly hasCourseStarted: boolean;
  readonly hasCourseEnded: boolean;
}

/** "Starts on 5 Mar, 3:07 pm", "Started on …" or, after the end, how long ago that was. */
export function courseStatusText(times: CourseTimes): string {
  const { startsAt, endsAt } = times;
  if (!startsAt) return '';
  if (times.hasCourseEnded) return DateTimeUtils.timeAgoSinceDate(endsAt, true);
  const verb = times.hasCourseStarted ? 'Started' : 'Starts';
  return `${verb} on ${DateTimeUtils.formatDateMonth(startsAt)}, ${DateTimeUtils.formatTime(startsAt)}`;
}

/** The course's next date: its start, then its end. `detailed` adds the time or the year. */
export function timeDisplayText(times: CourseTimes, detailed = false): string {
  const { startsAt, endsAt } = times;
  if (times.hasCourseEnded || (times.hasCourseStarted && endsAt)) {
    const day = detailed ? DateTimeUtils.formatDate(endsAt) : DateTimeUtils.formatDateMonth(endsAt);
    return `${times.hasCourseEnded ? 'Ended' : 'Ends'} on ${day}`;
  }
  if (!startsAt) return '';
  const verb = times.hasCourseStarted ? 'Started' : 'Starts';
  const day = DateTimeUtils.checkIfToday(startsAt)
    ? 'today'
    : `on ${DateTimeUtils.formatDateMonth(startsAt)}`;
  return `${verb} ${day}${detailed ? `, ${DateTimeUtils.formatTime(startsAt)}` : ''}`;
}
