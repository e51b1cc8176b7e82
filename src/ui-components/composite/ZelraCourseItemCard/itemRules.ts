/*
 * Decides what a schedule row says, which icon it shows and what a press leads to, without
 * rendering anything. The functions are pure choices over an item from readCourseItem and the
 * viewer, and they rely on its phase, isLive and isCancelled being current. Most results depend on
 * the order of early returns, so moving a check can change the outcome.
 */
import { CLASS_STATES } from '@kovani/app/models/course/classStates';
import { marksText } from '@kovani/app/models/quiz/testReport';
import { DateTimeUtils } from '@kovani/app/utils/DateTimeUtils';
import { formatUtils } from '@kovani/app/utils/formatUtils';
import type { CourseItem } from './courseItem';

/**
 * Called without their object from here on, so these functions must not depend on this.
 */
const { formatDateMonth, formatDateString, formatTime, getHoursFromSeconds, getMinutesValueFromSeconds } =
  DateTimeUtils;

/** The learner and the list that a row is rendered for. */
export interface ItemViewer {
  readonly isEnrolled?: boolean;
  readonly isSubscribed?: boolean;
  readonly isTestSeries?: boolean;
  /** A list of recorded content, where every row is playable. */
  readonly rcMode?: boolean;
  /** The course consists of recorded content. */
  readonly isRecordedContent?: boolean;
}

/**
 * False also for a class whose phase is undefined because its start isn't known.
 */
const hasBegun = ({ phase }: CourseItem) => phase === 'begun' || phase === 'over';

/** The icon that replaces the date once the item is playable or over. */
export function stateIcon(item: CourseItem, viewer: ItemViewer) {
  // The due icon comes first, so a watched class keeps its check mark even in rcMode.
  return dueIcon(item, viewer) ?? (viewer.rcMode ? 'play-circle-big' : undefined);
}

/**
 * A learner who isn't enrolled gets the play icon as soon as a begun class has a video; an
 * enrolled one must also wait for the ENDED state.
 */
function dueIcon(item: CourseItem, { isEnrolled }: ItemViewer) {
  if (!hasBegun(item)) return undefined;
  if (!item.isClass) return isEnrolled && item.session ? 'check-big' : undefined;
  if (!item.videoUrl || (isEnrolled && item.state !== CLASS_STATES.ENDED)) return undefined;
  return isEnrolled && item.hasWatched ? 'check-big' : 'play-circle-big';
}

/** Watch progress in percent, until the class counts as watched. */
export function watchedPercent({ isClass, hasWatched, watchTime, videoDuration }: CourseItem): number {
  // A watch time above 0 and within the duration implies a duration above 0, so the division is
  // never by zero.
  const isBegun = isClass && !hasWatched && watchTime > 0 && watchTime <= videoDuration;
  return isBegun ? (watchTime / videoDuration) * 100 : 0;
}

/** The item's status line; the first matching rule wins. */
export function statusText(item: CourseItem, viewer: ItemViewer): string {
  const { isClass, startsAt, state, session, totalScore } = item;
  const isOver = state === CLASS_STATES.ENDED;
  if (viewer.rcMode || (viewer.isRecordedContent && item.isPrerecorded)) {
    return getHoursFromSeconds(item.videoDuration);
  }
  if (!hasBegun(item)) return formatTime(startsAt);
  // Without a start time this returns the empty text instead of a bare "Started at".
  if (item.isLive) return formatTime(startsAt) && `Started at ${formatTime(startsAt)}`;
  if (viewer.isSubscribed && !item.videoUrl && isOver) return 'Recording will be available shortly';
  if (item.isCancelled) return 'Class was cancelled by the educator';
  const day = withLessonSubtext(formatDateMonth(startsAt), item);
  if (!viewer.isEnrolled) return isClass ? day : formatTime(startsAt);
  if (isClass) return isOver ? day : formatTime(startsAt);
  if (!session) return item.phase === 'over' ? withLessonSubtext('Missed', item) : formatTime(startsAt);
  // A total of 0 would give a score like "7/0", so the day is shown instead.
  return totalScore > 0
    ? `${marksText(session.score)}/${marksText(totalScore)} ${viewer.isTestSeries ? 'marks' : 'correct'}`
    : day;
}

/** The status line for the alternative test series layout. */
export function testText({ duration, questionCount, startsAt }: CourseItem, isCompleted: boolean): string {
  const facts = isCompleted
    ? ['Completed', formatDateString(startsAt)]
    : [
        getMinutesValueFromSeconds(duration),
        questionCount > 0 && formatUtils.pluralize(questionCount, 'Q', "'s"),
      ];
  return facts.filter(Boolean).join(DOT);
}

/**
 * With a length of 5400 seconds, "13 Mar" becomes "13 Mar  •  1 hr 30 mins". Without a length the
 * start time follows after a comma: "13 Mar, 11:00 am".
 */
function withLessonSubtext(text: string, { isClass, videoDuration, duration, startsAt }: CourseItem): string {
  const length = getHoursFromSeconds(isClass ? videoDuration : duration);
  return [text, length || formatTime(startsAt)].filter(Boolean).join(length ? DOT : ', ');
}

export const DOT = '  •  ';

/** What a press can lead to besides opening the item. */
type PressOutcome = 'nothing' | 'centreSheet' | 'open' | { readonly message: string };

/**
 * The centre check precedes the cancelled one, so a live item at a centre opens the sheet. Only
 * the 'toCome' phase blocks a class, so one that is 'soon' can be opened.
 */
export function pressOutcome(item: CourseItem, viewer: ItemViewer, isTeskUser?: boolean): PressOutcome {
  const { isClass, isLive, startsAt } = item;
  if (isTeskUser && isClass && isLive && !viewer.isTestSeries) return 'nothing';
  if (isLive && item.isAtCentre) return 'centreSheet';
  if (isClass && item.phase === 'toCome') {
    return { message: `This class will be live on ${formatDateMonth(startsAt)}, ${formatTime(startsAt)}` };
  }
  if (item.isCancelled) return { message: 'This class was cancelled by the educator' };
  return 'open';
}
