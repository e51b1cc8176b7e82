/*
 * Derives the button, title and status line of a course banner from one programme. All three
 * prefer the session that is live, then the previous one, and then a fallback: enrolling or
 * sharing for the button, the course's own title, or an empty status. The status first deals with
 * courses that haven't started or have ended.
 */
import type Programme from '@kovani/app/models/course/Programme';
import type { ProgrammeSession } from '@kovani/app/models/course/ProgrammeSession';
import type { IconColor } from '@kovani/app/ui-components/icons/iconLook';
import { DateTimeUtils } from '@kovani/app/utils/DateTimeUtils';
import type { KvGlyph } from '@kovani/platform/ui/iconFont';

/** What a press on the banner's button does. */
export type BannerAction = 'watch_now' | 'enroll' | 'share';

interface BannerButton {
  readonly action: BannerAction;
  readonly text: string;
  readonly icon: KvGlyph;
  readonly color: IconColor;
}

const watchButton = ({ type }: ProgrammeSession, color: IconColor): BannerButton => ({
  action: 'watch_now',
  text: type === 'post' ? 'Watch now' : 'Begin test',
  icon: 'play-circle',
  color,
});

/** `canEnrol` says whether the learner may still join the course. */
export function bannerButton(course: Programme, canEnrol: boolean): BannerButton {
  const { isLiveNow, nextSession, previousSession } = course;
  // Both values are needed. If the course is live but has no next session, the previous session
  // decides.
  if (nextSession && isLiveNow) return watchButton(nextSession, 'error');
  if (previousSession) return watchButton(previousSession, 'success');
  if (canEnrol) return { action: 'enroll', text: 'Enroll', icon: 'add-circle', color: 'success' };
  return { action: 'share', text: 'Share', icon: 'share', color: 'heading' };
}

/** Uses the title of the live or most recent class or test. */
export function bannerTitle({ title, isLiveNow, nextSession, previousSession }: Programme): string {
  if (nextSession && isLiveNow) return nextSession.properties.name || nextSession.properties.title || title;
  return previousSession?.name || previousSession?.title || title;
}

export function bannerStatus(course: Programme): string {
  const { startsAt, endsAt, isLiveNow, nextSession, previousSession } = course;
  if (startsAt && !course.hasCourseStarted) {
    return `Starts on ${DateTimeUtils.formatDateMonth(startsAt)}, ${DateTimeUtils.formatTime(startsAt)}`;
  }
  if (course.hasCourseEnded) return DateTimeUtils.timeAgoSinceDate(endsAt, true);
  // A live course without a known start time falls through to the previous session's status.
  const start = isLiveNow && course.getNextSessionStartTime(nextSession);
  if (start) return `Started at ${DateTimeUtils.formatTime(start)}`;
  return previousSession ? previousStatus(previousSession) : '';
}

function previousStatus({ type, rank, properties }: ProgrammeSession): string {
  const number = properties.content_type_item_rank || rank;
  // `filter(Boolean)` drops a missing or zero number together with its space: a quiz with number 3
  // gives "Test 3", one without a number just "Test".
  const name = [type === 'quiz' ? 'Test' : 'Lesson', number].filter(Boolean).join(' ');
  // Returns before the duration is read, so a quiz never shows a length.
  if (type === 'quiz') return `${name}   •  Missed`;
  const length = DateTimeUtils.getHoursFromSeconds(properties.video_duration);
  return length ? `${name}  •  ${length}` : name;
}
