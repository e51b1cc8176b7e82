import type BatchModel from '@kovani/app/models/BatchModel';
import type Programme from '@kovani/app/models/Programme';
import { DateTimeUtils } from '@kovani/app/utils/DateTimeUtils';

export interface ProgrammeCardLook {
  readonly course: Programme | BatchModel;
  /** The look in a feed: framed, with nothing on the picture. */
  readonly isFeedCard?: boolean;
  readonly isNewCourseCardDesign?: boolean;
  /** A class that an educator is teaching now: says how many watch it. */
  readonly isEducatorLiveClass?: boolean;
  readonly showLiveTag?: boolean;
  readonly showPlayIcon?: boolean;
  readonly hideLockButton?: boolean;
  /** The kind of list that the card stands in. */
  readonly typeText?: string;
  /** The learner's plan covers the course's goal. */
  readonly isSubscribed?: boolean;
}

export interface PictureMarks {
  /** Runs along the bottom edge. */
  readonly strip?: string;
  readonly isLive: boolean;
  readonly watching?: string;
  readonly startTime?: string;
  readonly enrolIcon?: 'check' | 'add' | 'lock';
  readonly hasPlayButton: boolean;
}

/** What a course's state puts on its picture. */
export function pictureMarks(card: ProgrammeCardLook, canEnrol: boolean): PictureMarks {
  const { course, isFeedCard, showLiveTag = true, typeText } = card;
  const programme = course.isBatch ? undefined : course;
  const isLive = programme?.isLiveNow ?? false;
  if (card.isNewCourseCardDesign) {
    const status = isLive ? 'Live now' : programme?.courseStatusTextCardExp();
    return { strip: typeText === 'popular_courses' ? '' : status, isLive: false, hasPlayButton: false };
  }
  const hasPlayButton = Boolean(card.showPlayIcon);
  if (isFeedCard) return { isLive: false, hasPlayButton };
  const isMarkedLive = showLiveTag && isLive;
  const attendance = programme?.nextSession?.properties.attendance ?? 0;
  return {
    isLive: isMarkedLive,
    watching: isMarkedLive && card.isEducatorLiveClass ? `${attendance} watching` : undefined,
    startTime: isMarkedLive ? undefined : startLaterToday(programme),
    enrolIcon: programme?.isSpecialCourse || card.hideLockButton ? undefined : enrolIcon(card, canEnrol),
    hasPlayButton,
  };
}

function startLaterToday(programme: Programme | undefined): string | undefined {
  const start = programme?.getNextSessionStartTime();
  const isToCome = DateTimeUtils.checkIfToday(start) && DateTimeUtils.getTimeLeft(start) > 0;
  return isToCome ? DateTimeUtils.formatTime(start) : undefined;
}

function enrolIcon({ course, isSubscribed }: ProgrammeCardLook, canEnrol: boolean) {
  if (!isSubscribed) return 'lock';
  if (course.isEnrolled) return 'check';
  return canEnrol ? 'add' : undefined;
}
